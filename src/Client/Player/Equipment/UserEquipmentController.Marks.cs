using Game.Extensions;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Types;

namespace Game;

// The marks on single items, and the three flags behind the dots of the menu.
public sealed partial class UserEquipmentController
{
    const int MarkedPerFrame = 50;

    static readonly EquipmentNotifKind[] marksByPriority = [EquipmentNotifKind.New, EquipmentNotifKind.InSlot, EquipmentNotifKind.CanFuse];

    Signal<bool> onFuseAvailable = null!, onUpgradeAvailable = null!, onNewItemsChange = null!;

    /// <summary>Some of the owned items can be fused.</summary>
    public bool CanFuse { get; private set => SetFlag(ref field, value, onFuseAvailable); }

    /// <summary>A worn item can be upgraded with the gold at hand.</summary>
    public bool CanUpgrade { get; private set => SetFlag(ref field, value, onUpgradeAvailable); }

    public bool HaveNewItem { get; set => SetFlag(ref field, value, onNewItemsChange); }

    // Each fires when its flag changes.
    public ISignalSubsribe<bool> OnFuseAvailable => onFuseAvailable;
    public ISignalSubsribe<bool> OnUpgradeAvailable => onUpgradeAvailable;
    public ISignalSubsribe<bool> OnNewItemsChange => onNewItemsChange;

    /// <summary>Gives the entry the most important of these marks.</summary>
    public static void SetNotifKind(EquipmentDataWithNotif entry, ICollection<EquipmentNotifKind> marks) =>
        entry.NotifKind = Array.Find(marksByPriority, marks.Contains);

    public void CalculateNotifKind(EquipmentDataWithNotif entry) => SetNotifKind(entry,
    [
        entry.Data.IsNew ? EquipmentNotifKind.New : EquipmentNotifKind.None,
        InSlot(entry.Data.ObjectId) ? EquipmentNotifKind.InSlot : EquipmentNotifKind.None,
        entry.CanFuse ? EquipmentNotifKind.CanFuse : EquipmentNotifKind.None,
    ]);

    /// <summary>Counts the entries of this one's description anew, and marks them accordingly.</summary>
    public void SetFuseNotificationToDatas(EquipmentDataWithNotif entry)
    {
        var kind = KindOf(entry.Data);
        if (!IsBelowFuseLimit(kind))
            return;

        var like = EquipmentsWithNotifs.FindAll(other => KindOf(other.Data) == kind);
        foreach (var other in like)
        {
            other.CanFuse = like.Count >= settings.Constants.RequiredNumberOfItemsToFuse;
            CalculateNotifKind(other);
        }
    }

    /// <summary>Brings all marks and flags up to date, after the items and the slots were replaced.</summary>
    public void RefreshMarks()
    {
        EquipmentsWithNotifs.ForEach(CalculateNotifKind);
        RefreshUpgrade();
        RefreshFuseAndNew();
    }

    public bool CanToFuse() => FusableKinds().Any();

    public bool CanToFuse(ObjectId id) => id != ObjectId.Empty && model.Get(id) is { } item && FusableKinds().Contains(KindOf(item));

    /// <summary>Whether the item has a next level and the gold covers it.</summary>
    public bool CanToUpgrade(ObjectId id) => CanToUpgrade(id, out _);

    /// <inheritdoc cref="CanToUpgrade(ObjectId)"/>
    public bool CanToUpgrade(ObjectId id, out bool haveGold)
    {
        haveGold = false;
        if (id == ObjectId.Empty || model.Get(id) is not { } item)
            return false;

        var rarity = RarityOf(item);
        var step = settings.Upgrades.Find(row =>
            row.Level == item.Level && row.EquipmentRarity.ToRarityKind() == rarity && row.EquipmentType.ToEquipmentType() == item.Type);
        haveGold = gold.Gold.Current >= step?.GoldCost;
        return haveGold;
    }

    public bool CheckItemsForUpgradeWithGold() => slots.Any(slot => CanToUpgrade(slot.EquipmentId));

    public bool CheckForNewItems() => model.Equipments.Any(item => item.IsNew);

    public bool CheckNewItemsAndSendEvent() => HaveNewItem = CheckForNewItems();

    /// <summary>Marks one item as seen.</summary>
    public void RegisterNewEquipment(EquipmentData item)
    {
        if (MarkSeen(item))
            StoreSeen();
    }

    /// <summary>Marks many items as seen, some in each frame, and stores them once at the end. Run it on the root, so that it outlives the window.</summary>
    public IEnumerator<Wait> RegisterNewEquipment(IEnumerable<EquipmentDataWithNotif>? entries)
    {
        var pending = entries?.ToList();
        if (pending is null or [])
            yield break;

        var marked = 0;
        foreach (var entry in pending)
        {
            if (MarkSeen(entry.Data))
                marked++;
            if (marked % MarkedPerFrame == 0)
                yield return Wait.Frame;
        }

        StoreSeen();
    }

    static void SetFlag(ref bool flag, bool value, Signal<bool> changed)
    {
        if (flag == value)
            return;

        flag = value;
        changed.Fire(value);
    }

    /// <summary>Items of one kind are those that can be fused with each other.</summary>
    static (EquipmentType Type, int Id) KindOf(EquipmentData item) => (item.Type, item.Id);

    void CreateMarkSignals()
    {
        onFuseAvailable = new(Lifetime);
        onUpgradeAvailable = new(Lifetime);
        onNewItemsChange = new(Lifetime);
    }

    IEnumerable<(EquipmentType Type, int Id)> FusableKinds() => model.Equipments.CountBy(KindOf)
        .Where(kind => kind.Value >= settings.Constants.RequiredNumberOfItemsToFuse && IsBelowFuseLimit(kind.Key)).Select(kind => kind.Key);

    bool IsBelowFuseLimit((EquipmentType Type, int Id) kind) =>
        descriptions.GetEquipmentDescription(kind.Id, kind.Type)?.Rarity < settings.Constants.MaxFuseRarity.ToRarityKind();

    void RefreshUpgrade() => CanUpgrade = CheckItemsForUpgradeWithGold();

    void RefreshFuseAndNew()
    {
        CanFuse = CanToFuse();
        CheckNewItemsAndSendEvent();
    }

    /// <summary>False for an item that is not owned. The caller's record may have been replaced by an upgrade, so both are marked.</summary>
    bool MarkSeen(EquipmentData item)
    {
        if (FindOwned(item.ObjectId) is not { } owned)
            return false;

        item.IsNew = owned.IsNew = false;
        var entry = FindEntry(owned.ObjectId);
        if (entry == null)
            InsertEntry(entry = NewEntry(owned), fromEnd: true);
        CalculateNotifKind(entry);
        return true;
    }

    void StoreSeen()
    {
        Owned = [.. Owned];
        CheckNewItemsAndSendEvent();
    }
}
