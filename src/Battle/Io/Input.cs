namespace Kalvo.Engine.Inputs;

/// <summary>
/// A request to the battle for one tick. It carries data only; the engine has a command for each type. Once queued it belongs to the
/// engine, which replays it after a restart, so it is never changed or used again. Those marked as serialisable are kept in snapshots.
/// </summary>
[Serializable]
public abstract class Input : IComparable
{
    public static readonly InputComparer Comparer = new();

    int internalId;

    /// <summary>The tick at which the input runs.</summary>
    public int Tick;

    public int CompareTo(object? other) => other is Input input
        ? Comparer.Compare(this, input)
        : throw new ArgumentException($"обьект не является производным от: {typeof(Input).FullName}");

    /// <summary>Orders by tick, then by arrival.</summary>
    public sealed class InputComparer : Comparer<Input>
    {
        public override int Compare(Input? x, Input? y) =>
            x!.Tick != y!.Tick ? x.Tick.CompareTo(y.Tick) : x.internalId.CompareTo(y.internalId);
    }

    /// <summary>The number of arrival, which the input queue gives.</summary>
    public static class Internal
    {
        public static void SetId(Input input, int id) => input.internalId = id;
        public static int GetId(Input input) => input.internalId;
    }
}
