using Game.Social;
using Shared.Types.Enums;

namespace Game.UI.Views;

// Each tournament is announced once. Asking whether it was marks it, so the order of the conditions matters.

public sealed class ShowTournamentsPopup : LobbyStep
{
    [Inject] readonly UserClanController ownClan = null!;
    [Inject] readonly UserClanTournamentsController clanCup = null!;

    bool wasShown;

    protected override void Show()
    {
        var isOfInterest = !ownClan.InClan || clanCup.CurrentStage < CvcStage.Matchmaking || clanCup.IsQualified;
        if (wasShown || !clanCup.HaveActiveTournament || !isOfInterest || clanCup.TournamentIsShowed())
            return;

        wasShown = true;
        Queue.Insert(Views.StartCompetitionPopUp);
    }
}

public sealed class ShowPvpTournamentsPopup : LobbyStep
{
    [Inject] readonly PvpTournamentsController pvp = null!;

    protected override void Show()
    {
        if (pvp.HaveActiveTournament && pvp.IsUpcoming && !pvp.TournamentIsShowed())
            Queue.Insert(Views.PvpStartCompetitionPopup);
    }
}

public sealed class ShowLadderTournamentsPopup : LobbyStep
{
    [Inject] readonly LadderController ladder = null!;

    protected override void Show()
    {
        if (!ladder.HaveActiveTournament || ladder.IsFinished || ladder.TournamentIsShowed())
            return;

        if (!ladder.HasBegun || ladder.IsQualified)
            Queue.Insert(Views.LadderStartCompetitionPopup);
    }
}
