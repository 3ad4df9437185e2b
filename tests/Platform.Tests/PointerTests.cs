using System.Numerics;

namespace Platform.Tests;

public sealed class PointerTests : ScreenTrial
{
    [Fact]
    public void Taps_reach_what_lies_on_top()
    {
        var taps = new List<string>();
        var below = Box("Below", screen, 100, 100, 200, 100);
        below.Object.Add<Button>().Clicked.Add(() => taps.Add("below"));
        Box("Picture on it", below, 0, 0, 200, 100);
        Host.Tap(below.Object);

        var cover = UiRect.New("Cover", screen).Fill();
        cover.Object.Add<Blank>();
        Host.Tap(below.Object);
        cover.Object.Add(new CanvasGroup { BlocksPointer = false });
        Host.Tap(below.Object);

        Interface.Enabled = false;
        Host.Tap(below.Object);
        Interface.Enabled = true;
        below.Object.Get<Button>()!.Interactable = false;
        Host.Tap(below.Object);
        Assert.Equal(["below", "below"], taps);

        // Switched off while a finger is down: the button comes up, and neither the rest of that press nor its end means anything.
        below.Object.Get<Button>()!.Interactable = true;
        Host.ReportPointer(0, Platform.Host.MiddleOf(below.Object), isDown: true);
        Frames(1);
        Interface.Enabled = false;
        Frames(1);
        Assert.Equal(SelectState.Highlighted, below.Object.Get<Button>()!.State);
        Interface.Enabled = true;
        Host.ReportPointer(0, Platform.Host.MiddleOf(below.Object), isDown: true);
        Frames(1);
        Host.ReportPointer(0, Platform.Host.MiddleOf(below.Object), isDown: false);
        Frames(1);
        Assert.Equal(2, taps.Count);
    }

    [Fact]
    public void A_button_that_shrinks_is_clicked_at_its_edge_too()
    {
        var clicks = 0;
        var card = Box("Card", screen, 100, 100, 400, 200);
        card.Object.Add<Button>().Clicked.Add(() => clicks++);
        card.Object.Add(new StateLook { Face = card });
        var edge = Platform.Host.MiddleOf(card.Object) + new Vector2(98, 0);
        Click(edge, edge);
        Click(edge, edge + new Vector2(4, 0));
        Assert.Equal(1, clicks);

        void Click(Vector2 from, Vector2 to)
        {
            Host.ReportPointer(0, from, isDown: true);
            Frames(1);
            Host.ReportPointer(0, to, isDown: false);
            Frames(30);
        }
    }

    [Fact]
    public void A_double_click_undoes_nothing_and_hits_nothing_that_its_first_click_has_brought()
    {
        var taps = new List<string>();
        var toggle = Box("Switch", screen, 0, 0, 100, 100).Object.Add(new Toggle());
        toggle.Changed.Add(on => taps.Add($"{on}"));
        var plus = Box("Plus", screen, 0, 200, 100, 100).Object.Add<Button>();
        plus.Clicked.Add(() => taps.Add("plus"));
        var opens = Box("Opens", screen, 0, 400, 100, 100).Object.Add<Button>();
        opens.Clicked.Add(() =>
        {
            taps.Add("opens");
            Box("Closes", screen, 0, 400, 100, 100).Object.Add<Button>().Clicked.Add(() => taps.Add("closes"));
        });

        foreach (var target in (Component[])[toggle, plus, opens])
        {
            Host.Tap(target);
            Host.Tap(target);
            Frames(30);
            Host.Tap(target);
        }
        Assert.Equal(["True", "False", "plus", "plus", "plus", "opens", "closes"], taps);
    }

    [Fact]
    public void Quick_clicks_count_for_what_they_began_on_even_while_the_interface_rested()
    {
        var taps = 0;
        var pay = AddPrice(() => taps++);
        Interface.Rest(0.2f);
        Hurry();
        Assert.InRange(taps, 1, 9);

        Frames(30);
        taps = 0;
        var cover = Box("Cover", screen, 0, 0, 100, 100).Object;
        cover.Add<Button>().Clicked.Add(() => cover.Active = false);
        Hurry();
        Assert.Equal((false, 0), (cover.Active, taps));
        Frames(30);
        Host.Tap(pay);
        Assert.Equal(1, taps);

        void Hurry()
        {
            for (var click = 0; click < 10; click++)
                Host.Tap(pay);
        }
    }

    [Fact]
    public void Whoever_goes_on_pressing_pays_for_nothing_that_was_hardly_seen()
    {
        var paid = 0;
        var pay = AddPrice(() => paid++);
        var cover = Box("Cover", screen, 0, 0, 100, 100).Object;
        cover.Add<Button>().Clicked.Add(() => cover.Active = false);
        List<int> afterEach = [];
        for (var press = 0; press < 4; press++)
        {
            Host.Tap(pay);
            Frames(25);
            afterEach.Add(paid);
        }

        Assert.Equal([0, 0, 1, 2], afterEach);

        // A player who has pressed nothing for a while can press the button at once.
        cover.Active = true;
        Frames(60);
        cover.Active = false;
        Frames(10);
        Host.Tap(pay);
        Assert.Equal(3, paid);

        // A long frame is no pause, even if the first press ends and the second begins in it.
        cover.Active = true;
        Frames(60);
        Press(true);
        Frames(1);
        Press(false);
        Press(true);
        FrameLoop.Step(1.2);
        Press(false);
        Frames(1);
        Assert.Equal((false, 3), (cover.Active, paid));

        void Press(bool isDown) => Host.ReportPointer(0, Platform.Host.MiddleOf(pay.Object), isDown);
    }

    [Fact]
    public void A_button_that_was_only_covered_or_switched_off_meanwhile_can_be_pressed_at_once()
    {
        var paid = 0;
        var pay = AddPrice(() => paid++);
        Host.Tap(pay);
        var cover = Box("Cover", screen, 0, 0, 100, 100).Object;
        cover.Add<Button>();
        pay.Enabled = false;
        Frames(12);
        cover.Active = false;
        pay.Enabled = true;
        Frames(12);
        Host.Tap(pay);

        pay.Enabled = false;
        Frames(30);
        Host.Tap(pay);
        pay.Enabled = true;
        Frames(25);
        Host.Tap(pay);
        Assert.Equal(3, paid);
    }

    Button AddPrice(Action onPaid)
    {
        var price = Box("Pay", screen, 0, 0, 100, 100).Object.Add(new Button { IgnoresHurry = true });
        price.Clicked.Add(onPaid);
        return price;
    }

    [Fact]
    public void Whoever_clicks_row_after_row_at_one_place_loses_only_the_second_click()
    {
        var place = Box("List", screen, 0, 0, 100, 100);
        var claimed = 0;
        for (var i = 0; i < 5; i++)
        {
            var row = Box("Row", place, 0, 0, 100, 100).Object;
            row.Add<Button>().Clicked.Add(() => (row.Active, claimed) = (false, claimed + 1));
        }

        for (var click = 0; click < 6; click++)
            Host.Tap(place);
        Assert.Equal(5, claimed);
    }

    [Fact]
    public void A_click_that_came_too_soon_takes_nothing_from_the_next()
    {
        var taps = 0;
        Host.Tap(Box("Before", screen, 0, 200, 100, 100).Object.Add<Button>());
        var plus = Box("Plus", screen, 0, 0, 100, 100).Object.Add<Button>();
        plus.Clicked.Add(() => taps++);
        var toggle = Box("Switch", screen, 0, 400, 100, 100).Object.Add(new Toggle());
        foreach (var target in (Component[])[plus, toggle])
        {
            Interface.Rest(0.1f);
            Host.Tap(target);
            Frames(10);
            Host.Tap(target);
        }
        Assert.Equal((1, true), (taps, toggle.On));
    }

    [Fact]
    public void A_drag_goes_to_the_innermost_that_moves_its_way()
    {
        var frame = Box("Strip", screen, 0, 0, 1080, 1000);
        var strip = frame.Object.Add(new PageStrip { Content = UiRect.New("Content", frame).Fill() });
        var list = strip.Content.AddList();
        strip.Pages.AddRange([list.Object, Box("Other", strip.Content, 0, 0, 10, 10).Object]);
        for (var i = 0; i < 30; i++)
            list.Content.AddButton("blue", $"Row {i}").PreferredSize(height: 100);
        Frames(2);

        Host.Drag(new(270, 600), new(250, 750));
        Frames(30);
        Assert.True(list.Content.Anchored.Y > 100);
        Assert.Equal(0, strip.CurrentPage);
        Host.Drag(new(400, 600), new(200, 650));
        Frames(30);
        Assert.Equal(1, strip.CurrentPage);
    }

    [Fact]
    public void What_takes_a_drag_stays_pressed_until_it_is_let_go()
    {
        var heard = new List<string>();
        var stick = Box("Joystick", screen, 0, 0, 1080, 1920).Object.Add<PointerEvents>();
        stick.Pressed.Add(_ => heard.Add("pressed"));
        stick.DragBegun.Add(_ => heard.Add("begun"));
        stick.Released.Add(pointer => heard.Add($"released at {pointer.Position.X}"));
        stick.DragEnded.Add(_ => heard.Add("ended"));
        Host.Drag(new(100, 100), new(300, 100));
        Assert.Equal(["pressed", "begun", "released at 300", "ended"], heard);
    }

    [Fact]
    public void A_finger_that_comes_and_goes_within_a_frame_is_seen_to_begin_and_to_end()
    {
        Host.ReportPointer(0, Vector2.One, isDown: true);
        Host.ReportPointer(0, Vector2.One, isDown: false);
        var phases = new List<FingerPhase>();
        for (var i = 0; i < 3; i++)
        {
            Frames(1);
            phases.AddRange(Fingers.Now.Select(finger => finger.Phase));
        }
        Assert.Equal([FingerPhase.Began, FingerPhase.Ended], phases);
    }

    sealed class BackKey : Component, IUpdate
    {
        public int Heard;
        public void Update() => Heard += Keys.WentDown(Key.Escape) ? 1 : 0;
    }

    [Fact]
    public void The_back_key_does_one_thing_at_a_time()
    {
        var game = screen.Object.Add<BackKey>();
        Dialogs.Show("Sure?", "");
        Host.Press(Key.Escape);
        screen.AddField("").Place(0, 0, 400, 80).Focused = true;
        Host.Press(Key.Escape);
        Interface.Enabled = false;
        Host.Press(Key.Escape);
        Assert.Equal((0, null, false), (game.Heard, Dialogs.Current, Interface.IsTyping));

        Interface.Enabled = true;
        Host.Press(Key.Escape);
        Assert.Equal(1, game.Heard);
    }
}
