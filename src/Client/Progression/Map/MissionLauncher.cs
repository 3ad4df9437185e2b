using Game.Sessions;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Kalvo.Engine.Descriptions.Chapters;
using Settings.Game;
using static Game.Sessions.SessionStartController;

namespace Game.UI.Map;

/// <summary>How all windows of the lobby start a mission of the campaign: when the battle is ready, they all close.</summary>
public sealed class MissionLauncher : Controller
{
    [Inject] readonly SessionStartController sessionStart = null!;
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserModel user = null!;

    public int EnergyCost => settings.Constants.EnergyForBattle;

    public Price Price => Price.Energy(EnergyCost, user.Energy);
    public Price BuddyPrice => Price.Energy(settings.Constants.EnergyForBattleWithSnapshot, user.Energy);

    public void Start(ChapterId chapter, MissionId mission) => Start(new SessionStartOptions { ChapterMission = new(chapter, ChapterType.Default, mission) });

    public void Start(SessionStartOptions options) => sessionStart.Start(options, CloseWindows);

    public void CloseWindows() => uiController.CloseAll(UICloseParams.PopupAndWindowAndTopWindow);
}
