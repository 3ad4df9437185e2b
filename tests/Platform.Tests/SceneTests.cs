using System.Numerics;

namespace Platform.Tests;

public class SceneTests : Trial
{
    static readonly List<string> calls = [];

    class Witness : Component, IUpdate
    {
        public bool SwitchOff;

        protected override void OnWake()
        {
            Say("wake");
            if (SwitchOff)
                Object.Active = false;
        }

        protected override void OnEnabled() => Say("enabled");
        protected override void OnStart() => Say("start");
        public void Update() => Say("update");
        protected override void OnDisabled() => Say("disabled");
        protected override void OnDestroyed() => Say("destroyed");

        void Say(string what) => calls.Add($"{Object.Name} {what}");
    }

    public SceneTests() => calls.Clear();

    static string Take()
    {
        var all = string.Join(", ", calls);
        calls.Clear();
        return all;
    }

    static SceneObject Family()
    {
        var parent = new SceneObject("parent");
        parent.Add<Witness>();
        var child = new SceneObject("child");
        child.Add<Witness>();
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        return parent;
    }

    [Fact]
    public void Hooks_come_in_order_through_the_life_of_a_subtree()
    {
        var template = Templates.Local("parent", Family);
        Assert.Equal("", Take());

        var copy = Scene.Create(template);
        copy.Name = "parent";
        Assert.Equal("parent (copy) wake, child wake, parent (copy) enabled, child enabled", Take());

        Frames(1);
        Assert.Equal("parent start, child start, parent update, child update", Take());

        copy.Active = false;
        Assert.Equal("parent disabled, child disabled", Take());
        copy.Active = true;
        Assert.Equal("parent enabled, child enabled", Take());

        Scene.Destroy(copy);
        Assert.Null(copy.Live());
        Assert.Null(copy.Get<Witness>());
        Assert.NotNull(copy.Transform.Children[0].Object.Live());
        Assert.Equal("", Take());
        Frames(1);
        Assert.Equal("child update, parent disabled, child disabled, parent destroyed, child destroyed", Take());
        Assert.Empty(Scene.Roots);
    }

    [Fact]
    public void What_is_switched_off_while_waking_is_neither_enabled_nor_started_until_it_is_active()
    {
        var template = Templates.Local("shy", () =>
        {
            var made = new SceneObject("shy");
            made.Add(new Witness { SwitchOff = true });
            return made;
        });
        var copy = Scene.Create(template);
        copy.Name = "shy";
        Frames(1);
        Assert.Equal("shy (copy) wake", Take());

        copy.Active = true;
        Frames(1);
        Assert.Equal("shy enabled, shy start, shy update", Take());

        var asleep = new SceneObject("asleep") { Active = false };
        asleep.Add<Witness>();
        Scene.DestroyNow(asleep);
        Assert.Equal("", Take());
    }

    [Fact]
    public void A_child_moved_away_before_the_frame_settles_survives_its_parent()
    {
        var parent = Scene.Create(Templates.Local("parent", Family));
        var child = parent.Transform.Children[0];
        Scene.Destroy(parent);
        Scene.Destroy(parent);
        child.Parent = null;
        Frames(1);

        Assert.NotNull(child.Object.Live());
        Assert.True(child.Object.ActiveInScene);
        Assert.Equal([child.Object], Scene.Roots);
    }

    class Faulty : Component, IUpdate
    {
        public void Update() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void An_exception_is_logged_with_its_object_and_the_next_component_runs()
    {
        new SceneObject("broken").Add<Faulty>();
        new SceneObject("sound").Add<Witness>();
        Frames(1);

        ExpectError("on purpose");
        Assert.EndsWith("sound update", Take());
    }

    [Fact]
    public void A_copy_gives_the_counterpart_of_what_was_asked_for_and_live_objects_are_refused()
    {
        var template = Templates.Local("parent", Family);
        var wanted = template.Transform.Children[0].Object.Get<Witness>()!;
        var copy = Scene.Create(wanted);

        Assert.Equal("child (copy)", copy.Object.Name);
        Assert.Null(copy.Transform.Parent);
        Assert.NotSame(wanted, copy);
        Assert.Contains("Live objects", Assert.Throws<ArgumentException>(() => Scene.Create(copy)).Message);

        var broken = Assert.Throws<TemplateException>(() => Templates.Local("broken", () => throw new InvalidOperationException("no member \"Gold\"")));
        Assert.Equal("The template \"broken\" can't be built: no member \"Gold\"", broken.Message);
    }

    [Fact]
    public void World_places_follow_what_stands_above()
    {
        var (parent, child) = (new SceneObject("parent").Transform, new SceneObject("child").Transform);
        child.Parent = parent;
        child.LocalPosition = new(0, 0, 2);
        Assert.Equal(new(0, 0, 2), child.Position);

        (parent.Position, parent.Euler, parent.LocalScale) = (new(1, 0, 0), new(0, 90, 0), new(2, 2, 2));
        AssertClose(new(5, 0, 0), child.Position);
        AssertClose(new(0, 90, 0), child.Euler);
        AssertClose(new(2, 2, 2), child.WorldScale);

        child.Parent = null;
        AssertClose(new(5, 0, 0), child.LocalPosition);
        AssertClose(new(2, 2, 2), child.LocalScale);

        child.LookAt(child.Position + new Vector3(0, -1, 1));
        AssertClose(new(45, 0, 0), child.Euler);
    }

    [Fact]
    public void What_is_destroyed_twice_over_is_told_once()
    {
        var parent = Family();
        Scene.Destroy(parent);
        Scene.Destroy(parent.Transform.Children[0].Object.Get<Witness>());
        Frames(1);
        Assert.Single(calls, "child destroyed");
    }

    [Fact]
    public void Searches_pass_over_inactive_objects()
    {
        var parent = Family();
        var child = parent.Transform.Children[0].Object;
        child.Active = false;
        List<Witness> found = [];
        string All(SceneObject from, Find where)
        {
            from.GetAll(found, where);
            Assert.Same(found.FirstOrDefault(), from.Get<Witness>(where));
            return string.Join(" ", found.Select(witness => witness.Object.Name));
        }

        Assert.Equal(("parent", "parent child"), (All(parent, Find.Children), All(parent, Find.Children | Find.Inactive)));
        Assert.Equal(("parent", "child parent"), (All(child, Find.Parents), All(child, Find.Parents | Find.Inactive)));
    }

    class Listener : Component
    {
        void Answer() => calls.Add("bare");
        void Answer(int number) => calls.Add($"number {number}");
        void Answer(string text) => calls.Add(text);
    }

    [Fact]
    public void A_message_reaches_every_method_that_can_take_it()
    {
        var receiver = new SceneObject("receiver").Add<Listener>().Object;
        receiver.Send("Answer", "text");
        receiver.Send("Nobody");
        Assert.Equal(["bare", "text"], calls.Order());
    }

    [Fact]
    public void Wired_listeners_run_first_and_stay_and_changes_count_from_the_next_time()
    {
        var clicked = new UiEvent();
        clicked.Add(() => throw new InvalidOperationException("on purpose"));
        clicked.Add(() => calls.Add("added"));
        clicked.Wire(() =>
        {
            calls.Add("wired");
            clicked.Clear();
        });
        clicked.Raise();
        clicked.Raise();
        ExpectError("on purpose");
        Assert.Equal("wired, added, wired", Take());
    }

    static void AssertClose(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{actual} instead of {expected}");
}
