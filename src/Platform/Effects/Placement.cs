using System.Numerics;
using Platform.Models;

namespace Platform.Effects;

/// <summary>Where a part stands in its effect, and how far it adds light instead of covering what is behind it.</summary>
sealed record Placement(Vector3 At, Vector3 Turn, float Glow, int Order = 0)
{
    public static readonly string[] Options = ["at", "turn", "glow"];

    public static Placement Read(ScriptLine line) => new(line.Option("at", Vector3.Zero), line.Option("turn", Vector3.Zero), line.Option("glow", 0));

    /// <summary>Gives the renderer an object of its own in the effect. Later parts are drawn over earlier ones.</summary>
    public SceneObject Add(Effect effect, Renderer renderer)
    {
        renderer.SortingOrder = Order + effect.Transform.Children.Count;
        if (Glow > 0)
            renderer.Material.Set("_Glow", Glow);

        var part = new SceneObject(renderer.GetType().Name);
        part.Transform.SetParent(effect.Transform, keepWorld: false);
        (part.Transform.LocalPosition, part.Transform.LocalEuler) = (At, Turn);
        part.Add(renderer);
        return part;
    }
}
