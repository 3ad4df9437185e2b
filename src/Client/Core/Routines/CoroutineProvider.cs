using Platform;

namespace Game.Core;

/// <summary>Runs steps that are spread over frames.</summary>
public interface ICoroutineProvider
{
    /// <summary>Stops the routine when the lifetime ends. If the lifetime has ended already, the routine runs to its end.</summary>
    Routine? StartCoroutine(IEnumerator<Wait> enumerator, Lifetime lifetime);

    /// <summary>None, and nothing started, while the object that the routines run on is inactive.</summary>
    Routine? StartCoroutine(IEnumerator<Wait> enumerator);

    void StopCoroutine(Routine routine);
}

/// <summary>Runs routines on a component.</summary>
public sealed class CoroutineProvider(Component component) : ICoroutineProvider
{
    public Routine? StartCoroutine(IEnumerator<Wait> enumerator) => component.StartRoutine(enumerator);

    public Routine? StartCoroutine(IEnumerator<Wait> enumerator, Lifetime lifetime)
    {
        var routine = StartCoroutine(enumerator);
        if (routine is not { IsDone: false } || lifetime.IsTerminated)
            return routine;

        // A lifetime of its own, so that a long-lived scope does not collect the routines that have run to their end.
        var running = lifetime.DefineNested();
        running.Lifetime.AddAction(routine.Stop);
        routine.Finished += running.Terminate;
        return routine;
    }

    public void StopCoroutine(Routine routine) => routine.Stop();
}
