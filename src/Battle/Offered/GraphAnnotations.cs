namespace Kalvo.Engine.Graphs;

/// <summary>Offered to authors: the kind of graph that a node type belongs to.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class GraphAttribute(string id) : Attribute
{
    public string Id { get; } = id;
}

/// <summary>Offered to authors: more than one connection may be made to slots of this class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MultipleAttribute : Attribute;
