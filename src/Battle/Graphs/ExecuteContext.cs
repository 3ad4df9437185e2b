using System.Runtime.CompilerServices;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;

namespace Kalvo.Engine.Graphs;

/// <summary>What a node learns about the run it is part of.</summary>
public sealed class ExecuteContext
{
    // Graphs come from outside: one that runs in circles without ever waiting must end in an error, not take the program down.
    const int MaxDepth = 3000;
    const int MaxSteps = 1_000_000;

    ITable<NodeGraphComponent> cursors = null!;
    int depth;
    int steps;

    public Graph Graph { get; private set; } = null!;
    public GameState GameState { get; private set; } = null!;
    public EntityId EntityId { get; private set; }
    public int Tick { get; private set; }
    public object? DataContext { get; private set; }

    /// <summary>The entity's cursor. Don't keep the reference: a node may create entities, and then the table has moved.</summary>
    public ref NodeGraphComponent GraphComponent => ref cursors.RawComponents[EntityId.Index];

    public void Next(OutputSlot? slot) => Graph.Next(slot);

    internal void Begin(Graph graph, ITable<NodeGraphComponent> cursors, EntityId entity, int tick, GameState world, object? dataContext)
    {
        Graph = graph;
        this.cursors = cursors;
        EntityId = entity;
        Tick = tick;
        GameState = world;
        DataContext = dataContext;
        depth = 0;
        steps = 0;
    }

    /// <summary>Lets go of a world that has ended, so that it can be freed: it may take many levels until the graph runs again.</summary>
    internal void Release(GameState world)
    {
        if (GameState == world)
        {
            cursors = null!;
            GameState = null!;
            DataContext = null;
        }
    }

    /// <summary>Goes one node deeper, through flow or through a value. An exception needs no <see cref="Ascend"/>, since it ends the run.</summary>
    internal void Descend()
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        if (++depth > MaxDepth || ++steps > MaxSteps)
            throw new InvalidOperationException($"Behaviour graph {Graph.Id} runs in circles at node {GraphComponent.NodeIndex}");
    }

    internal void Ascend() => depth--;
}
