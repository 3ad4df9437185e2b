using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.PathFinders.TilePathfinder;

/// <summary>A tile that waits to be looked at, with the length of the way that leads over it.</summary>
public sealed class HeapNode
{
    public Point2 Position { get; private set; }
    public float ExpectedCost { get; private set; }
    public HeapNode? Next { get; set; }

    public HeapNode Set(Point2 position, float expectedCost)
    {
        Position = position;
        ExpectedCost = expectedCost;
        Next = null;
        return this;
    }
}

/// <summary>The open list of a search: a linked list, cheapest first; of equal costs the one added first comes first.</summary>
public sealed class BinaryHeap
{
    HeapNode? head;

    public bool HasEntry => head != null;

    public void Add(HeapNode node)
    {
        if (head == null || node.ExpectedCost < head.ExpectedCost)
        {
            node.Next = head;
            head = node;
            return;
        }

        var before = head;
        while (before.Next != null && before.Next.ExpectedCost <= node.ExpectedCost)
            before = before.Next;
        node.Next = before.Next;
        before.Next = node;
    }

    public HeapNode Get()
    {
        var first = head!;
        head = first.Next;
        return first;
    }

    public void Clear() => head = null;
}
