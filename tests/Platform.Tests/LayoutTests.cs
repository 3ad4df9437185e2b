/*
 * Checks what sizes layout groups and fitters arrive at, in which order images are drawn and what
 * a saved picture holds. The tests build small trees below the base class's screen, with Box or
 * with chained calls such as AddPart and Place, then let Frames or Layout.Rebuild lay them out and
 * compare the outcome. Items of a group take on changed sizes and active states in the next such
 * pass. BrokenGroup fails on purpose, to show that one bad group leaves the others their layout.
 */
using System.Numerics;

namespace Platform.Tests;

public sealed class LayoutTests : ScreenTrial
{
    [Fact]
    public void Rectangles_follow_anchors_and_can_be_read_back_at_once()
    {
        var rect = UiRect.New("Child", screen);
        Assert.Equal(new Vector2(1080, 1920), screen.Size);

        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0.25f, 0.5f), new(0.75f, 0.5f), new(0, 1));
        (rect.Lower, rect.Upper) = (new(10, -200), new(-30, -100));
        // No frame has run since the offsets were set, so reading must work the rectangle out
        // itself: from 270 + 10 to 810 - 30 is 500 wide.
        Assert.Equal(new Rect(0, -100, 500, 100), rect.Local);
        Assert.Equal((new Vector2(10, -100), new Vector2(-40, 100)), (rect.Anchored, rect.SizeDelta));
        Assert.Equal(new Vector3(-260, -100, 0), rect.LocalPosition);

        rect.LocalPosition = Vector3.Zero;
        // Setting the position rewrites the offset from the anchor: the middle at 540 less the
        // anchor at 270.
        Assert.Equal(new Vector2(270, 0), rect.Anchored);
        Assert.Equal(new Vector2(270, 480), Vector2.Transform(Vector2.Zero, rect.ToScreen));

        // A wider window gets more room at the sides; the scale stays that of the height.
        Host.Resize(960, 960);
        FrameLoop.Step(1 / 60.0);
        // Height fixes the scale at 0.5, and 960 pixels divided by it are 1920 units.
        Assert.Equal(new Vector2(1920, 1920), screen.Size);
        Assert.Equal(1920 * 0.5f - 40, rect.Size.X);
    }

    [Fact]
    public void Groups_share_their_room()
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
        // 940 units are left for the items. Beyond the preferred 600, the shares 1 and 3 bring 85
        // and 255.
        Assert.Equal([200, 385, 355], items.Select(item => item.Size.X));
        Assert.Equal([10, 230, 635], items.Select(item => item.Lower.X));
        Assert.All(items, item => Assert.Equal(80, item.Size.Y));

        row.SetSize(0, 460);
        items[2].Object.Active = false;
        Frames(1);
        // 420 units lie between the minimum sum of 200 and the preferred sum of 500, so each item
        // gets 220 / 300 of the way from its minimum to its preferred width.
        Assert.Equal(440 - 20, items[0].Size.X + items[1].Size.X, 0.01);
        Assert.Equal(new Vector2(173.33f, 246.67f), new Vector2(items[0].Size.X, items[1].Size.X), (a, b) => Vector2.Distance(a, b) < 0.01f);
    }

    [Fact]
    public void A_text_makes_its_box_higher_when_it_gets_narrower()
    {
        var box = Box("Box", screen, 0, 0, 600, 10);
        box.Object.Add(new VerticalGroup { Padding = new Margins(20) });
        box.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        var label = UiRect.New("Text", box).Object.Add(new Label { Text = "Arrows slow enemies for 2 seconds and sometimes more" });
        Frames(1);
        var wide = box.Size.Y;
        box.SetSize(0, 300);
        Frames(1);
        Assert.Equal(wide - 40, label.Measure(label.Text, new(560, 100)).Lines[0].Height * 2, 1.0);
        // The text goes from two lines to four when its room shrinks from 560 to 260; the last 40
        // is padding.
        Assert.Equal(4 * (wide - 40) / 2 + 40, box.Size.Y, 2.0);
    }

    [Fact]
    public void A_row_that_is_switched_off_leaves_its_room_and_shares_forget_their_old_sizes()
    {
        var row = screen.AddPart().Place(0, 0, 900, 100).AddRow(0).Fill();
        UiRect[] items = [row.AddPart().PreferredSize(share: 1), row.AddPart().PreferredSize(share: 2), row.AddPart().PreferredSize(300)];
        // Lays out this branch at once, without a frame. The fixed 300 leaves 600 of the 900
        // units, shared 1 to 2.
        Layout.Rebuild((UiRect)row.Parent!);
        Assert.Equal([200, 400, 300], items.Select(item => item.Size.X));
        Frames(1);

        items[2].Object.Active = false;
        Frames(1);
        // All 900 units are now shared 1 to 2. Had the old 200 and 400 counted as wanted sizes,
        // the split would be different only by chance equal, so the shares must start from
        // nothing.
        Assert.Equal([300, 600], items[..2].Select(item => item.Size.X));
    }

    /// <summary>
    /// Throws the first time it is asked to place its items and behaves from then on, so the
    /// failure happens once however many passes or axes follow.
    /// </summary>
    sealed class BrokenGroup : LayoutGroup
    {
        int calls;

        protected override void MeasureItems(int axis) { }

        protected override void PlaceItems(int axis)
        {
            if (++calls == 1)
                throw new InvalidOperationException("no place");
        }
    }

    [Fact]
    public void A_group_that_fails_stops_neither_the_frame_nor_other_groups()
    {
        screen.AddPart().Object.Add<BrokenGroup>();
        // Comes after the broken group in the tree, so its item gets the full 500 only if the pass
        // goes on past the exception.
        var item = screen.AddRow(0).Place(0, 0, 500, 100).AddPart().PreferredSize(share: 1);
        Frames(1);
        ExpectError("no place");
        Assert.Equal(500, item.Size.X);
    }

    /// <summary>
    /// The ratio is width to height and the parent is 400 by 600. The leading side keeps the part's
    /// own 100; fitting takes the full width of 400, and covering takes the full height of 600,
    /// which makes the width 1200.
    /// </summary>
    [Theory]
    [InlineData(AspectFit.WidthLeads, 100, 50)]
    [InlineData(AspectFit.HeightLeads, 200, 100)]
    [InlineData(AspectFit.FitInParent, 400, 200)]
    [InlineData(AspectFit.CoverParent, 1200, 600)]
    public void Proportions_are_kept(AspectFit mode, float width, float height)
    {
        var picture = screen.AddPart().Place(0, 0, 400, 600).AddPart();
        picture.Object.Add(new AspectFitter { Mode = mode, Ratio = 2 });
        Frames(1);
        Assert.Equal(new Vector2(width, height), picture.Size);
    }

    [Fact]
    public void Drawing_goes_by_layer_order_and_tree_and_shows_a_canvas_below_another_once()
    {
        Scene.SortingLayers.Add("Popups");
        // Starts as a canvas of its own and is then hung below another. It must be drawn as part
        // of the screen and not a second time as a root.
        var inner = UiRect.New("Inner");
        inner.Object.Add(new Canvas { Order = 5 });
        inner.SetParent(screen, keepWorld: false);
        Box("in order 5", inner, 0, 0, 10, 10);
        Box("on a higher layer", screen, 0, 0, 10, 10).Object.Add(new Canvas { SortingLayer = "Popups", Order = -1 });
        Box("child", Box("parent", screen, 0, 0, 10, 10), 0, 0, 10, 10);
        Frames(1);
        // The layer counts first, so "Popups" comes last despite its order of -1. Then order 5
        // follows the plain boxes, though these were added later, and a parent comes before its
        // child.
        Assert.Equal(["parent", "child", "in order 5", "on a higher layer"], Interface.Drawn.Select(drawn => drawn.Component.Object.Name));
    }

    [Fact]
    public void The_screen_is_saved_without_a_window_and_what_is_painted_follows_its_size()
    {
        var paintings = 0;
        screen.AddPart().Fill().Object.Add(new PaintedImage
        {
            Paint = backdrop =>
            {
                paintings++;
                backdrop.Cover("blue");
            },
        });
        var masked = screen.AddPart().Place(0, 0, 200, 200);
        masked.Object.Add<Mask>();
        Box("Red", masked, 0, 0, 400, 400).Object.Get<Image>()!.Colour = Colour.Parse("red");
        // The mask is 200 units, 100 pixels at half scale. Pixel 50 lies inside it; pixel 150 lies
        // within the red box but outside the mask, so the blue backdrop shows.
        Assert.Equal((540, "FF0000FF", "0000FFFF"), Saved(50, 150));

        Host.Resize(1080, 1920);
        Assert.Equal((1080, "FF0000FF", "0000FFFF"), Saved(150, 250));
        // One painting for each of the two window sizes.
        Assert.Equal(2, paintings);

        (int, string, string) Saved(int inside, int outside)
        {
            Frames(1);
            Screen.Save(Path.Combine(Folder, "screen.png"));
            var picture = Texture.Read(File.ReadAllBytes(Path.Combine(Folder, "screen.png")))!;
            return (picture.Width, At(inside), At(outside));

            // Reads the pixel on the diagonal, so corner is both row and column; each pixel takes
            // four bytes, red, green, blue and alpha.
            string At(int corner) => Convert.ToHexString(picture.Pixels, (corner * picture.Width + corner) * 4, 4);
        }
    }
}
