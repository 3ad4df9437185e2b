using System.Collections.Concurrent;
using System.Reflection;
using Kalvo.Engine.Graphs;

namespace ContentBuilder.Graphs;

/// <summary>The slots and fields that a node type declares, by their names.</summary>
sealed class NodeShape
{
    static readonly ConcurrentDictionary<Type, NodeShape> known = new();

    readonly Dictionary<string, Slot> slots = [];
    readonly Dictionary<string, Field> fields = [];

    NodeShape(Type type)
    {
        Type = type;
        RunsAtOnce = type.IsDefined(typeof(ExecuteImmediatelyAttribute), false);
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var member in type.GetFields(All))
        {
            if (member.GetCustomAttribute<SlotAttribute>() is { } slot)
                slots[member.Name] = new Slot(member.Name, slot.Index, GraphFactory.IsInSlot(member.FieldType), ValueOf(member.FieldType));
            else if (member.GetCustomAttribute<FieldAttribute>() is { } field)
                fields[member.Name] = new Field(member.Name, field.Index, member.FieldType);
        }
    }

    public Type Type { get; }

    /// <summary>Whether new nodes of this type run in the step in which they are entered.</summary>
    public bool RunsAtOnce { get; }
    public IEnumerable<Slot> Slots => slots.Values;
    public IEnumerable<Field> Fields => fields.Values;

    public static NodeShape Of(Type type) => known.GetOrAdd(type, static type => new NodeShape(type));

    public Slot? FindSlot(string name) => slots.GetValueOrDefault(name);
    public Slot SlotNamed(string name) => slots[name];
    public Slot SlotAt(int index) => slots.Values.First(slot => slot.Index == index);
    public Field? FindField(string name) => fields.GetValueOrDefault(name);

    static Type? ValueOf(Type slot) => slot.IsGenericType ? slot.GetGenericArguments()[0] : null;

    /// <summary>A place where nodes are joined; without a value it carries the flow.</summary>
    public sealed record Slot(string Name, int Index, bool IsInput, Type? Value);

    public sealed record Field(string Name, int Index, Type Type);
}
