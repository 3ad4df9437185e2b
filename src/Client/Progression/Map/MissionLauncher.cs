using Game.Descriptions;
using Game.Sessions;
using Game.Social;
using Game.Tutorials;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Settings.Game;
using Shared.Types.Dtos;
using static Game.Sessions.SessionStartController;

namespace Game.UI.Map;

/// <summary>The one way to start a mission from the lobby: when the battle is ready, all windows close.</summary>
public sealed class MissionLauncher : Controller
{
    [Inject] readonly SessionStartController sessionStart = null!;
    [Inject] readonly ShowGameSessionRestore interruptedBattle = null!;
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly BattleTutorialOrchestrator battleTutorials = null!;

    /// <summary>A tutorial battle takes the place of any mission, and costs nothing.</summary>
    public Price Price => battleTutorials.HasPendingBattles ? Price.Free : Price.Energy(settings.Constants.EnergyForBattle, user.Energy);

    public Price BuddyPrice => Price.Energy(settings.Constants.EnergyForBattleWithSnapshot, user.Energy);

    /// <summary>Calls back whenever the prices may have changed.</summary>
    public void WatchPrices(Lifetime lifetime, Action onChange) => user.Energy.SubscribeOnChange(lifetime, _ => onChange());

    public void Start(ChapterId chapter, MissionId mission) => Start(new SessionStartOptions { ChapterMission = new(chapter, ChapterType.Default, mission) });

    public void Start(SessionStartOptions options) => StartUnlessInterrupted(() => sessionStart.Start(options, CloseWindows));

    /// <summary>With the hero of a clan member.</summary>
    public void Start(BuddyInfo buddy, ChapterMission mission, Action onStarted) => StartUnlessInterrupted(() =>
        sessionStart.Start(buddy, new SessionStartOptions { ChapterMission = mission }, () =>
        {
            CloseWindows();
            onStarted();
        }));

    /// <inheritdoc cref="Start(BuddyInfo, ChapterMission, Action)"/>
    public void Start(ClanMemberDto member, SessionStartOptions options) => StartUnlessInterrupted(() => sessionStart.Start(member, options, CloseWindows));

    public void CloseWindows() => uiController.CloseAll(UICloseParams.PopupAndWindowAndTopWindow);

    /// <summary>A new battle would wipe out one that the last run left behind, so a player who is quicker than the lobby is asked about that first.</summary>
    void StartUnlessInterrupted(Action start)
    {
        if (sessionStart.HasInterruptedBattle && !battleTutorials.HasPendingBattles)
            interruptedBattle.Ask();
        else
            start();
    }
}
