using Kalvo.Engine.Descriptions.Graphs;

namespace Kalvo.Engine.Graphs;

public static partial class GraphFactory
{
    /// <summary>A new graph: a start node, a fail node, and nothing between them.</summary>
    public static GraphDescription CreateDescription() => new() { Nodes = [CreateStartNode(), CreateFailNode()], Connections = [] };

    public static NodeDescription CreateStartNode() => CreateNode(StartNodeSerializedType, 200, [new SlotDescription()]);

    public static NodeDescription CreateFailNode() => CreateNode(FailNodeSerializedType, 50, []);

    static NodeDescription CreateNode(string type, int position, SlotDescription[] outputs) => new()
    {
        Guid = Guid.NewGuid().ToString(),
        SerializedType = type,
        X = position,
        Y = position,
        Inputs = [],
        Outputs = outputs,
        Fields = [],
    };

    /// <summary>
    /// Brings a graph up to date that was written for other node types: renames those that have another name now, adds a missing start
    /// or fail node, and drops nodes, fields and connections that lead to nothing known.
    /// </summary>
    public static void Fix(GraphDescription description)
    {
        description.Nodes ??= CreateDescription().Nodes!;
        description.Connections ??= [];

        var nodes = new Dictionary<string, NodeDescription>();
        foreach (var node in description.Nodes)
        {
            if (node?.Guid is null)
                throw Fault("a node or its Guid is missing");
            if (FindType(node.SerializedType ?? "") is not { } type)
                continue;

            node.SerializedType = type.Name;
            if (!nodes.TryAdd(node.Guid, node))
                throw Fault($"two nodes have the Guid {node.Guid}");
        }

        var kept = description.Nodes.Where(node => nodes.GetValueOrDefault(node.Guid) == node).ToList();
        if (kept.All(node => node.SerializedType != StartNodeSerializedType))
            kept.Add(CreateStartNode());
        if (kept.All(node => node.SerializedType != FailNodeSerializedType))
            kept.Add(CreateFailNode());

        foreach (var node in kept)
        {
            var type = NodeTypeRegistry.Find(node.SerializedType)!;
            node.Fields = [.. (node.Fields ?? []).Where(field => field is not null && type.FindField(field.Index) is not null)];
        }

        description.Nodes = [.. kept];
        description.Connections =
        [
            .. description.Connections.Where(connection =>
                connection is not null &&
                HasSlot(connection.InputNodeGuid, connection.InputSlot, NodeMemberKind.Input) &&
                HasSlot(connection.OutputNodeGuid, connection.OutputSlot, NodeMemberKind.Output)),
        ];
        SortGraph(description);

        bool HasSlot(string? guid, int index, NodeMemberKind kind)
        {
            if (guid is null || !nodes.TryGetValue(guid, out var node))
                return false;

            var slots = kind == NodeMemberKind.Input ? node.Inputs : node.Outputs;
            return slots?.Any(slot => slot?.Index == index) == true && NodeTypeRegistry.Find(node.SerializedType)!.FindSlot(index)?.Kind == kind;
        }
    }

    /// <summary>Finds a type by its own name, by a further name with or without the namespace, and at last by its short name alone.</summary>
    static NodeType? FindType(string name)
    {
        var shortName = name[(name.LastIndexOf('.') + 1)..];
        return NodeTypeRegistry.Find(name)
            ?? Array.Find(NodeTypeRegistry.Types, type => type.FurtherNames.Contains(name))
            ?? Array.Find(NodeTypeRegistry.Types, type => type.FurtherNames.Contains(shortName))
            ?? Array.Find(NodeTypeRegistry.Types, type => type.Type.Name == shortName);
    }
}
