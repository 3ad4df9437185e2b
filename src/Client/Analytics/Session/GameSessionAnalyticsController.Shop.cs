/*
 * Sends the events of offers, avatars, rewarded videos, missing resources and the start of the
 * store. WatchShop is called from OnInitialize and subscribes to the videos, the three resources
 * and the store; offers and avatars are reported by public methods that others call. A video's
 * event depends on its placement, which decides whether the figures of the run are sent and what
 * TriggerOf gives as its trigger.
 */
using Game.Shop;
using static Game.Shop.RewardedVideoPlacement;

namespace Game.Analytics;

/// <summary>The names go out letter for letter.</summary>
public enum SpendResourceKind { Energy = 0, Gold = 1, Crystals = 2 }

// What the player sees, buys, watches and can't afford.
public sealed partial class GameSessionAnalyticsController
{
    /// <summary>
    /// Read by TriggerOf under the name of the placement, so the value must have been stored under
    /// that same name.
    /// </summary>
    [Inject] readonly AnalyticsKeyValueProxyController values = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly IAPController store = null!;
    [Inject] readonly UserEnergyController energy = null!;
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly UserCrystalController crystals = null!;

    /// <param name="status">0 when it is shown, 1 when it is bought.</param>
    public void PL_SendTriggerOffer(int status, int chapterProgress, int lotId, int profitPercent, double priceInUsd, LocationTriggerOffer location) =>
        analytics.PL_LogEventTriggerOffer(WithPlayer(new()
        {
            ["Status"] = status,
            ["TriggerCategoryId"] = $"complete_world_{chapterProgress}",
            ["BuyAction"] = status != 1 ? "" : location switch
            {
                LocationTriggerOffer.Trigger => "immediately_buy",
                LocationTriggerOffer.Shop => "shop_buy",
                _ => "offer_window_buy",
            },
            ["ProductId"] = FormattableString.Invariant($"trigger_{profitPercent}_{lotId}_Price_{priceInUsd}"),
            ["PriceInUsd"] = (float)priceInUsd,
        }));

    /// <param name="status">0 when it is set, 1 when it is bought.</param>
    public void SendAvatarStatusEvent(int status, string avatarName, string triggerSourceId) => analytics.LogBackEndEvent("AvatarStatus", new()
    {
        ["Status"] = status,
        ["AvatarName"] = avatarName,
        ["TriggerSourceId"] = triggerSourceId,
        ["WorldId"] = $"{WorldId}",
        ["MissionsId"] = $"{MissionId}",
        ["AccountLevel"] = AccountLevel,
    });

    void WatchShop()
    {
        videos.OnAdAnalytics.Report(Lifetime, OnAdAnalytics);
        // The three resources share one event. The signal gives only the amount required; the
        // balance is read from the user when it fires.
        energy.OnNotEnoughEnergy.Report(Lifetime, required => OnNotEnoughResource(SpendResourceKind.Energy, required, user.Energy.Current));
        gold.OnNotEnoughGold.Report(Lifetime, required => OnNotEnoughResource(SpendResourceKind.Gold, required, user.Gold.Current));
        crystals.OnNotEnoughCrystals.Report(Lifetime, required => OnNotEnoughResource(SpendResourceKind.Crystals, required, user.Crystal.Current));
        store.ExecuteOnReady(Lifetime, () => OnIAPInitializationEvent(success: true, reason: ""));
        store.OnIAPInitializeFailed.Report(Lifetime, reason => OnIAPInitializationEvent(success: false, reason));
    }

    void OnAdAnalytics(RewardedVideoController.AnalyticsData video)
    {
        var placement = video.Placement;
        // These placements belong to a run, so that their events carry its world, room, stage and
        // number. A new placement counts as outside a run until it is added here.
        var isInRun = placement is FortuneWheel or BattleResurrection or RerolSkills or FortuneWheelBonus or LevelUpChest;
        // Two placements go out under names of their own, PerksReroll and TalentsReroll. The
        // others send the name of the enum member, so renaming a member changes the event.
        Dictionary<string, object?> data = new()
        {
            ["AdMediaSource"] = video.ProviderName,
            ["AdStatus"] = video.Status,
            ["TriggerSourceId"] = placement switch { RerolSkills => "PerksReroll", RerolTalants => "TalentsReroll", _ => $"{placement}" },
        };
        // Without a trigger the key is left out altogether instead of being sent with null, as
        // happens for LevelUpChest.
        if (TriggerOf(placement) is { } trigger)
            data["TriggerId"] = trigger;
        // Outside a run, room, stage and run number are -1 and the world is the highest chapter of
        // the campaign, except for OpenChest, whose world is -1 too. With chapter 4 as the
        // highest, ReceiveEnergy sends world 4 and room -1. MissionsId is the session's mission in
        // either case.
        analytics.LogBackEndEvent("VideoAdStatus", WithPlayer(new(data)
        {
            ["WorldId"] = isInRun ? WorldId : placement == OpenChest ? -1 : (int)campaign.MaxChapterId,
            ["RoomNumber"] = isInRun ? session.LevelNumber : -1,
            ["StageId"] = isInRun ? statistics.CurrentStage : -1,
            ["RunNumber"] = isInRun ? RunNumber : -1,
            ["MissionsId"] = $"{MissionId}",
        }));
    }

    /// <summary>
    /// The type of the trigger changes with the placement: the room's name is text, the energy and
    /// the chapter are numbers. Null means that the placement has no trigger to tell.
    /// </summary>
    object? TriggerOf(RewardedVideoPlacement placement) => placement switch
    {
        FortuneWheel or BattleResurrection => roomName,
        ReceiveEnergy => user.Energy.Current,
        OpenChest => "AdChest",
        RerolSkills or UpgradeEquipment or RerolTalants => values.GetValue($"{placement}"),
        FortuneWheelBonus => (int)campaign.MaxChapterId,
        _ => null,
    };

    /// <summary>
    /// The name of the kind is sent as it stands in the enum. The key of the balance ends with a
    /// space, which is part of what goes out.
    /// </summary>
    void OnNotEnoughResource(SpendResourceKind kind, int required, int balance) => analytics.LogBackEndEvent("NotEnoughMinerals", WithPlayer(new()
    {
        ["ResourceName"] = $"{kind}",
        ["ResourceRequired"] = required,
        ["ResourceBalance "] = balance,
    }));

    /// <summary>The event has this name also when all went well.</summary>
    void OnIAPInitializationEvent(bool success, string reason) =>
        analytics.LogBackEndEvent("store_init_failed", new() { ["is_init"] = success ? 1 : 0, ["error_type"] = success ? "Ok" : reason });
}
