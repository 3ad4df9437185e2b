using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Graphs;

namespace Battle.Tests.Graphs;

/// <summary>
/// Graphs as the tests write them, a line for each node ("loop LoopNode 0=2" sets field 0; "!" after the type: runs immediately)
/// and for each connection ("start:0 > loop:0").
/// </summary>
static class GraphText
{
    public static GraphDescription Describe(string text)
    {
        var nodes = new List<NodeDescription>();
        var connections = new List<ConnectionDescription>();
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words[1] == ">")
            {
                var (from, to) = (words[0].Split(':'), words[2].Split(':'));
                connections.Add(new()
                {
                    Guid = $"c{connections.Count:000}",
                    OutputNodeGuid = from[0],
                    OutputSlot = int.Parse(from[1]),
                    InputNodeGuid = to[0],
                    InputSlot = int.Parse(to[1]),
                });
                continue;
            }

            var name = words[1].TrimEnd('!');
            nodes.Add(new()
            {
                Guid = words[0],
                SerializedType = NodeTypeRegistry.Types.FirstOrDefault(type => type.Name.EndsWith("." + name))?.Name ?? name,
                ExecuteImmediately = words[1].EndsWith('!'),
                Fields =
                [
                    .. words.Skip(2).Select(word => word.Split('=')).Select(pair => new FieldDescription { Index = int.Parse(pair[0]), Value = pair[1] }),
                ],
            });
        }

        return new() { Nodes = [.. nodes], Connections = [.. connections] };
    }

    /// <summary>Adds a start and a fail node.</summary>
    public static GraphDescription DescribeWhole(string text) => Describe("start StartNode\nfail FailNode\n" + text);
}

static class GraphWatch
{
    public static Node Find(this Graph graph, string guid) => Graph.Debugger.GetNodes(graph).Single(node => node.Guid == guid);

    /// <summary>Calls back whenever the flow leaves a node along a connection.</summary>
    public static void OnLeave(this Graph graph, string guid, Action<ExecuteContext> callback)
    {
        foreach (var slot in graph.Find(guid).Outputs.OfType<OutputFlow>())
        {
            if (slot.Connection is not { Input: var next })
                continue;

            // A node that is no part of the graph stands between the output and where it leads.
            var watcher = new Watcher(callback);
            Slot.Internal.SetNode(watcher.In, watcher);
            Slot.Internal.SetNode(watcher.Out, watcher);
            Slot.Internal.SetConnections(watcher.Out, [new Connection(watcher.Out, next)]);
            Slot.Internal.SetConnections(slot, [new Connection(slot, watcher.In)]);
        }
    }

    sealed class Watcher(Action<ExecuteContext> callback) : Node
    {
        public readonly InputFlow In = new();
        public readonly OutputFlow Out = new();

        public override void OnEnter(InputSlot? slot, ExecuteContext context)
        {
            callback(context);
            context.Next(Out);
        }
    }
}

/// <summary>An entity with a cursor, and no world around it.</summary>
sealed class Walker : EntityState
{
    sealed class Walkers : EntityManager
    {
        public readonly ITable<NodeGraphComponent> Cursors;

        public Walkers(EntityState state) : base(state) => Cursors = RegisterTable<NodeGraphComponent>();
    }

    readonly Walkers walkers;
    readonly EntityId entity;

    public Walker()
    {
        walkers = RegisterManager(new Walkers(this));
        entity = CreateEntity<Walkers>();
        walkers.Cursors.Set(entity, default);
    }

    public NodeGraphComponent Cursor => walkers.Cursors[entity];

    public void CreateOthers(int count)
    {
        for (; count > 0; count--)
            CreateEntity<Walkers>();
    }

    /// <summary>Runs the graph for some ticks; gives the Guid of the node on which the entity stands then.</summary>
    public string Walk(Graph graph, int ticks = 1)
    {
        for (var tick = 1; tick <= ticks; tick++)
            graph.Execute(walkers.Cursors, entity, tick, null!, null);
        return Graph.Debugger.GetNodes(graph)[Cursor.NodeIndex].Guid;
    }
}
