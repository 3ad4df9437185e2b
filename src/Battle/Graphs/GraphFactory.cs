using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Graphs;

/// <summary>Makes runnable graphs from stored ones. A damaged graph ends in an error that names the place.</summary>
public static partial class GraphFactory
{
    public const int StartNodeIndex = 0;
    public const int FailNodeIndex = 1;

    public static readonly string StartNodeSerializedType = SerializeType(typeof(StartNode));
    public static readonly string FailNodeSerializedType = SerializeType(typeof(FailNode));

    /// <summary>Working space that one build after another uses.</summary>
    public sealed class Cache
    {
        internal readonly Dictionary<string, Node> NodeCache = [];
    }

    public static Cache CreateCache() => new();

    /// <summary>Returns null for a description with fewer than two nodes or no connection. Sorts the nodes and connections of the description.</summary>
    public static Graph? Build(GraphDescription? description, bool fix = false, Cache? cache = null)
    {
        if (!IsValid(description) || description!.Nodes!.Length == 1)
            return null;

        if (fix)
            Fix(description);
        SortGraph(description);

        var nodesByGuid = (cache ?? CreateCache()).NodeCache;
        nodesByGuid.Clear();

        var nodes = new Node[description.Nodes.Length];
        for (var i = 0; i < nodes.Length; i++)
        {
            nodes[i] = BuildNode(description.Nodes[i], i);
            if (!nodesByGuid.TryAdd(nodes[i].Guid, nodes[i]))
                throw Fault($"two nodes have the Guid {nodes[i].Guid}");
        }

        Join([.. description.Connections!.Select(connection => BuildConnection(connection, nodesByGuid))]);
        return new Graph(nodes);
    }

    /// <summary>Puts the start node first and the fail node second; other nodes and the connections follow by Guid.</summary>
    public static void SortGraph(GraphDescription description)
    {
        if (description.Nodes is { } nodes)
            Sort(nodes, node => (Rank(node.SerializedType), node.Guid));
        if (description.Connections is { } connections)
            Sort(connections, connection => (0, connection.Guid));
    }

    static int Rank(string type) => type == StartNodeSerializedType ? 0 : type == FailNodeSerializedType ? 1 : 2;

    static void Sort<T>(T[] items, Func<T, (int Rank, string? Guid)> key)
    {
        if (items.Any(item => item is null))
            throw Fault("a node or a connection is missing");

        var order = Comparer<(int Rank, string? Guid)>.Create((x, y) =>
            x.Rank != y.Rank ? x.Rank.CompareTo(y.Rank) : string.Compare(x.Guid, y.Guid, StringComparison.InvariantCulture));
        items.OrderBy(key, order).ToArray().CopyTo(items, 0);
    }

    static Node BuildNode(NodeDescription description, int index)
    {
        var place = $"node {description.Guid}";
        if (description.Guid is null)
            throw Fault($"node {index} has no Guid");
        if (description.Fields is null || description.Fields.Any(field => field is null))
            throw Fault($"{place} has no whole list of fields");
        if (NodeTypeRegistry.Find(description.SerializedType ?? "") is not { } type)
            throw Fault($"{place} is of the unknown type {description.SerializedType}");

        var node = type.Create();
        Node.Internal.SetIndex(node, index);
        Node.Internal.SetGuid(node, description.Guid);
        Node.Internal.SetExecuteImmediately(node, description.ExecuteImmediately);
        Node.Internal.SetInputs(node, TakeSlots<InputSlot>(node, type, NodeMemberKind.Input));
        Node.Internal.SetOutput(node, TakeSlots<OutputSlot>(node, type, NodeMemberKind.Output));

        foreach (var field in description.Fields)
            if (type.FindField(field.Index) is { Info: var info })
                info.SetValue(node, ParseValue(field.Value, info.FieldType));

        return node.FindFault() is { } fault ? throw Fault($"{place}: {fault}") : node;
    }

    static TSlot[] TakeSlots<TSlot>(Node node, NodeType type, NodeMemberKind kind) where TSlot : Slot
    {
        var members = type.Members.Where(member => member.Kind == kind).ToArray();
        var slots = new TSlot[members.Length];
        for (var i = 0; i < slots.Length; i++)
        {
            slots[i] = (TSlot)members[i].Info.GetValue(node)!;
            Slot.Internal.SetIndex(slots[i], members[i].Index);
            Slot.Internal.SetNode(slots[i], node);
        }

        return slots;
    }

    /// <summary>Tells each slot its connections, in their order.</summary>
    static void Join(Connection[] connections)
    {
        var bySlot = connections.GroupBy(Slot (connection) => connection.Input).Concat(connections.GroupBy(Slot (connection) => connection.Output));
        foreach (var group in bySlot)
            Slot.Internal.SetConnections(group.Key, [.. group]);
    }

    static Connection BuildConnection(ConnectionDescription description, Dictionary<string, Node> nodes)
    {
        var input = FindSlot<InputSlot>(description.InputNodeGuid, description.InputSlot);
        return new Connection(FindSlot<OutputSlot>(description.OutputNodeGuid, description.OutputSlot), input);

        TSlot FindSlot<TSlot>(string? guid, int index) where TSlot : Slot
        {
            var place = $"connection {description.Guid}";
            if (guid is null || !nodes.TryGetValue(guid, out var node))
                throw Fault($"{place} names the node {guid}, which is not there");
            return node.GetSlot(index) as TSlot
                ?? throw Fault($"{place} names slot {index} of {node.GetType().Name} {guid}, which is no {typeof(TSlot).Name}");
        }
    }

    static InvalidOperationException Fault(string message) => new("Damaged behaviour graph: " + message);

    public static bool IsValid(GraphDescription? description) => description is { Nodes.Length: > 0, Connections.Length: > 0 };

    public static string SerializeType(Type type) => type.FullName!;

    /// <summary>Whether a settable field can be of this type.</summary>
    public static bool IsFieldValid(Type type) => type == typeof(bool) || type == typeof(int) || type == typeof(float) || type.IsEnum;

    public static bool IsFlow(Type type) => type == typeof(InputFlow) || type == typeof(OutputFlow);
    public static bool IsInSlot(Type type) => typeof(InputSlot).IsAssignableFrom(type);
    public static bool IsOutSlot(Type type) => typeof(OutputSlot).IsAssignableFrom(type);
    public static bool IsSlotTypeValid(Type type) => IsFieldValid(type) || type == typeof(EntityId);
    public static bool CanConnect(Type a, Type b) => IsSlotTypeValid(a) && IsSlotTypeValid(b) && a == b;
    public static bool CanDeleteNode(Type type) => type != typeof(StartNode) && type != typeof(FailNode);
    public static bool CanCreateNode(Type type) => CanDeleteNode(type) && !type.IsAbstract && !type.IsInterface && !type.IsValueType;
}
