namespace Platform;

/// <summary>
/// Places its children one after another. They grow from their minimum to their preferred size as room allows; flexible ones share the rest.
/// </summary>
public abstract class LineGroup : LayoutGroup
{
    readonly int along;
    float spacing;
    bool stretches = true;

    protected LineGroup(int along) => this.along = along;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Whether the children fill the group across the line.</summary>
    public bool Stretches { get => stretches; set => Set(ref stretches, value); }

    float PaddingOf(int axis) => axis == 0 ? Padding.Across : Padding.Down;

    protected override void MeasureItems(int axis)
    {
        var (minimum, preferred, flexible) = (0f, 0f, 0f);
        foreach (var item in Items)
        {
            var extent = Layout.PreferredExtent(item, axis);
            if (axis == along)
            {
                minimum += extent.Minimum;
                preferred += extent.Preferred;
                flexible += extent.Flexible;
            }
            else
            {
                minimum = Math.Max(minimum, extent.Minimum);
                preferred = Math.Max(preferred, extent.Preferred);
                flexible = Math.Max(flexible, extent.Flexible);
            }
        }
        var fixedRoom = PaddingOf(axis) + (axis == along ? spacing * Math.Max(0, Items.Count - 1) : 0);
        Report(axis, new Extent(minimum + fixedRoom, preferred + fixedRoom, flexible));
    }

    protected override void PlaceItems(int axis)
    {
        if (axis == along)
            PlaceAlong(axis);
        else
            PlaceAcross(axis);
    }

    void PlaceAcross(int axis)
    {
        var room = Rect.Size[axis] - PaddingOf(axis);
        foreach (var item in Items)
        {
            var extent = Layout.PreferredExtent(item, axis);
            var size = stretches || extent.Flexible > 0 ? room : Math.Clamp(room, extent.Minimum, extent.Preferred);
            PlaceItem(item, axis, Offset(axis, size), size);
        }
    }

    void PlaceAlong(int axis)
    {
        var wanted = PreferredExtent(axis);
        var size = Rect.Size[axis];
        var grown = wanted.Preferred > wanted.Minimum ? Math.Clamp((size - wanted.Minimum) / (wanted.Preferred - wanted.Minimum), 0, 1) : 1;
        var spare = Math.Max(0, size - wanted.Preferred);
        var share = wanted.Flexible > 0 ? spare / wanted.Flexible : 0;
        var at = share > 0 ? Offset(axis, size - PaddingOf(axis)) : Offset(axis, Math.Max(wanted.Minimum, Math.Min(size, wanted.Preferred)) - PaddingOf(axis));
        for (var i = 0; i < Items.Count; i++)
        {
            var item = Items[i];
            var extent = Layout.PreferredExtent(item, axis);
            var length = extent.Minimum + (extent.Preferred - extent.Minimum) * grown + extent.Flexible * share;
            PlaceItem(item, axis, at, length);
            at += length + spacing;
        }
    }
}

public sealed class HorizontalGroup() : LineGroup(0);

public sealed class VerticalGroup() : LineGroup(1);
