using Kalvo.Engine.Game;
using Kalvo.Engine.Inputs;

namespace Kalvo.Engine.Commands;

/// <summary>Does the work of one type of input. One object serves the engine for its whole life: it remembers nothing.</summary>
public abstract class EngineInputCommand(Type type)
{
    public Type Type { get; } = type;

    public abstract void ExecuteCommand(Input input, EngineContext context, GameState state);
}

/// <inheritdoc/>
public abstract class EngineInputCommand<T>() : EngineInputCommand(typeof(T)) where T : Input
{
    public override void ExecuteCommand(Input input, EngineContext context, GameState state) => Execute((T)input, context, state);

    protected abstract void Execute(T input, EngineContext context, GameState state);
}
