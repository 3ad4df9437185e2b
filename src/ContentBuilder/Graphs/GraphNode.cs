using System.Globalization;
using ContentBuilder.Reading;
using Kalvo.Engine.Graphs.Nodes.Values;

namespace ContentBuilder.Graphs;

/// <summary>A connection between two slots. It carries a value, or it is a way that the flow can take.</summary>
sealed record Link(GraphNode From, NodeShape.Slot Output, GraphNode To, NodeShape.Slot Input)
{
    public bool IsWay => Output.Value == null;
}

/// <summary>A node with its neighbours at hand, as the reader makes it and as the checks and the printer walk it.</summary>
sealed class GraphNode(Type type, Place place)
{
    /// <summary>The nodes that hold a constant, by the type of their value.</summary>
    public static readonly Dictionary<Type, Type> Constants = new()
    {
        [typeof(bool)] = typeof(BooleanNode), [typeof(int)] = typeof(IntNode), [typeof(float)] = typeof(FloatNode),
    };

    public NodeShape Shape { get; } = NodeShape.Of(type);
    public Place Place => place;

    /// <summary>The step that it was written as; branches, loops and values have none.</summary>
    public Verb? Verb { get; set; }

    /// <summary>The fields that were set, by their names.</summary>
    public Dictionary<string, object> Fields { get; } = [];

    public List<Link> Incoming { get; } = [];
    public List<Link> Outgoing { get; } = [];

    public IEnumerable<Link> WaysIn => Incoming.Where(link => link.IsWay);
    public IEnumerable<Link> WaysOut => Outgoing.Where(link => link.IsWay);

    public bool IsConstant => Constants.ContainsValue(Shape.Type);

    public bool Is<T>() => Shape.Type == typeof(T);

    public Link? Way(string output) => Outgoing.Find(link => link.Output.Name == output);

    public Link? Source(string input) => Incoming.Find(link => link.Input.Name == input);

    public object Field(string name) => Fields.GetValueOrDefault(name) ?? Shape.FindField(name)!.Default;

    /// <summary>What a field or an input holds, with yes as 1 and 0 for what was left out; nothing when it is computed in the battle.</summary>
    public double? Constant(string member)
    {
        if (Shape.FindField(member) != null)
            return Convert.ToDouble(Field(member), CultureInfo.InvariantCulture);
        if (Source(member) is not { From: var source })
            return 0;
        return source.IsConstant ? source.Constant("Value") : null;
    }
}
