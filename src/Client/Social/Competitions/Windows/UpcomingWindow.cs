using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Presets;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// A competition before its rounds, and for those who have no part in them: how things stand, and what will score. It hands over to the tournament's own
/// window as soon as the player plays.
/// </summary>
public abstract class UpcomingWindow<TController, TMilestone>(CompetitionLook look) : UIView, IUIFullScreen
    where TController : CompetitionController where TMilestone : MilestoneItem, new()
{
    [Inject] readonly TController competition = null!;
    [Inject] readonly UIController windows = null!;
    [Inject] readonly ClanLeagueIconsPreset leagueIcons = null!;

    CompetitionBoard<TMilestone> board = null!;

    public abstract string Title { get; }
    public string Timer => competition.CurrentTimer;
    public bool ShowSpinner { get; protected set => Change(ref field, value); } = true;

    /// <summary>While the stage plays, another window is about to take over, and this one has no state for that.</summary>
    public override bool HoldsValues => competition.IsPlaying;

    protected TController Competition => competition;

    /// <summary>What the window's state means for the player.</summary>
    protected abstract (string Picture, string Text) Notice { get; }

    (string Picture, string Text) ShownNotice { get; set; } = (look.Emblem, "");

    /// <summary>Adds what stands between the notice and the milestones.</summary>
    protected virtual void BuildStatus(UiRect column) { }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => Title, look.Accent, look.Emblem);
        frame.Header.AddStageTimer(() => $"{CompetitionPieces.TimerLabelOf(competition)} {Timer}");
        frame.Footer.AddPicture(() => leagueIcons.GetSprite(competition.League)).PreferredSize(104, 104);
        frame.Footer.AddText(() => CompetitionPieces.NameOf(competition.League), Theme.Heading);
        frame.Body.AddWaitingState().ShowIf(() => ShowSpinner);

        var column = frame.Body.AddPart("Content").Fill().ShowIf(() => !ShowSpinner).AddScrollColumn(14);
        column.AddNotice(() => ShownNotice.Picture, () => ShownNotice.Text);
        BuildStatus(column);
        board = column.AddPart<CompetitionBoard<TMilestone>>();
    }

    protected override void OnOpen()
    {
        competition.OnChanged.Subscribe(ContentLifetime, _ => OnTournamentChanged());

        // If the server doesn't answer, the window shows the data that it has.
        competition.GetTournaments().Subscribe(result =>
        {
            if (!result.IsSuccess && HasContent)
                OnTournamentChanged();
        });
    }

    protected virtual void FillData()
    {
        if (HoldsValues || !HasContent)
            return;

        ShownNotice = Notice;
        board.Fill(competition);
        RebindAll();
    }

    void OnTournamentChanged()
    {
        if (competition.Rules == null)
        {
            CloseSelf();
        }
        else if (competition.IsPlaying)
        {
            windows.CloseAll(UICloseParams.PopupAndWindowAndTopWindow);
            competition.OpenTournamentWindow();
        }
        else
        {
            FillData();
        }
    }
}
