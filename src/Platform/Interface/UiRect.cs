using System.Numerics;

namespace Platform;

/// <summary>Is told at once after every change of its object's size.</summary>
public interface IResized { void OnResized(); }

/// <summary>
/// The place of an interface element: a rectangle, y up, that hangs on anchors in its parent's rectangle. Size is what the anchors span
/// plus <see cref="SizeDelta"/>; <see cref="Anchored"/> leads from the anchors to the pivot. All values can be read back at once.
/// </summary>
public sealed class UiRect : Transform
{
    static readonly Vector2 middle = new(0.5f, 0.5f);

    Vector2 anchorMin = middle, anchorMax = middle, pivot = middle, anchored, sizeDelta = new(100, 100);

    /// <summary>It waits for its layout to be worked out.</summary>
    internal bool LayoutMarked;

    public UiRect() => Local = new Rect(-pivot * sizeDelta, sizeDelta);

    /// <summary>A new object with a rectangle.</summary>
    public static UiRect New(string name, Transform? parent = null)
    {
        var rect = new UiRect();
        _ = new SceneObject(name, rect);
        if (parent != null)
            rect.SetParent(parent, keepWorld: false);
        return rect;
    }

    /// <summary>The rectangle in its own space: the pivot is its origin.</summary>
    public Rect Local { get; private set; }

    public Vector2 Size => Local.Size;

    /// <summary>The anchors' corners as parts of the parent's rectangle, from (0, 0) at its lower left.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point about which it turns and grows, as a part of its own rectangle.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    public Vector2 Anchored { get => anchored; set => Set(ref anchored, value); }
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>The lower left corner, from the lower anchor. Writing it keeps <see cref="Upper"/>.</summary>
    public Vector2 Lower
    {
        get => anchored - sizeDelta * pivot;
        set => Span(value, Upper);
    }

    /// <summary>The upper right corner, from the upper anchor. Writing it keeps <see cref="Lower"/>.</summary>
    public Vector2 Upper
    {
        get => anchored + sizeDelta * (Vector2.One - pivot);
        set => Span(Lower, value);
    }

    /// <summary>Sets the width (axis 0) or the height (axis 1), whatever the anchors are.</summary>
    public void SetSize(int axis, float size)
    {
        var delta = sizeDelta;
        delta[axis] = size - Room.Size[axis] * (anchorMax[axis] - anchorMin[axis]);
        SizeDelta = delta;
    }

    /// <summary>Anchors it to a point of the parent, with the same point of its own at the given distance (to the right, down).</summary>
    public UiRect Anchor(Alignment at, float x, float y, float width, float height)
    {
        anchorMin = anchorMax = pivot = new Vector2(at.Across(), 1 - at.Down());
        anchored = new Vector2(x, -y);
        sizeDelta = new Vector2(width, height);
        Arrange();
        return this;
    }

    /// <summary>Spans the parent's rectangle, less the margins.</summary>
    public UiRect Fill(Margins margins = default)
    {
        (anchorMin, anchorMax) = (Vector2.Zero, Vector2.One);
        Span(new Vector2(margins.Left, margins.Bottom), new Vector2(-margins.Right, -margins.Top));
        return this;
    }

    /// <summary>Window pixels, from the bottom left, in the rectangle's own space.</summary>
    public Vector2 FromScreen(Vector2 pixels) =>
        Matrix3x2.Invert(ToScreen, out var back) ? Vector2.Transform(pixels, back) : Vector2.Zero;

    /// <summary>Maps from the rectangle's own space to window pixels.</summary>
    public Matrix3x2 ToScreen => Canvas.Above(this)?.Project(World) ?? Matrix3x2.Identity;

    internal override void MoveTo(Vector3 local)
    {
        base.MoveTo(local);
        anchored = new Vector2(local.X, local.Y) - Reference(Room);
    }

    internal override void ParentChanged()
    {
        Arrange();
        if (!Object.ActiveInScene)
            return;

        List<Component> below = [];
        Object.GetAll(below, Find.Children);
        foreach (var component in below)
        {
            (component as Canvas)?.FindStand();
            (component as Graphic)?.FindStand();
            // The groups above it are others now.
            (component as Selectable)?.ShowState();
        }
    }

    internal override void ChildrenChanged() => Layout.Mark(this);

    /// <summary>Marks the layout around, since an element that appears or goes changes the room of the others.</summary>
    protected override void OnEnabled() => MarkAround();

    protected override void OnDisabled() => MarkAround();

    void MarkAround()
    {
        if (Parent is UiRect above)
            Layout.Mark(above);
    }

    Rect Room => Parent is UiRect above ? above.Local : default;

    /// <summary>Where the anchors lie for the pivot, in the parent's space.</summary>
    Vector2 Reference(Rect room) => room.Corner + room.Size * (anchorMin + (anchorMax - anchorMin) * pivot);

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;

        field = value;
        Arrange();
    }

    void Span(Vector2 lower, Vector2 upper)
    {
        sizeDelta = upper - lower;
        anchored = lower + sizeDelta * pivot;
        Arrange();
    }

    /// <summary>Works out size and position; what hangs on this rectangle follows when it has changed.</summary>
    void Arrange()
    {
        var room = Room;
        var place = new Vector3(Reference(room) + anchored, LocalPosition.Z);
        if (place != LocalPosition)
            base.MoveTo(place);

        var size = (anchorMax - anchorMin) * room.Size + sizeDelta;
        var local = new Rect(-pivot * size, size);
        if (local == Local)
            return;

        var isResized = local.Size != Local.Size;
        Local = local;
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is UiRect below)
                below.Arrange();
        if (isResized && Object != null)
            TellResized();
    }

    void TellResized()
    {
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is IResized listener && !Object.Components[i].Gone)
                Guard.Run(static listener => listener.OnResized(), listener, Object.Components[i]);
    }
}
