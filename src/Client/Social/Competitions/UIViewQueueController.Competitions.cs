using Game.Social;
using Shared.Types.Enums;

namespace Game.UI.Views;

// Each tournament is announced once. Asking whether it was marks it, so the order of the conditions matters.
public sealed partial class UIViewQueueController
{
    [Inject] readonly UserClanController ownClan = null!;
    [Inject] readonly UserClanTournamentsController clanCup = null!;
    [Inject] readonly PvpTournamentsController pvp = null!;
    [Inject] readonly LadderController ladder = null!;

    bool tournamentsPopupShown;

    /// <summary>None for a push that speaks of something else, or of a reward.</summary>
    CompetitionController? CompetitionOf(PushNotificationType push) => push switch
    {
        >= PushNotificationType.CvcAnnouncement and <= PushNotificationType.CvcStage3Start or PushNotificationType.CvcClanLoses => clanCup,
        >= PushNotificationType.PvpAnnouncement and <= PushNotificationType.PvpStage3Start or PushNotificationType.PvpCharacterLoses => pvp,
        PushNotificationType.LadderAnnouncement or PushNotificationType.LadderStageStart or PushNotificationType.LadderCharacterLoses => ladder,
        _ => null,
    };

    void ShowTournamentsPopup()
    {
        var isOfInterest = !ownClan.InClan || clanCup.CurrentStage < CvcStage.Matchmaking || clanCup.IsQualified;
        if (tournamentsPopupShown || !clanCup.HaveActiveTournament || !isOfInterest || clanCup.TournamentIsShowed()) return;

        tournamentsPopupShown = true;
        Insert(uiConfig.StartCompetitionPopUp);
    }

    void ShowPvpTournamentsPopup()
    {
        if (pvp.HaveActiveTournament && pvp.IsUpcoming && !pvp.TournamentIsShowed()) Insert(uiConfig.PvpStartCompetitionPopup);
    }

    void ShowLadderTournamentsPopup()
    {
        if (!ladder.HaveActiveTournament || ladder.IsFinished || ladder.TournamentIsShowed()) return;

        if (!ladder.HasBegun || ladder.IsQualified) Insert(uiConfig.LadderStartCompetitionPopup);
    }
}
