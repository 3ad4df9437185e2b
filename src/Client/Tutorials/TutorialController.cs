using Game.Analytics;

namespace Game.Tutorials;

/// <summary>What the rest of the game asks about the tutorial: whether it is still going on.</summary>
public sealed class TutorialController : Controller
{
    [Inject] readonly TutorialProgressController progress = null!;
    [Inject] readonly TutorialSequenceController sequence = null!;
    [Inject] readonly BattleTutorialOrchestrator battles = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly AnalyticsContext analytics = null!;

    Signal onTutorialFinished = null!;

    /// <summary>Also true until the profile has come.</summary>
    public bool TutorialIsActive => !progress[TutorialProgressSection.Finish].IsFinished;

    /// <summary>The tutorial has been played to its end in this run.</summary>
    public ISignalSubsribe OnTutorialFinished => onTutorialFinished;

    /// <summary>Runs the action when the tutorial is over; at once when it is.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (TutorialIsActive)
            onTutorialFinished.Subscribe(lifetime, action);
        else
            action();
    }

    public void DebugSkipCurrentStep() => battles.ForceCompleteCurrentChapter();

    public void DebugCompleteTutorial()
    {
        progress.FinishTutorial();
        DebugSkipCurrentStep();
        OnFinished();
    }

    protected override void OnPreinitialize() => onTutorialFinished = new(Lifetime);

    protected override void OnInitialize()
    {
        sequence.OnFinished.Subscribe(Lifetime, OnFinished);
        sequence.ExecuteOnReady(Lifetime, () =>
        {
            if (TutorialIsActive && profile.Character!.TutorProgress.CurrentStage == 0)
                analytics.LogTutorial(TutorialStep.start_tutorial);
        });
    }

    void OnFinished()
    {
        onTutorialFinished.Fire();
        analytics.LogTutorial(TutorialStep.end_tutorial);
    }
}
