namespace Platform;

/// <summary>Places its active children. Derived groups measure them and say where each goes.</summary>
public abstract class LayoutGroup : Component, ILayoutInput, ILayoutPlacer, IResized
{
    readonly Extent[] wanted = [Extent.Unset, Extent.Unset];
    Margins padding;
    Alignment alignment = Alignment.TopLeft;

    /// <summary>Free space inside the edges.</summary>
    public Margins Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Where the children lie when they don't need all the room.</summary>
    public Alignment Alignment { get => alignment; set => Set(ref alignment, value); }

    public int Priority => 0;

    protected UiRect Rect => (UiRect)Transform;

    /// <summary>The children that take part, in their order.</summary>
    protected List<UiRect> Items { get; } = [];

    public void Measure(int axis)
    {
        if (axis == 0)
            FindItems();
        MeasureItems(axis);
    }

    public Extent PreferredExtent(int axis) => wanted[axis];

    public void Place(int axis) => PlaceItems(axis);

    public void OnResized() => Mark();

    /// <summary>Adds up what the items want and calls <see cref="Report"/>.</summary>
    protected abstract void MeasureItems(int axis);

    /// <summary>Gives every item its place along the axis with <see cref="PlaceItem"/>.</summary>
    protected abstract void PlaceItems(int axis);

    /// <summary>What the whole group wants, padding included.</summary>
    protected void Report(int axis, Extent extent) => wanted[axis] = extent;

    /// <summary>Where the items begin, from the left or top edge, when they need so much room without the padding.</summary>
    protected float Offset(int axis, float needed)
    {
        var (before, both) = axis == 0 ? (padding.Left, padding.Across) : (padding.Top, padding.Down);
        return before + (Rect.Size[axis] - both - needed) * (axis == 0 ? alignment.Across() : alignment.Down());
    }

    /// <summary>Gives an item its distance from the left or top edge, and its size.</summary>
    protected static void PlaceItem(UiRect item, int axis, float at, float size)
    {
        var (min, max, anchored) = (item.AnchorMin, item.AnchorMax, item.Anchored);
        min[axis] = max[axis] = axis;
        (item.AnchorMin, item.AnchorMax) = (min, max);
        item.SetSize(axis, size);
        var extent = item.Size[axis];
        anchored[axis] = axis == 0 ? at + extent * item.Pivot.X : -at - extent * (1 - item.Pivot.Y);
        item.Anchored = anchored;
    }

    /// <summary>Sets a field and marks for layout only when it has changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        Mark();
    }

    protected void Mark() => Layout.MarkOf(this);

    protected override void OnEnabled() => Mark();

    protected override void OnDisabled() => Mark();

    void FindItems()
    {
        Items.Clear();
        foreach (var child in Transform.Children)
            if (child is UiRect { Object.Active: true, Gone: false } item && item.Object.Get<LayoutElement>() is not { Enabled: true, Ignored: true })
                Items.Add(item);
    }
}
