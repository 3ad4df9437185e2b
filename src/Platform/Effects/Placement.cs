using System.Numerics;
using Platform.Models;

namespace Platform.Effects;

/// <summary>Where a part stands in its effect, and how far it adds light instead of covering what is behind it.</summary>
sealed record Placement(Vector3 At, Vector3 Turn, float Glow, bool IsInFront, int Order = 0)
{
    /// <summary>Warnings are drawn over everything else that stands in front, such as numbers.</summary>
    const int FrontOrder = 1000;

    public static readonly string[] Options = ["at", "turn", "glow", "front"];

    public static Placement Read(ScriptLine line) =>
        new(line.Option("at", Vector3.Zero), line.Option("turn", Vector3.Zero), line.Option("glow", 0), line.Option("front", 0) > 0);

    /// <summary>Gives the renderer an object of its own in the effect. Later parts are drawn over earlier ones.</summary>
    public SceneObject Add(Effect effect, Renderer renderer)
    {
        renderer.SortingOrder = (IsInFront ? FrontOrder : 0) + Order + effect.Transform.Children.Count;
        renderer.IsInFront = IsInFront;
        if (Glow > 0)
            renderer.Material.Set("_Glow", Glow);

        var part = new SceneObject(renderer.GetType().Name);
        part.Transform.SetParent(effect.Transform, keepWorld: false);
        (part.Transform.LocalPosition, part.Transform.LocalEuler) = (At, Turn);
        part.Add(renderer);
        return part;
    }
}
