using Platform;

namespace Game.UI;

/// <summary>Where an <see cref="InfiniteScroll"/> gets its cells. An endless list also asks for indices below 0 and beyond the count.</summary>
public interface IContentFiller
{
    /// <summary>The cell of an item, filled with its data.</summary>
    /// <param name="obj">A used cell of the same kind to fill anew; without one, a cell is made.</param>
    SceneObject? GetListItem(int index, int itemType, SceneObject? obj);

    int GetItemCount();

    /// <summary>The kind of cell that an item needs; 0 where there is only one.</summary>
    int GetItemType(int index);
}
