using Platform;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <summary>A few reward cells in a row. Cells without a reward are hidden.</summary>
sealed class LootCells(UiRect row, int count, float size)
{
    readonly OfferLootItem[] cells = [.. Enumerable.Range(0, count).Select(_ => row.AddPart<OfferLootItem>().PreferredSize(size, size))];

    /// <param name="shines">Whether items have their light behind them.</param>
    public void Show(IReadOnlyList<LootDescriptor> loot, bool shines = false, bool isMuted = false)
    {
        // Rows stand below each other, so each kind keeps to its column.
        loot = [.. loot.OrderBy(it => it.Type)];
        foreach (var (index, cell) in cells.Index())
        {
            cell.Object.Active = index < loot.Count;
            if (index >= loot.Count)
                continue;

            cell.Init(loot[index]);
            cell.EnableEffect = shines;
            cell.Marks = isMuted ? CardMarks.Muted : CardMarks.None;
        }
    }
}
