using System.Runtime.CompilerServices;
using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.Graphs;

/// <summary>Where an entity stands in its behaviour graph. All zero is the start.</summary>
public struct NodeGraphComponent : IComponent
{
    /// <summary>The node, and its slot, whose flow led nowhere and so to the fail node.</summary>
    public int FailFromIndex;
    public int FailSlotIndex;
    public int NodeIndex;

    /// <summary>The counters of loops.</summary>
    public FixedArray8 Iterators;
}

public struct FixedArray8
{
    public const int Capacity = 8;

    [InlineArray(Capacity)]
    public struct Cells
    {
        int first;
    }

    public Cells Items;

    public int this[int index]
    {
        readonly get => Items[index];
        set => Items[index] = value;
    }

    public override readonly string ToString()
    {
        ReadOnlySpan<int> items = Items;
        return $"[{string.Join(',', items.ToArray())}]";
    }
}

/// <summary>Up to 64 numbers, the last one in comes out first.</summary>
public struct FixedStack
{
    public const int Capacity = 64;

    [InlineArray(Capacity)]
    public struct Cells
    {
        int first;
    }

    public Cells Items;
    int size;

    public readonly int Size => size;

    public void Push(int value)
    {
        if (size == Capacity) throw new ArgumentOutOfRangeException($"MAX {Capacity} items");
        Items[size++] = value;
    }

    public int Pop() => size > 0 ? Items[--size] : throw new InvalidOperationException("The stack is empty");

    public readonly int Count(int value)
    {
        ReadOnlySpan<int> items = Items;
        return items[..size].Count(value);
    }
}
