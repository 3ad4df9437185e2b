using Kalvo.Engine.Game;

namespace Kalvo.Engine;

public interface IEngineState
{
    /// <summary>Lets an exited run go on with its next tick.</summary>
    void Continue();

    /// <summary>The last tick that was run.</summary>
    int Tick { get; }

    bool IsExited { get; }

    ExitReason ExitState { get; }

    EngineEnvironment Environment { get; }
}

/// <summary>Where a run stands: its tick, its exit and its present world.</summary>
public sealed class EngineState(EngineContext context) : IEngineState
{
    public int Tick { get; set; }

    public ExitReason ExitState { get; set; }

    public bool IsExited => ExitState != ExitReason.None;

    public EngineContext Context => context;

    public EngineConfiguration Configuration => context.Configuration;

    public EngineEnvironment Environment => context.Environment;

    public GameState GameState { get; private set; } = null!;

    public void Continue() => ExitState = ExitReason.None;

    public void Exit(ExitReason reason) => ExitState = reason;

    public void SetTick(int tick) => Tick = tick;

    /// <summary>Puts a fresh world in the place of the present one; a negative seed keeps the present world's.</summary>
    internal void InitializeState(int seed)
    {
        ExitState = ExitReason.None;
        Tick = 0;
        if (seed < 0 && GameState is not null)
            seed = GameState.RandomSeed;

        context.Providers.ResetGraphs(GameState);
        GameState = new GameState(context, seed);
        context.Providers.InitializeGraphs(GameState);
    }

    internal void StartOverInternal(int seed)
    {
        InitializeState(seed);
        context.RandomSeed = GameState.RandomSeed;
    }
}
