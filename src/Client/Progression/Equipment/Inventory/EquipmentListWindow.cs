using Game.Net;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Types;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <param name="slot">The list begins with the items that fit there, and with the one that is worn chosen.</param>
public sealed class EquipmentListWindowData(UserSlot slot) : UIData
{
    public UserSlot Slot => slot;
    public EquipmentType EquipmentType => slot.EquipmentType;
}

public enum EquipmentDetailPopupState { Undefined = 0, NoSelected = 1, NoEquipment = 2, Equipment = 3, EquipmentComparison = 4 }

/// <summary>The inventory: the six slots, the chosen item alone or beside the one that is worn, and all items that fit the slot in focus.</summary>
public sealed class EquipmentListWindow : UIView<EquipmentListWindowData>, IUIFullScreen
{
    const float SlotsTop = 186, SlotHeight = 178, PanelsTop = 392, GridTop = 1090;

    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly Game game = null!;

    readonly List<EquipmentSlot> slots = [];
    EquipmentInfoItem infoItem = null!, slotInfoItem = null!, comparisonInfoItem = null!;
    EquipmentGrid grid = null!;
    EquipmentDataWithNotif? worn;
    bool isWaiting;

    public EquipmentDetailPopupState ViewState { get; private set; }

    /// <summary>The chosen item.</summary>
    public EquipmentDataWithNotif? ComparisonData { get; private set; }

    /// <summary>The slot whose kind is listed; none lists all.</summary>
    public UserSlot? FocusSlot { get; private set; }

    /// <summary>An item that waits for the player to say which of two taken slots it goes to.</summary>
    public EquipmentData? FocusItem { get; private set; }

    public bool ItemsInFocus => FocusItem != null;
    public string SlotName => FocusSlot == null ? ScriptLocalization.InventoryTabAllItems : ScriptLocalization.Get($"{FocusSlot.EquipmentType}");
    public bool NoEquipment => grid.Entries.Count == 0;
    public bool CanEquip => ComparisonData != null && !equipment.InSlot(ComparisonData.Data.ObjectId);
    public bool CanUnequip => !CanEquip && ViewState == EquipmentDetailPopupState.Equipment;
    public bool NetworkIsEnabled => rpc.Connected;

    public override void OnBackPress()
    {
        if (ItemsInFocus)
            CancelChoosing();
        else
            base.OnBackPress();
    }

    public void EquipItem()
    {
        if (ComparisonData?.Data is not { } item)
            return;

        var fitting = equipment.GetSlots(item.Type);
        if ((FocusSlot ?? (fitting is [var only] ? only : Array.Find(fitting, slot => !slot.HasItem))) is { } target)
            Equip(target, item);
        else
            FocusEquipment(item);
    }

    public void UnequipItem()
    {
        var slot = Array.Find(equipment.GetAllSlots(), slot => slot.EquipmentId == ComparisonData?.Data.ObjectId) ?? FocusSlot;
        if (slot == null)
            return;

        Send(() => equipment.UnequipItem(slot), () =>
        {
            Show(choice: null, slot);
            UiSound.Play(AudioId.StoneThrow);
        });
    }

    public void CancelChoosing() => FocusEquipment(null);

    protected override void Build(UiRect root)
    {
        var frame = root.AddBareWindowFrame(EButtonColor.Blue, GridTop, lightX: null, lightY: 640);
        frame.Back.Tag(ElementType.InventoryBackButton).Tag(ElementType.EquipmentBackButton);
        BuildPanels(frame.Top.AddPart("Panels").Anchor(Alignment.Top, 0, PanelsTop, 1020, EquipmentInfoItem.Height));
        frame.Top.AddHeading(() => SlotName).AlongBottom(8, 76, margin: 24);

        grid = EquipmentGrid.Add(frame.Body, ElementType.MenuHeroEquipmentWindowDetailSelectedItemChooseSlot, SetUpCard);
        frame.Body.AddEmptyState("chest/common", () => ScriptLocalization.Inventory_Empty).ShowIf(() => NoEquipment);

        frame.Footer.AddButton(EButtonColor.Gold, () => worn == null ? ScriptLocalization.Inventory_Equip : ScriptLocalization.Inventory_Replace, EquipItem)
            .Named("Equip").Tag(ElementType.MenuHeroEquipmentWindowDetailEquipButton)
            .ShowIf(() => CanEquip).Bind(new ButtonNetworkBinder(), () => NetworkIsEnabled);
        frame.Footer.AddButton(EButtonColor.Blue, () => ScriptLocalization.Inventory_Unequip, UnequipItem).IgnoreHurry()
            .ShowIf(() => CanUnequip).Bind(new ButtonNetworkBinder(), () => NetworkIsEnabled);

        // The question darkens all but the slots.
        var question = root.AddShade(0.92f).Named("ChooseSlot").ShowIf(() => ItemsInFocus).Rect;
        question.AddText(() => ScriptLocalization.Inventory_ChooseSlot, Theme.Title).AlongTop(PanelsTop + 60, 90, margin: 40);
        question.AddButton(EButtonColor.Red, () => ScriptLocalization.Cancel, CancelChoosing)
            .Anchor(Alignment.Top, 0, PanelsTop + 200, Buttons.Width, Buttons.Height);

        var row = root.AddRow(16, Alignment.Centre).AlongTop(SlotsTop, SlotHeight);
        for (var type = SlotType.Weapon; type <= SlotType.RightPet; type++)
            slots.Add(row.AddPart(new EquipmentSlot { SlotType = type }).PreferredSize(156, SlotHeight));
        slots[0].Button.Tag(ElementType.EquipmentSlotWeapon);
    }

    protected override void OnOpen()
    {
        equipment.OnAddEquipment.Subscribe(Lifetime, _ => Refresh());
        equipment.OnRemoveEquipment.Subscribe(Lifetime, _ => Refresh());
        equipment.OnUpdateEquipment.Subscribe(Lifetime, _ => Refresh());
        equipment.OnSlotChange.Subscribe(Lifetime, _ => Refresh());
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => RaisePropertyChanged(nameof(NetworkIsEnabled)));
        foreach (var slot in slots)
        {
            slot.Init(Lifetime);
            slot.OnChooseSlot.Subscribe(Lifetime, OnSlotPicked);
        }

        Show(Data?.Slot.EquipmentId, Data?.Slot);
    }

    protected override void OnClose()
    {
        var unseen = equipment.EquipmentsWithNotifs.FindAll(entry => entry.Data.IsNew);
        if (unseen.Count > 0)
            game.StartCoroutine(equipment.RegisterNewEquipment(unseen));
    }

    void BuildPanels(UiRect room)
    {
        infoItem = room.AddPart<EquipmentInfoItem>().Fill().ShowIf(() => ViewState == EquipmentDetailPopupState.Equipment);

        var pair = room.AddPart("Comparison").Fill().ShowIf(() => ViewState == EquipmentDetailPopupState.EquipmentComparison);
        slotInfoItem = pair.AddPart(new EquipmentInfoItem { IsNarrow = true }).Named("WornItem").Fill(right: 518);
        comparisonInfoItem = pair.AddPart(new EquipmentInfoItem { IsNarrow = true }).Named("ChosenItem").Fill(left: 518);

        room.AddEmptyState("menu/bag", () =>
            ViewState == EquipmentDetailPopupState.NoEquipment ? ScriptLocalization.Inventory_SlotFree : ScriptLocalization.Inventory_Choose)
            .ShowIf(() => ViewState is EquipmentDetailPopupState.NoSelected or EquipmentDetailPopupState.NoEquipment && !NoEquipment);
    }

    void SetUpCard(EquipmentItem card, EquipmentDataWithNotif entry)
    {
        card.Init(Lifetime, entry).SelectedIsOn = entry == ComparisonData;
        card.OnClick = OnCardPicked;
    }

    void OnCardPicked(EquipmentData item)
    {
        var isChosenAgain = item.ObjectId == ComparisonData?.Data.ObjectId;
        UiSound.Play(isChosenAgain ? AudioId.StoneThrow : AudioId.EquipItem);
        Show(isChosenAgain ? null : item.ObjectId, FocusSlot);
    }

    void OnSlotPicked(UserSlot slot)
    {
        if (FocusItem is not { } waiting)
            Show(ComparisonData?.Data.ObjectId, slot == FocusSlot ? null : slot);
        else if (slot.EquipmentType == waiting.Type)
        {
            CancelChoosing();
            Equip(slot, waiting);
        }
    }

    void FocusEquipment(EquipmentData? item)
    {
        FocusItem = item;
        foreach (var slot in slots)
            slot.ShowChoosing = slot.DefaultType == item?.Type;
        RaisePropertyChanged(nameof(ItemsInFocus));
    }

    void Equip(UserSlot slot, EquipmentData item) => Send(() => equipment.EquipItemRequest(slot, item), () =>
    {
        Show(item.ObjectId, slot);
        UiSound.Play(AudioId.Inventory_interaction);
    });

    /// <summary>One at a time. The buttons that put on and take off lie at one place, so a double click must not reach the second.</summary>
    void Send<T>(Func<IAsyncResponse<T>> request, Action onSuccess)
    {
        if (!rpc.Connected)
            errors.ShowNotificationNoNetwork();
        else if (!isWaiting)
        {
            isWaiting = true;
            var shown = (ComparisonData?.Data.ObjectId, FocusSlot);
            request().Subscribe(result =>
            {
                if (!HasContent)
                    return;

                StartRoutine(EndWaiting());

                // A late answer must not take the player away from what was chosen since.
                if (result.IsSuccess && shown == (ComparisonData?.Data.ObjectId, FocusSlot))
                    onSuccess();
            });
        }
    }

    IEnumerator<Wait> EndWaiting()
    {
        yield return Wait.RealSeconds(Buttons.DoubleClickSeconds);
        isWaiting = false;
    }

    void Refresh() => Show(ComparisonData?.Data.ObjectId, FocusSlot);

    /// <summary>A choice that is gone, or that does not fit the slot, is dropped.</summary>
    void Show(ObjectId? choice, UserSlot? slot)
    {
        var isOtherList = slot != FocusSlot;
        List<EquipmentDataWithNotif> entries = [.. slot == null ? equipment.EquipmentsWithNotifs : equipment.EquipmentsDictionary[slot.EquipmentType]];
        FocusSlot = slot;
        ComparisonData = entries.Find(entry => entry.Data.ObjectId == choice);
        worn = entries.Find(entry => entry.Data.ObjectId == slot?.EquipmentId);
        ViewState = ShowPanels();
        foreach (var widget in slots)
            widget.IsFocused = widget.SlotType == slot?.SlotType;
        grid.Show(entries, fromStart: isOtherList || ViewState < EquipmentDetailPopupState.Equipment);
        RebindAll();
    }

    EquipmentDetailPopupState ShowPanels()
    {
        if (worn != null && CanEquip)
        {
            comparisonInfoItem.Init(Lifetime, ComparisonData!, worn);
            slotInfoItem.Init(Lifetime, worn, ComparisonData);
            return EquipmentDetailPopupState.EquipmentComparison;
        }

        if ((ComparisonData ?? worn) is not { } shown)
            return FocusSlot == null ? EquipmentDetailPopupState.NoSelected : EquipmentDetailPopupState.NoEquipment;

        infoItem.Init(Lifetime, shown, comparison: null);
        return EquipmentDetailPopupState.Equipment;
    }
}
