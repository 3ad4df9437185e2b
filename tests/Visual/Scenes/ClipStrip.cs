using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>One figure: large from three sides, and each of its clips as a strip of eight moments at the size that a battle shows.</summary>
sealed class ClipStrip(string model) : VisualScene
{
    const int Moments = 8;

    /// <summary>Half of the window's height, in cells at the size of a battle.</summary>
    const float HalfHeight = 10;

    public override string Name => $"Figure-{model}";

    public override float PictureAt => 0.1f;

    public override void Build()
    {
        var found = ModelBook.Standard.Find(model)!;
        var camera = new SceneObject("Camera").Add(
            new Camera { Orthographic = true, HalfHeight = HalfHeight, Near = 1, Far = 100, Background = Colour.Parse("#83C458") });
        (camera.Transform.Position, camera.Transform.Euler) = (new Vector3(0, 30, -30), new Vector3(48, 0, 0));

        var size = MathF.Max((found.Mesh.Upper - found.Mesh.Lower).Length() / 1.9f, 0.4f);
        float[] yaws = [180, 125, 0];
        for (var i = 0; i < yaws.Length; i++)
            Put(-3.6f + i * 3.6f, 5.6f, yaws[i], 3.1f / size, found.Clip("Idle"), 0);

        var row = 3.2f;
        foreach (var clip in found.Clips)
        {
            for (var i = 0; i < Moments; i++)
                Put(-4.9f + i * 1.4f, row, 160, 1 / MathF.Max(size, 1), clip, clip.Length * i / (clip.IsLoop ? Moments : Moments - 1f));
            row -= 1.55f;
        }

        void Put(float x, float y, float yaw, float scale, ModelClip? clip, float time)
        {
            var thing = new SceneObject(model);
            var middle = camera.Transform.Position + camera.Transform.Forward * 40;
            thing.Transform.Position = middle + camera.Transform.Right * x + camera.Transform.Up * y;
            thing.Transform.Euler = new Vector3(0, yaw, 0);
            thing.Transform.LocalScale = new Vector3(scale / found.Size);
            var renderer = thing.Add(new ModelRenderer { Model = scale * size > 2 ? ModelBook.Standard.Find(model, isFine: true) : found });
            if (clip != null)
                renderer.Show(clip, MathF.Min(time, clip.Length * 0.9999f));
        }
    }
}
