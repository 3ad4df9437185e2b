/*
 * Sends the events of the menus: the state of a button, the offer of the next mission, the loaded
 * main menu and push notifications. WatchInterface is called from OnInitialize and ties the
 * quality, music and sound settings to the button event for as long as the controller's Lifetime
 * lasts. The public methods are called from outside and keep no figures, apart from the flag that
 * marks the first load of the menu.
 */
namespace Game.Analytics;

// What the player does in the menus.
public sealed partial class GameSessionAnalyticsController
{
    [Inject] readonly QualityController quality = null!;
    [Inject] readonly AudioController audio = null!;

    /// <summary>
    /// Kept in memory only, so a new controller begins with false again.
    /// </summary>
    bool hasMenuLoaded;

    public void SendUiButtonStatusEvent(AnalyticsButtonKind button, string status) => analytics.LogBackEndEvent("UiButtonStatus", WithPlayer(new()
    {
        ["ButtonName"] = button.ToString(),
        ["ButtonStatus"] = status,
        ["ButtonGroup"] = button.GetDescription(),
    }));

    /// <param name="status">0 when the next mission is offered, 1 when it is started, 2 when it is declined.</param>
    public void SendUiPlayMoreWindowEvent(int status) => analytics.LogBackEndEvent("UiPlayMoreWindow", new()
    {
        ["Status"] = status,
        ["WorldId"] = WorldId,
        ["MissionsId"] = MissionId,
        ["AccountLevel"] = AccountLevel,
    });

    public void SendMainMenuLoadedEvent()
    {
        analytics.LogBackEndEvent("MainMenuLoaded", new()
        {
            ["Flag"] = hasMenuLoaded ? 1 : 0,
            ["WorldId"] = (int)campaign.MaxChapterId,
            ["MissionsId"] = (int)campaign.MaxMissionId,
            ["AccountLevel"] = AccountLevel,
        });
        // Set only after the event was built: the first load sends Flag 0, each later one 1.
        hasMenuLoaded = true;
    }

    /// <param name="isTaped">1 for the notification that opened the game, else 0.</param>
    /// <param name="pushAmount">How many were received.</param>
    public void PL_SendPushNotificationStatus(string pushId, int isTaped, string pushType, int pushAmount) => analytics.PL_LogEventPushNotificationStatus(new()
    {
        ["PushId"] = pushId,
        ["IsTaped"] = isTaped,
        ["PushType"] = pushType,
        ["PushAmount"] = pushAmount,
        ["AccountLevel"] = AccountLevel,
        ["TalentsLevelid"] = TalentLevels,
        ["UserPower"] = UserPower,
    });

    void WatchInterface()
    {
        // The level is read when the signal fires, so the event carries the level of that moment.
        quality.OnChange.Subscribe(Lifetime, () => SendUiButtonStatusEvent(AnalyticsButtonKind.GraphicsQuality, $"{quality.Level}"));
        audio.Music.SubscribeOnChange(Lifetime, music => SendUiButtonStatusEvent(AnalyticsButtonKind.MusicBtn, music.Current ? "on" : "off"));
        audio.Sound.SubscribeOnChange(Lifetime, sound => SendUiButtonStatusEvent(AnalyticsButtonKind.SoundsBtn, sound.Current ? "on" : "off"));
    }
}
