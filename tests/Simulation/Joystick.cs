using Kalvo.Engine;
using Kalvo.Engine.Inputs;

namespace Simulation;

/// <summary>Turns the directions of <see cref="SimulatedHero"/> into the inputs that the game's own joystick would send.</summary>
public sealed class Joystick
{
    bool isHeld;

    /// <summary>Queues the inputs of the next tick; no direction lets go.</summary>
    public void Push(Engine engine, float? direction)
    {
        if (direction != null && !isHeld)
            Add(new StartMoveInput());
        if (direction is { } degrees)
            Add(new MoveInput { Direction = degrees });
        else if (isHeld)
            Add(new StopMoveInput());
        isHeld = direction != null;

        void Add(Input input)
        {
            input.Tick = engine.Tick + 1;
            engine.Inputs.AddInput(input);
        }
    }
}
