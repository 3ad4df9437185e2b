using System.Numerics;

namespace Platform;

/// <summary>A tap on what the interface leaves free.</summary>
public readonly record struct MapTap(Vector2 Position, bool IsDouble, bool IsLong);

/// <summary>
/// Lets the player move the camera of its object over a map that lies in the x-y plane: by dragging, with momentum, by pinching and by the
/// wheel. Touches that begin on the interface don't count. The camera keeps its depth.
/// </summary>
public sealed class MapCamera : Component, IUpdate
{
    const float TapDistance = 10, DoubleTapSeconds = 0.3f, LongSeconds = 0.7f;
    const float MoveSeconds = 0.5f, SpringBack = 12, SlowDown = 5, WheelStep = 0.9f;

    readonly List<Finger> holding = [];
    Vector2 speed, pressedAt, lastTapAt;
    float pressedFor, lastTap = float.MinValue;
    bool isTap;
    Motion? moving;

    public event Action<MapTap>? Tapped;

    /// <summary>What may be seen of the map, in the world's x and y.</summary>
    public Rect Bounds { get; set; }

    /// <summary>How far it can be pulled beyond the bounds, from where it springs back.</summary>
    public float Margin { get; set; } = 1;

    /// <summary>Half of what is seen from bottom to top, at the closest and from the farthest.</summary>
    public float Closest { get; set; } = 3;
    public float Farthest { get; set; } = 12;

    /// <summary>Half of what is seen from bottom to top.</summary>
    public float Zoom
    {
        get => Camera.HalfHeight;
        set => Camera.HalfHeight = Math.Clamp(value, Closest, Farthest);
    }

    public Camera Camera => camera ??= Object.Get<Camera>() ?? throw new InvalidOperationException($"{Object} needs a camera.");
    Camera? camera;

    /// <summary>The place nearest to a point that the camera may take, the margin included.</summary>
    public Vector3 Clamp(Vector3 point) => new(Nearest(new(point.X, point.Y), Margin), Transform.Position.Z);

    /// <summary>Brings a point into the middle, as far as the bounds allow.</summary>
    public void MoveTo(Vector3 point, bool immediately = false)
    {
        Halt();
        if (immediately)
            Transform.Position = Clamp(point);
        else
            moving = Motions.Move(Transform, Clamp(point), MoveSeconds).Ease(Ease.InOutCubic).On(MotionClock.Real);
    }

    /// <summary>Ends momentum and movement.</summary>
    public void Halt()
    {
        speed = Vector2.Zero;
        moving?.Kill();
    }

    public void Update()
    {
        var seconds = Clock.RealFrameTime;
        FollowFingers(seconds);
        if (holding.Count == 0 && moving is not { IsActive: true })
            Glide(seconds);

        if (Pointers.SpareWheel.Y != 0)
            ZoomAt(Pointers.SpareWheelAt, MathF.Pow(WheelStep, Pointers.SpareWheel.Y));
    }

    /// <summary>Forgets the fingers that hold the map, since a disabled camera won't see them go.</summary>
    protected override void OnDisabled()
    {
        holding.Clear();
        Halt();
    }

    /// <summary>Units of the map in a pixel.</summary>
    float Grain => 2 * Zoom / Math.Max(1, Camera.Pixels.Height);

    void FollowFingers(float seconds)
    {
        var count = holding.Count;
        var middle = Middle();
        var spread = Spread();
        foreach (var finger in Fingers.Now)
        {
            var at = holding.FindIndex(held => held.Id == finger.Id);
            if (at >= 0)
                holding[at] = finger;
            else if (finger.Phase == FingerPhase.Began && Interface.Enabled && Interface.IsFree(finger.Position))
                Press(finger);
        }

        if (holding.Count > 0)
            WatchForTaps(seconds);
        if (count > 0 && count == holding.Count && !isTap)
        {
            var way = (Middle() - middle) * Grain;
            Place(Position - way, Margin);
            speed = Vector2.Lerp(speed, seconds > 0 ? -way / seconds : Vector2.Zero, 0.5f);
            if (count > 1 && spread > 0 && Spread() > 0)
                ZoomAt(Middle(), spread / Spread());
        }

        holding.RemoveAll(static finger => finger.Phase is FingerPhase.Ended or FingerPhase.Canceled);
    }

    void Press(Finger finger)
    {
        Halt();
        // A player who takes hold of the map also ends the motions by which code moves it.
        Motions.KillAll(Transform);
        isTap = holding.Count == 0;
        pressedAt = finger.Position;
        pressedFor = 0;
        holding.Add(finger);
    }

    void WatchForTaps(float seconds)
    {
        pressedFor += seconds;
        var finger = holding[0];
        if (!isTap || Vector2.Distance(finger.Position, pressedAt) > TapDistance || holding.Count > 1)
        {
            isTap = false;
            return;
        }

        if (pressedFor >= LongSeconds)
        {
            isTap = false;
            Tap(new MapTap(finger.Position, IsDouble: false, IsLong: true));
        }
        else if (finger.Phase == FingerPhase.Ended)
        {
            var isDouble = Clock.RealNow - lastTap < DoubleTapSeconds && Vector2.Distance(lastTapAt, finger.Position) < 4 * TapDistance;
            lastTap = isDouble ? float.MinValue : Clock.RealNow;
            lastTapAt = finger.Position;
            Tap(new MapTap(finger.Position, isDouble, IsLong: false));
        }
    }

    void Tap(MapTap tap)
    {
        Interface.LastClick = Clock.RealNow;
        Guard.Raise(Tapped, tap);
    }

    void Glide(float seconds)
    {
        if (speed != Vector2.Zero)
        {
            Place(Position + speed * seconds, Margin);
            speed *= MathF.Exp(-SlowDown * seconds);
            if (speed.Length() < 0.01f)
                speed = Vector2.Zero;
        }

        var home = Nearest(Position, 0);
        if (home == Position)
            return;

        var isNear = Vector2.Distance(home, Position) < 0.001f;
        Place(isNear ? home : Vector2.Lerp(Position, home, 1 - MathF.Exp(-SpringBack * seconds)), Margin);
    }

    /// <summary>The point of the map under the pixel stays there.</summary>
    void ZoomAt(Vector2 pixel, float factor)
    {
        var fromMiddle = pixel - Camera.Pixels.Centre;
        var before = fromMiddle * Grain;
        Zoom *= factor;
        Place(Position + before - fromMiddle * Grain, Margin);
    }

    Vector2 Position => new(Transform.Position.X, Transform.Position.Y);

    void Place(Vector2 place, float margin) => Transform.Position = new(Nearest(place, margin), Transform.Position.Z);

    /// <summary>Keeps what is seen inside the bounds; where it sees more than there is, it stays in the middle.</summary>
    Vector2 Nearest(Vector2 place, float margin)
    {
        var half = new Vector2(Zoom * Camera.Aspect, Zoom);
        var room = Vector2.Max(Bounds.Size / 2 - half, Vector2.Zero) + new Vector2(margin);
        return Vector2.Clamp(place, Bounds.Centre - room, Bounds.Centre + room);
    }

    Vector2 Middle()
    {
        var sum = Vector2.Zero;
        foreach (var finger in holding)
            sum += finger.Position;
        return holding.Count > 0 ? sum / holding.Count : sum;
    }

    float Spread() => holding.Count > 1 ? Vector2.Distance(holding[0].Position, holding[1].Position) : 0;
}
