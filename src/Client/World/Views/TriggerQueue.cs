using Platform;

namespace Game.Worlds.Components;

/// <summary>
/// The triggers that wait for an animator. One tick may ask for several, and an animator would take them in the order of its plan; so
/// they are handed over one a frame, in the order in which they were asked for.
/// </summary>
sealed class TriggerQueue
{
    readonly Queue<string> waiting = new();
    string? current;

    public void Add(string trigger) => waiting.Enqueue(trigger);

    public void Clear()
    {
        waiting.Clear();
        current = null;
    }

    /// <summary>Sets the next trigger and gives it; none when nothing waits. One that the animator lacks is dropped.</summary>
    public string? SetNext(Animator animator)
    {
        if (!waiting.TryDequeue(out var trigger))
            return null;
        if (current != null)
            animator.ResetTrigger(current);
        animator.Trigger(trigger);
        return current = trigger;
    }
}
