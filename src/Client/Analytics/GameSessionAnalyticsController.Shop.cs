using Game.Shop;

namespace Game.Analytics;

// What the player sees and buys in the shop.
public sealed partial class GameSessionAnalyticsController
{
    /// <param name="status">0 when it is shown, 1 when it is bought.</param>
    public void PL_SendTriggerOffer(int status, int chapterProgress, int lotId, int profitPercent, double priceInUsd, LocationTriggerOffer location) =>
        analytics.LogBackEndEvent("TriggerOffer", new()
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
            ["AccountLevel"] = user.AccountLevel.Current,
            ["UserPower"] = user.Power.Current,
            ["TalentsLevelid"] = AnalyticsHelper.GetTalentsStr(talents),
        });

    public void SendAvatarStatusEvent(int status, string avatarName, string triggerSourceId) => analytics.LogBackEndEvent("AvatarStatus", new()
    {
        ["Status"] = status,
        ["AvatarName"] = avatarName,
        ["TriggerSourceId"] = triggerSourceId,
        ["WorldId"] = $"{session.ChapterMission.Chapter}",
        ["MissionsId"] = $"{session.ChapterMission.Mission}",
        ["AccountLevel"] = user.AccountLevel.Current,
    });
}
