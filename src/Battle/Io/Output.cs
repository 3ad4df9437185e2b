namespace Kalvo.Engine.Outputs;

/// <summary>
/// Something that happened in the battle, for the views. Outputs are used again and again: read one between taking it and
/// giving it back, and keep none.
/// </summary>
public abstract class Output
{
    /// <summary>The tick in which it happened. The output queue sets it; <see cref="Reset"/> leaves it alone.</summary>
    public int Tick;

    /// <summary>Clears what an earlier event left behind. Lists are emptied, not replaced.</summary>
    public abstract void Reset();
}
