using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>What scenes with figures have in common: the camera of a battle, and figures that play a clip.</summary>
static class Stage
{
    /// <summary>The camera as it hangs over a hero who stands at z.</summary>
    public static Camera BattleCamera(float hero)
    {
        var camera = new SceneObject("Camera").Add(new Camera { FieldOfView = 60, Near = 1, Far = 80, Background = Colour.Parse("#3C4678") });
        (camera.Transform.Position, camera.Transform.Euler) = (new Vector3(5.5f, 16, hero - 8), new Vector3(55, 0, 0));
        return camera;
    }

    public static ModelRenderer Add(string model, string clip, Vector3 at, float yaw, float start = 0)
    {
        var thing = new SceneObject(model);
        (thing.Transform.Position, thing.Transform.Euler) = (at, new Vector3(0, yaw, 0));
        var renderer = thing.Add(new ModelRenderer { Model = ModelBook.Standard.Find(model) });
        if (renderer.Model?.Clip(clip) is { } found)
            thing.Add(new Repeating(renderer, found, start));
        return renderer;
    }

    /// <summary>Puts a thing into a figure's hand.</summary>
    public static void Hand(ModelRenderer carrier, string model, string bone)
    {
        var thing = new SceneObject(model);
        thing.Transform.SetParent(carrier.Transform, keepWorld: false);
        thing.Add(new ModelRenderer { Model = ModelBook.Standard.Find(model), CarriedBy = bone });
    }

    /// <summary>Shows a clip again and again, also one that the game plays once.</summary>
    sealed class Repeating(ModelRenderer renderer, ModelClip clip, float time) : Component, IUpdate
    {
        const float Rest = 0.4f;

        float time = time;

        public void Update()
        {
            time += Clock.FrameTime;
            renderer.Show(clip, clip.IsLoop ? time : time % (clip.Length + Rest));
        }
    }
}
