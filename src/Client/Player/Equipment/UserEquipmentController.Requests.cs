using Game.Analytics;
using Game.Net;
using Game.Shop;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game;

// The operations to which the server must agree. Items and prices change through the answer's delta, before any handler runs; the handlers here, which
// run before those of the caller, see to slots, marks and signals. Nothing is checked beforehand: the screens do that.
public sealed partial class UserEquipmentController
{
    [Inject] readonly AnalyticsKeyValueProxyController analytics = null!;
    [Inject] readonly VideoClaimController videoClaims = null!;

    Signal<EquipmentData> onEquipItem = null!, onFuse = null!, onUpgrade = null!;
    Signal<UserSlot> onUnequipItem = null!;
    IAsyncResponse? lastUpgrade;

    // Each fires when the server has confirmed the operation.
    public ISignalSubsribe<EquipmentData> OnEquipItem => onEquipItem;
    public ISignalSubsribe<UserSlot> OnUnequipItem => onUnequipItem;
    public ISignalSubsribe<EquipmentData> OnEquipmentUpgrade => onUpgrade;

    /// <summary>Fires with the item that came of the fusion.</summary>
    public ISignalSubsribe<EquipmentData> OnFuse => onFuse;

    public IAsyncResponse<EquipItemResponse> EquipItemRequest(UserSlot slot, EquipmentData item) =>
        rpc.Rpc.Request(new EquipItemRequest { ItemId = item.ObjectId, SlotType = slot.SlotType }).OnSuccess(_ =>
        {
            // A totem or a pet may come from its other slot.
            if (SlotOf(item.ObjectId) is { } left && left != slot)
                left.Clear();

            var replaced = slot.EquipmentId;
            slot.EquipItem(item);
            RefreshMark(replaced);
            RefreshMark(item.ObjectId);
            onEquipItem.Fire(item);
        });

    public IAsyncResponse<UnequipItemResponse> UnequipItem(UserSlot slot) => rpc.Rpc.Request(new UnequipItemRequest { SlotType = slot.SlotType }).OnSuccess(_ =>
    {
        var removed = slot.EquipmentId;
        slot.Clear();
        RefreshMark(removed);
        onUnequipItem.Fire(slot);
    });

    /// <summary>The server has not answered yet, and may already have taken gold that still shows here.</summary>
    public bool IsUpgrading => lastUpgrade is { Resolved: false };

    /// <param name="isAds">An advert pays for it.</param>
    /// <param name="exchangeCrystals">Crystals make up for missing gold.</param>
    public IAsyncResponse<UpgradeEquipmentResponse> UpgradeEquipment(EquipmentData item, bool isAds = false, bool exchangeCrystals = false)
    {
        var request = new UpgradeEquipmentRequest { ObjectId = item.ObjectId, IsAdUsed = isAds, ExchangeCrystals = exchangeCrystals };
        var answer = isAds ? videoClaims.Request(request) : rpc.Rpc.Request(request);
        lastUpgrade = answer;
        return answer.OnSuccess(_ =>
        {
            if (FindOwned(item.ObjectId) is { } upgraded)
            {
                onUpgrade.Fire(upgraded);
                RefreshUpgrade();
            }

            if (isAds)
                rpc.Rpc.Request(new AdApplyRequest { AdAction = AdAction.UpgradeEquipmentItem });
        });
    }

    public IAsyncResponse<FuseEquipmentResponse> FuseEquipment(IEnumerable<EquipmentData> items) =>
        rpc.Rpc.Request(new FuseEquipmentRequest { ItemIds = [.. items.Select(item => item.ObjectId)] }).OnSuccess(answer =>
        {
            var created = answer.InventoryDelta?.Created?.OfType<EquipmentItemDto>().FirstOrDefault();
            if (created == null || FindOwned(created.Id) is not { } fused)
                return;

            fused.Gold = answer.InventoryDelta!.Gold;
            onFuse.Fire(fused);
            RegisterNewEquipment(fused);
            if (created.SlotType != SlotType.None)
                Equip(created.SlotType, created.Id);
        });

    /// <summary>Breaks the item down for gold.</summary>
    public IAsyncResponse<ResolveItemResponse> RecycleEquipment(EquipmentData item)
    {
        // When the answer is reported, the item is gone.
        analytics.SaveValue(AnalyticsConstants.RECYCLE_EQUIPMENT_RARITY, RarityOf(item).ToString());
        analytics.SaveValue(AnalyticsConstants.RECYCLE_EQUIPMENT_ID, item.Id.ToString());
        analytics.SaveValue(AnalyticsConstants.RECYCLE_EQUIPMENT_SLOT_TYPE, GetEquipmentSubTypeStr(item) ?? "");
        return rpc.Rpc.Request(new ResolveItemRequest { ItemId = item.ObjectId });
    }

    /// <summary>Asks the server for some items. When it refuses, a debug build makes one up, which lasts until the next profile.</summary>
    public void CheatAddEquipment() => rpc.Rpc.Request(new CheatEquipmentRequest()).Subscribe(result =>
    {
        if (result.IsSuccess)
            return;

        Log.Write(LogType.Log, "Cant cheat equipment via server");
        if (Device.DebugBuild)
            MakeUpItem();
    });

    void MakeUpItem()
    {
        IEquipmentDescription[][] kinds = [descriptions.Weapons, descriptions.Armors, descriptions.Totems, descriptions.Pets];
        var kind = Random.Shared.Next(kinds.Length);
        var id = kinds[kind][Random.Shared.Next(kinds[kind].Length)].Id;
        if (id != -1)
            Owned = [.. Owned, new() { ObjectId = ObjectId.New(), Id = id, Type = EquipmentType.Weapon + kind }];
    }

    void CreateRequestSignals()
    {
        onEquipItem = new(Lifetime);
        onUnequipItem = new(Lifetime);
        onUpgrade = new(Lifetime);
        onFuse = new(Lifetime);
    }

    void RefreshMark(ObjectId id)
    {
        if (FindEntry(id) is { } entry)
            CalculateNotifKind(entry);
    }
}
