using Game.Net;
using Shared.Protocol.Lobby;

namespace Game.Tutorials;

/// <summary>How far the tutorial has come. It only moves forward, and only the server stores it.</summary>
public sealed class TutorialProgressController : Controller
{
    static readonly TutorialStepData finished = new(1, IsFinished: true);

    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly RpcController rpcController = null!;

    TutorialProgressModel model = new();
    Signal onChanged = null!;
    ReadySignal ready = null!;

    /// <summary>Fires before the server is told; a listener may make further changes.</summary>
    public ISignalSubsribe OnChanged => onChanged;

    /// <summary>A value counts only when its step is greater than the present one.</summary>
    public TutorialStepData this[TutorialProgressSection section]
    {
        get => model[section];
        set
        {
            if (value.Step <= model[section].Step)
                return;

            model[section] = value;
            onChanged.Fire();
            Send();
        }
    }

    /// <summary>Runs the action once the first profile has come.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action) => ready.ExecuteOnReady(lifetime, action);

    public void FinishTutorial()
    {
        this[TutorialProgressSection.Finish] = finished;
        rpcController.RequestUntilAnswered(new FinishTutorRequest());
    }

    public void Send() => rpcController.RequestUntilAnswered(new SetTutorStageRequest { StageNumber = model.MaxStep });

    protected override void OnPreinitialize()
    {
        onChanged = new(Lifetime);
        ready = new(Lifetime);
    }

    protected override void OnInitialize() => profile.OnProfileReceived.Subscribe(Lifetime, () =>
    {
        var stored = profile.Character!.TutorProgress;
        var received = new TutorialProgressModel();
        received.RestoreProgress(stored.CurrentStage);
        if (stored.IsFinished)
            received[TutorialProgressSection.Finish] = finished;

        // A profile that is fetched later may have left the server before the last step arrived there.
        if (received.MaxStep >= model.MaxStep)
            model = received;
        ready.SetReady();
    });
}
