namespace Game.Tutorials;

/// <summary>What the rest of the game asks about the tutorial: whether it is still going on.</summary>
public sealed class TutorialController : Controller
{
    [Inject] readonly TutorialProgressController progress = null!;

    Signal onTutorialFinished = null!;

    /// <summary>Also true until the profile has come.</summary>
    public bool TutorialIsActive => !progress[TutorialProgressSection.Finish].IsFinished;

    /// <summary>The tutorial has been played to its end in this run.</summary>
    public ISignalSubsribe OnTutorialFinished => onTutorialFinished;

    /// <summary>Runs the action when the tutorial is over; at once when it is.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (TutorialIsActive) onTutorialFinished.Subscribe(lifetime, action);
        else action();
    }

    public void DebugCompleteTutorial()
    {
        progress.FinishTutorial();
        onTutorialFinished.Fire();
    }

    protected override void OnPreinitialize() => onTutorialFinished = new(Lifetime);
}
