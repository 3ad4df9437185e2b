using Game.Tutorials;
using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views;

/// <summary>Cards in rows, of which only those in view exist: an inventory may hold thousands of items.</summary>
public sealed class EquipmentGrid : Component, IContentFiller
{
    public const int ItemsInRow = 5;

    readonly List<EquipmentItem> cards = [];
    SceneObject rowTemplate = null!;
    Action<EquipmentItem, EquipmentDataWithNotif> setup = null!;
    InfiniteScroll list = null!;

    public List<EquipmentDataWithNotif> Entries { get; private set; } = [];

    /// <summary>The cards that show an entry now, in the order in which they were first filled.</summary>
    public IEnumerable<EquipmentItem> Cards => cards.Where(card => card.Live()?.ActiveAndEnabled == true);

    /// <param name="setup">Shows an entry on a new or a used card.</param>
    public static EquipmentGrid Add(UiRect parent, ElementType cardType, Action<EquipmentItem, EquipmentDataWithNotif> setup)
    {
        var holder = parent.AddPart("Grid").Fill();
        return holder.Object.Add(new EquipmentGrid
        {
            setup = setup,
            list = holder.AddRecyclingList(holder.Object, spacing: 20).Fill(),
            rowTemplate = Templates.Local("Row", () => EquipmentListItemContainer.Build(cardType)),
        });
    }

    /// <param name="fromStart">Otherwise what is in view stays where it is.</param>
    public void Show(List<EquipmentDataWithNotif> entries, bool fromStart = false)
    {
        Entries = entries;
        if (!list.Initialized || !ActiveAndEnabled)
            return;

        if (fromStart)
        {
            list.Halt();
            list.RefreshContent(0);
        }
        else
            list.RefreshContent();
    }

    public int GetItemCount() => (Entries.Count + ItemsInRow - 1) / ItemsInRow;
    public int GetItemType(int index) => 0;

    public SceneObject GetListItem(int index, int itemType, SceneObject? obj)
    {
        var row = obj?.Get<EquipmentListItemContainer>() ?? CreateRow();
        foreach (var (position, card) in row.Cards.Index())
        {
            var entry = Entries.ElementAtOrDefault(index * ItemsInRow + position);
            if (entry != null)
                setup(card, entry);
            card.Object.Active = entry != null;
        }

        return row.Object;
    }

    EquipmentListItemContainer CreateRow()
    {
        var row = Scene.Create(rowTemplate, list.Content).Get<EquipmentListItemContainer>()!;
        Object.Get<UIView>(Find.Parents | Find.Inactive)?.InjectParts(row.Object);
        cards.AddRange(row.Cards);
        return row;
    }
}

/// <summary>One row of the grid. Its cards share the width evenly.</summary>
public sealed class EquipmentListItemContainer : MonoPoolItem
{
    const float CardWidth = 172, CardHeight = 200;

    public List<EquipmentItem> Cards { get; } = [];

    public static SceneObject Build(ElementType cardType)
    {
        var root = ListPieces.Row("Row", CardHeight);
        var row = root.Object.Add<EquipmentListItemContainer>();
        for (var i = 0; i < EquipmentGrid.ItemsInRow; i++)
        {
            var card = root.AddPart(new EquipmentItem { TakesTaps = true, ElementType = cardType }).Anchor(Alignment.Centre, 0, 0, CardWidth, CardHeight);
            var rect = (UiRect)card.Transform;
            rect.AnchorMin = rect.AnchorMax = new((i + 0.5f) / EquipmentGrid.ItemsInRow, 0.5f);
            row.Cards.Add(card);
        }

        return root.Object;
    }
}
