using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;

namespace ContentBuilder.Graphs;

/// <summary>Puts a graph's nodes and connections together. Their ids come from the graph's name and their order: the same text gives the same bytes.</summary>
sealed class GraphBuilder(string name)
{
    readonly List<Node> nodes = [];
    readonly List<ConnectionDescription> connections = [];

    public Node Add(Type type, bool? atOnce = null)
    {
        var shape = NodeShape.Of(type);
        var node = new Node(shape, new NodeDescription
        {
            Guid = Id("node", nodes.Count),
            SerializedType = GraphFactory.SerializeType(type),
            ExecuteImmediately = atOnce ?? shape.RunsAtOnce,
            Inputs = [.. shape.Slots.Where(slot => slot.IsInput).Select(slot => new SlotDescription { Index = slot.Index })],
            Outputs = [.. shape.Slots.Where(slot => !slot.IsInput).Select(slot => new SlotDescription { Index = slot.Index })],
        });
        nodes.Add(node);
        return node;
    }

    public void Connect(Node from, int output, Node to, int input) => connections.Add(new ConnectionDescription
    {
        Guid = Id("way", connections.Count),
        OutputNodeGuid = from.Description.Guid,
        OutputSlot = output,
        InputNodeGuid = to.Description.Guid,
        InputSlot = input,
    });

    public GraphDescription Finish()
    {
        foreach (var node in nodes) node.Description.Fields = [.. node.Fields.OrderBy(field => field.Index)];
        var graph = new GraphDescription { Nodes = [.. nodes.Select(node => node.Description)], Connections = [.. connections] };
        GraphFactory.SortGraph(graph);
        return graph;
    }

    /// <summary>Ids sort as they were given out: the first way of a slot is the first that was made.</summary>
    string Id(string kind, int number)
    {
        var digest = MD5.HashData(Encoding.UTF8.GetBytes($"{name}/{kind}"));
        return new Guid(digest).ToString("D")[8..].Insert(0, number.ToString("x8", CultureInfo.InvariantCulture));
    }

    public sealed class Node(NodeShape shape, NodeDescription description)
    {
        public NodeShape Shape { get; } = shape;
        public NodeDescription Description { get; } = description;
        public List<FieldDescription> Fields { get; } = [];

        public void Set(NodeShape.Field field, object value)
        {
            Fields.RemoveAll(set => set.Index == field.Index);
            Fields.Add(new FieldDescription { Index = field.Index, Value = GraphFactory.SerializeValue(value, field.Type) });
        }
    }
}
