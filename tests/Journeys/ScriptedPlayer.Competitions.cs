using Game.Social;
using Platform;

namespace Journeys;

public sealed partial class ScriptedPlayer
{
    /// <summary>Whether competitions may announce themselves, as each does for a person once a week.</summary>
    public bool GetsAnnouncements { get; set; }

    void SkipAnnouncements()
    {
        if (GetsAnnouncements || Game.Game.Context.Live()?.UserContext is not { IsReady: true, Lifetime.IsTerminated: false } scope)
            return;

        CompetitionController?[] competitions = [scope.Resolve<UserClanTournamentsController>(), scope.Resolve<PvpTournamentsController>(), scope.Resolve<LadderController>()];
        foreach (var competition in competitions.Where(it => it is { HaveActiveTournament: true }))
            competition!.TournamentIsShowed();
    }
}
