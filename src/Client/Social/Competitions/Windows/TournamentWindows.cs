using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// A competition for those who play in it: tasks, table and rewards. It asks the server once a minute, and
/// closes when its tournament is gone.
/// </summary>
public abstract class TournamentWindow<TController>(CompetitionLook look) : UIView, IUIFullScreen where TController : CompetitionController
{
    const float UpdatePeriod = 60;
    const int RewardsTab = 2;

    [Inject] readonly TController competition = null!;

    ATab[] tabs = [];
    TournamentInfo? currentTournament;

    public int TabIndex { get; private set => Change(ref field, value); }
    public bool ShowBigLeagueIcon => TabIndex == 0;
    public string TimerText => competition.CurrentTimer;
    public string TimerDescriptionText => CompetitionPieces.TimerLabelOf(competition);
    public string LeagueName => currentTournament?.GridLeague is { } league ? CompetitionPieces.NameOf(league) : "";
    public Sprite? LeagueIcon => competition.LeagueIcon;
    public virtual bool ShowRewarsTab => true;

    protected TController Competition => competition;

    public void SetActiveTab(int index)
    {
        TabIndex = index;
        for (var i = 0; i < tabs.Length; i++)
            tabs[i].Object.Active = i == index;
        RaisePropertyChanged(nameof(ShowBigLeagueIcon));
    }

    /// <summary>Tasks, table and rewards.</summary>
    protected abstract ATab[] NewTabs();

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(look.Name, look.Accent, look.Emblem);
        frame.Header.AddStageTimer(() => $"{TimerDescriptionText} {TimerText}");

        var toggles = frame.AddTabs().BindTwoWay(() => TabIndex, SetActiveTab);
        toggles.AddTab(() => ScriptLocalization.Competition_Tasks).WithBadge(() => competition.HaveUnclaimedMileStonesReward && !competition.IsNewClanMember);
        toggles.AddTab(() => ScriptLocalization.Competition_Table);
        var rewards = toggles.AddTab(() => ScriptLocalization.Competition_Rewards)
            .WithBadge(() => competition.HaveUnclaimedTournamentReward && !competition.IsNewClanMember);

        // Not ShowIf, which hides the toggle until the view is ready: the group must find it when it wakes.
        toggles.Bind(new SceneObjectEnableBinder { SceneObject = rewards.Object }, () => ShowRewarsTab);

        tabs = [.. NewTabs().Select(tab => frame.Body.AddPart(tab).Fill())];
        foreach (var tab in tabs)
            tab.Object.Active = false;

        var league = frame.Footer.AddPicture(() => LeagueIcon).PreferredSize(104, 104);
        league.Bind(new ScaleBooleanBinder { TargetTransform = league.Transform, True = new(1.25f), False = new(1) }, () => ShowBigLeagueIcon);
        frame.Footer.AddText(() => LeagueName, Theme.Heading);
    }

    protected override void OnOpen()
    {
        competition.OnChanged.Subscribe(Lifetime, UpdateTournament);
        competition.OnMilestonesChanged.Subscribe(Lifetime, RebindAll);
        competition.OnTournamentRewardChanged.Subscribe(Lifetime, RebindAll);
        foreach (var tab in tabs)
            tab.SetLifetime(Lifetime, updateOnEnable: true);
        SetActiveTab(competition.HaveUnclaimedTournamentReward ? RewardsTab : 0);
        StartRoutine(UpdateTournamentInfo());
    }

    /// <summary>The next tournament follows without a gap, and has another window.</summary>
    protected void UpdateTournament(TournamentInfo? tournament)
    {
        currentTournament = tournament;
        if (competition.IsPlaying)
            RebindAll();
        else if (HasContent)
            CloseSelf();
    }

    IEnumerator<Wait> UpdateTournamentInfo()
    {
        yield return Wait.Frame;
        while (HasContent)
        {
            competition.GetTournaments();
            // A player who comes back to the window after an hour sees the present places at once.
            var due = Clock.SinceStart + UpdatePeriod;
            yield return Wait.While(() => Clock.SinceStart < due);
        }
    }
}

public sealed class ClanTournamentsWindow() : TournamentWindow<UserClanTournamentsController>(CompetitionLook.Clans)
{
    [Inject] readonly UserClanController clans = null!;

    protected override ATab[] NewTabs() => [new ClanTournamentTasksTab(), new ClanTournamentTableTab(), new ClanTournamentRewardsTab()];

    protected override void OnOpen()
    {
        clans.OnKicked.Subscribe(Lifetime, CloseSelf);
        UpdateTournament(Competition.Tournament);
        if (HasContent)
            base.OnOpen();
    }
}

public sealed class PvpTournamentWindow() : TournamentWindow<PvpTournamentsController>(CompetitionLook.Pvp)
{
    [Inject] readonly UserClanController clans = null!;

    protected override ATab[] NewTabs() => [new PvpTournamentTasksTab(), new PvpTournamentTableTab(), new PvpTournamentRewardsTab()];

    protected override void OnOpen()
    {
        clans.OnKicked.Subscribe(Lifetime, CloseSelf);
        base.OnOpen();
    }
}

public sealed class LadderWindow() : TournamentWindow<LadderController>(CompetitionLook.Ladder)
{
    /// <summary>Rewards have a tab only after the end, for those who won a prize. Until then the table shows what each place pays.</summary>
    public override bool ShowRewarsTab => Competition.IsFinished && Competition.IHavePrizePlace;

    protected override ATab[] NewTabs() => [new LadderTasksTab(), new LadderTableTab(), new LadderRewardsTab()];
}
