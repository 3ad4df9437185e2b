using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;

namespace ContentBuilder.Graphs;

/// <summary>A behaviour graph as linked nodes, and its way to and from the form in which it is stored.</summary>
sealed class Behaviour
{
    readonly List<Link> links = [];

    public List<GraphNode> Nodes { get; } = [];

    public GraphNode Start => Nodes.First(node => node.Is<StartNode>());

    /// <summary>The nodes that were written as steps.</summary>
    public IEnumerable<GraphNode> Steps => Nodes.Where(node => node.Verb != null);

    public static Behaviour From(GraphDescription graph)
    {
        var behaviour = new Behaviour();
        var nodes = graph.Nodes!.ToDictionary(stored => stored.Guid, behaviour.Add);
        foreach (var way in graph.Connections!)
        {
            var (from, to) = (nodes[way.OutputNodeGuid], nodes[way.InputNodeGuid]);
            behaviour.Connect(from, SlotAt(from, way.OutputSlot), to, SlotAt(to, way.InputSlot));
        }
        return behaviour;

        static string SlotAt(GraphNode node, int index) => node.Shape.Slots.First(slot => slot.Index == index).Name;
    }

    public GraphNode Add(Type type, Place place)
    {
        Nodes.Add(new GraphNode(type, place));
        return Nodes[^1];
    }

    public void Connect(GraphNode from, string output, GraphNode to, string input)
    {
        var link = new Link(from, from.Shape.SlotNamed(output), to, to.Shape.SlotNamed(input));
        links.Add(link);
        from.Outgoing.Add(link);
        to.Incoming.Add(link);
    }

    /// <summary>The stored form. Its Guids come from the name and from the order of the nodes, so the same text gives the same bytes.</summary>
    public GraphDescription Describe(string name)
    {
        var guids = Nodes.Index().ToDictionary(node => node.Item, node => GuidOf($"{name}/node", node.Index));
        return new GraphDescription
        {
            Nodes = [.. Nodes.Select(node => Describe(node, guids[node]))],
            Connections =
            [
                .. links.Select((link, index) => new ConnectionDescription
                {
                    Guid = GuidOf($"{name}/way", index),
                    OutputNodeGuid = guids[link.From],
                    OutputSlot = link.Output.Index,
                    InputNodeGuid = guids[link.To],
                    InputSlot = link.Input.Index,
                }),
            ],
        };
    }

    GraphNode Add(NodeDescription stored)
    {
        var type = NodeTypeRegistry.Find(stored.SerializedType)?.Type ?? throw new InvalidDataException($"There is no node type {stored.SerializedType}.");
        var node = Add(type, default);
        foreach (var set in stored.Fields)
            if (node.Shape.Fields.Find(field => field.Index == set.Index) is { } field)
                node.Fields[field.Name] = GraphFactory.ParseValue(set.Value, field.Type)!;
        return node;
    }

    static NodeDescription Describe(GraphNode node, string guid) => new()
    {
        Guid = guid,
        SerializedType = GraphFactory.SerializeType(node.Shape.Type),
        ExecuteImmediately = node.Shape.RunsAtOnce,
        Inputs = [.. node.Shape.Slots.Where(slot => slot.IsInput).Select(slot => new SlotDescription { Index = slot.Index })],
        Outputs = [.. node.Shape.Slots.Where(slot => !slot.IsInput).Select(slot => new SlotDescription { Index = slot.Index })],
        Fields =
        [
            .. from field in node.Shape.Fields
               where node.Fields.ContainsKey(field.Name)
               select new FieldDescription { Index = field.Index, Value = GraphFactory.SerializeValue(node.Fields[field.Name], field.Type) },
        ],
    };

    /// <summary>The number comes first, so Guids sort as they were given out, which is the order in which the battle takes them.</summary>
    static string GuidOf(string name, int number) => $"{number:x8}{new Guid(MD5.HashData(Encoding.UTF8.GetBytes(name))).ToString("D")[8..]}";
}
