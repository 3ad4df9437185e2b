/*
 * Shows how the layout components share out room, with a caption over each case. A vertical group
 * stacks the rows; AddRow makes a caption and a horizontal group, and AddBox fills it with cards
 * that want the width of their text. Later cases change one thing at a time: alignment, minimum
 * sizes, inactive or ignored members, a panel that grows with its text, and kept proportions.
 * Positions inside a group come from the group, so sizes are given as wishes through PreferredSize
 * or LayoutElement.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>Groups, elements and fitters.</summary>
sealed class Layouts : InterfaceScene
{
    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Layout");
        var rows = screen.AddPart("Rows").Place(40, 130, 1000, 1740);
        rows.Object.Add(new VerticalGroup { Spacing = 24 });

        var shares = AddRow(rows, "One share, two shares, and what it needs", 90);
        // The box without a share takes the width of its text first; what remains is split one to
        // two between the others.
        AddBox(shares, "1").PreferredSize(share: 1);
        AddBox(shares, "2").PreferredSize(share: 2);
        AddBox(shares, "as wide as its text");

        foreach (var alignment in (Alignment[])[Alignment.Left, Alignment.Centre, Alignment.Right])
        {
            var row = AddRow(rows, $"{alignment}, as large as they prefer", 100);
            var group = row.Object.Get<HorizontalGroup>()!;
            group.Alignment = alignment;
            // Without this the group would stretch the boxes, and their different heights would
            // not show. They grow from 60 by 40 to 150 by 100, and the tallest just fills the
            // row's inner height of 100.
            group.Stretches = false;
            for (var i = 0; i < 4; i++)
                AddBox(row, $"{i + 1}").PreferredSize(60 + i * 30, 40 + i * 20);
        }

        var tight = AddRow(rows, "Too little room: between minimum and preferred", 90);
        // The wishes of 300, 400, 500 and 600 add up to 1800, far more than a row 1000 wide can
        // give, while the minimums need only 400. The widths must therefore end up between the
        // two.
        for (var i = 0; i < 4; i++)
            AddBox(tight, $"{300 + i * 100}").Object.Add(new LayoutElement { Minimum = new(100, -1), Preferred = new(300 + i * 100, -1) });

        var mixed = AddRow(rows, "One is inactive, one stands outside the layout", 90);
        // The second box is switched off, and the remaining four divide the row among themselves.
        for (var i = 0; i < 5; i++)
            AddBox(mixed, $"{i + 1}").PreferredSize(share: 1).Object.Active = i != 1;
        var outside = AddBox(mixed, "outside");
        // Ignored takes the box out of the group's reckoning. Otherwise the group would place it
        // and the anchor set next would not hold.
        outside.Object.Add(new LayoutElement { Ignored = true });
        outside.Anchor(Alignment.TopRight, 10, -20, 170, 50);

        rows.AddText("A panel as high as its text", Theme.Note, Alignment.Left);
        var paper = rows.AddPanel("panel/paper");
        // No height is set on the panel: the group adds up its texts, the spacing and the padding,
        // and the outer group gives it that much.
        paper.Object.Add(new VerticalGroup { Padding = new Margins(40), Spacing = 20 });
        paper.Rect.AddText("Arrows slow enemies for <color=#C2571A>2 seconds</color>. What was slowed once is slowed again only when it has come back to "
            + "its full speed, and kings are never slowed.", Theme.Paper, Alignment.Left, wraps: true);
        paper.Rect.AddText("A second text in the same panel, which moves down when the first one grows.", Theme.PaperSmall, Alignment.Left, wraps: true);

        rows.AddText("Proportions kept: by width, by height, inside, all over", Theme.Note, Alignment.Left);
        var fits = rows.AddPart("Fits").PreferredSize(height: 240);
        // Skip(1) leaves out the lowest value of the enum, and the index is counted after that, so
        // the first frame still starts at 0.
        foreach (var (mode, i) in Enum.GetValues<AspectFit>().Skip(1).Select((mode, i) => (mode, i)))
        {
            var frame = fits.AddPicture("panel/well").Place(i * 250, 0, 230, 230).Rect;
            frame.Object.Add<Mask>();
            var inside = AddBox(frame, $"{mode}").Place(60, 60, 110, 110);
            // The box starts square, so a ratio of 1.6 forces a change: kept by width it becomes
            // 110 by 68.75, kept by height 176 by 110. The mask on the frame cuts what grows
            // beyond it.
            inside.Object.Add(new AspectFitter { Ratio = 1.6f, Mode = mode });
        }
    }

    static UiRect AddRow(UiRect rows, string title, float height)
    {
        rows.AddText(title, Theme.Note, Alignment.Left);
        // The added 32 is the padding of 16 above and below, so the height passed in is what the
        // boxes get.
        var row = rows.AddPicture("panel/well").PreferredSize(height: height + 32).Rect;
        row.Object.Add(new HorizontalGroup { Padding = new Margins(16), Spacing = 16 });
        return row;
    }

    /// <summary>A card that wants the width of its text.</summary>
    static UiRect AddBox(UiRect parent, string text)
    {
        var box = parent.AddPicture("panel/card").Rect;
        // The group gives the box a preferred width: that of its text plus 32 for the padding.
        box.Object.Add(new HorizontalGroup { Padding = new Margins(16, 4, 16, 4), Alignment = Alignment.Centre });
        box.AddText(text, Theme.Mark);
        return box;
    }
}
