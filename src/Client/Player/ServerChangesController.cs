using Game.Controllers.States;
using Game.Net;
using Platform;
using Shared.Protocol.Notify;
using Shared.Types.Enums;

namespace Game;

/// <summary>The server does not push. Between battles this asks it once a second what has changed, and tells the features.</summary>
public sealed class ServerChangesController : Controller
{
    const float Period = 1;

    [Inject] readonly Events events = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly RpcController rpc = null!;

    Signal<NotifyFlags> onServerChanges = null!;
    float time;
    bool isAsking, stateAllows = true;

    /// <summary>Fires with all flags of an answer that has any; each listener looks for its own.</summary>
    public ISignalSubsribe<NotifyFlags> OnServerChanges => onServerChanges;

    protected override void OnPreinitialize() => onServerChanges = new(Lifetime);

    protected override void OnInitialize()
    {
        events.OnUpdate.Subscribe(Lifetime, Update);

        stateManager.SubscribeOnChanged(Lifetime, state =>
        {
            // Exactly these two: the states of a battle lie inside Game as well.
            var allows = state.ValueEquals(GameState.Menu) || state.ValueEquals(GameState.Game);

            // After a battle, the changes are asked for at once: the popups of the lobby depend on them.
            if (allows && !stateAllows)
                time = Period;
            stateAllows = allows;
        });
    }

    void Update()
    {
        if (!stateAllows || !authorization.Authorized || Lifetime.IsTerminated || isAsking)
            return;

        time += Clock.FrameTime;
        if (time <= Period)
            return;

        time = 0;
        isAsking = true;
        rpc.Rpc.Request(new ChangesRequest(), flags: RequestFlags.Repeated).Subscribe(result =>
        {
            isAsking = false;
            if (result.Result is { Flags: not 0 } changes)
                onServerChanges.Fire(changes.Flags);
        });
    }
}
