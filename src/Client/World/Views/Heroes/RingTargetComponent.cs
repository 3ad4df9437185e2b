using System.Numerics;
using Game.Worlds.Components;
using Platform;

namespace Game.UI.Components;

/// <summary>A mark beside the running hero that repeats where the stick points, so that the eye need not leave her.</summary>
public sealed class RingTargetComponent : MonoPoolItem, ILateUpdate
{
    [Inject] readonly UIConfig uiConfig = null!;

    Transform? target;
    Camera uiCamera = null!, worldCamera = null!;

    public UiRect Handle { get; init; } = null!;

    /// <summary>How far the mark moves for each unit that the stick does.</summary>
    public float Radius { get; init; }

    public void Init(Transform target, Camera uiCamera, Camera worldCamera)
    {
        this.target = target;
        this.uiCamera = uiCamera;
        this.worldCamera = worldCamera;
        Handle.Anchored = Vector2.Zero;
    }

    public void LateUpdate()
    {
        if (target.Live() is not { } hero || !Transform.PlaceOver(hero.Position, worldCamera, uiCamera))
            return;
        if (uiConfig.InputJoystickView.View.Live() is not { } joystick)
            return;

        var way = Handle.Anchored = joystick.GetJoystick.Handle.Anchored * Radius;
        Handle.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)));
    }

    protected override void OnEnabled() => Handle.Anchored = Vector2.Zero;
}
