using Kalvo.Engine;
using Kalvo.Engine.Game;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Simulation;

/// <summary>A battle with the simulated hero at the joystick.</summary>
public sealed class LevelRun(EngineConfiguration configuration, SimulatedHero hero)
{
    readonly Joystick joystick = new();

    /// <summary>Comes for every output while it can still be read.</summary>
    public event Action<Output>? OnOutput;

    public Engine Engine { get; } = new(configuration);
    public GameState State => ((EngineState)Engine.State).GameState;

    /// <summary>Whether the hero stood still, and so could shoot, in the last tick.</summary>
    public bool HasStood { get; private set; }

    public void Step()
    {
        var direction = hero.Steer(State);
        HasStood = direction == null;
        joystick.Push(Engine, direction);
        Engine.FastForward(Engine.Tick + 1);
        while (!Engine.Outputs.IsEmpty)
        {
            var output = Engine.Outputs.Dequeue();
            if (output is NeedToSpawnNpcAfterBossOutput)
                Engine.Inputs.AddInput(new SpawnNpcAfterBossInput { Tick = Engine.Tick + 1 });
            OnOutput?.Invoke(output);
            Engine.Outputs.ReleaseToPool(output);
        }
    }
}
