using Game.Utils.Collections;
using Game.Utils.ExtensionMethods;
using Utils.Collections;

namespace Client.Tests.Core;

public class CollectionTests
{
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
        foreach (var item in new[] { 1, 2, 3, 2 }) queue.Enqueue(item);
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
