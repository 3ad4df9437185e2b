using Game.Descriptions;
using Game.Sessions;

namespace Game.Analytics;

/// <summary>Reports what the player does in the interface.</summary>
public sealed partial class GameSessionAnalyticsController : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly GameSessionController session = null!;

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

    /// <param name="status">0 when the next mission is offered, 1 when it is started, 2 when it is declined.</param>
    public void SendUiPlayMoreWindowEvent(int status) => analytics.LogBackEndEvent("UiPlayMoreWindow", new()
    {
        ["Status"] = status,
        ["WorldId"] = (int)session.ChapterId,
        ["MissionsId"] = session.ChapterMission.Mission.ToInt(),
        ["AccountLevel"] = user.AccountLevel.Current,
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
