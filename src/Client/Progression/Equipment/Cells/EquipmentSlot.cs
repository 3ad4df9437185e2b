using Game.Analytics;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>One of the hero's six slots: the card of what is in it, or an empty frame that tells what fits.</summary>
public abstract class ASlotView : APropertyBindableBehaviour
{
    public required SlotType SlotType { get; init; }

    public EquipmentType DefaultType => SlotType switch
    {
        SlotType.Weapon => EquipmentType.Weapon,
        SlotType.Armor => EquipmentType.Armor,
        SlotType.LeftTotem or SlotType.RightTotem => EquipmentType.Totem,
        SlotType.LeftPet or SlotType.RightPet => EquipmentType.Pet,
        _ => EquipmentType.Undefined,
    };

    public string SlotName => ScriptLocalization.Get($"{DefaultType}");
    public bool ShowItem { get; private set; }

    protected EquipmentItem Card { get; private set; } = null!;

    Sprite Placeholder => Sprite.Of(DefaultType switch
    {
        EquipmentType.Weapon => "item/weapon/bow",
        EquipmentType.Armor => "item/armor/light",
        EquipmentType.Totem => "item/totem/owl",
        _ => "item/pet/water",
    });

    protected override void Build(UiRect root)
    {
        root.Named($"Slot{SlotType}").DefaultSize(ItemCard.Width, ItemCard.Height);
        root.AddItemCard().Fill().Bind(() => new CardFace(Placeholder, RarityKind.None, SlotName, CardMarks.Empty)).ShowIf(() => !ShowItem);
        Card = root.AddPart<EquipmentItem>().Fill().ShowIf(() => ShowItem);
    }

    protected void Show(Lifetime lifetime, EquipmentData? item)
    {
        ShowItem = item != null;
        if (item != null)
            Card.Init(lifetime, item);
        MakeBindReadyAndRebindAll();
    }
}

/// <summary>A slot of somebody's profile, only to be looked at.</summary>
public sealed class ProfileEquipmentSlot : ASlotView
{
    public void Init(Lifetime lifetime, EquipmentData? item) => Show(lifetime, item);
}

/// <summary>A slot of the player's hero. It follows what she wears, and hints when the gold at hand would upgrade it.</summary>
public sealed class EquipmentSlot : ASlotView
{
    [Inject] readonly GameSessionAnalyticsController analytics = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    Signal<UserSlot> onChooseSlot = null!;
    Signal onSlotChanged = null!;
    Lifetime lifetime = null!;
    UserSlot slot = null!;

    /// <summary>A tap opens the inventory at this slot; otherwise it is told by <see cref="OnChooseSlot"/>.</summary>
    public bool OpensInventory { get; init; }

    /// <summary>An item waits to be put here.</summary>
    public bool ShowChoosing { get; set => Change(ref field, value); }

    /// <summary>The inventory shows the items that fit here.</summary>
    public bool IsFocused { get; set => Change(ref field, value); }

    public bool ShowUpgrade => equipment.CanToUpgrade(slot.EquipmentId);
    public Button Button { get; private set; } = null!;
    public ISignalSubsribe<UserSlot> OnChooseSlot => onChooseSlot;
    public ISignalSubsribe OnSlotChanged => onSlotChanged;

    public void Init(Lifetime owner)
    {
        lifetime = owner;
        onChooseSlot = new(lifetime);
        onSlotChanged = new(lifetime);
        slot = equipment.GetSlot(SlotType)!;
        slot.OnChange.Subscribe(lifetime, _ => OnEquipmentChanges());
        equipment.OnUpdateEquipment.Subscribe(lifetime, items =>
        {
            if (items.Exists(item => item.ObjectId == slot.EquipmentId))
                OnEquipmentChanges();
        });
        gold.Gold.SubscribeOnChange(lifetime, _ => Card.ShowUpgrade = ShowUpgrade);
        ShowWornItem();
    }

    public void OnClick()
    {
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.ItemSlotBtn1, $"{SlotType}");
        onChooseSlot.Fire(slot);
    }

    public void OpenSlotPopup()
    {
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.ItemSlotBtn, $"{SlotType}");
        uiConfig.EquipmentListWindow.Open(new EquipmentListWindowData(slot));
    }

    protected override void Build(UiRect root)
    {
        root.AddPicture("card/glow").Fill(-44, -44, -44, -46).Tinted(EButtonColor.Green.Light()).Pulses(0.1f).ShowIf(() => ShowChoosing);
        root.AddPicture("card/chosen").Fill().ShowIf(() => IsFocused);
        base.Build(root);
        Button = root.OnTap(OpensInventory ? OpenSlotPopup : OnClick, AudioId.Inventory_info).IgnoreDoubleClicks();
    }

    void ShowWornItem()
    {
        Show(lifetime, equipment.GetEquipmentData(slot.EquipmentId));
        Card.ShowUpgrade = ShowUpgrade;
        Card.PlayScale();
    }

    void OnEquipmentChanges()
    {
        ShowWornItem();
        onSlotChanged.Fire();
    }
}
