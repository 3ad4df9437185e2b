using Game.Analytics;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

/// <summary>The reaction to one type of the engine's outputs. The output is only lent: keep nothing of it but its values.</summary>
public abstract class WorldCommand
{
    public abstract Type OutputType { get; }

    public abstract void Execute(WorldViewController view, Output output);
}

/// <inheritdoc/>
public abstract class WorldCommand<T> : WorldCommand where T : Output
{
    [Inject] protected readonly World World = null!;
    [Inject] protected readonly OutputAnalyticsProxy Relay = null!;

    public sealed override Type OutputType => typeof(T);

    public sealed override void Execute(WorldViewController view, Output output) => Execute(view, (T)output);

    protected abstract void Execute(WorldViewController view, T output);

    /// <summary>Tells statistics, analytics and tutorials of the output, unless the battle is a replay.</summary>
    protected void RelayIfLive(T output)
    {
        if (!World.IsSnapshot)
            Relay.Execute(output);
    }
}
