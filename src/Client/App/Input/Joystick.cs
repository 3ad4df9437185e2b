using System.Numerics;
using Platform;

namespace Game;

/// <summary>A stick on the screen. Its base goes to where a finger comes down, its knob follows the finger.</summary>
public class Joystick : Component
{
    static readonly Vector2 restingPlace = new(0, 300);

    float deadZone = 0.01f;
    Vector2 startPosition;
    Vector2 input;

    public UiRect Background { get; init; } = null!;
    public UiRect Handle { get; init; } = null!;
    public JoystickInputEvent InputEvent { get; } = new();

    /// <summary>Inputs up to this length count as none.</summary>
    public float DeadZone { get => deadZone; set => deadZone = MathF.Abs(value); }

    public virtual void OnTouchDown(Touch touch)
    {
        startPosition = AnchoredAt(touch.Position);
        SetStartPosition(startPosition);
        OnTouchDrag(touch);
        InputEvent.Phase = InputPhase.Start;
    }

    public void OnTouchDrag(Touch touch)
    {
        InputEvent.Phase = InputPhase.Stay;
        var radius = Background.Size / 4;
        input = Background.FromScreen(touch.Position) / radius;
        HandleInput(input.Length(), input == Vector2.Zero ? input : Vector2.Normalize(input), radius);
        Handle.Anchored = input * radius;
    }

    public virtual void OnTouchUp(Touch touch)
    {
        startPosition = Vector2.Zero;
        InputEvent.Phase = InputPhase.End;
        input = Vector2.Zero;
        Handle.Anchored = Vector2.Zero;
    }

    public void SetStartPosition(Vector2 position)
    {
        Background.Pivot = Handle.AnchorMin = Handle.AnchorMax = Handle.Pivot = new Vector2(0.5f);
        Background.Anchored = position;
        Handle.Anchored = Vector2.Zero;
    }

    protected virtual void HandleInput(float magnitude, Vector2 normalised, Vector2 radius)
    {
        InputEvent.Direction = input;
        input = magnitude <= deadZone ? Vector2.Zero : magnitude > 1 ? normalised : input;
        InputEvent.Input = input;
    }

    protected override void OnEnabled() => SetStartPosition(startPosition == Vector2.Zero ? restingPlace : startPosition);

    protected override void OnStart()
    {
        if (Object.Get<Canvas>(Find.Parents) == null)
            Log.Write(LogType.Error, "The Joystick is not placed inside a canvas", this);
    }

    /// <summary>Where the base hangs so that its middle is under a pixel of the window.</summary>
    Vector2 AnchoredAt(Vector2 pixel)
    {
        var rect = (UiRect)Transform;
        return rect.FromScreen(pixel) - Background.AnchorMax * rect.Size + rect.Pivot * rect.Size;
    }
}

/// <summary>A joystick whose base goes back to its place when the finger leaves.</summary>
public sealed class FloatingJoystick : Joystick
{
    Vector2 defaultPosition;

    public override void OnTouchUp(Touch touch)
    {
        base.OnTouchUp(touch);
        Background.Anchored = defaultPosition;
    }

    protected override void OnStart()
    {
        base.OnStart();
        defaultPosition = Background.Anchored;
    }
}
