using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine;

public interface IEngine
{
    /// <summary>The last tick that was run.</summary>
    int Tick { get; }

    IEngineInputs Inputs { get; }

    IEngineOutputs Outputs { get; }

    IEngineState State { get; }

    /// <summary>A record from which the run so far can be played again.</summary>
    EngineSnapshot Snapshot();

    /// <summary>Runs up to the tick, or to an exit on the way, and returns the tick reached.</summary>
    int FastForward(int tick);

    /// <summary>Rewinds by one tick; false when that is not possible.</summary>
    bool Backward();

    /// <summary>Begins the battle anew; a negative seed keeps the present one.</summary>
    void StartOver(int seed);

    /// <summary>Runs or rewinds to the tick and returns the tick reached.</summary>
    int GoTo(int tick);
}

/// <summary>
/// Runs one battle, tick by tick. What happens depends on nothing but the configuration, the seed and the timed inputs: so a
/// rewind is a fresh world that plays the executed inputs again, and a new engine has already run the tick in which the level is built.
/// </summary>
public sealed class Engine : IEngine, IDisposable
{
    public static readonly int Version = 1;

    readonly EngineConfiguration configuration;
    readonly EngineContext context;
    readonly EngineState state;
    readonly EngineInputs inputs;
    readonly EngineOutputs outputs;
    readonly EngineSystems systems;
    readonly Queue<Input> playedInputs = [];

    public Engine(EngineConfiguration configuration)
    {
        this.configuration = EngineConfigurationPreparation.Prepare(configuration);
        context = new EngineContext
        {
            Engine = this,
            Configuration = configuration,
            Providers = configuration.Providers,
            Environment = configuration.Environment,
        };
        context.Output = outputs = new EngineOutputs();
        context.Inputs = inputs = new EngineInputs(context, new EngineCommandsProvider());
        context.State = state = new EngineState(context);
        state.InitializeState(configuration.RandomSeed);
        context.Systems = systems = new EngineSystems(new EngineSystemsProvider());
        context.RandomSeed = configuration.RandomSeed;

        if (configuration.Tick < 0)
            throw new ArgumentException("tick не может быть отрицательным");

        AddStartInputs();
        systems.Initialize(context, state.GameState);
        FastForward(FirstTick);
    }

    public int Tick => state.Tick;

    public IEngineInputs Inputs => inputs;

    public IEngineOutputs Outputs => outputs;

    public IEngineState State => state;

    public EngineConfiguration Configuration => configuration;

    int FirstTick => Math.Max(configuration.Tick, 1);

    public EngineSnapshot Snapshot() => new(configuration, [.. playedInputs], context.RandomSeed);

    public int FastForward(int tick)
    {
        if (state.IsExited)
            return Tick;

        var limited = tick >= configuration.MaxTicks && configuration.Environment.IsDebug();
        if (limited)
            tick = configuration.MaxTicks;

        while (Tick < tick && !state.IsExited)
            RunTick(Tick + 1);

        if (limited && !state.IsExited)
            state.Exit(ExitReason.MaxTick);
        return Tick;
    }

    public int GoTo(int tick)
    {
        if (Tick < tick)
            FastForward(tick);
        else if (Tick > tick && tick >= FirstTick)
            Rewind(tick);
        return Tick;
    }

    public bool Backward()
    {
        var before = Tick;
        return GoTo(before - 1) != before;
    }

    public void StartOver(int seed)
    {
        StartOverInternal(seed);
        if (context.Environment.IsGenerateOutputs())
            outputs.Enqueue<StartOverOutput>(0);

        AddStartInputs();
        FastForward(FirstTick);
    }

    public void Dispose() { }

    /// <summary>An exit that an input causes ends the tick at once; one that a system causes ends the run after the tick.</summary>
    void RunTick(int tick)
    {
        state.SetTick(tick);
        while (!state.IsExited && inputs.Count > 0 && inputs.Peek().Tick <= tick)
        {
            var input = inputs.Dequeue();
            playedInputs.Enqueue(input);
            inputs.Execute(input, context);
        }

        if (!state.IsExited)
            systems.Tick(context, tick);
    }

    /// <summary>
    /// Replays the run up to a tick. Its only outputs are a new start and everything as it stands at that tick. The player's later inputs
    /// are forgotten; those of a recorded run, and those that the rules have queued on the way, still wait.
    /// </summary>
    void Rewind(int tick)
    {
        // The rules queue this input again when the hero enters.
        var played = playedInputs.TakeWhile(input => input.Tick <= tick).Where(input => input is not EffectToAllEnemiesInput).ToArray();
        StartOverInternal(-1);
        if (configuration.Environment.IsSnapshot())
            AddStartInputs();
        else
            Array.ForEach(played, inputs.Enqueue);

        // An exit on the way was not the end of the run: a hero was revived.
        while (FastForward(tick) < tick)
            state.Continue();
        outputs.ReturnToPoolAll();

        if (!context.Environment.IsGenerateOutputs())
            return;

        outputs.Enqueue<StartOverOutput>(tick);
        outputs.Enqueue<StartOutput>(tick).InitializeFrom(state.GameState);
    }

    void AddStartInputs()
    {
        inputs.AddInput(new StartInput { Tick = 1 });
        foreach (var input in configuration.Inputs ?? [])
            inputs.AddInput(input);
    }

    /// <summary>Makes a fresh world with fresh systems; no input or output of the old one is left.</summary>
    void StartOverInternal(int seed)
    {
        inputs.Clear();
        playedInputs.Clear();
        outputs.ReturnToPoolAll();
        state.StartOverInternal(seed);
        systems.Initialize(context, state.GameState);
    }
}
