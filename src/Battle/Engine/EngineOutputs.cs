using Kalvo.Engine.Outputs;

namespace Kalvo.Engine;

public interface IEngineOutputs
{
    bool IsEmpty { get; }

    int Count { get; }

    /// <summary>Takes the oldest output. Give it back with <see cref="ReleaseToPool"/> once it is handled.</summary>
    Output Dequeue();

    void ReleaseToPool(Output output);
}

/// <summary>The outputs of a run in the order in which they were made, and the used ones that wait to be filled again.</summary>
public sealed class EngineOutputs : IEngineOutputs
{
    readonly Dictionary<Type, Stack<Output>> pool = [];
    readonly Queue<Output> queue = [];
    readonly HashSet<Output> inPool = new(ReferenceEqualityComparer.Instance);

    public bool IsEmpty => queue.Count == 0;

    public int Count => queue.Count;

    /// <summary>Queues an empty output of the tick; the caller fills it before the tick ends.</summary>
    public T Enqueue<T>(int tick) where T : Output, new()
    {
        T output;
        if (pool.TryGetValue(typeof(T), out var free) && free.TryPop(out var used))
        {
            output = (T)used;
            output.Tick = tick;
            output.Reset();
        }
        else
        {
            output = new T { Tick = tick };
        }

        Enqueue(output);
        return output;
    }

    public void Enqueue(Output output)
    {
        inPool.Remove(output);
        queue.Enqueue(output);
    }

    public Output Dequeue() =>
        queue.TryDequeue(out var output) ? output : throw new InvalidOperationException($"{nameof(Dequeue)}: очередь пуста");

    public void ReleaseToPool(Output output)
    {
        if (!pool.TryGetValue(output.GetType(), out var free))
            pool.Add(output.GetType(), free = []);
        if (!inPool.Add(output))
            throw new ArgumentException("данный ивент уже находится в пуле");
        free.Push(output);
    }

    public void ReturnToPoolAll()
    {
        while (!IsEmpty)
            ReleaseToPool(Dequeue());
    }
}
