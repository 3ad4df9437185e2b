using Game.Net;
using Game.Social;
using Game.Utils.ExtensionMethods;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The points of the player's side, its milestones, and what earns points. When it is filled is up to the subclass.</summary>
public abstract class TasksTab<TController, TMilestone> : ATab where TController : CompetitionController where TMilestone : MilestoneItem, new()
{
    [Inject] readonly TController competition = null!;
    [Inject] readonly Game game = null!;

    CompetitionBoard<TMilestone> board = null!;
    bool isFillPending;

    public bool SpinnerIsActive { get; private set; } = true;
    public long Points => competition.GetEarnedPoints();

    protected TController Competition => competition;

    /// <summary>Above the points.</summary>
    protected abstract string Caption { get; }

    /// <summary>Why no points can be earned now; none while they can.</summary>
    string? Notice =>
        competition.IsNewClanMember ? ScriptLocalization.Competition_NewMember
        : competition.IsFinished ? string.Format(ScriptLocalization.Competition_Over, competition.MyPlace)
        : competition.IsMyClanLose ? ScriptLocalization.Competition_Out
        : null;

    string NoticePicture => competition.IsFinished && CompetitionPieces.MetalOf(competition.MyPlace) is { } metal ? $"competition/cup-{metal}"
        : competition.IsFinished ? "competition/medal"
        : "pause/campfire";

    public override void UpdateView() => MakeBindReadyAndRebindAll();

    protected void FillTab()
    {
        if (!competition.IsPlaying)
            return;

        SpinnerIsActive = false;
        board.Fill(competition);
        RebindAll();
    }

    /// <summary>Fills the tab at the end of the frame, so that the signals of one answer fill it only once.</summary>
    protected void StartFillTab()
    {
        if (!isFillPending)
            game.StartCoroutine(FillLater(), Lifetime!);
    }

    /// <summary>Adds to the card of the points, on its right.</summary>
    protected virtual void BuildScore(UiRect card) { }

    protected override void Build(UiRect root)
    {
        root.AddWaitingState().ShowIf(() => SpinnerIsActive);
        var column = root.AddPart("Content").Fill().ShowIf(() => !SpinnerIsActive).AddScrollColumn(14);
        column.AddNotice(() => NoticePicture, () => Notice ?? "").ShowIf(() => Notice != null);

        var card = column.AddPart("Score").AsListRow(() => RowState.Own, height: 200).ShowIf(() => !competition.IsMyClanLose);
        var score = card.AddColumn(0, Alignment.Left).PreferredSize(0, share: 1);
        score.AddText(() => Caption, Theme.Number, Alignment.Left).PreferredSize(height: 52);
        score.AddPoints(() => Points, Theme.Giant with { Size = 76 }).PreferredSize(height: 104);
        BuildScore(card);

        board = column.AddPart<CompetitionBoard<TMilestone>>();
    }

    IEnumerator<Wait> FillLater()
    {
        isFillPending = true;
        yield return Wait.EndOfFrame;
        isFillPending = false;
        FillTab();
    }
}

public sealed class ClanTournamentTasksTab : TasksTab<UserClanTournamentsController, ClanTournamentMilestoneItem>
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    CvcStage stageOfMyPoints;
    long myPoints;

    public bool ShowMyPoints { get; private set; }
    public string MyPoints => $"<size=32>{ScriptLocalization.Clan_Competition_Your_Points}</size> {myPoints.ToCommaString()}";

    protected override string Caption => CompetitionPieces.NameOfRound(Competition.Round);

    public void OpenPointsInfoPopup() =>
        this.OpenClanPoints(uiConfig, Competition, Competition.MyId, Competition.IsFinished ? null : Competition.CurrentStage);

    protected override void BuildScore(UiRect card)
    {
        var own = card.AddColumn(0, Alignment.Right).PreferredSize(330).ShowIf(() => ShowMyPoints);
        own.AddText(() => MyPoints, Theme.Heading, Alignment.Right).PreferredSize(height: 70);

        // After the end, these are the points of all stages, and no longer those of the round that the card names.
        own.AddText(() => ScriptLocalization.ClanCup_AllStages, Theme.Note, Alignment.Right).PreferredSize(height: 40).ShowIf(() => Competition.IsFinished);
        card.AddIconButton(EButtonColor.Blue, "menu/friends", OpenPointsInfoPopup).Named("Members' points");
    }

    protected override void OnLifetimeInitialized()
    {
        Competition.OnMilestonesChanged.Subscribe(Lifetime!, FillTab);
        Competition.OnChanged.Subscribe(Lifetime!, _ =>
        {
            FillTab();
            if (Competition.IsPlaying && Competition.CurrentStage != stageOfMyPoints)
                UpdateMyPoints();
        });
        FillTab();
        UpdateMyPoints();
    }

    void UpdateMyPoints()
    {
        stageOfMyPoints = Competition.CurrentStage;
        Competition.GetMyClansPoints().OnSuccess(answer =>
        {
            myPoints = answer.OwnPoints(clans, stageOfMyPoints);
            ShowMyPoints = true;
            RebindAll();
        });
    }
}

public sealed class PvpTournamentTasksTab : TasksTab<PvpTournamentsController, PvpTournamentMilestoneItem>
{
    protected override string Caption => CompetitionPieces.NameOfRound(Competition.Round);

    protected override void BuildScore(UiRect card) => card.AddPicture("competition/target").PreferredSize(160, 160);

    protected override void OnLifetimeInitialized()
    {
        Competition.OnMilestonesChanged.Subscribe(Lifetime!, StartFillTab);
        Competition.OnChanged.Subscribe(Lifetime!, _ => StartFillTab());
    }
}

public sealed class LadderTasksTab : TasksTab<LadderController, LadderMilestoneItem>
{
    protected override string Caption => ScriptLocalization.Competition_Points;

    protected override void BuildScore(UiRect card) => card.AddPicture(() => CompetitionPieces.TrophyOf(Competition.MyPlace)).PreferredSize(164, 164).Rect
        .AddText(() => $"{Competition.MyPlace}", Theme.Title with { Size = 56 }).Anchor(Alignment.Centre, 0, -24, 120, 76);

    protected override void OnLifetimeInitialized()
    {
        Competition.OnMilestonesChanged.Subscribe(Lifetime!, FillTab);
        Competition.OnChanged.Subscribe(Lifetime!, _ => StartFillTab());
    }
}
