using Kalvo.Engine.Inputs;
using Kalvo.Engine.Utils;

namespace Kalvo.Engine;

public interface IEngineInputs
{
    /// <summary>How many inputs wait for their tick.</summary>
    int Count { get; }

    /// <summary>Queues an input for a future tick.</summary>
    void AddInput(Input input);
}

/// <summary>The timed inputs of a run, ordered by tick and within a tick by arrival.</summary>
public sealed class EngineInputs(EngineContext context, IEngineCommandsProvider commands) : IEngineInputs
{
    readonly PriorityQueueComparable<Input> queue = new(4096);
    int lastArrival;

    public int Count => queue.Count;

    public void AddInput(Input input)
    {
        var tick = context.State.Tick;
        if (input.Tick <= tick)
        {
            throw new ArgumentException(
                $"{nameof(AddInput)} новое действие не можеть быть меньше или равно чем уже пройденый тик игры. " +
                $"Тик действия:{input.Tick}. Тик игры:{tick}, тип:{input.GetType().FullName}");
        }

        Input.Internal.SetId(input, ++lastArrival);
        queue.Enqueue(input);
    }

    /// <summary>Puts an input back as it is: a replay keeps ticks and arrivals.</summary>
    public void Enqueue(Input input) => queue.Enqueue(input);

    public Input Peek() => queue.Peek();

    public Input Dequeue() => queue.Dequeue();

    public bool Contains<T>(int tick) where T : Input => Contains(typeof(T), tick);

    public bool Contains(Type type, int tick)
    {
        foreach (var input in queue)
            if (input.Tick == tick && input.GetType() == type)
                return true;
        return false;
    }

    /// <summary>Runs the command of the input's exact type.</summary>
    public void Execute(Input input, EngineContext context)
    {
        var command = commands.GetCommand(input.GetType());
        if (command is not null)
            command.ExecuteCommand(input, context, context.State.GameState);
        else if (context.Configuration.Environment.IsDebug())
            throw new InvalidOperationException($"{nameof(Execute)}: комманда не найдена: {input.GetType().FullName}");
    }

    public void Clear()
    {
        queue.Clear();
        lastArrival = 0;
    }
}
