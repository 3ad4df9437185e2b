using Platform;

namespace Game.Tutorials;

/// <summary>Runs the six lessons of the lobby in their order, each as soon as it may start, and finishes the tutorial after the last.</summary>
public sealed class TutorialSequenceController : Controller, IControllersCollection
{
    [Inject] readonly TutorialProgressController progress = null!;

    readonly UiTutorialController[] lessons =
    [
        new WearWeaponTutorial(), new EnterSecondBattleTutorial(), new TalentUpgradeTutorial(),
        new WearArmorAndUpgradeWeaponTutorial(), new BankTutorial(), new FuseTutorial(),
    ];

    Signal onFinished = null!;
    ReadySignal ready = null!;
    bool hasStartedAny, isReady;

    /// <summary>A lesson is going on.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Fires when the last lesson has ended, but not if all of them are done already when the game starts.</summary>
    public ISignalSubsribe OnFinished => onFinished;

    bool IsOver => progress[TutorialProgressSection.Finish].IsFinished;

    /// <summary>Runs the action once the profile has come and the lesson that is due has started.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action) => ready.ExecuteOnReady(lifetime, action);

    public IEnumerable<Binding> Bindings() => lessons.Select(lesson => new Binding(lesson));

    protected override void OnPreinitialize()
    {
        onFinished = new(Lifetime);
        ready = new(Lifetime);
    }

    protected override void OnInitialize() => progress.ExecuteOnReady(Lifetime, () =>
    {
        progress.OnChanged.Subscribe(Lifetime, OnProgressChanged);
        StartNext();
        isReady = true;
        ready.SetReady();
    });

    void OnProgressChanged()
    {
        if (IsOver)
        {
            foreach (var lesson in lessons)
                lesson.Stop();
            IsRunning = false;
        }
        else if (!IsRunning)
            StartNext();
    }

    void StartNext()
    {
        if (IsOver)
            return;

        // A lesson that refuses has saved itself as finished, and is not found again.
        while (Array.Find(lessons, lesson => lesson.CanStart) is { } next)
        {
            IsRunning = true;
            if (!TryStart(next))
                continue;

            hasStartedAny = true;
            next.OnCompleted.Subscribe(Lifetime, _ => StartNext());
            return;
        }

        IsRunning = false;
        if (!Array.TrueForAll(lessons, lesson => lesson.IsFinished))
            return;

        progress.FinishTutorial();
        if (isReady)
            onFinished.Fire();
    }

    bool TryStart(UiTutorialController lesson)
    {
        try
        {
            return lesson.Start(isFresh: !hasStartedAny);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return true;
        }
    }
}
