using Platform;

namespace Game.Controllers.States;

public sealed class GameStateManager(Game game) : IStateManager
{
    const float LoadingScreenSeconds = 0.5f;

    readonly Lifetime lifetime = game.Lifetime;
    readonly Signal<State, State> onExit = new(game.Lifetime), onEnter = new(game.Lifetime);
    readonly Signal<State> onChanged = new(game.Lifetime);

    [Inject] readonly IPreloader? preloader = null;
    [Inject] readonly TimerController timerController = null!;

    public State Prev { get; private set; } = GameState.Undefined;
    public State? State { get; private set; }

    public void SetState(State state, bool overrideSameState = false, bool usePreloader = false)
    {
        if (lifetime.IsTerminated || (!overrideSameState && State is not null && state.Is(State)))
            return;

        if (!usePreloader || preloader == null)
        {
            Switch(state);
            return;
        }

        var showing = lifetime.DefineNested();
        preloader.Open(showing.Lifetime, () =>
        {
            Switch(state);
            timerController.Delay(lifetime, LoadingScreenSeconds, showing.Terminate);
        }, new ProgressProviderByTime(nameof(GameStateManager), TimeSpan.FromSeconds(LoadingScreenSeconds)));
    }

    public void SubscribeOnExit(Lifetime lifetime, State exitState, Action action) => onExit.Subscribe(lifetime, (from, to) =>
    {
        if (from.Is(exitState) && !to.Is(exitState))
            Guard.Run(action);
    });

    public void SubscribeOnEnter(Lifetime lifetime, State enterState, Action action) => onEnter.Subscribe(lifetime, (from, to) =>
    {
        if (!from.Is(enterState) && to.Is(enterState))
            Guard.Run(action);
    });

    public void SubscribeOnChanged(Lifetime lifetime, Action<State> listener) => onChanged.Subscribe(lifetime, state => Guard.Run(listener, state));

    /// <summary>A listener that throws doesn't stop the change: otherwise the loading screen that hides it would stay for ever.</summary>
    void Switch(State state)
    {
        Prev = State ?? GameState.Undefined;
        State = state;
        onExit.Fire(Prev, state);
        onEnter.Fire(Prev, state);
        onChanged.Fire(state);
    }
}
