using Game.Core;
using Game.UI;
using Platform;

namespace Client.Tests.Ui;

public class BindingTests : Trial
{
    enum Mood { Calm, Wild }

    class Base : APropertyBindableBehaviour
    {
        [Bindable] public string Name => "base";
        [Bindable] public string Inherited => "property";
        [Bindable] string Private => "private";
        [Bindable] public int Amount { get; set; } = 7;
    }

    sealed class View : Base
    {
        [Bindable] public new string Inherited() => "method";
        public string Unmarked => "";
        [Bindable(typeof(Mood))] public string Describe(Enum mood) => $"{mood}";
        [Bindable] public string Overloaded(int number) => $"number {number}";
        [Bindable] public string Overloaded(string text) => $"text {text}";
        [Bindable] public Enum Mood { get; set; } = BindingTests.Mood.Wild;
    }

    sealed class Probe<T> : AValueBinder<T>
    {
        public readonly List<T> Shown = [];

        public Action? Then { get; set; }

        protected override void Show(T value)
        {
            Shown.Add(value);
            Then?.Invoke();
        }
    }

    readonly View view;

    public BindingTests() => view = new SceneObject("View").Add<View>();

    Probe<T> Bind<T>(string member, string parameter = "") =>
        new SceneObject("Binder").Add(new Probe<T> { Target = view, MemberName = member, Params = parameter });

    [Theory]
    [InlineData("Name", "", "base")]
    [InlineData("Inherited", "", "property")]
    [InlineData("Private", "", "private")]
    [InlineData("Describe", "Calm", "Calm")]
    [InlineData("Overloaded", "12", "number 12")]
    [InlineData("Overloaded", "twelve", "text twelve")]
    public void A_member_is_found_from_the_views_class_upwards(string member, string parameter, string shown)
    {
        view.MakeBindReady();
        Assert.Equal([shown], Bind<string>(member, parameter).Shown);
    }

    [Fact]
    public void Binders_wait_for_the_view_and_hear_of_their_own_member_only()
    {
        var (number, mood, asNumber) = (Bind<int>("Amount"), Bind<Enum>("Mood"), Bind<int>("Mood"));
        Assert.Empty(number.Shown);

        view.MakeBindReadyAndRebindAll();
        view.Amount = 8;
        view.RaisePropertyChanged("amount");
        view.RaisePropertyChanged("Amount");
        number.Enabled = false;
        view.RebindAll();
        Assert.Equal([7, 8], number.Shown);
        Assert.Equal([Mood.Wild, Mood.Wild], mood.Shown);
        Assert.Equal([1, 1], asNumber.Shown);
    }

    [Theory]
    [InlineData("Unmarked", "View->View.Unmarked has no getter")]
    [InlineData("Amount", "Base.Amount gives a Int32, but its binder shows a String")]
    [InlineData("Mood", "View.Mood gives a Enum, but its binder shows a String")]
    public void A_template_tells_what_is_wrong_with_a_name(string member, string said)
    {
        var failure = Assert.Throws<TemplateException>(() => Templates.Local("Wrong", () =>
        {
            var root = new SceneObject("View");
            root.Add(new Probe<string> { Target = root.Add<View>(), MemberName = member });
            return root;
        }));
        Assert.Contains(said, failure.Message);
    }

    [Fact]
    public void On_a_living_object_a_wrong_name_is_logged_and_stops_nobody_else()
    {
        var (_, sound) = (Bind<string>("Describe", "Sleepy"), Bind<int>("Amount"));
        Assert.Equal([LogType.Exception, LogType.Error], Logged.Select(entry => entry.Type));
        Assert.Equal("[ABinder] - Init Fail: View->View.Describe has no getter", Logged[1].Text);

        view.MakeBindReadyAndRebindAll();
        Assert.Equal([7], sound.Shown);
        Assert.Equal(2, Logged.RemoveAll(entry => entry.Type == LogType.Exception));
    }

    [Fact]
    public void An_announcement_reaches_all_binders_while_others_come_and_go()
    {
        var (leaving, switching, next, coming) = (Bind<int>("Amount"), Bind<int>("Amount"), Bind<int>("Amount"), Bind<int>("Amount"));
        coming.Enabled = false;
        switching.Then = () => (leaving.Enabled, coming.Enabled) = (false, true);
        view.RebindAll();
        Assert.All([leaving, switching, next, coming], binder => Assert.Single(binder.Shown));
    }

    [Fact]
    public void A_binder_may_not_switch_off_what_it_sits_on()
    {
        var failure = Assert.Throws<TemplateException>(() => Templates.Local("Wrong", () =>
        {
            var root = UiRect.New("View");
            var widget = root.Object.Add<GenericBindableWidget>();
            root.AddPart().Object.Add(new SceneObjectEnableBinder { Target = widget, MemberName = nameof(widget.GetBoolean), SceneObject = root.Object });
            return root.Object;
        }));
        Assert.Contains("would switch itself off", failure.Message);
    }

    [Fact]
    public void Of_several_looks_for_one_value_the_last_counts_and_an_unknown_value_changes_nothing()
    {
        view.MakeBindReady();
        var (red, blue) = (new Colour(1, 0, 0), new Colour(0, 0, 1));
        var image = new SceneObject("Image", new UiRect()).Add<Image>();
        image.Object.Add(new GraphicColorEnumBinder { Target = view, MemberName = "Mood", StateObjects = [("Wild", red), ("Wild", blue), ("calm", red)] });
        Assert.Equal(blue, image.Colour);
        view.Mood = Mood.Calm;
        view.RebindAll();
        Assert.Equal(blue, image.Colour);
    }

    [Fact]
    public void A_picture_without_a_sprite_is_clear_until_it_has_one()
    {
        var sprite = new Sprite(new Texture(1, 1, new byte[4]));
        var image = new SceneObject("Image", new UiRect()).Add(new Image { Colour = new(1, 1, 0) });
        image.Object.Add(new ImageEnumBinder
        {
            Target = view, MemberName = "Mood", StateObjects = [("Calm", sprite)], DefaultSprite = sprite, MakeTransparentOnNullSprite = true,
        });

        // The picture's own colour is the one that it had when the binder was added, not one that it gets before the view is ready.
        image.Colour = Colour.Clear;
        view.MakeBindReadyAndRebindAll();
        Assert.Equal((sprite, 0f), (image.Sprite, image.Colour.A));
        view.Mood = Mood.Calm;
        view.RebindAll();
        Assert.Equal(new Colour(1, 1, 0), image.Colour);
    }

    [Fact]
    public void Regular_reading_catches_up_after_a_pause()
    {
        view.MakeBindReady();
        var probe = Bind<int>("Amount");
        probe.Object.Add(new PeriodicRebinder { PeriodSeconds = 1 });
        Frames(1, 3.5);
        Frames(5, 0.01);
        Assert.Equal(4, probe.Shown.Count);
    }

    sealed class Part : ALifetimeInitializeBindableBehaviour
    {
        public int Begun { get; private set; }
        protected override void OnLifetimeInitialized() => Begun++;
    }

    [Fact]
    public void A_part_begins_anew_only_inside_another_lifetime()
    {
        var part = new SceneObject("Part").Add<Part>();
        var (a, b) = (Lifetime.Eternal.DefineNested(), Lifetime.Eternal.DefineNested());
        Assert.Equal((true, false), (part.SetLifetime(a.Lifetime), part.SetLifetime(a.Lifetime)));
        var first = part.Lifetime!;
        part.MakeBindReady();
        Assert.True(part.SetLifetime(b.Lifetime) && first.IsTerminated && !part.ReadyForBind);
        a.Terminate();
        Assert.False(part.SetLifetime(a.Lifetime));
        Assert.Equal((2, false), (part.Begun, part.Lifetime!.IsTerminated));
        Assert.Contains((LogType.Warning, "Try to init terminated Lifetime"), Logged);
    }
}
