using Game.Sessions;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

// A world ends in two steps: it is finished when the room is won, and exited when the hero has left it or is dead for good.

public sealed class WorldFinishController : Controller
{
    Signal<FinishOutput> onFinish = null!;

    public void SubscribeOnFinish(Lifetime lifetime, Action<FinishOutput> listener) => onFinish.Subscribe(lifetime, listener);

    public void Finish(FinishOutput output) => onFinish.Fire(output);

    protected override void OnPreinitialize() => onFinish = new(Lifetime);
}

public sealed class WorldExitController : Controller
{
    Signal<ExitOutput> onExit = null!;

    /// <summary>The exit of a death, held back while a revival is offered.</summary>
    public ExitOutput? FailResult { get; private set; }

    public void SubscribeOnExit(Lifetime lifetime, Action<ExitOutput> listener) => onExit.Subscribe(lifetime, listener);

    public void Exit(ExitOutput output) => onExit.Fire(output);

    /// <summary>Keeps a copy, since the engine uses its outputs again. A death carries no rewards.</summary>
    public void Fail(ExitOutput output) => FailResult = new() { Tick = output.Tick, Reason = output.Reason };

    protected override void OnPreinitialize() => onExit = new(Lifetime);
}

/// <summary>Goes on with the battle or ends it, as the offer of a revival is answered.</summary>
public sealed class WorldReviveController : Controller
{
    [Inject] readonly SessionReviveController reviveController = null!;
    [Inject] readonly IWorldControl worldControl = null!;
    [Inject] readonly WorldExitController exitController = null!;

    protected override void OnInitialize()
    {
        reviveController.OnSuccessfulRevive.Subscribe(Lifetime, worldControl.Continue);
        reviveController.OnCancelRevive.Subscribe(Lifetime, () => exitController.Exit(exitController.FailResult!));
    }
}
