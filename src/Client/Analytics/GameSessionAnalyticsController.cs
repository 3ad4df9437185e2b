namespace Game.Analytics;

/// <summary>Reports what the player does in the interface.</summary>
public sealed partial class GameSessionAnalyticsController : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    bool hasMenuLoaded;

    public void SendUiButtonStatusEvent(AnalyticsButtonKind button, string status) => analytics.LogBackEndEvent("UiButtonStatus", new()
    {
        ["ButtonName"] = button.ToString(),
        ["ButtonStatus"] = status,
        ["ButtonGroup"] = button.GetDescription(),
        ["AccountLevel"] = user.AccountLevel.Current,
        ["UserPower"] = user.Power.Current,
        ["TalentsLevelid"] = AnalyticsHelper.GetTalentsStr(talents),
    });

    public void SendMainMenuLoadedEvent()
    {
        analytics.LogBackEndEvent("MainMenuLoaded", new()
        {
            ["Flag"] = hasMenuLoaded ? 1 : 0,
            ["WorldId"] = (int)campaign.MaxChapterId,
            ["MissionsId"] = (int)campaign.MaxMissionId,
            ["AccountLevel"] = user.AccountLevel.Current,
        });
        hasMenuLoaded = true;
    }
}
