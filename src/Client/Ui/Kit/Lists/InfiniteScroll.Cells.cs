using System.Numerics;
using Platform;

namespace Game.UI;

// Which cells exist, and where they lie.
//
// All lengths run from the edge where the list begins towards its end, whichever edge that is. The content covers only the cells that
// exist, and a view's length of empty room on each side where more items follow, so that the scroll view meets an end only where the list
// has one. When cells come and go, the content's origin moves and the cells stay where they are on the screen.
public sealed partial class InfiniteScroll
{
    const float Tolerance = 0.01f;

    /// <summary>Ends a pass through an endless list whose cells have no size.</summary>
    const int MaxCellsPerPass = 10_000;

    /// <summary>The index of a cell that was not in view before a refresh.</summary>
    const int Nowhere = int.MinValue;

    sealed class ListItemInfo(UiRect rect, int itemType)
    {
        public UiRect Rect => rect;
        public int ItemType => itemType;
        public int Index;
        public float Start, Size;
        public float End => Start + Size;
    }

    /// <summary>In the order of their indices, without a gap.</summary>
    readonly List<ListItemInfo> visible = [];

    /// <summary>Cells that can be used again, beginning with the oldest.</summary>
    readonly List<ListItemInfo> pooled = [];

    UiRect poolContainer = null!;
    int itemCount;
    bool isAwaitingRefresh;

    /// <summary>The refresh that runs has found more or fewer items, so that others may lie in the old places.</summary>
    bool haveItemsMoved;

    /// <summary>The average of the cells measured lately: the guess for those that don't exist.</summary>
    float averageSize;

    /// <summary>What lies before the first cell of a short list that begins in the middle.</summary>
    float centringOffset;

    int Axis => ScrollDir == ScrollDirection.Vertical ? 1 : 0;

    /// <summary>1 when the list grows up or to the right, else -1.</summary>
    int Growth => Axis == 1 ? (int)VerticalAnchor : HorizontalAnchor == HorizontalAnchor.Right ? -1 : 1;

    float ViewSize => Rect.Size[Axis];
    float ViewStart => -Growth * Content.Anchored[Axis];
    float ViewEnd => ViewStart + ViewSize;

    /// <summary>Where an item begins in the content; for one that is not in view, a guess.</summary>
    public float GetItemPosition(int itemIndex, out float size)
    {
        size = averageSize;
        if (visible is not [var first, ..])
            return 0;

        var last = visible[^1];
        if (itemIndex < first.Index)
            return first.Start - (first.Index - itemIndex) * (averageSize + Spacing);
        if (itemIndex > last.Index)
            return last.End + Spacing + (itemIndex - last.Index - 1) * (averageSize + Spacing);

        var cell = visible[itemIndex - first.Index];
        size = cell.Size;
        return cell.Start;
    }

    /// <summary>Fits the content to the cells that exist. Nothing moves on the screen.</summary>
    public void TrimContainerSize()
    {
        if (visible is not [var first, ..])
            return;

        var shift = (Has(first.Index - 1) ? ViewSize : PaddingBegin + centringOffset) - first.Start;
        if (MathF.Abs(shift) > Tolerance)
        {
            foreach (var cell in visible)
                Place(cell, cell.Start + shift);
            ShiftView(shift);
        }

        var last = visible[^1];
        Content.SetSize(Axis, Math.Max(ViewSize, last.End + (Has(last.Index + 1) ? ViewSize : PaddingEnd)));
    }

    /// <summary>The same after so many seconds.</summary>
    public void TrimContainerSize(float delay)
    {
        StartRoutine(TrimLater());

        IEnumerator<Wait> TrimLater()
        {
            yield return Wait.Seconds(delay);
            TrimContainerSize();
        }
    }

    bool Has(int index) => IsEndless || index >= 0 && index < itemCount;

    float RoomBefore(int index) => PaddingBegin + (index == 0 ? 0 : Spacing);

    void Scrolled()
    {
        if (isAwaitingRefresh && visible.Count == 0 || itemCount == 0)
            return;

        if (visible.Count > 0)
        {
            UpdateListItems();
            return;
        }

        Log.Write(LogType.Warning, "Something bad happened and now there are no visible items in the list. Since we have no idea what items "
            + "need to be generate we are going to rebuild the list from the beginning.", this);
        RefreshContent(0, 0);
    }

    /// <summary>Moves the view towards the end, or back, and no further than the list goes.</summary>
    void ScrollBy(float distance)
    {
        ShiftView(distance);
        UpdateListItems();

        // Stepping back from the end uncovers cells before it, which may show that the list is shorter than the view.
        ShiftView(Math.Min(0, Content.Size[Axis] - ViewEnd));
        UpdateListItems();
        ShiftView(Math.Max(0, -ViewStart));
        UpdateListItems();
    }

    void ShiftView(float distance) => ShiftContent(-Growth * distance * (Axis == 1 ? Vector2.UnitY : Vector2.UnitX));

    /// <summary>Cells that have left the view go to the pool, and what is uncovered is filled.</summary>
    void UpdateListItems()
    {
        for (var i = 0; i < MaxCellsPerPass && visible.Count > 0; i++)
        {
            while (visible.Count > 1 && visible[0].End + Spacing < ViewStart)
                ReturnToPool(0);
            while (visible.Count > 1 && visible[^1].Start - Spacing > ViewEnd)
                ReturnToPool(visible.Count - 1);
            if (!Prepend() && !Append())
                break;
        }

        TrimContainerSize();
    }

    bool Prepend()
    {
        var first = visible[0];
        if (first.Start - Spacing <= ViewStart || Generate(first.Index - 1) is not { } cell)
            return false;

        Place(cell, first.Start - Spacing - cell.Size);
        visible.Insert(0, cell);
        return true;
    }

    bool Append()
    {
        var last = visible[^1];
        if (last.End + Spacing >= ViewEnd || Generate(last.Index + 1) is not { } cell)
            return false;

        Place(cell, last.End + Spacing);
        visible.Add(cell);
        return true;
    }

    /// <summary>A filled and measured cell in the content; none for an item that the list does not have.</summary>
    ListItemInfo? Generate(int index)
    {
        if (!Has(index))
            return null;

        var itemType = ContentFillerInterface!.GetItemType(index);

        // A click on a cell may have begun, and is meant for the item that was there. So if the items have kept their places, each gets its own cell
        // back. If they may have moved, none does.
        var used = pooled.Find(cell => cell.ItemType == itemType && (cell.Index == index) != haveItemsMoved)
            ?? (haveItemsMoved ? null : pooled.Find(cell => cell.ItemType == itemType));
        if (ContentFillerInterface.GetListItem(index, itemType, used?.Rect.Object) is not { Transform: UiRect rect })
        {
            Log.Write(LogType.Error, $"GetListItem returned a null object for item at index {index}", this);
            return null;
        }

        var cell = rect == used?.Rect ? used : new ListItemInfo(rect, itemType);
        pooled.Remove(cell);
        rect.SetParent(Content, keepWorld: false);
        rect.Object.Active = true;
        AnchorAtStart(rect);
        Layout.Rebuild(rect);
        cell.Index = index;
        cell.Size = rect.Size[Axis];
        averageSize = averageSize == 0 ? cell.Size : float.Lerp(averageSize, cell.Size, 0.02f);
        return cell;
    }

    void Place(ListItemInfo cell, float start)
    {
        cell.Start = start;
        var anchored = cell.Rect.Anchored;
        anchored[Axis] = Growth * start;
        cell.Rect.Anchored = anchored;
    }

    void CentreIfShort()
    {
        if (Axis == 1 || HorizontalAnchor != HorizontalAnchor.Middle || visible.Count < itemCount)
            return;

        centringOffset = Math.Max(0, ViewSize - visible[^1].End - PaddingEnd) / 2;
        foreach (var cell in visible)
            Place(cell, cell.Start + centringOffset);
    }

    void AnchorAtStart(UiRect rect)
    {
        var (min, max, pivot) = (rect.AnchorMin, rect.AnchorMax, rect.Pivot);
        min[Axis] = max[Axis] = pivot[Axis] = Growth > 0 ? 0 : 1;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (min, max, pivot);
    }

    void ReturnAllToPool()
    {
        centringOffset = 0;

        // No click can have begun on those that lie there already, so they serve for any item.
        foreach (var cell in pooled)
            cell.Index = Nowhere;
        while (visible.Count > 0)
            ReturnToPool(visible.Count - 1);
    }

    void ReturnToPool(int place)
    {
        var cell = visible[place];
        visible.RemoveAt(place);
        cell.Rect.Object.Active = false;
        cell.Rect.SetParent(poolContainer, keepWorld: false);
        pooled.Add(cell);
        cell.Rect.Object.Get<IMonoPoolItem>()?.Reset();
    }
}
