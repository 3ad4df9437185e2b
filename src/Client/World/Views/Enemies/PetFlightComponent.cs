using System.Numerics;
using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>
/// Lets a pet's figure fly at the hero's shoulder. The battle has pets walk up to three cells away from her, among the monsters, where they pass
/// for such; that is where the view itself stays.
/// </summary>
public sealed class PetFlightComponent : Component, ILateUpdate
{
    const float Aside = 0.95f, Height = 1.25f, Behind = 0.2f;

    /// <summary>The share of the way to its place that it flies in a second, were it to keep that speed.</summary>
    const float Speed = 7;

    WorldRoots? roots;
    Func<bool> isGuard = static () => false;
    float side;
    Vector3 place;

    public Transform Figure { get; init; } = null!;

    /// <summary>The ring on the ground below the pet.</summary>
    public Transform Ring { get; init; } = null!;

    /// <summary>From where its shots leave.</summary>
    public Vector3 Beak => Figure.Position + new Vector3(0, 0.4f, 0);

    /// <param name="side">-1 for her left shoulder, as the camera sees it, and 1 for the right one.</param>
    /// <param name="isGuard">Whether it catches shots now: then it shows where it does so.</param>
    public void Follow(WorldRoots roots, float side, Func<bool> isGuard)
    {
        this.roots = roots;
        this.side = side;
        this.isGuard = isGuard;
        place = Goal(roots);
        Show();
    }

    public void LateUpdate()
    {
        if (roots.Live() == null)
            return;

        place = Vector3.Lerp(place, Goal(roots!), 1 - MathF.Exp(-Speed * Clock.FrameTime));
        Show();
    }

    Vector3 Goal(WorldRoots roots) => isGuard() ? Transform.Position : roots.TargetPosition + new Vector3(side * Aside, Height, -Behind);

    void Show()
    {
        Figure.Position = place;
        Ring.Position = place with { Y = 0 };
    }
}
