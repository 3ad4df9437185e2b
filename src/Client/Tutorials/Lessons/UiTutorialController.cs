using Game.Analytics;
using Game.UI;
using Game.UI.Views;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;

namespace Game.Tutorials;

/// <summary>
/// One lesson in the lobby: a script that points at one tagged control after another and saves how far the player has come. This file
/// starts and stops it; the other has the means of pointing.
/// </summary>
/// <param name="totalSteps">From this step on the lesson counts as finished, also if it goes on pointing.</param>
/// <param name="follows">The section that must be finished before it starts.</param>
public abstract partial class UiTutorialController(TutorialProgressSection section, int totalSteps, TutorialProgressSection follows) : Controller
{
    const int RoomsInPreparedResult = 3;

    [Inject] readonly TutorialProgressController progress = null!;
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    Signal<UiTutorialController> onCompleted = null!;
    Lifetime.Definition listeners = null!;

    public TutorialProgressSection ProgressSection => section;
    public int TotalSteps => totalSteps;
    public bool IsFinished => progress[ProgressSection].IsFinished || CurrentStep >= TotalSteps;
    public bool CanStart => !IsFinished && progress[follows].IsFinished;

    /// <summary>Fires once, when the lesson stops.</summary>
    public ISignalSubsribe<UiTutorialController> OnCompleted => onCompleted;

    protected int CurrentStep => progress[ProgressSection].Step;
    protected UIConfig UiConfig => uiConfig;

    /// <summary>Ends when the lesson stops, and ends all that its script waits for.</summary>
    protected Lifetime ListenersLifetime => listeners.Lifetime;

    /// <summary>What to do when a control appears; those that are there at the start don't count.</summary>
    protected Dictionary<ElementType, Action<Element>> ScenarioActions { get; } = [];

    /// <param name="isFresh">It is the first lesson of this run: the lobby is not as the one before would have left it.</param>
    /// <returns>False if there was nothing left to teach; it is finished then.</returns>
    public bool Start(bool isFresh)
    {
        elements.ElementAdded.Subscribe(ListenersLifetime, element => ScenarioActions.GetValueOrDefault(element.Type)?.Invoke(element));
        if (!OnBeforeStart())
            return false;

        hints.Lock();
        if (isFresh)
            Restore();
        else
            Continue();
        return true;
    }

    public virtual void Stop()
    {
        if (listeners.IsTerminated)
            return;

        listeners.Terminate();
        KillDefinitions();
        onCompleted.Fire(this);
    }

    /// <summary>A lesson must call <see cref="Finish"/> before it returns false.</summary>
    protected virtual bool OnBeforeStart() => true;

    protected virtual void Continue() { }

    protected virtual void Restore() => Continue();

    /// <summary>A step that is not beyond the stored one changes nothing.</summary>
    protected void SaveStep(int step) => progress[ProgressSection] = new(step, IsFinished: step >= TotalSteps);

    /// <summary>Saves the last step and stops.</summary>
    protected void Finish(int step)
    {
        SaveStep(step);
        Stop();
    }

    protected void Report(params ReadOnlySpan<TutorialStep> steps)
    {
        foreach (var step in steps)
            analytics.LogTutorial(step);
    }

    /// <summary>Shows, as the reward of a tutorial mission, things that the account has owned from its start. Nothing is paid or sent.</summary>
    protected void ShowFaceSessionResult(MissionId mission, IEnumerable<(EquipmentType Type, int Id)> items, int commonKeys = 0)
    {
        var result = new SessionResult
        {
            LevelsCompleted = RoomsInPreparedResult,
            ChapterMission = new(ChapterId.Tutorial, ChapterType.Tutorial, mission),
            CommonKey = commonKeys,
            Equipment = [.. items.Select(item => new EquipmentData { Type = item.Type, Id = item.Id, Level = 1, IsNew = true })],
        };
        uiConfig.SessionResultWindow.Open(
            new SessionResultWindowData(result, startExperience: 0, experience.DifferenceExperience, accountLevel: 1, finishChapter: false));
    }

    protected override void OnPreinitialize()
    {
        onCompleted = new(Lifetime);
        listeners = Lifetime.DefineNested();
    }
}
