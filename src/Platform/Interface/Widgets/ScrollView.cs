using System.Numerics;

namespace Platform;

/// <summary>What happens to content that is dragged beyond its ends.</summary>
public enum ScrollEdges { Elastic, Firm, Open }

/// <summary>Moves its content behind the viewport: by dragging, with the wheel, by its own momentum, or from code.</summary>
public class ScrollView : Component, IDragBegun, IDragged, IDragEnded, IWheeled, IDragChooser, ILateUpdate
{
    const float SlowestSpeed = 1;
    const float WheelPixels = 120;

    static readonly List<ScrollView> all = [];

    Vector2 pressedAt, contentAt, lastPosition;
    (Vector2 Position, Vector2 Size, Vector2 View) reported;
    bool isDragging;

    public UiRect Content { get; set; } = null!;

    /// <summary>The window on the content; its own rectangle unless it is set.</summary>
    public UiRect Viewport { get => viewport ?? (UiRect)Transform; set => viewport = value; }
    UiRect? viewport;

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public ScrollEdges Edges { get; set; }

    /// <summary>Whether the content goes on moving when it is let go.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>Seconds that the content takes to spring back from beyond its end.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>The share of speed that is left after one second.</summary>
    public float Deceleration { get; set; } = 0.135f;

    /// <summary>Units for a notch of the wheel.</summary>
    public float WheelStep { get; set; } = WheelPixels;

    public Vector2 Velocity { get; set; }

    public ScrollBar? HorizontalBar { get; set; }
    public ScrollBar? VerticalBar { get; set; }

    /// <summary>The position from 0 to 1: 0 is the left and the lower end.</summary>
    public Vector2 Normalised
    {
        get => new(Part(0), Part(1));
        set
        {
            var position = Content.Anchored;
            for (var axis = 0; axis < 2; axis++)
            {
                var hidden = Hidden(axis);
                if (hidden > 0)
                    position[axis] += View.Corner[axis] - value[axis] * hidden - Bounds.Corner[axis];
            }
            Content.Anchored = position;
            Velocity = Vector2.Zero;
        }
    }

    /// <summary>Comes when the frame settles, with the new <see cref="Normalised"/>, if the content has moved or changed its size by any cause.</summary>
    public UiEvent<Vector2> Moved { get; } = new();

    protected bool IsDragging => isDragging;

    /// <summary>Ends all movement at once, also that by motions.</summary>
    public void Halt()
    {
        Velocity = Vector2.Zero;
        Motions.KillAll(this);
        Motions.KillAll(Content);
    }

    /// <summary>Moves the content without disturbing a drag or the momentum, for a list that moves its items back by as much.</summary>
    protected void ShiftContent(Vector2 way)
    {
        Content.Anchored += way;
        contentAt += way;
        lastPosition += way;
    }

    public virtual void DragBegin(PointerInfo pointer)
    {
        isDragging = true;
        Halt();
        pressedAt = Viewport.FromScreen(pointer.Position);
        contentAt = Content.Anchored;
    }

    public virtual void Drag(PointerInfo pointer)
    {
        if (!isDragging)
            return;

        var wanted = contentAt + Viewport.FromScreen(pointer.Position) - pressedAt;
        var beyond = Beyond(wanted - Content.Anchored);
        for (var axis = 0; axis < 2; axis++)
            if (Edges == ScrollEdges.Elastic && beyond[axis] != 0)
                wanted[axis] += beyond[axis] - Stretched(beyond[axis], View.Size[axis]);
            else if (Edges == ScrollEdges.Firm)
                wanted[axis] += beyond[axis];
        MoveTo(wanted);
    }

    public virtual void DragEnd(PointerInfo pointer) => isDragging = false;

    public virtual void Wheel(PointerInfo pointer)
    {
        var notches = Vertical || pointer.Wheel.X != 0 ? pointer.Wheel : new Vector2(-pointer.Wheel.Y, 0);
        var wanted = Content.Anchored - notches * WheelStep;
        if (Edges != ScrollEdges.Open)
            wanted += Beyond(wanted - Content.Anchored);
        Halt();
        MoveTo(wanted);
    }

    void IDragBegun.OnDragBegun(PointerInfo pointer) => DragBegin(pointer);
    void IDragged.OnDragged(PointerInfo pointer) => Drag(pointer);
    void IDragEnded.OnDragEnded(PointerInfo pointer) => DragEnd(pointer);
    void IWheeled.OnWheeled(PointerInfo pointer) => Wheel(pointer);

    bool IDragChooser.TakesDrag(Vector2 way) => MathF.Abs(way.X) > MathF.Abs(way.Y) ? Horizontal : Vertical;

    public virtual void LateUpdate()
    {
        if (Content.Live() == null || Clock.RealFrameTime is not (> 0 and var seconds))
            return;
        if (isDragging)
        {
            if (Inertia)
                Velocity = Vector2.Lerp(Velocity, (Content.Anchored - lastPosition) / seconds, Math.Min(1, seconds * 10));
        }
        else
            Glide(seconds);
        lastPosition = Content.Anchored;
    }

    protected override void OnEnabled()
    {
        all.Add(this);
        reported = default;
        if (VerticalBar.Live() is { } vertical)
            vertical.Changed.Add(FollowVerticalBar);
        if (HorizontalBar.Live() is { } horizontal)
            horizontal.Changed.Add(FollowHorizontalBar);
    }

    protected override void OnDisabled()
    {
        all.Remove(this);
        isDragging = false;
        Velocity = Vector2.Zero;
        VerticalBar?.Changed.Remove(FollowVerticalBar);
        HorizontalBar?.Changed.Remove(FollowHorizontalBar);
    }

    internal static void ResetAll() => all.Clear();

    internal static void ReportAll()
    {
        for (var i = 0; i < all.Count; i++)
            if (all[i].Content.Live() != null)
                all[i].Report();
    }

    void FollowVerticalBar(float value) => FollowBar(Normalised with { Y = value });

    void FollowHorizontalBar(float value) => FollowBar(Normalised with { X = value });

    void FollowBar(Vector2 normalised)
    {
        Halt();
        Normalised = normalised;
    }

    void Report()
    {
        var now = (Content.Anchored, Content.Size, View.Size);
        if (now == reported)
            return;

        reported = now;
        ShowBar(HorizontalBar, 0);
        ShowBar(VerticalBar, 1);
        Moved.Raise(Normalised);
    }

    void ShowBar(ScrollBar? bar, int axis)
    {
        if (bar.Live() == null)
            return;

        bar!.Size = View.Size[axis] / Math.Max(1, Math.Max(Bounds.Size[axis], View.Size[axis]));
        bar.SetQuietly(Part(axis));
    }

    /// <summary>Momentum, and the spring that brings the content back.</summary>
    void Glide(float seconds)
    {
        var beyond = Edges == ScrollEdges.Open ? Vector2.Zero : Beyond(Vector2.Zero);
        if (beyond == Vector2.Zero && Velocity == Vector2.Zero)
            return;

        var (position, velocity) = (Content.Anchored, Velocity);
        for (var axis = 0; axis < 2; axis++)
        {
            if (beyond[axis] != 0 && Edges == ScrollEdges.Elastic)
            {
                var speed = velocity[axis];
                position[axis] = Spring(position[axis], position[axis] + beyond[axis], ref speed, Elasticity, seconds);
                velocity[axis] = MathF.Abs(speed) < SlowestSpeed ? 0 : speed;
                if (velocity[axis] == 0 && MathF.Abs(beyond[axis]) < SlowestSpeed)
                    position[axis] = Content.Anchored[axis] + beyond[axis];
            }
            else if (Inertia)
            {
                velocity[axis] *= MathF.Pow(Deceleration, seconds);
                if (MathF.Abs(velocity[axis]) < SlowestSpeed)
                    velocity[axis] = 0;
                position[axis] += velocity[axis] * seconds;
            }
            else
                velocity[axis] = 0;
        }
        Velocity = velocity;
        if (Edges == ScrollEdges.Firm)
            position += Beyond(position - Content.Anchored);
        MoveTo(position);
    }

    /// <summary>A spring that comes to rest without swinging over.</summary>
    static float Spring(float from, float to, ref float speed, float time, float seconds)
    {
        var stiffness = 2 / Math.Max(0.0001f, time);
        var fading = MathF.Exp(-stiffness * seconds);
        var away = from - to;
        var push = (speed + stiffness * away) * seconds;
        speed = (speed - stiffness * push) * fading;
        return to + (away + push) * fading;
    }

    void MoveTo(Vector2 position)
    {
        var now = Content.Anchored;
        position = new Vector2(Horizontal ? position.X : now.X, Vertical ? position.Y : now.Y);
        if (position != now)
            Content.Anchored = position;
    }

    Rect View => Viewport.Local;

    /// <summary>The content in the viewport's space; content that is smaller than the view counts as filling it.</summary>
    Rect Bounds
    {
        get
        {
            var scale = new Vector2(Content.LocalScale.X, Content.LocalScale.Y);
            var bounds = new Rect(new Vector2(Content.LocalPosition.X, Content.LocalPosition.Y) + Content.Local.Corner * scale, Content.Size * scale);
            var missing = Vector2.Max(Vector2.Zero, View.Size - bounds.Size);
            return new Rect(bounds.Corner - missing * Content.Pivot, bounds.Size + missing);
        }
    }

    float Hidden(int axis) => Bounds.Size[axis] - View.Size[axis];

    float Part(int axis)
    {
        var hidden = Hidden(axis);
        var passed = View.Corner[axis] - Bounds.Corner[axis];
        return hidden > 0.01f ? Math.Clamp(passed / hidden, 0, 1) : passed > 0.01f ? 1 : 0;
    }

    /// <summary>The way back from beyond an end, if the content were moved by so much.</summary>
    Vector2 Beyond(Vector2 moved)
    {
        var view = View;
        var bounds = Bounds;
        var back = Vector2.Zero;
        var (lower, upper) = (bounds.Corner + moved, bounds.UpperCorner + moved);
        for (var axis = 0; axis < 2; axis++)
        {
            if (axis == 0 ? !Horizontal : !Vertical)
                continue;
            if (lower[axis] > view.Corner[axis] + 0.001f)
                back[axis] = view.Corner[axis] - lower[axis];
            else if (upper[axis] < view.UpperCorner[axis] - 0.001f)
                back[axis] = view.UpperCorner[axis] - upper[axis];
        }
        return back;
    }

    /// <summary>The further it is pulled, the less it follows.</summary>
    static float Stretched(float beyond, float length)
    {
        const float softness = 0.55f;
        var way = MathF.Abs(beyond);
        return MathF.Sign(beyond) * (1 - 1 / (way * softness / Math.Max(1, length) + 1)) * length;
    }
}
