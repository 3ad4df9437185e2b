using Platform;

namespace Game.UI;

/// <summary>
/// Offered to templates: lists items as cells in rows. A cell stays in the row that it was made in for as long as its item is listed, and is destroyed
/// then.
/// </summary>
public sealed class CollectionInfinityScrollBinder : ACollectionBinder
{
    readonly List<SceneObject> rows = [];
    Dictionary<object, SceneObject> cells = [];

    /// <summary>The template of a row.</summary>
    public required SceneObject ParentPrefab { get; init; }

    /// <summary>Cells in a row; with 0 all are in one.</summary>
    public int ElementsCountInParentPrefab { get; init; }

    /// <summary>A new row is complete, with the items of its cells in their order.</summary>
    public UiEvent<(SceneObject Row, List<object> Items)> SetupEvent { get; } = new();

    protected override void Show(Collection value)
    {
        if (value.IsEmpty)
        {
            RemoveAllBut([]);
            return;
        }

        if (value.Comparer is { } comparer && comparer != cells.Comparer)
            cells = new(cells, comparer);
        if (ByFrame)
            cells.Values.SetActive(false);
        RunningFill = StartRoutine(Fill([.. value]));
    }

    IEnumerator<Wait> Fill(List<object> items)
    {
        var position = 0;
        foreach (var chunk in items.Chunk(ElementsCountInParentPrefab == 0 ? items.Count : Math.Abs(ElementsCountInParentPrefab)))
        {
            SceneObject? row = null;
            List<object> added = [];
            foreach (var item in chunk)
            {
                if (!cells.TryGetValue(item, out var cell))
                {
                    row ??= CreateRow();
                    cells[item] = cell = Create(Prefab!, row.Transform);
                    added.Add(item);
                }

                cell.Transform.Index = position++;
                cell.Active = true;
                if (ByFrame)
                    yield return Wait.Frame;
            }

            if (row != null)
                SetupEvent.Raise((row, added));
        }

        RemoveAllBut(items);
        OnComplete.Raise();
    }

    SceneObject CreateRow()
    {
        rows.Add(Create(ParentPrefab, Container!));
        return rows[^1];
    }

    void RemoveAllBut(List<object> items)
    {
        foreach (var gone in cells.Keys.Except(items, cells.Comparer).ToList())
        {
            cells.Remove(gone, out var cell);
            Scene.Destroy(cell);
        }

        foreach (var empty in rows.Except(cells.Values.Select(cell => cell.Transform.Parent!.Object)).ToList())
        {
            rows.Remove(empty);
            Scene.Destroy(empty);
        }
    }
}
