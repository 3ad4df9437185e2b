using Platform;

namespace Game.UI;

/// <summary>A list's source made of callbacks, for a view that has several lists or would not be a source itself.</summary>
public sealed class InfiniteScrollFiller : Component, IContentFiller
{
    Func<int, int, SceneObject?, SceneObject?> getListItem = null!;
    Func<int> getItemCount = () => 0;
    Func<int, int> getItemType = null!;

    public InfiniteScroll InfiniteScroll { get; init; } = null!;

    public void Init(Func<int, int, SceneObject?, SceneObject?> getListItem, Func<int> getItemCount, Func<int, int> getItemType)
    {
        this.getListItem = getListItem;
        this.getItemCount = getItemCount;
        this.getItemType = getItemType;
    }

    public SceneObject? GetListItem(int index, int itemType, SceneObject? obj) => getListItem(index, itemType, obj);

    public int GetItemCount() => getItemCount();

    public int GetItemType(int index) => getItemType(index);
}
