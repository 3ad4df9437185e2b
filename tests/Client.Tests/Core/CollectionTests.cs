using Game.Utils.Collections;
using Game.Utils.ExtensionMethods;
using Utils.Collections;

namespace Client.Tests.Core;

public class CollectionTests
{
    static CircularBuffer<int> Ring(int capacity, params int[] items)
    {
        var ring = new CircularBuffer<int>(capacity);
        foreach (var item in items)
            ring.Enqueue(item);
        return ring;
    }

    [Fact]
    public void A_ring_keeps_the_latest_items_and_shrinks_to_the_oldest()
    {
        var ring = Ring(5, 1, 2, 3, 4, 5, 6);
        Assert.Equal(2, ring.Enqueue(7));
        Assert.Equal([3, 4, 5, 6, 7], ring);
        ring.Capacity = 3;
        Assert.Equal([3, 4, 5], ring);
        ring.Capacity = 8;
        ring.Enqueue(9);
        Assert.Equal([3, 4, 5, 9], ring);
        Assert.Equal(2, ring.IndexOf(5));

        ring = Ring(5, 1, 2, 3);
        ring.Insert(1, 10);
        Assert.Equal([1, 10, 2, 3], ring);
        ring.RemoveAt(2);
        Assert.Equal([1, 10, 3], ring);
        ring = Ring(5, 1, 2, 3, 4, 5);
        ring.Insert(1, 10);
        Assert.Equal([10, 2, 3, 4, 5], ring);
        Assert.Throws<ArgumentOutOfRangeException>(() => ring[5]);
        Assert.Equal("queue exhausted", Assert.Throws<InvalidOperationException>(() => Ring(2).Dequeue()).Message);
    }

    [Fact]
    public void An_interrupted_action_is_repeated_unless_it_had_got_far_enough()
    {
        var performed = "";
        var queue = new ConfirmedActionQueue<char>(item => performed += item);
        queue.Enqueue("ABC");
        queue.Invalidate();
        Assert.Equal("A", performed);

        queue.InterruptAction();
        queue.Invalidate();
        Assert.Equal("AA", performed);
        queue.ReadyToCompleteCurrent = true;
        queue.InterruptAction();
        queue.Invalidate();
        Assert.Equal("AAB", performed);

        queue.MarkCompleted(false);
        queue.Enqueue('D');
        Assert.True(queue.IsBusy);
        Assert.Equal("AAB", performed);
        queue.TryRestartLast();
        queue.MarkCompleted(true);
        queue.MarkCompleted(true);
        Assert.Equal("AABCD", performed);
        Assert.False(queue.IsBusy || queue.HasItems);
    }

    [Fact]
    public void A_linked_queue_lets_items_in_at_the_front_and_out_anywhere()
    {
        var queue = new LinkedQueue<int>();
        foreach (var item in new[] { 1, 2, 3, 2 })
            queue.Enqueue(item);
        queue.EnqueueFirst(0);
        queue.RemoveAt(4);
        Assert.Equal([0, 1, 3, 2], queue);
        Assert.Equal((0, 2), (queue.Dequeue(), queue.Last()));
        Assert.Throws<InvalidOperationException>(() => new LinkedQueue<int>().Peek());
    }

    [Fact]
    public void Shuffling_keeps_all_items()
    {
        var list = Enumerable.Range(0, 50).ToList();
        list.Shuffle();
        Assert.NotEqual(Enumerable.Range(0, 50), list);
        Assert.Equal(Enumerable.Range(0, 50), list.Order());
    }
}
