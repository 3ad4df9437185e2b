using Game.Descriptions;
using Game.Net;
using Kalvo.Engine.Descriptions;
using Settings.Game;
using Shared.Types;
using SlotType = Shared.Types.Enums.SlotType;

namespace Game;

/// <summary>
/// The hero's equipment: six slots, and for each owned item one entry, which stands in the list of all and in the list of its kind, both in
/// the order in which the inventory shows them. This file keeps them; the others add the marks, the server's operations and the stat lines.
/// </summary>
public sealed partial class UserEquipmentController : Controller
{
    [Inject] readonly UserEquipmentModel model = null!;
    [Inject] readonly UserSlotsModel slotsModel = null!;
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly IItemDescriptionProvider descriptions = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;

    UserSlot[] slots = null!;
    Signal<UserSlot> onSlotChange = null!;
    Signal<List<EquipmentData>> onAdd = null!, onRemove = null!, onUpdate = null!;

    public UserSlot Weapon => slots[0];
    public UserSlot Armor => slots[1];
    public UserSlot Totem1 => slots[2];
    public UserSlot Totem2 => slots[3];
    public UserSlot Pet1 => slots[4];
    public UserSlot Pet2 => slots[5];

    /// <summary>A copy of the owned items, without those that a tutorial hides.</summary>
    public List<EquipmentData> Equipments => [.. model.Equipments];

    /// <summary>All entries; empty until the profile has come. The list is live: copy it, don't change it.</summary>
    public List<EquipmentDataWithNotif> EquipmentsWithNotifs { get; } = [];

    /// <summary>The entries of each kind, in lists that are live too.</summary>
    public Dictionary<EquipmentType, List<EquipmentDataWithNotif>> EquipmentsDictionary { get; } =
        Enum.GetValues<EquipmentType>().ToDictionary(type => type, _ => new List<EquipmentDataWithNotif>());

    public ISignalSubsribe<UserSlot> OnSlotChange => onSlotChange;

    /// <summary>Fires whenever the owned items are stored.</summary>
    public ISignalSubsribe OnEquipmentsChange => model.OnChange;

    /// <summary>Fires with the items that were not owned before.</summary>
    public ISignalSubsribe<List<EquipmentData>> OnAddEquipment => onAdd;

    /// <summary>Fires when the slots and entries of these items are gone, but before the owned items are stored without them.</summary>
    public ISignalSubsribe<List<EquipmentData>> OnRemoveEquipment => onRemove;

    public ISignalSubsribe<List<EquipmentData>> OnUpdateEquipment => onUpdate;

    /// <summary>All items, also those that a tutorial hides: a change of the filtered list would lose the hidden ones.</summary>
    EquipmentData[] Owned
    {
        get => model.UnfilteredEquipments;
        set => model.UnfilteredEquipments = value;
    }

    /// <summary>The rarer first; then by kind and description; then the higher level first.</summary>
    public static int SortItems(EquipmentDataWithNotif l, EquipmentDataWithNotif r) => Math.Sign(
        ((int)r.Rarity, (int)l.Data.Type, l.Data.Id, r.Data.Level).CompareTo(((int)l.Rarity, (int)r.Data.Type, r.Data.Id, l.Data.Level)));

    /// <summary>The entry goes behind its equals. <paramref name="fromEnd"/> only says at which end the search for its place begins.</summary>
    public static void InsertEquipmentInList(EquipmentDataWithNotif entry, List<EquipmentDataWithNotif> list, bool fromEnd)
    {
        var index = fromEnd ? list.FindLastIndex(other => SortItems(other, entry) <= 0) + 1 : list.FindIndex(other => SortItems(other, entry) > 0);
        list.Insert(index < 0 ? list.Count : index, entry);
    }

    public UserSlot[] GetAllSlots() => slots;
    public UserSlot? GetSlot(SlotType type) => Array.Find(slots, slot => slot.SlotType == type);
    public UserSlot[] GetSlots(EquipmentType type) => Array.FindAll(slots, slot => slot.EquipmentType == type);
    public bool InSlot(ObjectId id) => slotsModel.InSlot(id);
    public EquipmentData? GetEquipmentData(ObjectId id) => model.Get(id);

    /// <summary>In the order of the slots.</summary>
    public IEnumerable<EquipmentData> GetWornItems() => slots.Select(WornIn).OfType<EquipmentData>();

    /// <summary>What the hero takes into a battle. Without a weapon or an armour that is the plain one, at level 0.</summary>
    public List<EquipmentData> GetEquipmentDataForSlot(EquipmentType type) =>
        [.. GetSlots(type).Select(slot => WornIn(slot) ?? PlainItem(type)).OfType<EquipmentData>()];

    /// <summary>Replaces all items; only <see cref="OnEquipmentsChange"/> tells of it.</summary>
    public void SetEquipment(EquipmentData[] items)
    {
        Owned = items;
        EquipmentsWithNotifs.Clear();
        EquipmentsWithNotifs.AddRange(items.Select(NewEntry).Order(Comparer<EquipmentDataWithNotif>.Create(SortItems)));
        foreach (var list in EquipmentsDictionary.Values)
            list.Clear();

        var fusable = FusableKinds().ToHashSet();
        foreach (var entry in EquipmentsWithNotifs)
        {
            entry.CanFuse = fusable.Contains(KindOf(entry.Data));
            CalculateNotifKind(entry);
            EquipmentsDictionary[entry.Data.Type].Add(entry);
        }
    }

    /// <summary>Adds, as new, those that are not owned yet.</summary>
    public void AddEquipment(IEnumerable<EquipmentData> items)
    {
        var added = items.DistinctBy(item => item.ObjectId).Where(item => FindOwned(item.ObjectId) == null).ToList();
        if (added.Count == 0)
            return;

        foreach (var item in added)
        {
            item.IsNew = true;
            RemoveEntry(item.ObjectId);
            var entry = NewEntry(item);
            entry.NotifKind = EquipmentNotifKind.New;
            InsertEntry(entry, fromEnd: true);
            SetFuseNotificationToDatas(entry);
        }

        Owned = [.. Owned, .. added];
        onAdd.Fire(added);
        RefreshFuseAndNew();
    }

    /// <summary>Removes the owned items with these ids; one that is worn leaves its slot first.</summary>
    public void RemoveEquipment(IEnumerable<EquipmentData> items)
    {
        var removed = items.Select(item => FindOwned(item.ObjectId)).OfType<EquipmentData>().Distinct().ToList();
        foreach (var item in removed)
        {
            SlotOf(item.ObjectId)?.Clear();
            if (RemoveEntry(item.ObjectId) is { } entry)
                SetFuseNotificationToDatas(entry);
        }

        if (removed.Count > 0)
            onRemove.Fire(removed);
        Owned = [.. Owned.Except(removed)];
        RefreshFuseAndNew();
    }

    /// <summary>Puts these records in the place of the owned ones with their ids. A new item that is upgraded counts as seen.</summary>
    public void UpdateEquipment(List<EquipmentData> items)
    {
        EquipmentData[] owned = [.. Owned];
        foreach (var item in items)
        {
            var index = Array.FindIndex(owned, other => other.ObjectId == item.ObjectId);
            if (index < 0)
                continue;

            owned[index] = item;
            var entry = RemoveEntry(item.ObjectId) ?? NewEntry(item);
            entry.Data = item;
            CalculateNotifKind(entry);
            InsertEntry(entry, fromEnd: false);
        }

        Owned = owned;
        onUpdate.Fire(items);
        CheckNewItemsAndSendEvent();
    }

    /// <summary>Puts an owned item into a slot on the device only: on the server, it is there already. It must fit the slot.</summary>
    public void Equip(SlotType slot, ObjectId id)
    {
        var item = FindOwned(id);
        if (item is { IsNew: true })
            RegisterNewEquipment(item);
        GetSlot(slot)!.EquipItem(item);
        FindEntry(id)?.NotifKind = EquipmentNotifKind.InSlot;
    }

    /// <summary>Stores which items are worn.</summary>
    public void Persist() =>
        slotsModel.Slots = [.. slots.Where(slot => slot.HasItem).Select(slot => new SlotData { SlotId = slot.SlotId, Id = slot.EquipmentId })];

    protected override void OnPreinitialize()
    {
        onSlotChange = new(Lifetime);
        onAdd = new(Lifetime);
        onRemove = new(Lifetime);
        onUpdate = new(Lifetime);
        CreateMarkSignals();
        CreateRequestSignals();
        slots =
        [
            new(Lifetime, 0, SlotType.Weapon, EquipmentType.Weapon),
            new(Lifetime, 1, SlotType.Armor, EquipmentType.Armor),
            new(Lifetime, 2, SlotType.LeftTotem, EquipmentType.Totem),
            new(Lifetime, 3, SlotType.RightTotem, EquipmentType.Totem),
            new(Lifetime, 4, SlotType.LeftPet, EquipmentType.Pet),
            new(Lifetime, 5, SlotType.RightPet, EquipmentType.Pet),
        ];
        gold.Gold.SubscribeOnChange(Lifetime, _ => RefreshUpgrade());
    }

    protected override void OnInitialize()
    {
        foreach (var stored in slotsModel.Slots)
            slots.ElementAtOrDefault(stored.SlotId)?.EquipmentId = stored.Id;
        foreach (var slot in slots)
            slot.OnChange.Subscribe(Lifetime, TakeSlotChange);
        RefreshMarks();
    }

    void TakeSlotChange(UserSlot slot)
    {
        Persist();
        RefreshUpgrade();
        onSlotChange.Fire(slot);
    }

    EquipmentData? FindOwned(ObjectId id) => Array.Find(Owned, item => item.ObjectId == id);
    EquipmentData? WornIn(UserSlot slot) => slot.HasItem ? FindOwned(slot.EquipmentId) : null;
    UserSlot? SlotOf(ObjectId id) => Array.Find(slots, slot => slot.EquipmentId == id);
    RarityKind RarityOf(EquipmentData item) => descriptions.GetEquipmentDescription(item.Id, item.Type)?.Rarity ?? RarityKind.None;

    EquipmentData? PlainItem(EquipmentType type) => type switch
    {
        EquipmentType.Weapon => new() { Type = type, Id = descriptions.PlainWeaponId() },
        EquipmentType.Armor => new() { Type = type, Id = descriptions.PlainArmorId() },
        _ => null,
    };

    EquipmentDataWithNotif NewEntry(EquipmentData item) => new() { Data = item, Rarity = RarityOf(item) };
    EquipmentDataWithNotif? FindEntry(ObjectId id) => EquipmentsWithNotifs.Find(entry => entry.Data.ObjectId == id);

    void InsertEntry(EquipmentDataWithNotif entry, bool fromEnd)
    {
        InsertEquipmentInList(entry, EquipmentsWithNotifs, fromEnd);
        InsertEquipmentInList(entry, EquipmentsDictionary[entry.Data.Type], fromEnd);
    }

    EquipmentDataWithNotif? RemoveEntry(ObjectId id)
    {
        if (FindEntry(id) is not { } entry)
            return null;

        EquipmentsWithNotifs.Remove(entry);
        EquipmentsDictionary[entry.Data.Type].Remove(entry);
        return entry;
    }
}
