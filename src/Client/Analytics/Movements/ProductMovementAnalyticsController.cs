using Game.Utils.Extensions;
using PellucorSDK;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Analytics;

// The names of these values are what the events say.
public enum AnMovementAction { IAP = 0, received = 1, spend = 2, transaction = 3, transaction_offer = 4, rewarded = 5 }

public enum ReceiveTriggerSourceId
{
    daily_bonus, buy_for_crystals, ads, pack_name, campaign_chest, fuseback, mob_drop, level_up, lucky_wheel, boss_wheel, ads_wheel, open_chest, calendar,
    time_reward, daily_quests, weekly_quests, monthly_quests, clan_donate, competition, ads_shop, ads_time_reward, ads_fortune, disassemble,
    ads_upgrade_equip, social_link, pvp_x8_competition, pvp_ladder_competition, Push_reward,
}

/// <summary>Reports the currencies and resources that the player gets, with the balance after them.</summary>
public sealed class ProductMovementAnalyticsController : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    public void OnAdApply(InventoryDeltaDto delta, ReceiveTriggerSourceId source, string triggerId) =>
        ParseInventoryDtoOnReceive(delta, source, triggerId, AnMovementAction.received);

    public void ParseInventoryDtoOnReceive(InventoryDeltaDto delta, ReceiveTriggerSourceId source, string triggerId, AnMovementAction action)
    {
        Send("Gems", delta.Crystal, user.Crystal.Current);
        Send("Gold", delta.Gold, user.Gold.Current);
        Send("Energy", delta.Energy, user.Energy.Current);
        foreach (var item in (delta.Created ?? []).Concat(delta.Updated ?? []).OfType<ResourceItemDto>())
        {
            if (item.ItemType.CanConvertToChestType()) Send($"{item.ItemType.ToChestType()}_key", item.Count, user.GetKeys(item.ItemType.ToChestType()));
            else if (item.ItemType != ResourceItemType.Revival) Send($"s_{item.ItemType}", item.Count, 0);
        }

        void Send(string product, long amount, long balance)
        {
            if (amount <= 0) return;

            analytics.SendProductMovement(new ProductMovementInfo
            {
                ProductType = product,
                ProductAmount = amount,
                ProductBalance = balance,
                Action = $"{action}",
                TriggerSourceId = $"{source}",
                TriggerId = triggerId,
                LevelId = user.AccountLevel.Current + (source == ReceiveTriggerSourceId.level_up ? 1 : 0),
                SecondaryLevelId = (int)campaign.CampaignProgress.ChapterId,
            });
        }
    }
}
