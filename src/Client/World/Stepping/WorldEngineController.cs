using Game.Descriptions;
using Kalvo.Engine;
using Kalvo.Engine.Inputs;
using Platform;
using GameState = Kalvo.Engine.Game.GameState;

namespace Game.Worlds;

/// <summary>
/// Runs the engine from the fixed steps of the frame loop, hands its outputs to the commands and moves the views on. The first tick
/// runs while this controller starts, so that the room is full before the loading screen goes: what a command touches in that tick
/// must exist after the first pass of its controller.
/// </summary>
public sealed class WorldEngineController(ICommandProcessor commandProcessor) : Controller, IWorldControl
{
    const float AnimationStep = 1f / 60f;

    [Inject] readonly World world = null!;
    [Inject] readonly WorldViewController view = null!;
    [Inject] readonly WorldPlayersController playersController = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly PreloaderController preloader = null!;
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly ISynchronizationContext synchronizationContext = null!;

    Signal onBeforeTick = null!, onAfterTick = null!;
    WorldPlayerInput playerInput = null!;
    WorldThreadEngine engine = null!;
    float passedTime, animationPassedTime;
    bool timeReset = true;

    public ISignalSubsribe OnBeforeTick => onBeforeTick;
    public ISignalSubsribe OnAfterTick => onAfterTick;

    public bool IsPlaying { get; private set; }
    public int EngineTick => engine.Tick;

    /// <summary>The engine's own world: to look at, never to change.</summary>
    public GameState GameState => engine.State.GameState;

    /// <summary>A finger steers the hero: true from its touch until it is lifted.</summary>
    public bool IsMoveStarted { get; private set; }

    public bool IsMultiThread { get => engine.IsMultiThread; set => engine.IsMultiThread = value; }
    public bool CameraIsDefault => world.LevelComponent.IsDefaultSet;

    public void Play() => SetPlaying(true);

    public void Pause() => SetPlaying(false);

    public void Continue()
    {
        if (engine.ExitState == ExitReason.Fail)
        {
            view.Actors.Player?.Destroy();
            AddInputInNextTick(new PlayerReviveInput { PlayerIndex = world.PlayerIndex });
        }

        engine.Continue();
    }

    public WorldState GetState() => world.State;

    public WorldPlayerInput GetInput() => playerInput;

    public EngineSnapshot Snapshot() => engine.Snapshot();

    public void StartOver() => engine.StartOver();

    public void SwitchCamera()
    {
        world.LevelComponent.SwitchCamera();
        playersController.UpdateCameraData();
    }

    /// <summary>The input names its tick. A replay takes none.</summary>
    public void AddInput(Input input)
    {
        if (!engine.IsSnapshot)
            engine.AddInput(input);
    }

    /// <summary>The input runs in the next tick, or so many ticks after it. A replay takes none.</summary>
    public void AddInputInNextTick(Input input, int after = 0)
    {
        if (!engine.IsSnapshot)
            engine.AddInputNext(input, after);
    }

    public void StopAttack()
    {
        if (IsMoveStarted)
            return;

        IsMoveStarted = true;
        Steer(new StopAttackInput());
    }

    public void StartMove() => Steer(new StartMoveInput());

    /// <param name="direction">Degrees, counter-clockwise from the right.</param>
    public void Move(float direction)
    {
        if (IsMoveStarted)
            Steer(new MoveInput { Direction = direction });
    }

    public void StopMove()
    {
        if (!IsMoveStarted)
            return;

        IsMoveStarted = false;
        Steer(new StopMoveInput());
    }

    protected override void OnPreinitialize()
    {
        onBeforeTick = new(Lifetime);
        onAfterTick = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        var configuration = world.EngineConfiguration;
        engine = new WorldThreadEngine(Lifetime, configuration, synchronizationContext);
        playerInput = new WorldPlayerInput(world, this);
        commandProcessor.OnInitialize();
        Tick();
        if (Lifetime.IsTerminated)
            return;

        preloader.ExecuteOnPreloaderStateChange(isOpen: false, Lifetime, () =>
            timerController.Delay(Lifetime, descriptions.Constants.FirstTickDelay, () => events.OnFixedUpdate.Subscribe(Lifetime, UpdateEngine)));
    }

    void SetPlaying(bool isPlaying)
    {
        IsPlaying = isPlaying;
        timeReset = true;
    }

    // An engine that has exited runs no ticks: the inputs would pile up and meet no hero when it goes on.
    void Steer(Input input)
    {
        if (engine.ExitState == ExitReason.None)
            AddInputInNextTick(input);
    }

    void UpdateEngine()
    {
        if (!IsPlaying || Lifetime.IsTerminated)
            return;
        if (timeReset)
        {
            timeReset = false;
            passedTime = animationPassedTime = 0;
            return;
        }

        passedTime += Clock.FixedStep;
        animationPassedTime += Clock.FixedStep;

        // One tick at most: periods beyond the first are dropped.
        if (TakeWhole(ref passedTime, 1f / descriptions.Constants.TicksPerSecond) > 0)
            Tick();
        var steps = TakeWhole(ref animationPassedTime, AnimationStep);
        if (steps > 0 && !Lifetime.IsTerminated)
            UpdateViews(new WorldTime(steps * AnimationStep, passedTime, engine.Tick));
    }

    static int TakeWhole(ref float time, float period)
    {
        var count = (int)(time / period);
        time -= period * count;
        return count;
    }

    void Tick()
    {
        onBeforeTick.Fire();
        engine.FastForward(engine.Tick + 1);

        // A command may end the world.
        while (!engine.IsEmpty && !Lifetime.IsTerminated)
        {
            var output = engine.Dequeue();
            commandProcessor.Execute(view, output);
            engine.ReleaseToPool(output);
        }

        onAfterTick.Fire();
    }

    void UpdateViews(WorldTime time)
    {
        foreach (var actor in view.Actors.Collection)
            actor.ActorComponent?.UpdateTime(time);
        world.LevelComponent.UpdateTime(time);
    }
}
