using Game.Net;
using Platform;
using Shared.Protocol.Lobby;

namespace Game;

/// <summary>The mark that the first version's tutorial leaves when it is finished, and a way to wait for the profile.</summary>
public sealed class TutorialModel : Controller
{
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly RpcController rpc = null!;

    Persistence finished = null!;
    Signal onReady = null!;

    /// <summary>Always reads false. Setting it tells the server that the tutorial is finished.</summary>
    public bool IsFinished
    {
        get => false;
        set
        {
            if (!value)
                Log.Write(LogType.Error, "Setting tutorial finished state to false, this should not ever occur");
            finished.BoolValue = value;
            rpc.Rpc.Request(new FinishTutorRequest());
        }
    }

    public void Reset() => finished.BoolValue = false;

    /// <summary>Runs the action when the profile has arrived; at once when it has.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (profile.Character != null)
            action();
        else
            onReady.Subscribe(lifetime, action);
    }

    protected override void OnPreinitialize()
    {
        finished = persistence["TutorialControllerOld"];
        onReady = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        if (profile.Character != null)
            return;

        var waiting = Lifetime.DefineNested();
        profile.OnProfileReceived.Subscribe(waiting.Lifetime, () =>
        {
            waiting.Terminate();
            onReady.Fire();
        });
    }
}
