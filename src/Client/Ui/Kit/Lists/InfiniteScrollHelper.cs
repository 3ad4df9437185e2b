using Platform;

namespace Game.UI;

/// <summary>Sits on a list's content and has the cells measured anew when the content's size across the list changes.</summary>
public sealed class InfiniteScrollHelper : Component, IResized
{
    InfiniteScroll? list;
    ScrollDirection direction;
    float lastSize;

    public void Setup(InfiniteScroll listScrollRect)
    {
        list = listScrollRect;
        SetScrollDirection(list.ScrollDir);
    }

    public void SetScrollDirection(ScrollDirection scrollDirection)
    {
        if (list == null)
        {
            Log.Write(LogType.Error, "No ListScrollRect set in ListScrollRectHelper when trying to set the scroll direction.", this);
            return;
        }

        direction = scrollDirection;
        lastSize = GetSize();
    }

    public float GetSize() => ((UiRect)Transform).Size[direction == ScrollDirection.Horizontal ? 1 : 0];

    public void OnResized()
    {
        if (list == null || GetSize() == lastSize)
            return;

        lastSize = GetSize();
        list.MarkForRefresh = true;
    }
}
