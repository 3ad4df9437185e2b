using Platform;

namespace Game.UI;

/// <summary>
/// A flat list of cells. An item gets the cell that showed an equal item, else any cell that is shown, else a free one, else a new
/// one; cells are hidden and kept, never destroyed.
/// </summary>
public sealed class CollectionBinder : ACollectionBinder
{
    readonly List<CollectionItemInfo> free = [];
    List<CollectionItemInfo> shown = [];
    Transform? freeHolder;

    /// <summary>For each item in turn, with the cell that is to show it.</summary>
    public UiEvent<(SceneObject Object, object Item, bool IsNew)> SetupEvent { get; } = new();

    /// <summary>Puts the cells into the order of their items. A fill frame by frame always does.</summary>
    public bool UseInvertSibling { get; init; } = true;

    /// <summary>The cells that are shown, in the order of their items.</summary>
    public IEnumerable<SceneObject> Cells => shown.Select(cell => cell.Object);

    /// <summary>A cell for the item from those that are free, or a new one.</summary>
    public CollectionItemInfo GetPooledObj(object item)
    {
        if ((free.Find(cell => Equals(cell.Data, item)) ?? free.LastOrDefault()) is not { } found)
            return new CollectionItemInfo(Create(Prefab!, Container!)) { Data = item, IsNew = true };

        free.Remove(found);
        found.Data = item;
        found.IsNew = false;
        found.Object.Transform.SetParent(Container, keepWorld: false);
        found.Object.Active = true;
        return found;
    }

    public void ReturnToPool(CollectionItemInfo cell)
    {
        cell.Object.Active = false;
        cell.Object.Transform.SetParent(freeHolder ??= CreateFreeHolder(), keepWorld: false);
        shown.Remove(cell);
        free.Add(cell);
    }

    public void ReturnAllToPool()
    {
        while (shown.Count > 0)
            ReturnToPool(shown[0]);
    }

    /// <summary>Resets the cells that their setup has switched off.</summary>
    public void ResetMonoPoolItems()
    {
        foreach (var cell in shown.Where(cell => !cell.Object.Active))
            cell.MonoPoolItem?.Reset();
    }

    protected override void Show(Collection value)
    {
        if (ByFrame && Object.ActiveInScene && !value.IsEmpty)
        {
            ReturnAllToPool();
            RunningFill = StartRoutine(FillByFrame([.. value]));
        }
        else
        {
            FillAtOnce(value.IsEmpty ? [] : [.. value]);
        }

        ResetMonoPoolItems();
    }

    void FillAtOnce(List<object> items)
    {
        var old = shown;
        shown = [];
        foreach (var item in items)
        {
            var cell = old.Find(candidate => Equals(candidate.Data, item)) ?? old.FirstOrDefault() ?? GetPooledObj(item);
            old.Remove(cell);
            cell.Data = item;
            Place(cell, UseInvertSibling);
        }

        old.ForEach(ReturnToPool);
        OnComplete.Raise();
    }

    IEnumerator<Wait> FillByFrame(List<object> items)
    {
        foreach (var item in items)
        {
            Place(GetPooledObj(item), inOrder: true);
            yield return Wait.Frame;
        }

        OnComplete.Raise();
    }

    void Place(CollectionItemInfo cell, bool inOrder)
    {
        var position = shown.Count;
        shown.Add(cell);
        SetupEvent.Raise((cell.Object, cell.Data, cell.IsNew));
        if (inOrder)
            cell.Object.Transform.Index = position;
    }

    Transform CreateFreeHolder()
    {
        var holder = UiRect.New("PooledItems", Transform);
        holder.Object.Active = false;
        return holder;
    }

    public sealed class CollectionItemInfo(SceneObject cell)
    {
        public SceneObject Object => cell;
        public IMonoPoolItem? MonoPoolItem { get; } = cell.Get<IMonoPoolItem>();
        public required object Data { get; set; }

        /// <summary>The cell has never been free.</summary>
        public bool IsNew { get; set; }
    }
}
