namespace Game.Utils.Collections;

/// <summary>
/// Hands its items one at a time to a performer. An item stays the current one until the performer confirms it; one that was
/// interrupted is performed again, or counts as done if it had got far enough, at the next <see cref="Invalidate"/>.
/// </summary>
public sealed class ConfirmedActionQueue<T>(Action<T> onNext)
{
    readonly Action<T> onNext = onNext ?? throw new ArgumentNullException(nameof(onNext));
    readonly Queue<T> queue = new(); // its head is the current item
    bool interrupted;
    bool skipped;

    /// <summary>Set by the performer once an interrupted item need not be repeated.</summary>
    public bool ReadyToCompleteCurrent { get; set; }

    public bool IsBusy { get; private set; }
    public bool HasItems => queue.Count > 0;

    public string StateString => $"ActionBroke = {interrupted} ForceComplete = {skipped} ReadyToCompleteCurrent = {ReadyToCompleteCurrent}";

    public void Enqueue(T item)
    {
        queue.Enqueue(item);
        StartIfNeeded();
    }

    public void Enqueue(IEnumerable<T> items)
    {
        foreach (var item in items)
            queue.Enqueue(item);
        StartIfNeeded();
    }

    public void InterruptAction() => interrupted = true;
    public void SkipAction() => skipped = true;

    public void StartIfNeeded()
    {
        if (!IsBusy && HasItems)
            ExecuteNext();
    }

    public void ExecuteNext()
    {
        IsBusy = HasItems;
        if (!IsBusy)
            return;

        ReadyToCompleteCurrent = false;
        interrupted = false;
        skipped = false;
        onNext(queue.Peek());
    }

    /// <summary>Ends the current item. Without <paramref name="startNext"/> the queue stays busy until it is told to go on.</summary>
    public void MarkCompleted(bool startNext)
    {
        if (!HasItems)
        {
            IsBusy = false;
            return;
        }

        queue.Dequeue();
        if (startNext)
            ExecuteNext();
    }

    public void TryRestartLast()
    {
        if (HasItems && IsBusy)
            ExecuteNext();
    }

    public void TryForceCompleteItem()
    {
        if (HasItems && IsBusy)
            MarkCompleted(true);
    }

    /// <summary>The performer can show items again: settles an interrupted one.</summary>
    public void Invalidate()
    {
        if (!IsBusy || !interrupted)
            return;

        if (skipped || ReadyToCompleteCurrent)
            TryForceCompleteItem();
        else
            TryRestartLast();
    }
}
