using Game.Net;
using Game.Social;
using Platform;
using Settings.Game;
using Shared.Types.Enums;

namespace Game.UI.Views;

public enum QualificationWindowState
{
    Upcoming = 0, Qualification = 1, Matchmaking = 2, NotQualified = 3, ClanToYoung = 4, NotInClan = 5, OpponentNotFound = 6,
}

/// <summary>The clans' upcoming window, which also shows how far the clan and the player are from qualifying.</summary>
public sealed class ClanQualificationWindow() : UpcomingWindow<UserClanTournamentsController, ClanTournamentMilestoneItem>(CompetitionLook.Clans)
{
    const float SpinnerSeconds = 1, FillSeconds = 1.5f;

    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly TimerController timers = null!;

    public override string Title => ScriptLocalization.competition_general_name;
    public long MyPoints { get; private set => Change(ref field, value); }

    public QualificationWindowState WindowState => (Competition.QualificationStatus, Competition.CurrentStage) switch
    {
        (CvcMemberStatus.ClanCreationRestriction or CvcMemberStatus.ClanLifetimeRestriction, _) => QualificationWindowState.ClanToYoung,
        (_, CvcStage.Upcoming) => QualificationWindowState.Upcoming,
        (_, CvcStage.Qualification) => QualificationWindowState.Qualification,
        (CvcMemberStatus.Participant, CvcStage.Matchmaking) => QualificationWindowState.Matchmaking,
        (CvcMemberStatus.OpponentNotFound, _) => QualificationWindowState.OpponentNotFound,
        _ => QualificationWindowState.NotQualified,
    };

    protected override (string Picture, string Text) Notice => WindowState switch
    {
        QualificationWindowState.ClanToYoung => ("competition/sprout", ScriptLocalization.ClanCup_TooYoung),
        QualificationWindowState.OpponentNotFound => ("pause/campfire", ScriptLocalization.Competition_OpponentNotFound),
        QualificationWindowState.NotQualified => ("pause/campfire", ScriptLocalization.ClanCup_NotQualified),
        _ when Competition.IsNewClanMember => ("pause/campfire", ScriptLocalization.Competition_NewMember),
        QualificationWindowState.Upcoming => ("competition/horn", ScriptLocalization.Competition_Upcoming),
        QualificationWindowState.Qualification when HasQualified => ("menu/friends", ScriptLocalization.ClanCup_Qualified),
        QualificationWindowState.Qualification => ("menu/friends", string.Format(ScriptLocalization.ClanCup_Qualification, NeededMembers, NeededScore)),
        _ => ("competition/target", ScriptLocalization.Competition_Matchmaking),
    };

    int NeededScore => settings.Constants.CvcQualificationScore;
    int NeededMembers => settings.Constants.CvcQualifiedMembers;

    /// <summary>The clan has qualified then, with all its members, also those who have earned few points.</summary>
    bool HasQualified => Competition.QualifiedMembers >= NeededMembers;

    public string QualificationScoreLeftText(long points) => points >= NeededScore
        ? ScriptLocalization.competition_qualification_player_qualified
        : string.Format(ScriptLocalization.competition_qualification_points_left, NeededScore - points);

    public void OpenPointsInfoPopup() => this.OpenClanPoints(uiConfig, Competition, Competition.MyId, Competition.CurrentStage);

    protected override void BuildStatus(UiRect column)
    {
        var status = column.AddColumn(14).Named("Qualification").ShowIf(() => WindowState == QualificationWindowState.Qualification);

        var own = status.AddPart("Own").AsListRow(() => RowState.Own, height: 164);
        own.ShowIf(() => !Competition.IsNewClanMember && (!HasQualified || MyPoints >= NeededScore));
        own.AddPicture(CompetitionPieces.PointsIcon).PreferredSize(110, 110);
        own.AddRowTitle(() => QualificationScoreLeftText(MyPoints)).AddProgressBar(() => (MyPoints, NeededScore));

        var clan = status.AddPart("Clan").AsListRow(height: 164);
        clan.AddClanFlag(() => clans.MyClanInfo?.Badge, 110);
        clan.AddRowTitle(() => ScriptLocalization.ClanCup_QualifiedMembers).AddProgressBar(() => (Competition.QualifiedMembers, NeededMembers));
        clan.AddPoints(() => Competition.QualificationPoints, Theme.Number);
        clan.AddIconButton(EButtonColor.Blue, "menu/friends", OpenPointsInfoPopup).Named("Members' points");

        // The points above don't count for these goals.
        status.AddHeading(() => ScriptLocalization.ClanCup_Goals);
    }

    protected override void OnOpen()
    {
        Competition.OnMilestonesChanged.Subscribe(ContentLifetime, FillData);
        clans.OnClanChange.Subscribe(ContentLifetime, _ =>
        {
            if (!clans.InClan)
                CloseSelf();
        });

        if (clans.InClan && Competition.Tournament != null)
            Competition.GetMyClansPoints().OnSuccess(answer => MyPoints = answer.OwnPoints(clans, Competition.CurrentStage));

        base.OnOpen();
        timers.Delay(Lifetime, SpinnerSeconds, () => ShowSpinner = false);
        timers.Delay(Lifetime, FillSeconds, FillData);
    }
}
