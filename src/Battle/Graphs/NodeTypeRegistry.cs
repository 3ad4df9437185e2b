namespace Kalvo.Engine.Graphs;

/// <summary>All node types by the full name that stored graphs give them. Nothing else can be created from a graph.</summary>
public static class NodeTypeRegistry
{
    public static readonly NodeType[] Types =
    [
        .. typeof(Node).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Node)) && !type.IsAbstract)
            .OrderBy(type => type.FullName, StringComparer.Ordinal)
            .Select(type => new NodeType(type)),
    ];

    static readonly Dictionary<string, NodeType> byName = Types.ToDictionary(type => type.Name);

    public static NodeType? Find(string name) => byName.GetValueOrDefault(name);
}
