using Game.Descriptions;
using Game.Extensions;
using Game.Net;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types;
using Shared.Types.Dtos;

namespace Game.Analytics;

/// <summary>Reports each piece of equipment that the player gets or recycles. It hears of an answer when the inventory has already changed.</summary>
public sealed partial class EquipmentMovementAnalyticsController : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly AnalyticsKeyValueProxyController values = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserTalentController talents = null!;

    protected override void OnInitialize()
    {
        rpc.SubscribeOnResponse<ChestOfferPurchaseResponse, ChestOfferPurchaseRequest>(Lifetime, OnChestOfferPurchase);
        rpc.SubscribeOnResponse<BattleCompleteResponse, BattleCompleteRequest>(Lifetime, (answer, _) => OnBattleComplete(answer));
        rpc.SubscribeOnResponse<FuseEquipmentResponse, FuseEquipmentRequest>(Lifetime, OnFuseEquipment);
        rpc.SubscribeOnResponse<CalendarRewardClaimResponse, CalendarRewardClaimRequest>(
            Lifetime, (answer, request) => SendEach(answer.InventoryDelta, "calendar", $"{request.DayNumber}"));
        rpc.SubscribeOnResponse<CalendarRewardClaimAllResponse, CalendarRewardClaimAllRequest>(Lifetime, (answer, _) => OnCalendarClaimAll(answer));
        rpc.SubscribeOnResponse<OnlineTimeRewardClaimResponse, OnlineTimeRewardClaimRequest>(
            Lifetime, (answer, request) => SendEach(answer.InventoryDelta, "time_reward", $"{request.RewardNumber}"));
        rpc.SubscribeOnResponse<QuestClaimResponse, QuestClaimRequest>(
            Lifetime, (answer, request) => OnClaimQuest(answer, request.QuestDescriptorId, request.QuestDescriptorId));
        rpc.SubscribeOnResponse<QuestTaskClaimResponse, QuestTaskClaimRequest>(
            Lifetime, (answer, request) => OnClaimQuest(answer, request.QuestDescriptorId, request.TaskId));
        rpc.SubscribeOnResponse<ResolveItemResponse, ResolveItemRequest>(Lifetime, (answer, _) => OnDisassembleClaim(answer.InventoryDelta));
        rpc.SubscribeOnResponse<SpecialOfferLotPurchaseResponse, SpecialOfferLotGooglePurchaseRequest>(Lifetime, OnStorePurchase);
        rpc.SubscribeOnResponse<TriggerOfferPurchaseResponse, TriggerOfferGooglePurchaseRequest>(Lifetime, OnStorePurchase);
        rpc.SubscribeOnResponse<SpecialOfferLotPurchaseResponse, SpecialOfferLotDebugPurchaseRequest>(Lifetime, OnStorePurchase);
    }

    static IEnumerable<EquipmentItemDto> Items(List<InventoryItemDto>? entries) => entries?.OfType<EquipmentItemDto>() ?? [];

    void OnChestOfferPurchase(ChestOfferPurchaseResponse answer, ChestOfferPurchaseRequest request)
    {
        if (settings.Offers.Find(offer => offer.Id == request.OfferDescriptorId) is ChestOfferDescriptor chest)
            SendEach(answer.InventoryDelta, "Chest", $"{chest.Type}");
    }

    void OnStorePurchase(InventoryUpdatedResponse answer, InappPurchaseRequest request) =>
        SendEach(answer.InventoryDelta, "Transaction", request.TransactionId);

    void OnBattleComplete(BattleCompleteResponse answer)
    {
        SendEach(answer.InventoryDelta, "Drop", values.GetValue(AnalyticsConstants.BATTLE_COMPLETE_EQUIPMENT_DROP));
        foreach (var levelUp in answer.Levelups ?? [])
            SendEach(levelUp.InventoryDelta, "Level_up", $"{levelUp.GainedLevel}", levelUp.GainedLevel);
    }

    void OnFuseEquipment(FuseEquipmentResponse answer, FuseEquipmentRequest request)
    {
        if (answer.InventoryDelta is { Created: [EquipmentItemDto fused, ..] } && request.ItemIds is [_, var second, var third])
            SendEvent(fused, "Fuse", $"{LevelOf(second)}_{LevelOf(third)}");

        int LevelOf(ObjectId id) => Items(answer.InventoryDelta!.Deleted).FirstOrDefault(item => item.Id == id)?.Level ?? 0;
    }

    /// <summary>The calendar has noted the days that give equipment; an item beyond them goes out without a day.</summary>
    void OnCalendarClaimAll(CalendarRewardClaimAllResponse answer)
    {
        var days = values.GetValue(AnalyticsConstants.CLAIM_REWARD_CALENDAR_DAY).Split(',');
        foreach (var (index, item) in Items(answer.InventoryDelta?.Created).Index())
            SendEvent(item, "calendar", days.ElementAtOrDefault(index) ?? "");
    }

    void OnClaimQuest(InventoryUpdatedResponse answer, int questId, int triggerId)
    {
        if (settings.Quests.Find(row => row.Id == questId) is { } quest)
            SendEach(answer.InventoryDelta, $"{quest.Type}_quests".ToLowerInvariant(), $"{triggerId}");
    }

    /// <summary>The item is gone by now; what it was has been noted with the request.</summary>
    void OnDisassembleClaim(InventoryDeltaDto? delta)
    {
        if (delta == null || !int.TryParse(values.GetValue(AnalyticsConstants.RECYCLE_EQUIPMENT_ID), out var id))
            return;

        foreach (var item in Items(delta.Deleted))
        {
            var recycled = new EquipmentData { Id = id, Type = item.ItemType.ToEquipmentType(), Level = item.Level };
            Send(recycled, values.GetValue(AnalyticsConstants.RECYCLE_EQUIPMENT_RARITY), "disassemble", $"{delta.Gold}", accountLevel: null);
        }
    }

    void SendEach(InventoryDeltaDto? delta, string source, string triggerId, int? accountLevel = null)
    {
        foreach (var item in Items(delta?.Created).Concat(Items(delta?.Updated)))
            SendEvent(item, source, triggerId, accountLevel);
    }

    void SendEvent(EquipmentItemDto item, string source, string triggerId, int? accountLevel = null)
    {
        if (equipment.GetEquipmentData(item.Id) is { } owned)
            Send(owned, $"{descriptions.GetRarity(owned.Type, owned.Id)}", source, triggerId, accountLevel);
    }

    void Send(EquipmentData item, string rarity, string source, string triggerId, int? accountLevel) => analytics.LogBackEndEvent("EquipmentMovement", new()
    {
        ["TriggerSourceId"] = source,
        ["TriggerId"] = triggerId,
        ["HeroSlotCategoryId"] = $"{item.Type}",
        ["EquipmentBalance"] = equipment.Equipments.Count(other => other.Id == item.Id && other.Level == item.Level && other.Type == item.Type),
        ["EquipmentId"] = item.Id,
        ["EquipmentLevel"] = item.Level,
        ["EquipmentType"] = equipment.GetEquipmentSubTypeStr(item),
        ["EquipmentValuable"] = rarity,
        ["AccountLevel"] = accountLevel ?? user.AccountLevel.Current,
        ["UserPower"] = user.Power.Current,
        ["TalentsLevelid"] = AnalyticsHelper.GetTalentsStr(talents),
    });
}
