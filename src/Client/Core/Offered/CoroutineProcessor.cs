using System.Collections;

namespace Game.Utils.Coroutines;

/// <summary>Offered to authors: the time of a <see cref="CoroutineProcessor"/>.</summary>
public interface ITimeProvider
{
    float DeltaTime { get; }
    float TimeScale { get; set; }
}

/// <summary>Offered to authors: a routine of a <see cref="CoroutineProcessor"/>. Yielded by another routine, it is waited for.</summary>
public sealed class Coroutine(Action<Coroutine> terminate)
{
    static int instances;

    Action<Coroutine>? terminate = terminate;

    public int Id { get; } = ++instances;
    public bool IsTerminated => terminate == null;

    public void Terminate()
    {
        var action = terminate;
        terminate = null;
        action?.Invoke(this);
    }
}

/// <summary>Offered to authors: yielded by a routine, says how long to wait.</summary>
public abstract class YieldCoroutine
{
    /// <summary>Asked once in each tick; the routine goes on when the answer is false.</summary>
    public abstract bool NeedToSkip(ITimeProvider time);
}

/// <summary>Offered to authors: lets a routine wait some seconds.</summary>
public sealed class WaitYieldCoroutine(float seconds) : YieldCoroutine
{
    float remaining = seconds;

    public override bool NeedToSkip(ITimeProvider time) => (remaining -= time.DeltaTime) > 0;
}

/// <summary>Offered to authors: ends the routine and goes on with the rest of it as a new one.</summary>
public sealed class StartNewYieldCoroutine : YieldCoroutine
{
    public static readonly StartNewYieldCoroutine Instance = new();

    public override bool NeedToSkip(ITimeProvider time) => false;
}

/// <summary>Offered to authors: runs routines that are moved on by hand, for code that has no frames.</summary>
public sealed class CoroutineProcessor : ITimeProvider
{
    // Each routine with what it waits for on top.
    readonly List<(Coroutine Handle, Stack<IEnumerator> Steps)> routines = [];

    public float DeltaTime { get; private set; }
    public float TimeScale { get; set; } = 1;

    public Coroutine StartCoroutine(IEnumerator enumerator) => Start(new Stack<IEnumerator>([enumerator]));
    public void StopCoroutine(Coroutine coroutine) => routines.RemoveAll(routine => routine.Handle == coroutine);

    public void Tick(float deltaTime)
    {
        DeltaTime = TimeScale * deltaTime;
        var snapshot = ListPool.Pop(routines);
        foreach (var routine in snapshot)
            if (routines.Contains(routine) && !GoesOn(routine.Steps))
                routine.Handle.Terminate();

        ListPool.Push(snapshot);
    }

    Coroutine Start(Stack<IEnumerator> steps)
    {
        var handle = new Coroutine(StopCoroutine);
        routines.Add((handle, steps));
        return handle;
    }

    bool GoesOn(Stack<IEnumerator> steps)
    {
        while (!steps.Peek().MoveNext())
        {
            steps.Pop();
            if (steps.Count == 0)
                return false;
        }

        switch (steps.Peek().Current)
        {
            case StartNewYieldCoroutine:
                Start(steps);
                return false;
            case Coroutine other:
                steps.Push(WaitWhile(() => !other.IsTerminated));
                break;
            case YieldCoroutine wait:
                steps.Push(WaitWhile(() => wait.NeedToSkip(this)));
                break;
        }

        return true;
    }

    static IEnumerator WaitWhile(Func<bool> condition)
    {
        while (condition())
            yield return null;
    }
}

/// <summary>Offered to authors: waits for several routines that run side by side.</summary>
public sealed class Parallel(CoroutineProcessor coroutineProcessor) : IEnumerator
{
    readonly List<IEnumerator> collection = [];
    List<Coroutine>? coroutines;

    public object? Current => null;

    public void Add(IEnumerator enumerator) => collection.Add(enumerator);
    public void Reset() { }

    public bool MoveNext()
    {
        coroutines ??= [.. collection.Select(coroutineProcessor.StartCoroutine)];
        coroutines.RemoveAll(coroutine => coroutine.IsTerminated);
        return coroutines.Count > 0;
    }
}
