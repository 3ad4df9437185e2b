using Shared.Types.Enums;

namespace Game.Social;

/// <summary>Offered to authors: what a reminder of the end of a competition's stage needs to know.</summary>
public static class CompetitionReminders
{
    extension(CompetitionController competition)
    {
        /// <summary>Whether another round begins when the present stage ends. The clan cup tells only those who have just played one.</summary>
        public bool CanScheduleNotification => competition.HaveActiveTournament && competition switch
        {
            UserClanTournamentsController clans => clans.CurrentStage is CvcStage.Stage1 or CvcStage.Stage2,
            PvpTournamentsController duels => duels.CurrentStage is PvpStage.Matchmaking or PvpStage.Stage1 or PvpStage.Stage2,
            LadderController ladder => ladder.CurrentStage == LadderStage.Matchmaking,
            _ => false,
        };

        /// <summary>Seconds until the end of the stage.</summary>
        public int SchedulingNotificationTime => (int)competition.GetActiveTimer().TotalSeconds;
    }
}
