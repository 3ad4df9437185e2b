using Platform;

namespace Game.UI;

/// <summary>Lets the player turn the hero of a preview by dragging over this object.</summary>
public sealed class HeroRotateComponent : Component, IDragged, IUpdate
{
    const float RotationSpeed = 5;

    UIPlayerPrefabComponent? hero;
    float currentYaw, targetYaw;
    bool isHeld;

    public required RawImageObjectSetter Preview { get; init; }

    public void OnDragged(PointerInfo pointer) => targetYaw -= pointer.Delta.X;

    public void Update()
    {
        if (hero.Live() == null)
            FindHero();
        if (hero == null || isHeld)
            return;

        currentYaw = float.Lerp(currentYaw, targetYaw, Math.Min(1, Clock.RealFrameTime * RotationSpeed));
        hero.Root.Euler = hero.Root.Euler with { Y = currentYaw };
    }

    protected override void OnDestroyed() => hero.Live()?.OnRootRotation -= Hold;

    void FindHero()
    {
        hero = Preview.GetUIPlayerPrefabComponent();
        if (hero == null)
            return;

        hero.OnRootRotation += Hold;
        Hold(false);
    }

    /// <summary>While the camera zooms in, the preview turns the hero itself.</summary>
    void Hold(bool isZooming)
    {
        isHeld = isZooming;
        currentYaw = targetYaw = hero!.Root.Euler.Y;
    }
}
