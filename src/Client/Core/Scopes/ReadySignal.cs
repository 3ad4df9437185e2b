namespace Game.Core;

/// <summary>Something that becomes ready once and stays so: what stands behind an <c>ExecuteOnReady</c>.</summary>
public sealed class ReadySignal(Lifetime owner)
{
    readonly Signal onReady = new(owner);

    public bool IsReady { get; private set; }

    /// <summary>Runs the action when it becomes ready, unless <paramref name="lifetime"/> ends first; at once when it is.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (IsReady)
            action();
        else
            onReady.Subscribe(lifetime, () => action());
    }

    /// <summary>A second call does nothing.</summary>
    public void SetReady()
    {
        if (IsReady)
            return;

        IsReady = true;
        onReady.Fire();
    }
}
