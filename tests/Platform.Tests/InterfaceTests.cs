/*
 * Drives the interface library from outside: rectangles, layout groups, taps, scrolling, page
 * strips, toggles, sliders and text fields. The constructor makes a canvas, Box hangs image
 * rectangles below it, and the tests add the components they study. Input goes in through Host,
 * and Frames lets layout and movement run before the results are read. Sizes are canvas units,
 * with y passed downwards to Box, while pointer positions are window pixels counted from the
 * bottom left, two units to the pixel.
 */
using System.Numerics;

namespace Platform.Tests;

/// <summary>One known screen: a canvas of 1080 x 1920 units in a window half as large.</summary>
public sealed class InterfaceTests : Trial
{
    /// <summary>
    /// Root of the tree a test builds. xUnit makes a new instance of the class for each test, so
    /// children hung here do not reach the next one.
    /// </summary>
    readonly UiRect screen;

    public InterfaceTests()
    {
        screen = UiRect.New("Canvas");
        screen.Object.Add<Canvas>();
    }

    /// <summary>
    /// Places a box by its top left corner, x to the right and y downwards; y is negated because
    /// the rectangles' own axis points up. A layout group or page strip above the box may replace
    /// this place and size, so some callers pass mere fillers such as 10 by 10.
    /// </summary>
    UiRect Box(string name, UiRect parent, float x, float y, float width, float height, bool takesHits = true)
    {
        var box = UiRect.New(name, parent).Hang(Alignment.TopLeft, x, -y, width, height);
        box.Object.Add(new Image { TakesHits = takesHits });
        return box;
    }

    [Fact]
    public void RectanglesFollowAnchorsAndCanBeReadBackAtOnce()
    {
        var rect = UiRect.New("Child", screen);
        Assert.Equal(new Vector2(1080, 1920), screen.Size);

        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0.25f, 0.5f), new(0.75f, 0.5f), new(0, 1));
        (rect.Lower, rect.Upper) = (new(10, -200), new(-30, -100));
        // The anchors span x from 270 to 810, so the offsets 10 and -30 make the box reach from
        // 280 to 780, 500 wide. The pivot is the top left corner, hence the local rectangle starts
        // at (0, -100).
        Assert.Equal(new Rect(0, -100, 500, 100), rect.Local);
        // Anchored is the pivot's distance from its anchor point, 280 - 270 = 10. SizeDelta is the
        // size less the span of the anchors, 500 - 540 = -40.
        Assert.Equal((new Vector2(10, -100), new Vector2(-40, 100)), (rect.Anchored, rect.SizeDelta));
        // Measured from the middle of the canvas instead: 280 - 540 = -260.
        Assert.Equal(new Vector3(-260, -100, 0), rect.LocalPosition);

        rect.LocalPosition = Vector3.Zero;
        // The pivot now lies in the middle of the canvas, 540 - 270 = 270 from its anchor. At half
        // scale that is pixel (270, 480).
        Assert.Equal(new Vector2(270, 0), rect.Anchored);
        Assert.Equal(new Vector2(270, 480), Vector2.Transform(Vector2.Zero, rect.ToScreen));

        // A wider window gets more room at the sides; the scale stays that of the height.
        Host.Resize(960, 960);
        FrameLoop.Step(1 / 60.0);
        // The scale is 960 / 1920 = 0.5, so 960 pixels of width hold 1920 units.
        Assert.Equal(new Vector2(1920, 1920), screen.Size);
        Assert.Equal(1920 * 0.5f - 40, rect.Size.X);
    }

    [Fact]
    public void GroupsShareTheirRoom()
    {
        var row = Box("Row", screen, 0, 0, 1000, 100);
        row.Object.Add(new HorizontalGroup { Spacing = 20, Padding = new Margins(10) });
        UiRect Item(float minimum, float preferred, float flexible)
        {
            var item = Box("Item", row, 0, 0, 50, 50);
            item.Object.Add(new LayoutElement { Minimum = new(minimum, -1), Preferred = new(preferred, -1), Flexible = new(flexible, -1) });
            return item;
        }
        UiRect[] items = [Item(100, 200, -1), Item(100, 300, 1), Item(0, 100, 3)];
        Frames(1);
        // Padding and two gaps leave 1000 - 20 - 40 = 940. The preferred widths take 600, and the
        // spare 340 is split 1 to 3 into 85 and 255. The first item, with -1, gets no share.
        Assert.Equal([200, 385, 355], items.Select(item => item.Size.X));
        Assert.Equal([10, 230, 635], items.Select(item => item.Lower.X));
        Assert.All(items, item => Assert.Equal(80, item.Size.Y));

        row.SetSize(0, 460);
        items[2].Object.Active = false;
        Frames(1);
        // Now there is less room than preferred. Both get their minimum of 100, and the other 220
        // is split by what each still lacks, 100 and 200, into 73.33 and 146.67. The item switched
        // off gives up its gap as well as its width.
        Assert.Equal(440 - 20, items[0].Size.X + items[1].Size.X, 0.01);
        Assert.Equal(new Vector2(173.33f, 246.67f), new Vector2(items[0].Size.X, items[1].Size.X), (a, b) => Vector2.Distance(a, b) < 0.01f);
    }

    [Fact]
    public void ATextMakesItsBoxHigherWhenItGetsNarrower()
    {
        var box = Box("Box", screen, 0, 0, 600, 10);
        var group = box.Object.Add(new VerticalGroup { Padding = new Margins(20) });
        box.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        var label = UiRect.New("Text", box).Object.Add(new Label { Text = "Arrows slow enemies for 2 seconds and sometimes more" });
        Frames(1);
        var wide = box.Size.Y;
        box.SetSize(0, 300);
        Frames(1);
        // Padding leaves 560 of the 600 units, where the text takes two lines.
        Assert.Equal(wide - 40, label.Measure(label.Text, new(560, 100)).Lines[0].Height * 2, 1.0);
        // At 300 units only 260 are left and the text needs four lines, twice the former text
        // height, plus 40 of padding.
        Assert.Equal(4 * (wide - 40) / 2 + 40, box.Size.Y, 2.0);
        Assert.NotNull(group);
    }

    /// <summary>
    /// Of the five taps before the list is compared, the first and the third arrive.
    /// </summary>
    [Fact]
    public void TapsReachWhatLiesOnTop()
    {
        var taps = new List<string>();
        var below = Box("Below", screen, 100, 100, 200, 100);
        below.Object.Add<Button>().Clicked.Add(() => taps.Add("below"));
        // The picture takes hits but has no button, so a tap on it counts for the button of its
        // parent.
        Box("Picture on it", below, 0, 0, 200, 100);
        Host.Tap(below.Object);

        var cover = UiRect.New("Cover", screen).Fill();
        cover.Object.Add<Blank>();
        Host.Tap(below.Object);
        // The cover swallowed the tap before; with this group on it, the pointer goes through to
        // the button.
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
        Host.ReportPointer(0, Platform.Host.MiddleOf(below.Object), true);
        Frames(1);
        Interface.Enabled = false;
        Frames(1);
        Assert.Equal(SelectState.Highlighted, below.Object.Get<Button>()!.State);
        Interface.Enabled = true;
        // The finger has been down all the while, so this report is no new press, and the release
        // after it must not click.
        Host.ReportPointer(0, Platform.Host.MiddleOf(below.Object), true);
        Frames(1);
        Host.ReportPointer(0, Platform.Host.MiddleOf(below.Object), false);
        Frames(1);
        Assert.Equal(2, taps.Count);
    }

    [Fact]
    public void ADragInAScrollViewIsNoTapAndSpringsBack()
    {
        var (taps, moves) = (0, 0);
        var view = Box("View", screen, 0, 0, 1080, 1000);
        view.Object.Add<Mask>();
        var content = UiRect.New("Content", view).Hang(Alignment.Top, 0, 0, 1080, 10);
        content.Object.Add(new VerticalGroup { Spacing = 10 });
        content.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        // A hundred rows of 90 with 99 gaps of 10 make the content 9990 high. In a view of 1000 it
        // can travel 8990.
        for (var i = 0; i < 100; i++)
        {
            var row = Box($"Row {i}", content, 0, 0, 1080, 90);
            row.Object.Add(new LayoutElement { Preferred = new(-1, 90) });
            row.Object.Add<Button>().Clicked.Add(() => taps++);
        }
        var scroll = view.Object.Add(new ScrollView { Content = content });
        scroll.Moved.Add(_ => moves++);
        Frames(2);
        // Taking up the first position counts as one move, and 1 is the upper end.
        Assert.Equal((1, 1), (moves, scroll.Normalised.Y));
        // Ten rows of 100 fill the view, so the upper limit shows that rows outside the mask are
        // not drawn.
        Assert.InRange(Interface.Drawn.Count, 10, 15);

        // 300 pixels upwards are 600 units. The press begins on a row's button, yet must not click
        // it.
        Host.Drag(new(270, 600), new(270, 900));
        Assert.True(scroll.Velocity.Y > 0);
        Frames(300);
        Assert.Equal((0, Vector2.Zero), (taps, scroll.Velocity));
        Assert.InRange(content.Anchored.Y, 500, 8900);

        scroll.Normalised = new(0, 0.5f);
        var middle = content.Anchored.Y;
        // A negative wheel value leads further down the list, which raises the content.
        Host.ReportWheel(new(270, 600), new(0, -2));
        Frames(1);
        Assert.Equal(middle + 2 * scroll.WheelStep, content.Anchored.Y, 0.01);

        // 0 is the lower end, at 8990. The drag pulls the content past it, and 120 frames later it
        // must be back.
        scroll.Normalised = new(0, 0);
        Frames(1);
        Host.Drag(new(270, 600), new(270, 900));
        Assert.True(content.Anchored.Y > 9990 - 1000);
        Frames(120);
        Assert.Equal(9990 - 1000, content.Anchored.Y, 0.5);
        // Row 95 begins 9500 units down, which is 510 below the view's upper edge, so it can be
        // hit.
        Host.Tap(content.Children[95].Object);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void AStripReportsItsPageOnceTheMovementHasEnded()
    {
        var events = new List<string>();
        var frame = Box("Strip", screen, 0, 0, 1080, 1000);
        var content = UiRect.New("Content", frame).Fill();
        var strip = frame.Object.Add(new PageStrip { Content = content });
        for (var i = 0; i < 3; i++)
            strip.Pages.Add(Box($"Page {i}", content, 0, 0, 10, 10).Object);
        strip.ChangeStarted.Add(() => events.Add("start"));
        strip.PageChanged.Add(page => events.Add($"page {page}"));
        strip.ChangeEnded.Add(page => events.Add($"end {page}"));

        // A change asked for before the first frame is reported with neither start nor end.
        strip.GoTo(1);
        Frames(1);
        Assert.Equal(["page 1"], events);
        // This one slides: after two frames the old page is still current, and the new one is told
        // just ahead of the end.
        strip.GoTo(2);
        Frames(2);
        Assert.Equal(1, strip.CurrentPage);
        Frames(30);
        Assert.Equal(["page 1", "start", "page 2", "end 2"], events);

        events.Clear();
        Host.Drag(new(200, 700), new(400, 700));
        Frames(30);
        Assert.Equal(["start", "page 1", "end 1"], events);
        // The strip covers the upper 500 pixels, so its middle is at 960 - 250 = 710. The page
        // sits there although it was made 10 by 10 in a corner.
        Assert.Equal(new Vector2(270, 710), Platform.Host.MiddleOf(strip.Pages[1]));
    }

    [Fact]
    public void ADragGoesToTheInnermostThatMovesItsWay()
    {
        var frame = Box("Strip", screen, 0, 0, 1080, 1000);
        var strip = frame.Object.Add(new PageStrip { Content = UiRect.New("Content", frame).Fill() });
        var list = strip.Content.AddList();
        strip.Pages.AddRange([list.Object, Box("Other", strip.Content, 0, 0, 10, 10).Object]);
        for (var i = 0; i < 30; i++)
            list.Content.AddButton("blue", $"Row {i}").Wants(height: 100);
        Frames(2);

        // 20 pixels sideways against 150 up: the list, being the inner one, takes it.
        Host.Drag(new(270, 600), new(250, 750));
        Frames(30);
        Assert.True(list.Content.Anchored.Y > 100);
        Assert.Equal(0, strip.CurrentPage);
        // 200 pixels sideways against 50 up: the list cannot move that way, so the strip takes it.
        Host.Drag(new(400, 600), new(200, 650));
        Frames(30);
        Assert.Equal(1, strip.CurrentPage);
    }

    [Fact]
    public void AGroupHasOneToggleOnAndOnlyTapsAreTaps()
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
        // The quiet switch silences the whole exchange: no event tells that toggle 0 went off.
        toggles[1].SetQuietly(true);
        Host.Tap(toggles[2]);
        // A second tap is reported as a tap but changes nothing, since the group keeps its toggle
        // on.
        Host.Tap(toggles[2]);
        Assert.Equal(toggles[2], group.Active);
        Assert.Equal(["0 True", "1 False", "2 True", "tap 2", "tap 2"], events);
    }

    [Fact]
    public void SlidersClampAndReportOnlyChanges()
    {
        var values = new List<float>();
        var slider = Box("Slider", screen, 0, 0, 400, 40).Object.Add(new Slider { Maximum = 10, WholeNumbers = true });
        slider.Changed.Add(values.Add);
        // 20 is cut to the maximum and reported as 10, so setting 10 afterwards is no change.
        slider.Value = 20;
        slider.Value = 10;
        slider.SetQuietly(3);
        Host.Tap(slider);
        // The slider is 200 pixels wide, so pixel 100 means 5 and pixel 20 means 1, with each
        // whole step between them reported once.
        Host.Drag(new(100, 950), new(20, 950));
        Host.Drag(new(20, 950), new(300, 950));
        Assert.Equal([10, 5, 4, 3, 2, 1], values.Take(6));
        Assert.Equal(10, values[^1]);
    }

    [Fact]
    public void AFieldTakesWhatIsTypedAtItsCaret()
    {
        var ended = new List<string>();
        var frame = Box("Field", screen, 0, 0, 400, 60);
        var label = UiRect.New("Text", frame).Fill().Object.Add(new Label { Alignment = Alignment.Left, TakesHits = false });
        var field = frame.Object.Add(new TextField { Label = label, Limit = 12 });
        field.Ended.Add(ended.Add);
        // No field has the focus yet, so these letters are lost.
        Host.Type("lost");
        Host.Tap(field);
        Host.Type("<b>hi 👍🏽");
        // Left steps over the thumb and its skin tone as one character, so Backspace removes the
        // space before them.
        Host.Press(Key.Left);
        Host.Press(Key.Backspace);
        // The line break is dropped. The limit counts UTF-16 units: eight signs and four units of
        // the emoji make 12, so nothing after the "a" fits.
        Host.Type("!\n?and more");
        Host.Press(Key.Escape);
        Assert.Equal(("<b>hi!?a👍🏽", false), (field.Text, field.Focused));
        Assert.Equal([field.Text], ended);
    }
}
