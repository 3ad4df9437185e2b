namespace Kalvo.Engine.Graphs;

/// <summary>The number of a slot in stored graphs. A node's inputs and outputs share one row of numbers.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SlotAttribute(int index) : Attribute
{
    public int Index { get; } = index;
}

/// <summary>The number of a settable field in stored graphs; slots are numbered apart.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class FieldAttribute(int index) : Attribute
{
    public int Index { get; } = index;
}

/// <summary>Other full names under which stored graphs may know a node type.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SerializedNameAttribute(params string[] names) : Attribute
{
    public string[] Names { get; } = names;
}

// For those who write graphs; running one needs none of the following.

/// <summary>New nodes of this type are written as running at once.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ExecuteImmediatelyAttribute : Attribute;

/// <summary>Where the list of node types shows one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CategoryAttribute : Attribute
{
    public string Name { get; }

    public CategoryAttribute(string name)
    {
        ArgumentException.ThrowIfNullOrWhiteSpace(name);
        Name = name;
    }

    public CategoryAttribute(Categories category) : this(category.ToString()) { }
}

public enum Categories { Values = 0, Randoms = 1, Behaviours = 2, Logics = 3, Utils = 4, Math = 5, States = 6, Customs = 7, Animations = 8 }
