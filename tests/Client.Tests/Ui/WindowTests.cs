using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Platform;

namespace Client.Tests.Ui;

public class WindowTests : ClientTest
{
    sealed class TextData(string text) : UIData
    {
        public string Text => text;
    }

    abstract class TestView : UIView<TextData>
    {
        public static readonly List<string> Said = [];

        [Bindable] public string Title => Data?.Text ?? "";

        protected override void OnOpen() => Said.Add($"+{Name}");
        protected override void OnClose() => Said.Add($"-{Name}");

        public override void UpdateView() => Said.Add($"!{Name}");

        string Name => GetType().Name + Title;
    }

    sealed class Window : TestView;
    sealed class Popup : TestView;
    sealed class FullPopup : TestView, IUIFullScreen;
    sealed class Hud : TestView, IUIOverlay;

    sealed class Hasty : TestView
    {
        protected override void OnOpen()
        {
            base.OnOpen();
            CloseSelf();
        }
    }

    sealed class Broken : TestView;

    sealed class Failing : TestView
    {
        protected override void OnClose() => throw new InvalidOperationException("a view that fails");
        public override void UpdateView() => OnClose();
    }

    readonly UIInfo<Window, TextData> window;
    readonly UIInfo<Popup, TextData> popup;
    readonly UIInfo<FullPopup, TextData> fullPopup;
    readonly UIInfo<Hud, TextData> hud;

    public WindowTests()
    {
        TestView.Said.Clear();
        Start();
        Windows.CloseAll(UICloseParams.EVERYTHING);
        var roots = Program.Resolve<UIRoots>()!;
        window = Add(new UIInfo<Window, TextData>("Window", roots.MenuWindows));
        popup = Add(new UIInfo<Popup, TextData>("Popup", roots.Popups));
        fullPopup = Add(new UIInfo<FullPopup, TextData>("FullPopup", roots.Popups));
        hud = Add(new UIInfo<Hud, TextData>("Hud", roots.HUDs));
    }

    static UIInfo<T, TextData> Add<T>(UIInfo<T, TextData> info, bool moves = false) where T : TestView, new()
    {
        Templates.Register(info.Path, _ =>
        {
            var root = UiRect.New(info.Path).Fill();
            var view = root.Object.Add<T>();
            root.AddText("", Theme.Title).Object.Add(new TextBinder { Target = view, MemberName = nameof(view.Title) });
            if (moves)
                WindowMotion.Add(root.Object, root);
            return root.Object;
        });
        Windows.Add(info);
        return info;
    }

    string Said()
    {
        Frames(3);
        var said = string.Join(" ", TestView.Said);
        TestView.Said.Clear();
        return said;
    }

    static UIOpenWindowsHandler Open => Ui.Resolve<UIOpenWindowsHandler>()!;

    [Fact]
    public void A_covered_view_is_made_anew_from_the_same_data()
    {
        window.Open(new("1"));
        Assert.Equal("+Window1", Said());
        var first = window.View;
        Assert.Equal("1", first!.Object.Get<Label>(Find.Children)!.Text);

        window.Open(new("2"));
        Assert.Equal("-Window1 +Window2", Said());
        Assert.Equal((null, 1), (first.Live(), Open.Counter));

        window.View!.CloseSelf();
        Assert.Equal("-Window2 +Window1", Said());
        Assert.NotSame(first, window.View);
    }

    [Fact]
    public void Popups_stack_unless_they_fill_the_screen_and_overlays_take_no_part()
    {
        hud.Open(new(""));
        popup.Open(new("1"));
        popup.Open(new("2"));
        Assert.Equal("+Hud +Popup1 +Popup2", Said());
        Assert.Equal(2, Open.Counter);

        fullPopup.Open(new(""));
        Assert.Equal("-Popup2 +FullPopup", Said());
        fullPopup.View!.CloseSelf();
        Assert.Equal("-FullPopup !Hud +Popup2", Said());

        Windows.CloseAll(UICloseParams.PopupAndWindow);
        Frames(3);
        Assert.Equal((1, 0), (Windows.History.Count, Open.Counter));
        Windows.CloseAll(UICloseParams.EVERYTHING);
        Assert.Empty(Windows.History);
    }

    [Fact]
    public void Views_of_one_template_that_open_together_open_once_each()
    {
        UIHistoryItem? last = null;
        popup.Open(new("1"), _ =>
        {
            popup.Open(new("4"));
            last!.Close();
        });
        popup.Open(new("2"));
        last = popup.Open(new("3"));
        Assert.Equal("+Popup1 +Popup2 +Popup3 +Popup4 -Popup3 !Popup1 !Popup2 !Popup4", Said());
        Assert.Equal((3, 3), (Open.Counter, popup.Root!.Children.Count));
    }

    [Fact]
    public void A_view_can_wait_below_others()
    {
        var first = window.Open(new("1"))!;
        Frames(3);
        window.InsertInHistory(new TextData("2"));
        first.ThenOpen(popup, new TextData("3"));
        Assert.Equal("+Window1", Said());
        first.Close();
        Assert.Equal("-Window1 +Popup3", Said());
        popup.View!.CloseSelf();
        Assert.Equal("-Popup3 +Window2", Said());
    }

    [Fact]
    public void A_view_that_closes_itself_while_it_opens_counts_as_closed()
    {
        var open = -1;
        Open.OnClose.Subscribe(Program.Lifetime, () => open = Open.Counter);
        Add(new UIInfo<Hasty, TextData>("Hasty", Program.Resolve<UIRoots>()!.Popups)).Open();
        Assert.Equal("+Hasty -Hasty", Said());
        Assert.Equal((0, 0, 0), (open, Open.Counter, Windows.History.Count));
    }

    [Fact]
    public void A_view_that_begins_its_closing_animation_while_it_opens_counts_as_closed_at_once()
    {
        Add(new UIInfo<Hasty, TextData>("Hasty", popup.Root), moves: true).Open();
        Assert.Equal("+Hasty -Hasty", Said());
        Assert.Equal((0, 1), (Open.Counter, Windows.History.Count));
        Pass(0.5);
        Assert.Empty(Windows.History);
    }

    [Fact]
    public void A_view_that_fails_while_it_closes_or_is_uncovered_still_goes_and_lets_others_go()
    {
        Player.Expect("a view that fails");
        Add(new UIInfo<Failing, TextData>("Failing", Program.Resolve<UIRoots>()!.MenuWindows)).Open(null);
        popup.Open(null, _ => throw new InvalidOperationException("a view that fails"));
        Pass(1);
        Assert.Equal(2, Open.Counter);
        popup.View!.CloseSelf();
        Pass(1);
        Assert.Equal(1, Open.Counter);
        Windows.Get<Failing>()!.CloseSelf();
        Pass(1);
        Assert.Equal((0, 0), (Open.Counter, All<Failing>().Count));
    }

    [Fact]
    public void A_view_may_be_closed_by_the_one_that_it_covers()
    {
        window.Open(new("1"));
        Frames(3);
        window.View!.SubscribeOnClose(() => Windows.History[^1].Close());
        window.Open(new("2"));
        Assert.Equal("+Window1 -Window1 +Window1", Said());
        Assert.Equal((1, 1), (Open.Counter, window.Root!.Children.Count));
    }

    [Fact]
    public void The_content_ends_before_the_closing_animation_and_the_history_after_it()
    {
        var opened = 0;
        Open.OnOpenComplete.Subscribe(Program.Lifetime, () => opened++);
        var item = Add(window, moves: true).Open(new("1"))!;
        Frames(3);
        Assert.Equal(0, opened);
        Pass(0.3);
        Assert.Equal(1, opened);

        var view = window.View!;
        view.CloseSelf();
        Assert.Equal((true, false, 0), (view.ContentLifetime.IsTerminated, item.Lifetime.IsTerminated, Open.Counter));
        Pass(0.3);
        Assert.True(item.Lifetime.IsTerminated && view.Live() == null);

        // Without an animation, the opening counts as over only when the view closes.
        var plain = popup.Open(new("2"))!;
        Pass(1);
        Assert.Equal(1, opened);
        plain.Close();
        Assert.Equal(2, opened);
    }

    [Fact]
    public void A_window_hides_a_popup_and_tells_of_both_changes_in_the_count()
    {
        popup.Open(new("1"));
        Frames(3);
        List<WindowChangeParams> changes = [];
        Open.OnActiveWindowsChanged.Subscribe(Program.Lifetime, changes.Add);
        var cover = window.Open(new("2"))!;
        Assert.Equal("+Popup1 -Popup1 +Window2", Said());
        Assert.Equal([new(hasOpenWindows: false, UIRootKind.Popups), new(hasOpenWindows: true, UIRootKind.MenuWindows)], changes);
        cover.Close();
        Assert.Equal("-Window2 +Popup1", Said());
    }

    [Fact]
    public void Closing_by_layer_leaves_the_other_layers_and_a_view_that_still_loads_never_opens()
    {
        hud.Open(new(""));
        window.Open(new("1"));
        Frames(3);
        popup.Open(new("2"));
        Windows.CloseAll(UICloseParams.Popups | UICloseParams.HUDs);
        Assert.Equal("+Hud +Window1 -Hud !Window1 !Window1", Said());
        Assert.Equal([window], Windows.History.Select(item => item.Info));
    }

    [Fact]
    public void An_embedded_top_bar_lives_as_long_as_its_window()
    {
        Templates.Register(window.Path, _ =>
        {
            var root = UiRect.New(window.Path).Fill();
            root.Object.Add<Window>();
            root.Object.Add(new UIWindowHudLinkerComponent { MenuHud = root.AddPart().Object.Add<Hud>() });
            return root.Object;
        });
        var item = window.Open(new("1"))!;
        Assert.Equal("+Hud +Window1", Said());
        item.Close();
        Assert.Equal("-Hud -Window1", Said());
    }

    [Theory]
    [InlineData(null, UIRootKind.Menu)]
    [InlineData("TopWindows", UIRootKind.TopWindows)]
    [InlineData("popups", UIRootKind.Undefined)]
    [InlineData("2", UIRootKind.Undefined)]
    public void The_kind_of_a_layer_is_the_name_of_its_root(string? name, UIRootKind kind) =>
        Assert.Equal(kind, new UIInfo<Window>("", name == null ? null : new SceneObject(name).Transform).RootKind);

    [Fact]
    public void Every_view_of_the_registry_has_a_template_that_fits_it()
    {
        Assert.All(Views.Entries(), entry => entry.Check());
        Assert.All(Views.Entries().Where(entry => entry.Type.IsAssignableTo(typeof(IUIFullScreen))),
            entry => Assert.NotNull(Resources.BuiltIn.Load<IUICloseDelayer>(entry.Path)));
        Assert.Contains("no view Popup", Assert.Throws<InvalidOperationException>(new UIInfo<Popup>(window.Path, null).Check).Message);
    }

    [Fact]
    public void A_view_comes_back_even_when_its_cover_closes_before_it_has_gone()
    {
        Add(window, moves: true).Open(new("1"));
        Pass(0.5);
        Add(new UIInfo<Hasty, TextData>("Hasty", window.Root)).Open();
        Pass(0.5);
        Assert.Equal("+Window1 -Window1 +Hasty -Hasty +Window1", Said());
        Assert.Equal(1, Open.Counter);
    }

    [Fact]
    public void A_template_with_a_name_that_its_view_lacks_is_an_error_and_opens_nothing()
    {
        Player.Expect("Heading has no getter");
        var info = new UIInfo<Broken, TextData>("Broken", Program.Resolve<UIRoots>()!.Popups);
        Windows.Add(info);
        Templates.Register("Broken", _ =>
        {
            var root = UiRect.New("Broken").Fill();
            var view = root.Object.Add<Broken>();
            root.AddText("", Theme.Title).Object.Add(new TextBinder { Target = view, MemberName = "Heading" });
            return root.Object;
        });

        Assert.Contains("Broken->Broken.Heading has no getter", Assert.Throws<TemplateException>(info.Check).Message);

        info.Open();
        Frames(3);
        Assert.Empty(Windows.History);
        Assert.NotEqual(0, Logged.Count(entry => entry.Type == LogType.Exception && entry.Text.Contains("Heading has no getter")));
    }

    [Fact]
    public void The_back_key_closes_the_top_window_and_blocked_input_comes_back()
    {
        window.Open(new("1"));
        popup.Open(new("2"));
        Frames(3);
        Host.Press(Key.Escape);
        Assert.Equal("+Window1 +Popup2 -Popup2 !Window1", Said());

        var touches = Program.Resolve<UIRoots>()!;
        Windows.BlockInputRealtime(0.5f);
        Assert.False(touches.EventSystem.enabled);
        Pass(0.6);
        Assert.True(touches.EventSystem.enabled);
    }
}
