using Game.Social;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

public enum PvpWindowState
{
    None = 0, CharacterPresenceRestriction = 1, CharacterCampaignRestriction = 2, OpponentNotFound = 3, Upcoming = 4, Matchmaking = 5,
}

/// <summary>For the two competitions of single players, whose member statuses have the same numbers.</summary>
/// <param name="logName">Begins its lines in the log.</param>
public abstract class PlayerUpcomingWindow<TController, TMilestone>(CompetitionLook look, string logName) : UpcomingWindow<TController, TMilestone>(look)
    where TController : CompetitionController where TMilestone : MilestoneItem, new()
{
    [Inject] readonly GameSettings settings = null!;

    public override string Title => ScriptLocalization.competition_pvp_name;
    public abstract string CompetitionMissedText { get; }

    public PvpWindowState WindowState
    {
        get
        {
            if (Status == PvpMemberStatus.Participant)
                return Competition.IsUpcoming ? PvpWindowState.Upcoming : PvpWindowState.Matchmaking;
            if (Enum.IsDefined(Status))
                return (PvpWindowState)Status;

            Log.Write(LogType.Error, $"{logName}: unknown qualification status {Status}");
            return PvpWindowState.None;
        }
    }

    protected ConstantsDescriptor Constants => settings.Constants;
    protected abstract PvpMemberStatus Status { get; }

    protected override (string Picture, string Text) Notice => WindowState switch
    {
        PvpWindowState.Upcoming => ("competition/horn", ScriptLocalization.Competition_Upcoming),
        PvpWindowState.Matchmaking => ("competition/target", ScriptLocalization.Competition_Matchmaking),
        PvpWindowState.CharacterCampaignRestriction => ("mark/lock", CompetitionMissedText),
        PvpWindowState.OpponentNotFound => ("pause/campfire", ScriptLocalization.Competition_OpponentNotFound),
        _ => ("pause/campfire", ScriptLocalization.Competition_Presence),
    };

    protected override void FillData()
    {
        ShowSpinner = Competition.IsPlaying;
        base.FillData();
    }
}

public sealed class PvpUpcomingWindow() : PlayerUpcomingWindow<PvpTournamentsController, PvpTournamentMilestoneItem>(CompetitionLook.Pvp, "PvpUpComingWindow")
{
    [Inject] readonly UserClanController clans = null!;

    public override string CompetitionMissedText =>
        string.Format(ScriptLocalization.competition_cant_participate_text1, Constants.PvpRequiredMission, Constants.PvpRequiredChapter);

    protected override PvpMemberStatus Status => Competition.QualificationStatus;

    protected override void OnOpen()
    {
        Competition.OnMilestonesChanged.Subscribe(ContentLifetime, FillData);

        // An answer that comes late may only confirm that there is no clan.
        var wasInClan = clans.InClan;
        clans.OnClanChange.Subscribe(ContentLifetime, _ =>
        {
            if (wasInClan && !clans.InClan)
                CloseSelf();
            wasInClan = clans.InClan;
        });
        base.OnOpen();
    }
}

public sealed class LadderUpcomingWindow() : PlayerUpcomingWindow<LadderController, LadderMilestoneItem>(CompetitionLook.Ladder, "LadderUpComingWindow")
{
    public override string Title => ScriptLocalization.Ladder_Name;

    public override string CompetitionMissedText =>
        string.Format(ScriptLocalization.Competition_Missed_Text, Constants.LadderRequiredMission, Constants.LadderRequiredChapter);

    protected override PvpMemberStatus Status => (PvpMemberStatus)Competition.QualificationStatus;
}
