using Platform;

namespace Game.UI;

/// <summary>Where in the view an item ends up.</summary>
public enum ListAnchor { Beginning = 0, Middle = 1, End = 2 }

// The wheel, the scroll bar and the animated scroll.
public sealed partial class InfiniteScroll
{
    const float ArrivalDistance = 0.5f;

    sealed record AnimatedScroll(int Index, ListAnchor Anchor, float Offset, float Milliseconds, float StartedAt, Action? OnComplete);

    AnimatedScroll? animatedScroll;

    /// <summary>The list's own bar, whose value is 0 where the list begins. It hides while all items fit.</summary>
    public ScrollBar? Scrollbar { get; set; }

    /// <summary>Glides to an item, slowly at first. A drag or a refresh ends that without a call.</summary>
    /// <param name="scrollDelta">The pace in milliseconds: the larger, the longer it takes.</param>
    public void ScrollToListItem(int itemIndex, ListAnchor anchor, float offset, float scrollDelta, Action? onComplete)
    {
        Initialize();
        if (!Has(itemIndex))
            throw new ArgumentOutOfRangeException(nameof(itemIndex), itemIndex < 0
                ? $"[ListScrollRect] ScrollToListItem: itemIndex ({itemIndex}) must be greater than of equal to 0."
                : $"[ListScrollRect] ScrollToListItem: itemIndex ({itemIndex}) must be less than the item count ({itemCount}).");

        Halt();
        animatedScroll = new(itemIndex, anchor, offset, scrollDelta, Clock.RealNow, onComplete);
    }

    public override void DragBegin(PointerInfo pointer)
    {
        base.DragBegin(pointer);
        animatedScroll = null;
    }

    /// <summary>Either wheel moves the list, by the whole step also where the cells for it don't exist yet.</summary>
    public override void Wheel(PointerInfo pointer)
    {
        if (visible.Count == 0 || animatedScroll != null || IsDragging)
            return;

        var (right, up) = (pointer.Wheel.X, pointer.Wheel.Y);
        var notches = MathF.Abs(right) > MathF.Abs(up) ? right : -up;
        Halt();
        ScrollBy(notches * WheelStep * (Axis == 1 ? -Growth : Growth));
    }

    void StepAnimatedScroll()
    {
        if (animatedScroll is not { } scroll || visible.Count == 0)
            return;

        var target = GetItemPosition(scroll.Index, out var size) + scroll.Offset + scroll.Anchor switch
        {
            ListAnchor.End => size + PaddingEnd - ViewSize,
            ListAnchor.Middle => (size - ViewSize) / 2,
            _ => 0,
        };

        // An item near an end of the list can't come everywhere in the view.
        if (!Has(visible[0].Index - 1))
            target = Math.Max(target, 0);
        if (!Has(visible[^1].Index + 1))
            target = Math.Min(target, Content.Size[Axis] - ViewSize);
        if (MathF.Abs(target - ViewStart) <= ArrivalDistance)
        {
            animatedScroll = null;
            scroll.OnComplete?.Invoke();
            return;
        }

        var pace = scroll.Milliseconds > 0 ? (Clock.RealNow - scroll.StartedAt) * 1000 / scroll.Milliseconds : float.MaxValue;
        ScrollBy((target - ViewStart) * Math.Clamp(Clock.RealFrameTime * 100 * pace, 0, 1));
    }

    /// <summary>
    /// The bar counts items, not lengths, which are not known for most of them. So it never steps back while the list moves on, and
    /// reaches its ends with the list.
    /// </summary>
    void ShowScrollbar()
    {
        if (Scrollbar is not { } bar)
            return;

        var (before, after) = visible.Count == 0 ? (0, 0) : (ItemsBefore(ViewStart), itemCount - ItemsBefore(ViewEnd));
        bar.Object.Active = visible.Count > 0 && Content.Size[Axis] > ViewSize + Tolerance;
        if (before + after <= 0 || bar.State == SelectState.Pressed)
            return;

        bar.Size = Math.Min(0.9f, ViewSize / ((averageSize + Spacing) * itemCount));
        bar.SetQuietly(before / (before + after));
    }

    void FollowScrollbar(float value)
    {
        if (visible.Count == 0)
            return;

        Halt();
        animatedScroll = null;

        // How many items fit into the view is known only where it arrives, so the place is worked out a second time there.
        for (var round = 0; round < 2; round++)
        {
            var before = value * (itemCount - (ItemsBefore(ViewEnd) - ItemsBefore(ViewStart)));
            var index = Math.Min((int)before, itemCount - 1);
            if (index < visible[0].Index || index > visible[^1].Index)
                GoToListItem(index);
            if (visible.Count == 0)
                return;

            var start = GetItemPosition(index, out var size);
            ScrollBy(value is 0 or 1 ? (value * 2 - 1) * ViewSize * 2 : start + (before - index) * (size + Spacing) - ViewStart);
        }
    }

    /// <summary>How many items lie before a place in the content, the one that it cuts in part.</summary>
    float ItemsBefore(float place)
    {
        var cell = visible.FindLast(cell => cell.Start <= place) ?? visible[0];
        var length = cell.Size + (Has(cell.Index + 1) ? Spacing : 0);
        return cell.Index + Math.Clamp((place - cell.Start) / Math.Max(1, length), 0, 1);
    }
}
