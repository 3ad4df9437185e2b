using Game.Assets.Scripts.Extensions;
using Game.Descriptions;
using Game.Extensions;
using Game.Net;
using Game.Sessions;
using Game.Shop;
using Game.Social;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol;
using Shared.Protocol.Clans;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Enums;
using static Game.Analytics.AnProductType;
using Receive = Game.Analytics.ReceiveTriggerSourceId;
using Spend = Game.Analytics.SpendTriggerSourceId;

namespace Game.Analytics;

// The server's answers that change currencies, keys or materials. The inventory has already changed when a method here is called. An answer that
// OnInitialize doesn't list is not reported.
public sealed partial class ProductMovementAnalyticsController
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly AnalyticsKeyValueProxyController values = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly SessionLootDepositController deposit = null!;
    [Inject] readonly CalendarRewardController calendar = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly UserClanController clan = null!;
    [Inject] readonly UserClanEnergyController clanEnergy = null!;
    [Inject] readonly MailController mailbox = null!;

    protected override void OnInitialize()
    {
        Watch<MarketOfferPurchaseResponse, MarketOfferPurchaseRequest>(OnBuyMarketOffer);
        Watch<EnergyOfferPurchaseResponse, EnergyOfferPurchaseRequest>(OnBuyEnergyForCrystals);
        Watch<ChestOfferPurchaseResponse, ChestOfferPurchaseRequest>(OnChestOfferPurchase);
        Watch<ResolveItemResponse, ResolveItemRequest>((delta, _) => OnDisassembleClaim(delta));
        Watch<RegularOfferPurchaseResponse, RegularOfferGooglePurchaseRequest>(OnStorePurchase);
        Watch<SpecialOfferLotPurchaseResponse, SpecialOfferLotGooglePurchaseRequest>(OnStorePurchase);
        Watch<TriggerOfferPurchaseResponse, TriggerOfferGooglePurchaseRequest>(OnStorePurchase);
        rpc.SubscribeOnResponse<TalentRollResponse, TalentRollRequest>(Lifetime, OnTalentLevelup);
        Watch<UpgradeEquipmentResponse, UpgradeEquipmentRequest>(OnUpgradeEquipment);
        Watch<CampaignRewardResponse, CampaignRewardRequest>(OnCampaignReward);
        Watch<FuseEquipmentResponse, FuseEquipmentRequest>((delta, _) => OnFuseEquipment(delta));
        Watch<RevivalResponse, RevivalRequest>(OnRevive);
        Watch<CalendarRewardClaimResponse, CalendarRewardClaimRequest>((delta, request) => SendGains(delta, Received(Receive.calendar, request.DayNumber)));
        Watch<CalendarRewardClaimAllResponse, CalendarRewardClaimAllRequest>((_, _) => OnCalendarClaimAll());
        Watch<OnlineTimeRewardClaimResponse, OnlineTimeRewardClaimRequest>(
            (delta, request) => SendGains(delta, Received(Receive.time_reward, request.RewardNumber)));
        Watch<QuestClaimResponse, QuestClaimRequest>((delta, request) => OnClaimQuest(delta, request.QuestDescriptorId, request.QuestDescriptorId));
        Watch<QuestTaskClaimResponse, QuestTaskClaimRequest>((delta, request) => OnClaimQuest(delta, request.QuestDescriptorId, request.TaskId));
        rpc.SubscribeOnResponse<ClanCreateResponse, ClanCreateRequest>(
            Lifetime, (answer, _) => Send(Gems, answer.InventoryDelta?.Crystal ?? 0, Spent(Spend.clan_create, answer.Clan?.AnalyticsId)));
        Watch<RenameResponse, RenameRequest>((delta, _) => Send(Gems, delta.Crystal, Spent(Spend.change_name)));
        Watch<ClanEnergyDonateResponse, ClanEnergyDonateRequest>((delta, _) => Send(Energy, delta.Energy, Spent(Spend.clan_donate, clan.MyClanInfo?.Id)));
        Watch<MailClaimResponse, MailClaimRequest>(OnMailClaim);
        rpc.SubscribeOnResponse<ClaimReturnRewardResponse, ClaimReturnRewardRequest>(
            Lifetime, (answer, _) => SendGains(answer.InventoryDelta, Received(Receive.Push_reward, answer.DayNumber)));
        clanEnergy.OnReceiveEnergy.Report(Lifetime, amount => Send(Energy, amount, Received(Receive.clan_donate, clan.MyClanInfo?.AnalyticsId)));
        deposit.OnSendBattleComplete.Report(Lifetime, OnBattleComplete);
    }

    void Watch<TResponse, TRequest>(Action<InventoryDeltaDto, TRequest> report)
        where TResponse : InventoryUpdatedResponse where TRequest : IRequest<TResponse> =>
        rpc.SubscribeOnResponse<TResponse, TRequest>(Lifetime, (answer, request) =>
        {
            if (answer.InventoryDelta is { } delta)
                report(delta, request);
        });

    OfferDescriptor? FindOffer(int id) => settings.Offers.Find(offer => offer.Id == id);

    void OnBuyMarketOffer(InventoryDeltaDto delta, MarketOfferPurchaseRequest request)
    {
        // The bank reports what a video has paid for.
        if (FindOffer(request.OfferDescriptorId) is MarketOfferDescriptor { PaymentType: PaymentType.Ad })
            return;

        var avatars = bank.GetPremiumAvatars(withDiscount: true).Concat(bank.GetPremiumAvatars(withDiscount: false));
        if (avatars.FirstOrDefault(info => info.MarketOfferDescriptor?.Id == request.OfferDescriptorId) is { } avatar)
        {
            SendCosts(delta, Spent(Spend.avatar, avatar.AvatarDescriptor.Type));
            return;
        }

        Send(Gems, delta.Crystal, Spent(Spend.buy_coins, delta.Gold));
        Send(Gold, delta.Gold, Received(Receive.buy_for_crystals, delta.Gold));
    }

    void OnBuyEnergyForCrystals(InventoryDeltaDto delta, EnergyOfferPurchaseRequest request)
    {
        var isForVideo = FindOffer(request.OfferDescriptorId) is EnergyOfferDescriptor { Type: PaymentType.Ad };
        if (!isForVideo)
            Send(Gems, delta.Crystal, Spent(Spend.buy_energy, delta.Energy));
        Send(Energy, delta.Energy, Received(isForVideo ? Receive.ads : Receive.buy_for_crystals));
    }

    void OnChestOfferPurchase(InventoryDeltaDto delta, ChestOfferPurchaseRequest request)
    {
        if (FindOffer(request.OfferDescriptorId) is not ChestOfferDescriptor { Type: not ChestType.Tutor and var chest })
            return;
        if (chest == ChestType.Common)
        {
            SendGains(delta, Received(Receive.ads, "chest"));
            return;
        }

        if (delta.Updated?.ContainsKeys() == true)
            Send(ProductOf(chest), 1, Spent(Spend.open_chest, chest));
        else
            Send(Gems, delta.Crystal, Spent(Spend.open_chest, chest));
        SendGains(delta, Received(Receive.open_chest, chest));
    }

    void OnDisassembleClaim(InventoryDeltaDto delta)
    {
        var rarity = values.GetValue(AnalyticsConstants.RECYCLE_EQUIPMENT_RARITY);
        var subType = values.GetValue(AnalyticsConstants.RECYCLE_EQUIPMENT_SLOT_TYPE);
        foreach (var item in delta.Deleted?.OfType<EquipmentItemDto>() ?? [])
            SendGains(delta, Received(Receive.disassemble, $"{rarity}_{item.ItemType}_{subType}_{item.Level}"));
    }

    void OnStorePurchase(InventoryDeltaDto delta, InappPurchaseRequest request) =>
        SendGains(delta, new(AnMovementAction.IAP, purchases.LastBuyedPackName, request.TransactionId));

    void OnTalentLevelup(TalentRollResponse answer, TalentRollRequest request)
    {
        var source = request.ExchangeCrystals ? Spend.part_updgrade_talents : Spend.updgrade_talents;
        if (answer.InventoryDelta is { } delta)
            SendCosts(delta, Spent(source, answer.TalentsWithoutCaptured.SumTalentLevel + 1));
    }

    void OnUpgradeEquipment(InventoryDeltaDto delta, UpgradeEquipmentRequest request)
    {
        if (equipment.GetEquipmentData(request.ObjectId) is not { } item)
            return;

        var triggerId = AnalyticsHelper.GetEquipmentStr(item, equipment, descriptions);
        if (!request.IsAdUsed)
        {
            SendCosts(delta, Spent(request.ExchangeCrystals ? Spend.part_upgrade_equip : Spend.upgrade_equip, triggerId));
            return;
        }

        // The player has paid with a video, which is reported as if it had brought the gold for the upgrade.
        var price = PriceOfLastUpgrade(item);
        Send(Gold, price, Spent(Spend.ads_upgrade_equip, triggerId));
        Send(Gold, price, Received(Receive.ads_upgrade_equip, triggerId));
    }

    /// <summary>For an item that the settings don't know, the price that was found last.</summary>
    int PriceOfLastUpgrade(EquipmentData item)
    {
        var type = item.Type.ToEquipmentItemType();
        if (settings.Items.Find(row => row.Type == type && row.ClientId == item.Id) is EquipmentDescriptor { Rarity: var rarity })
        {
            var step = settings.Upgrades.Find(row => row.EquipmentRarity == rarity && row.EquipmentType == type && row.Level == item.Level - 1);
            values.SaveValue(AnalyticsConstants.UPGRADE_EQUIPMENT_PRICE, $"{step?.GoldCost}");
        }

        return int.TryParse(values.GetValue(AnalyticsConstants.UPGRADE_EQUIPMENT_PRICE), out var price) ? price : 0;
    }

    void OnCampaignReward(InventoryDeltaDto delta, CampaignRewardRequest request) =>
        SendGains(delta, Received(Receive.campaign_chest, $"W{request.Chapter}_M{request.Mission}_R{request.Level}_N{RunNumber}"));

    void OnFuseEquipment(InventoryDeltaDto delta)
    {
        if (delta.Created is [EquipmentItemDto fused, ..] && equipment.GetEquipmentData(fused.Id) is { } owned)
            SendGains(delta, Received(Receive.fuseback, $"{fused.ItemType}_{owned.Id}_{fused.Level}"));
    }

    /// <summary>One answer pays for several days. Each is reported with the balance right after it. The calendar still lists the days as unclaimed.</summary>
    void OnCalendarClaimAll()
    {
        var days = calendar.GetDays();
        var rewards = (
            from number in calendar.GetUnclaimedDays()
            let day = days.ElementAtOrDefault(number - 1)
            let loot = day == null ? null : calendar.LootOf(day)
            where loot != null
            select (day.Day, loot.Type, loot.Amount)).ToList();
        foreach (var (day, type, amount) in rewards)
        {
            var later = rewards.Where(other => other.Day > day && other.Type == type).Sum(other => other.Amount);
            Send(ProductOf(type), amount, Received(Receive.calendar, day), later);
        }
    }

    void OnClaimQuest(InventoryDeltaDto delta, int questId, int triggerId)
    {
        if (settings.Quests.Find(row => row.Id == questId) is not { } quest)
            return;

        var source = quest.Type switch
        {
            QuestType.Weekly => Receive.weekly_quests,
            QuestType.Monthly => Receive.monthly_quests,
            _ => Receive.daily_quests,
        };
        SendGains(delta, Received(source, triggerId));
    }

    void OnMailClaim(InventoryDeltaDto delta, MailClaimRequest request)
    {
        if (mailbox.Mails.Find(mail => mail.MailDto.Id == request.MailId)?.MailDto.Type == MailType.OrvellLinkReward)
            SendGains(delta, Received(Receive.social_link, $"SOV_W{(int)campaign.MaxChapterId}_M{(int)campaign.MaxMissionId}"));
    }
}
