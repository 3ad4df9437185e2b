using System.Runtime.CompilerServices;

namespace Kalvo.Engine.Graphs;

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
