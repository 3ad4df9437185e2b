using System.Reflection;

namespace Kalvo.Engine.Graphs;

/// <summary>A node type with its slots and settable fields.</summary>
public sealed class NodeType
{
    public Type Type { get; }
    public string Name { get; }
    public NodeMember[] Members { get; }

    /// <summary>Other names under which stored graphs may know the type.</summary>
    public string[] FurtherNames { get; }

    internal NodeType(Type type)
    {
        Type = type;
        Name = type.FullName!;
        FurtherNames = type.GetCustomAttribute<SerializedNameAttribute>()?.Names ?? [];
        Members = [.. type.GetFields(BindingFlags.Instance | BindingFlags.Public).Select(NodeMember.From).OfType<NodeMember>()];

        foreach (var space in Members.GroupBy(member => (member.Kind == NodeMemberKind.Field, member.Index)))
            if (space.Count() > 1)
                throw new InvalidOperationException($"{Name} has the number {space.Key.Index} twice");
    }

    public Node Create() => (Node)Activator.CreateInstance(Type)!;

    public NodeMember? FindSlot(int index) => Array.Find(Members, member => member.Kind != NodeMemberKind.Field && member.Index == index);

    public NodeMember? FindField(int index) => Array.Find(Members, member => member.Kind == NodeMemberKind.Field && member.Index == index);
}

public enum NodeMemberKind { Input, Output, Field }

/// <summary>A slot or a settable field, with its number.</summary>
public sealed record NodeMember(FieldInfo Info, NodeMemberKind Kind, int Index)
{
    internal static NodeMember? From(FieldInfo info)
    {
        if (info.GetCustomAttribute<FieldAttribute>() is { } field)
            return new(info, NodeMemberKind.Field, field.Index);
        if (info.GetCustomAttribute<SlotAttribute>() is not { } slot)
            return null;
        return new(info, GraphFactory.IsInSlot(info.FieldType) ? NodeMemberKind.Input : NodeMemberKind.Output, slot.Index);
    }
}
