/*
 * Pins down the order and once-only rules of lifetimes and of what is built on them:
 * intersections, hold counters, signals, observable values and pools. Where order matters,
 * handlers made by Say write words into log, and the test compares the list with the expected
 * sequence. xUnit creates a new instance of the class for each test, so log starts empty.
 * Lifetime.Eternal and the pools are reached statically, so they are shared between tests.
 */
using Game.Core;

namespace Client.Tests.Core;

public class ScopeTests
{
    readonly List<string> log = [];

    /// <summary>
    /// Each call returns a new closure, so two results for the same text are unequal delegates; the
    /// test of equal actions depends on that.
    /// </summary>
    Action Say(string text) => () => log.Add(text);

    [Fact]
    public void A_lifetime_ends_once_last_action_first_with_nested_ones_at_their_place()
    {
        var parent = Lifetime.Eternal.DefineNested();
        parent.Lifetime.AddAction(Say("first"));
        var child = parent.Lifetime.DefineNested();
        child.Lifetime.AddAction(Say("child first"));
        child.Lifetime.AddAction(Say("child last"));
        parent.Lifetime.AddAction(null);
        // Runs while the parent is ending, so the action it adds is dropped instead of being run.
        parent.Lifetime.AddAction(() => parent.Lifetime.AddAction(Say("too late")));
        parent.Lifetime.AddBracket(Say("opened"), Say("last"));

        parent.Terminate();
        parent.Terminate();

        // AddBracket logged opened at once. The rest unwinds from the newest: last, then the child
        // at the place where it was nested, itself last to first, then first.
        Assert.Equal(["opened", "last", "child last", "child first", "first"], log);
        parent.Lifetime.AddBracket(Say("ignored"), Say("ignored"));
        Assert.Equal(5, log.Count);
        Assert.Equal("Lifetime was terminated", Assert.Throws<InvalidOperationException>(() => parent.Lifetime.DefineNested()).Message);
        Assert.Equal("lifetime can't be null", Assert.Throws<ArgumentNullException>(() => Lifetime.Define(null!)).ParamName);
    }

    [Fact]
    public void Actions_are_equal_by_object_and_function()
    {
        var scope = Lifetime.Eternal.DefineNested();
        // Two delegates made from log.Clear share target and method, so the second is refused.
        // Being first in, Clear runs last and wipes both ones, which is why an empty log proves
        // the order.
        scope.Lifetime.AddAction(log.Clear);
        Assert.Equal("Action already exist", Assert.Throws<ArgumentException>(() => scope.Lifetime.AddAction(log.Clear)).Message);

        scope.Lifetime.AddAction(Say("one"));
        scope.Lifetime.AddAction(Say("one"));
        scope.Terminate();
        Assert.Empty(log);
    }

    [Fact]
    public void An_intersection_ends_with_the_first_and_leaves_nothing_in_the_others()
    {
        var (a, b) = (Lifetime.Eternal.DefineNested(), Lifetime.Eternal.DefineNested());
        // Passing a twice must not make the end run twice.
        var both = Lifetime.Intersection(a.Lifetime, b.Lifetime, a.Lifetime);
        both.Lifetime.AddAction(Say("both"));

        a.Terminate();
        Assert.Equal(["both"], log);
        Assert.True(Lifetime.Intersection(a.Lifetime, b.Lifetime).IsTerminated);
        b.Terminate();
        Assert.Equal(["both"], log);
        Assert.Equal(Lifetime.Eternal.Id, both.ParentId);
    }

    [Fact]
    public void The_hold_counter_tells_its_listeners_once_when_the_last_hold_ends()
    {
        var owner = Lifetime.Eternal.DefineNested();
        var holds = new KeepReference(owner.Lifetime);
        var (a, b) = (holds.Keep(), holds.Keep());
        holds.AddAction(Say("one"));
        holds.AddAction(Say("two"));

        a.Terminate();
        Assert.Empty(log);
        b.Terminate();
        Assert.Equal(["one", "two"], log);

        // With no hold open, a new listener waits instead of being called at once. The open hold
        // taken below ends with the owner, and that calls it.
        holds.AddAction(Say("owner"));
        holds.Keep(a.Lifetime); // has ended: holds nothing, and must not keep the gate closed for ever
        Assert.Equal(2, log.Count);
        holds.Keep();
        owner.Terminate();
        Assert.Equal("owner", log[^1]);
    }

    [Fact]
    public void A_listener_of_the_hold_counter_may_hold_and_let_go_itself()
    {
        var holds = new KeepReference(Lifetime.Eternal);
        var hold = holds.Keep();
        holds.AddAction(() =>
        {
            log.Add("open");
            // This hold ends while listeners are being called, yet it neither calls this one again
            // nor reaches later, which is added afterwards.
            holds.Keep().Terminate();
            holds.AddAction(Say("later"));
        });
        hold.Terminate();
        Assert.Equal(["open"], log);
    }

    [Fact]
    public void A_signal_fires_on_a_snapshot_in_the_order_of_subscription()
    {
        var owner = Lifetime.Eternal.DefineNested();
        var signal = new Signal(owner.Lifetime);
        var (a, b, c) = (owner.Lifetime.DefineNested(), owner.Lifetime.DefineNested(), owner.Lifetime.DefineNested());
        signal.Subscribe(a.Lifetime, () =>
        {
            log.Add("a");
            if (c.IsTerminated)
                return;

            c.Terminate();
            signal.Subscribe(b.Lifetime, Say("new"));
            signal.Fire();
        });
        signal.Subscribe(b.Lifetime, Say("b"));
        signal.Subscribe(c.Lifetime, Say("c"));

        signal.Fire();

        // The outer Fire has a, b and c in its snapshot. Within a, c ends and new joins, so the
        // inner Fire gives a, b, new; the outer one then goes on with b and c, even though c has
        // ended.
        Assert.Equal(["a", "a", "b", "new", "b", "c"], log);
        owner.Terminate();
        signal.Fire();
        Assert.Equal(6, log.Count);
        Assert.False(signal.Subscribe(Lifetime.Eternal, Say("never")));
    }

    [Fact]
    public void A_refused_second_subscription_leaves_the_first_alone()
    {
        var signal = new Signal<int>(Lifetime.Eternal);
        var (first, second) = (Lifetime.Eternal.DefineNested(), Lifetime.Eternal.DefineNested());
        Action<int> handler = value => log.Add(value.ToString());
        signal.Subscribe(first.Lifetime, handler);

        var error = Assert.Throws<InvalidOperationException>(() => signal.Subscribe(second.Lifetime, handler));
        Assert.EndsWith("is already sinking the signal.", error.Message);
        // The refused lifetime must hold no clean-up for handler, or its end would remove the
        // first subscription.
        second.Terminate();
        signal.Fire(5);
        Assert.Equal(["5"], log);
        Assert.True(signal.Subscribe(second.Lifetime, handler)); // ended: true, and nothing is subscribed
    }

    [Fact]
    public void An_observable_value_reports_only_changes()
    {
        var text = new ValueSubscriber<string?>(Lifetime.Eternal, null);
        text.SubscribeOnChange(Lifetime.Eternal, value => log.Add($"{value.Prev}>{value.Current}"));
        var first = new string('x', 2);
        text.Current = first;
        // Equal by value, so nothing is reported and the first instance stays stored; the Same
        // check on Prev relies on it.
        text.Current = new string('x', 2);
        text.Current = "y";
        text.ForceFire();

        Assert.Equal([">xx", "xx>y", "xx>y"], log);
        Assert.Same(first, text.Prev);

        var debug = new GameIsDebug(Lifetime.Eternal, defaultValue: true);
        Assert.True(!debug && debug.Prev);
    }

    [Fact]
    public void Lists_come_back_empty_with_their_room_and_only_once()
    {
        var list = ListPool.Pop<Guid>(100);
        list.Add(Guid.NewGuid());
        ListPool.Push(list);
        Assert.Throws<ArgumentException>(() => ListPool.Push(list));

        Assert.Same(list, ListPool.Pop<Guid>(4));
        Assert.Empty(list);
        Assert.True(list.Capacity >= 100);
        Assert.NotSame(list, ListPool.Pop<Guid>());
    }

    [Fact]
    public void A_sequence_wrapper_is_free_again_at_the_end_of_its_walk()
    {
        var sequence = EnumerablePool.Enumerator(new[] { 1, 2, 3 });
        Assert.Equal([1, 2, 3], sequence.ToList());
        // Walking to the end gave the wrapper back, so this request gets the same object, and
        // sequence now walks the new array.
        Assert.Same(sequence, EnumerablePool.Enumerator(new[] { 4 }));
        Assert.Equal([4], sequence.ToList());
    }
}
