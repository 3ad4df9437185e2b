using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Platform;

namespace Client.Tests.App;

public class WindowTests : ProgramTrial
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
            var root = UiTemplate.View(info.Path);
            var view = root.Object.Add<T>();
            root.AddText("", Theme.Title).Object.Add(new TextBinder { Target = view, MemberName = nameof(view.Title) });
            if (moves) root.Object.AddWindowMotion();
            return root.Object;
        });
        Windows.Add(info);
        return info;
    }

    static string Said()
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
        var info = new UIInfo<Broken, TextData>("Broken", Program.Resolve<UIRoots>()!.Popups);
        Windows.Add(info);
        Templates.Register("Broken", _ =>
        {
            var root = UiTemplate.View("Broken");
            var view = root.Object.Add<Broken>();
            root.AddText("", Theme.Title).Object.Add(new TextBinder { Target = view, MemberName = "Heading" });
            return root.Object;
        });

        info.Open();
        Frames(3);
        Assert.Empty(Windows.History);
        Assert.Contains("Broken->Broken.Heading has no getter", Logged.Single(entry => entry.Type == LogType.Exception).Text);
        Logged.RemoveAll(entry => entry.Type == LogType.Exception);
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
