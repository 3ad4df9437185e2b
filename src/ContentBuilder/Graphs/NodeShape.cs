using System.Collections.Concurrent;
using System.Reflection;
using Kalvo.Engine.Graphs;

namespace ContentBuilder.Graphs;

/// <summary>The slots and fields that a node type declares, by their names.</summary>
sealed class NodeShape
{
    static readonly ConcurrentDictionary<Type, NodeShape> known = new();

    NodeShape(Type type)
    {
        Type = type;
        RunsAtOnce = type.IsDefined(typeof(ExecuteImmediatelyAttribute), false);
        var fresh = Activator.CreateInstance(type);
        foreach (var member in type.GetFields())
        {
            var kind = member.FieldType;
            if (member.GetCustomAttribute<SlotAttribute>() is { } slot)
                Slots.Add(new Slot(member.Name, slot.Index, GraphFactory.IsInSlot(kind), kind.GenericTypeArguments.FirstOrDefault()));
            else if (member.GetCustomAttribute<FieldAttribute>() is { } field)
                Fields.Add(new Field(member.Name, field.Index, kind, member.GetValue(fresh)!));
        }
    }

    public Type Type { get; }

    /// <summary>Whether new nodes of this type run in the step in which they are entered.</summary>
    public bool RunsAtOnce { get; }

    public List<Slot> Slots { get; } = [];
    public List<Field> Fields { get; } = [];

    public static NodeShape Of(Type type) => known.GetOrAdd(type, static type => new NodeShape(type));

    public Slot? FindSlot(string name) => Slots.Find(slot => slot.Name == name);
    public Slot SlotNamed(string name) => Slots.First(slot => slot.Name == name);
    public Field? FindField(string name) => Fields.Find(field => field.Name == name);

    /// <summary>A place where nodes are joined; without a value it carries the flow.</summary>
    public sealed record Slot(string Name, int Index, bool IsInput, Type? Value);

    public sealed record Field(string Name, int Index, Type Type, object Default);
}
