using System.Runtime.CompilerServices;

namespace Kalvo.Engine.Graphs;

/// <summary>Offered to authors: up to 64 numbers, the last one in comes out first.</summary>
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
        if (size == Capacity)
            throw new ArgumentOutOfRangeException($"MAX {Capacity} items");
        Items[size++] = value;
    }

    public int Pop() => size > 0 ? Items[--size] : throw new InvalidOperationException("The stack is empty");

    public readonly int Count(int value)
    {
        ReadOnlySpan<int> items = Items;
        return items[..size].Count(value);
    }
}
