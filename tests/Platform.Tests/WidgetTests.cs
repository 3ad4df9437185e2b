using System.Numerics;

namespace Platform.Tests;

public sealed class WidgetTests : ScreenTrial
{
    [Fact]
    public void What_a_bar_loses_is_white_at_once_and_a_gain_never_is()
    {
        var bar = screen.AddBar("red");
        bar.Value = 1;
        bar.MoveTo(0.7f);
        Frames(6);
        Assert.True(bar.Lost.Object.Active);
        Assert.Equal(1, bar.Lost.AnchorMax.X);
        Frames(120);

        bar.MoveTo(0.9f);
        for (var i = 0; i < 120; i++)
        {
            Frames(1);
            Assert.False(bar.Lost.Object.Active);
        }
    }

    [Fact]
    public void What_a_bar_has_lost_falls_under_steady_losses_too()
    {
        var bar = screen.AddBar("red");
        bar.Value = 1;
        var farthest = 0f;
        for (var hit = 1; hit <= 20; hit++)
        {
            bar.MoveTo(1 - hit * 0.04f);
            Frames(15);
            farthest = MathF.Max(farthest, bar.Lost.AnchorMax.X - bar.Filled.AnchorMax.X);
        }

        Assert.InRange(farthest, 0.05f, 0.35f);
        Frames(120);
        Assert.False(bar.Lost.Object.Active);
    }

    [Fact]
    public void A_drag_in_a_scroll_view_is_no_tap_and_springs_back()
    {
        var (taps, moves) = (0, 0);
        var view = Box("View", screen, 0, 0, 1080, 1000);
        view.Object.Add<Mask>();
        var content = UiRect.New("Content", view).Anchor(Alignment.Top, 0, 0, 1080, 10);
        content.Object.Add(new VerticalGroup { Spacing = 10 });
        content.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        for (var i = 0; i < 100; i++)
        {
            var row = Box($"Row {i}", content, 0, 0, 1080, 90);
            row.Object.Add(new LayoutElement { Preferred = new(-1, 90) });
            row.Object.Add<Button>().Clicked.Add(() => taps++);
        }
        var scroll = view.Object.Add(new ScrollView { Content = content });
        scroll.Moved.Add(_ => moves++);
        Frames(2);
        Assert.Equal((1, 1), (moves, scroll.Normalised.Y));
        Assert.InRange(Interface.Drawn.Count, 10, 15);

        Host.Drag(new(270, 600), new(270, 900));
        Assert.True(scroll.Velocity.Y > 0);
        Frames(300);
        Assert.Equal((0, Vector2.Zero), (taps, scroll.Velocity));
        Assert.InRange(content.Anchored.Y, 500, 8900);

        scroll.Normalised = new(0, 0.5f);
        var middle = content.Anchored.Y;
        Host.ReportWheel(new(270, 600), new(0, -2));
        Frames(1);
        Assert.Equal(middle + 2 * scroll.WheelStep, content.Anchored.Y, 0.01);

        Motions.MoveAnchored(content, Vector2.Zero, 1);
        Host.ReportWheel(new(270, 600), new(0, -2));
        Frames(60);
        Assert.True(content.Anchored.Y > middle);

        scroll.Normalised = new(0, 0);
        Frames(1);
        Host.Drag(new(270, 600), new(270, 900));
        Assert.True(content.Anchored.Y > 9990 - 1000);
        Frames(120);
        Assert.Equal(9990 - 1000, content.Anchored.Y, 0.5);
        Host.Tap(content.Children[95].Object);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_strip_reports_its_page_once_the_movement_has_ended()
    {
        var events = new List<string>();
        var frame = Box("Strip", screen, 0, 0, 1080, 1000);
        var content = UiRect.New("Content", frame).Fill();
        var strip = frame.Object.Add(new PageStrip { Content = content });
        for (var i = 0; i < 3; i++)
            strip.Pages.Add(Box($"Page {i}", content, 0, 0, 10, 10).Object);
        strip.ChangeStarted.Add(() => events.Add("start"));
        strip.PageChosen.Add(page => events.Add($"to {page}"));
        strip.PageChanged.Add(page => events.Add($"page {page}"));
        strip.ChangeEnded.Add(page => events.Add($"end {page}"));

        strip.GoTo(1);
        Assert.Equal(1, strip.CurrentPage);
        Frames(1);
        Assert.Equal(["page 1"], events);
        strip.GoTo(2);
        Frames(2);
        Assert.Equal(1, strip.CurrentPage);
        Frames(30);
        Assert.Equal(["page 1", "start", "to 2", "page 2", "end 2"], events);

        events.Clear();
        Host.Drag(new(200, 700), new(400, 700));
        Frames(30);
        Assert.Equal(["start", "to 1", "page 1", "end 1"], events);
        Assert.Equal(new Vector2(270, 710), Platform.Host.MiddleOf(strip.Pages[1]));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(20, 0)]
    public void A_short_drag_turns_the_page_unless_it_has_come_to_rest(int framesHeld, int page)
    {
        var frame = Box("Strip", screen, 0, 0, 1080, 1000);
        var strip = frame.Object.Add(new PageStrip { Content = UiRect.New("Content", frame).Fill() });
        strip.Pages.AddRange([Box("Page 0", strip.Content, 0, 0, 10, 10).Object, Box("Page 1", strip.Content, 0, 0, 10, 10).Object]);
        Frames(1);

        for (var way = 0; way <= 80; way += 20)
        {
            Host.ReportPointer(0, new(300 - way, 700), isDown: true);
            Frames(1);
        }

        Frames(framesHeld);
        Host.ReportPointer(0, new(220, 700), isDown: false);
        Frames(30);
        Assert.Equal(page, strip.CurrentPage);
    }

    [Fact]
    public void A_group_has_one_toggle_on_and_only_taps_are_taps()
    {
        var events = new List<string>();
        var group = screen.Object.Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var toggle = Box($"{i}", screen, i * 100, 0, 90, 90).Object.Add(new Toggle { Group = group });
            toggle.Changed.Add(on => events.Add($"{i} {on}"));
            toggle.Tapped.Add(on => events.Add($"tap {i}"));
            return toggle;
        }).ToArray();
        toggles[0].On = true;
        toggles[1].SetQuietly(true);
        Host.Tap(toggles[2]);
        Frames(30);
        Host.Tap(toggles[2]);
        Assert.Equal(toggles[2], group.Active);
        Assert.Equal(["0 True", "1 False", "2 True", "tap 2", "tap 2"], events);
    }

    [Fact]
    public void Sliders_clamp_and_report_only_changes()
    {
        var values = new List<float>();
        var slider = Box("Slider", screen, 0, 0, 400, 40).Object.Add(new Slider { Maximum = 10, WholeNumbers = true });
        slider.Changed.Add(values.Add);
        slider.Value = 20;
        slider.Value = 10;
        slider.SetQuietly(3);
        Host.Tap(slider);
        Host.Drag(new(100, 950), new(20, 950));
        Host.Drag(new(20, 950), new(300, 950));
        Assert.Equal([10, 5, 4, 3, 2, 1], values.Take(6));
        Assert.Equal(10, values[^1]);
    }

    [Fact]
    public void A_field_takes_what_is_typed_at_its_caret()
    {
        var ended = new List<string>();
        var frame = Box("Field", screen, 0, 0, 400, 60);
        var label = UiRect.New("Text", frame).Fill().Object.Add(new Label { Alignment = Alignment.Left, IsHitTarget = false });
        var field = frame.Object.Add(new TextField { Label = label, Limit = 12 });
        field.Ended.Add(ended.Add);
        Host.Type("lost");
        Host.Tap(field);
        Host.Type("<b>hi 👍🏽");
        Host.Press(Key.Left);
        Host.Press(Key.Backspace);
        Host.Type("!\n?and more");
        Host.Press(Key.Escape);
        Assert.Equal(("<b>hi! ?👍🏽", false), (field.Text, field.Focused));
        Assert.Equal([field.Text], ended);
    }

    [Fact]
    public void A_field_can_be_cut_pasted_and_emptied_by_code()
    {
        var field = screen.AddField("Hint").Place(0, 0, 400, 80);
        Host.Tap(field);
        Host.Type("hello");
        // All within one frame: Control is up again before the field hears of it.
        foreach (var key in (Key[])[Key.Control, Key.A, Key.X, Key.V, Key.V])
            Host.ReportKey(key, isDown: true);
        Host.ReportKey(Key.Control, isDown: false);
        Frames(1);
        Assert.Equal("hellohello", field.Text);

        // What was copied last is a picture.
        Device.Clipboard = "";
        foreach (var key in (Key[])[Key.Control, Key.A, Key.V])
            Host.ReportKey(key, isDown: true);
        Frames(1);
        Assert.Equal("hellohello", field.Text);

        field.Text = "";
        Assert.Equal(("", true), (field.Label.Text, field.Placeholder!.Object.Active));
    }

    [Theory]
    [InlineData("one, two  three", "Left", "one, two  ")]
    [InlineData("one, two  three", "Left Left", "one, ")]
    [InlineData("one, two  three", "Left Left Left", "one")]
    [InlineData("one, two  three", "Home Right", "one")]
    [InlineData("one, two  three", "Home Right Right Right", "one, two  ")]
    [InlineData("a 👍🏽👍 ё", "Left Left", "a ")]
    [InlineData("", "Left Right", "")]
    public void Control_takes_the_caret_from_word_to_word(string text, string keys, string before)
    {
        var field = screen.AddField("").Place(0, 0, 900, 80);
        Host.Tap(field);
        field.Text = text;
        Host.ReportKey(Key.Control, isDown: true);
        foreach (var key in keys.Split(' '))
            Host.Press(Enum.Parse<Key>(key));
        Host.ReportKey(Key.Control, isDown: false);
        Host.Type("|");
        Assert.Equal($"{before}|{text[before.Length..]}", field.Text);
    }

    [Fact]
    public void Words_are_chosen_by_a_double_click_and_removed_with_control()
    {
        var field = screen.AddField("").Place(0, 0, 900, 80);
        field.Text = "one, two three";
        var (label, layout) = (field.Label, field.Label.Measure(field.Text, field.Label.Rect.Size));
        // The right half of the "o" in "two": the nearest caret stands behind the word already.
        var last = layout.Characters[7];
        var place = Vector2.Transform(new(label.Rect.Local.Left + last.X + last.Width * 0.8f, label.Rect.Local.Centre.Y), label.Rect.ToScreen);
        for (var clicks = 0; clicks < 2; clicks++)
            Host.Drag(place, place);
        Host.Type("2");
        Assert.Equal("one, 2 three", field.Text);

        Frames(30);
        Host.ReportKey(Key.Control, isDown: true);
        Host.Press(Key.Delete);
        Assert.Equal("one, 2three", field.Text);
        Host.Press(Key.Backspace);
        Assert.Equal("one, three", field.Text);
        Host.ReportKey(Key.Shift, isDown: true);
        Host.Press(Key.Right);
        Host.ReportKey(Key.Shift, isDown: false);
        Host.ReportKey(Key.Control, isDown: false);
        Host.Type("4");
        Assert.Equal("one, 4", field.Text);
    }

    [Fact]
    public void A_double_click_behind_a_line_chooses_its_last_word()
    {
        var field = screen.AddField("", manyLines: true).Place(0, 0, 900, 300);
        field.Text = "one two\nthree";
        var label = field.Label.Rect;
        var place = Vector2.Transform(new(label.Local.Right - 10, label.Local.Top - 10), label.ToScreen);
        for (var clicks = 0; clicks < 2; clicks++)
            Host.Drag(place, place);
        Host.Type("2");
        Assert.Equal("one 2\nthree", field.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_end_of_a_long_text_stays_in_view(bool manyLines)
    {
        var field = screen.AddField("", manyLines).Place(400, 800, 400, 120);
        Host.Tap(field);
        Host.Type(string.Concat(Enumerable.Repeat("many words ", 100)) + "end");
        var (label, window) = (field.Label, (UiRect)field.Label.Rect.Parent!);
        var layout = label.Measure(label.Text, label.Rect.Size);
        var end = new Vector2(label.Rect.Local.Left + layout.Characters[^1].X, label.Rect.Local.Top - layout.Lines[^1].Top - 10);
        Assert.True(window.Local.Contains(window.FromScreen(Vector2.Transform(end, label.Rect.ToScreen))));
        Assert.Contains(Interface.Drawn, drawn => drawn.Component == label);
    }

    [Fact]
    public void A_range_slider_moves_the_nearer_knob_never_past_the_other()
    {
        var range = screen.AddRangeSlider().Place(0, 0, 1000, 40);
        range.Maximum = 10;
        range.WholeNumbers = true;
        range.SetQuietly(2, 8);
        var last = (0f, 0f);
        range.Changed.Add(values => last = values);
        Host.Drag(new(350, 950), new(300, 950));
        Assert.Equal((2, 6), last);
        Host.Drag(new(100, 950), new(500, 950));
        Assert.Equal((6, 6), last);
    }

    [Fact]
    public void What_can_be_used_again_gets_its_colours_back()
    {
        var button = screen.AddButton("blue", "", icon: "glyph/pause");
        var group = screen.Object.Add(new CanvasGroup { Interactable = false });
        Assert.True(button.Object.Get<Image>()!.IsMuted);
        group.Interactable = true;
        Assert.False(button.Object.Get<Image>()!.IsMuted);
    }
}
