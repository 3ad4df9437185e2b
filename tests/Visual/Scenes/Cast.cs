using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>All figures side by side, each as large as its place allows, with their names.</summary>
sealed class Cast : VisualScene
{
    const int Columns = 7;
    const float HalfHeight = 10, Across = 1.6f, Down = 1.95f;

    public override float PictureAt => 0.3f;

    public override void Build()
    {
        var camera = new SceneObject("Camera").Add(
            new Camera { Orthographic = true, HalfHeight = HalfHeight, Near = 1, Far = 100, Background = Colour.Parse("#83C458") });
        (camera.Transform.Position, camera.Transform.Euler) = (new Vector3(0, 30, -30), new Vector3(50, 0, 0));
        var canvas = UiRect.New("Canvas");
        canvas.Object.Add(new Canvas());
        var middle = camera.Transform.Position + camera.Transform.Forward * 40;

        string[] names = [.. ModelBook.Standard.Names.Where(name => !name.StartsWith("shape-", StringComparison.Ordinal) && ModelBook.Standard.Find(name)!.Clip("Idle") != null)];
        for (var i = 0; i < names.Length; i++)
        {
            var model = ModelBook.Standard.Find(names[i])!;
            if (model.Mesh.Vertices.Length == 0)
                continue;
            var (x, y) = ((i % Columns - (Columns - 1) / 2f) * Across, 8.6f - i / Columns * Down);
            var renderer = Stage.Add(names[i], "Idle", middle + camera.Transform.Right * x + camera.Transform.Up * y, 165, i * 0.21f);
            renderer.Transform.LocalScale = new Vector3(1.25f / (model.Mesh.Upper - model.Mesh.Lower).Length() * 1.45f / model.Size);
            UiRect.New(names[i], canvas).Hang(Alignment.Centre, x / HalfHeight * 960, (y - 0.42f) / HalfHeight * 960, 152, 30).Object
                .Add(new Label { Text = names[i], Style = new TextStyle(FontWeight.Bold, 20, Colour.White, Colour.White, 3, Colour.Parse("#1C1338")) });
        }
    }
}
