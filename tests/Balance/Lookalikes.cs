using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Helpers;

namespace Balance;

/// <summary>Watches a battle for monsters of a kind that stand in each other so long that a player takes them for one.</summary>
sealed class Lookalikes
{
    const float Distance = 0.35f;
    const int MostTicks = 60;

    /// <summary>Two that part for less than this were never seen apart.</summary>
    const int BlinkTicks = 10;

    readonly Dictionary<(EntityId, EntityId), (int First, int Last)> meetings = [];
    readonly HashSet<(EntityId, EntityId)> merged = [];
    readonly List<(EntityId Id, int Kind)> visible = [];

    /// <summary>Whether there were ever two of a kind at once.</summary>
    public bool HasSeveral { get; private set; }

    /// <summary>The kinds that looked like one, once for each pair.</summary>
    public List<int> Merged { get; } = [];

    /// <summary>Call once a tick.</summary>
    public void Watch(GameState state)
    {
        visible.Clear();
        foreach (var (id, enemy) in state.Enemies.Enemies)
            if (!state.Enemies.IgnoreToExit.Contains(id) && !state.Enemies.Hides.Contains(id))
                visible.Add((id, enemy.Id));

        foreach (var (one, kind) in visible)
            foreach (var (other, otherKind) in visible)
                if (kind == otherKind && one.Id < other.Id)
                    Watch(state, one, other, kind);
    }

    void Watch(GameState state, EntityId one, EntityId other, int kind)
    {
        HasSeveral = true;
        var positions = state.Enemies.Positions;
        if (MathHelpers.Distance(positions[one].Position, positions[other].Position) > Distance)
            return;

        var tick = state.EngineState.Tick;
        var first = meetings.TryGetValue((one, other), out var meeting) && tick - meeting.Last <= BlinkTicks ? meeting.First : tick;
        meetings[(one, other)] = (first, tick);
        if (tick - first >= MostTicks && merged.Add((one, other)))
            Merged.Add(kind);
    }
}
