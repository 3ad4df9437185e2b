using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;

namespace Kalvo.Engine.Graphs;

/// <summary>
/// The behaviour of one kind of enemy, pet or buddy: nodes joined by flow and by values. It holds no state of any entity;
/// each has a cursor of its own, the <see cref="NodeGraphComponent"/>. Only one entity runs it at a time.
/// </summary>
public sealed class Graph(Node[] nodes)
{
    readonly ExecuteContext executeContext = new();
    readonly Node[] nodes = nodes;

    /// <summary>The description that the graph belongs to.</summary>
    public int Id;

    /// <summary>Runs the node on which an entity stands. A cursor that names no node does nothing.</summary>
    /// <param name="cursors">the table that holds the entity's cursor</param>
    /// <param name="entity">whose turn it is</param>
    /// <param name="tick">the tick being run</param>
    /// <param name="world">the current world</param>
    /// <param name="dataContext">what the nodes of the entity's kind want to know about it</param>
    public void Execute(ITable<NodeGraphComponent> cursors, EntityId entity, int tick, GameState world, object? dataContext)
    {
        executeContext.Begin(this, cursors, entity, tick, world, dataContext);

        var index = executeContext.GraphComponent.NodeIndex;
        if ((uint)index < (uint)nodes.Length)
            nodes[index].Execute(executeContext);
    }

    /// <summary>
    /// Moves the flow along an output. The next node may send it on at once: a chain of such nodes runs as nested calls in one tick.
    /// An output that leads nowhere ends at the fail node.
    /// </summary>
    public void Next(OutputSlot? slot)
    {
        if (slot is null)
            return;

        var context = executeContext;
        context.Descend();
        slot.Node.OnExit(slot, context);

        if (slot.Connection is { Input: var input })
        {
            var node = input.Node;
            context.GraphComponent.NodeIndex = node.Index;
            node.OnEnter(input, context);
            if (node.ExecuteImmediately && context.GraphComponent.NodeIndex == node.Index)
                node.Execute(context);
        }
        else
        {
            ref var cursor = ref context.GraphComponent;
            cursor.FailFromIndex = slot.Node.Index;
            cursor.FailSlotIndex = slot.Index;
            cursor.NodeIndex = GraphFactory.FailNodeIndex;
            nodes[GraphFactory.FailNodeIndex].OnEnter(null, context);
        }

        context.Ascend();
    }

    public static class Internal
    {
        public static void ResetNodes(Graph graph, GameState world)
        {
            foreach (var node in graph.nodes)
                Node.Initializer.Reset(node, world);
            graph.executeContext.Release(world);
        }
    }

    public static class Debugger
    {
        public static Node[] GetNodes(Graph graph) => graph.nodes;
    }
}
