/*
 * Builds the two bars that frame the lobby. ResourceBar.Add lays out the top bar and returns a
 * record of the labels, the ring and the buy buttons, which the caller fills in. Dock.Add builds
 * one toggle for each page in a shared group, and every toggle carries a callback that restyles
 * its own page when the choice changes. Both bars are anchored to the screen's edges and stretch
 * with its width.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>The bar at the top of the lobby: account level, gold, crystals and energy.</summary>
sealed record ResourceBar(UiRect Root, Image Experience, Label Level, Label Gold, Label Crystals, Label Energy, Label NextEnergy, Button[] Buy)
{
    public static ResourceBar Add(UiRect screen)
    {
        // The anchors set next hold the bar to the top edge over the full width. The lower offset
        // of -136 is its height.
        var bar = screen.AddPanel("bar/top").Rect;
        (bar.AnchorMin, bar.AnchorMax, bar.Lower, bar.Upper) = (new(0, 1), new(1, 1), new(0, -136), new(0, 0));
        bar.AddIcon("ring/track", 84, 84, 132);
        var experience = bar.AddIcon("ring/progress", 84, 84, 122);
        // The clock fill draws the ring only as far round as Fill says, from 0 to 1. The face is
        // added afterwards and covers the middle.
        experience.FillKind = FillKind.Clock;
        bar.AddIcon("ring/face", 84, 84, 122);
        var level = bar.AddText("1", Theme.Heading).Place(24, 54, 120, 60);
        // ToArray is needed: Select is lazy and the result is read four times below, so without it
        // AddAmount would run again and add more pills. The order gold, crystal, energy must match
        // the arguments of the record. The pills start at 196, 498 and 800.
        var amounts = new[] { "gold", "crystal", "energy" }.Select((currency, i) => AddAmount(bar, $"currency/{currency}", 196 + i * 302)).ToArray();
        var next = bar.AddPicture("bar/pill").Place(846, 104, 168, 44).Rect.AddText("", Theme.Small).Fill();
        return new ResourceBar(
            bar, experience, level, amounts[0].Amount, amounts[1].Amount, amounts[2].Amount, next, [.. amounts.Select(amount => amount.Buy)]);
    }

    static (Label Amount, Button Buy) AddAmount(UiRect bar, string icon, float x)
    {
        var pill = bar.AddPicture("bar/pill").Place(x, 32, 256, 64).Rect;
        pill.AddIcon(icon, 8, 32, 82);
        // The button part is 84 square, larger than its icon of 60 and taller than the pill of 64,
        // so it reaches out over the pill's edges.
        var plus = pill.AddPart("Buy").Place(188, -11, 84, 84);
        plus.Object.Add<Blank>();
        plus.AddIcon("round/green", 42, 42, 60);
        plus.AddIcon("glyph/plus", 42, 40, 36);
        return (pill.AddText("0", Theme.Number).Place(50, 0, 152, 64), plus.Object.Add<Button>());
    }
}

/// <summary>The bar at the bottom of the lobby with its five pages. The chosen page's button stands out.</summary>
sealed class Dock : Component
{
    /// <summary>
    /// Height of the dock, from which the inset of the page labels is also worked out.
    /// </summary>
    const float Height = 208;

    /// <summary>
    /// The position here is the page number used for Buttons and Labels: 2 is Play. The widths
    /// follow from the count, so a sixth page would narrow the others.
    /// </summary>
    static readonly (string Icon, string Label)[] pages =
        [("menu/bank", "Bank"), ("menu/hero", "Hero"), ("menu/play", "Play"), ("menu/talents", "Talents"), ("menu/clan", "Clan")];

    /// <summary>
    /// Buttons and Labels run in step, with one entry for each page.
    /// </summary>
    public Toggle[] Buttons { get; private init; } = [];
    public Label[] Labels { get; private init; } = [];

    public static Dock Add(UiRect screen)
    {
        var root = screen.AddPart("Dock");
        (root.AnchorMin, root.AnchorMax, root.Lower, root.Upper) = (new(0, 0), new(1, 0), new(0, 0), new(0, Height));
        root.AddPanel("dock/back").Fill(top: 28, bottom: -28);
        var group = root.Object.Add<ToggleGroup>();
        var (buttons, labels) = (new Toggle[pages.Length], new Label[pages.Length]);
        for (var i = 0; i < pages.Length; i++)
            (buttons[i], labels[i]) = AddPage(root, group, i);
        return root.Object.Add(new Dock { Buttons = buttons, Labels = labels });
    }

    static (Toggle, Label) AddPage(UiRect root, ToggleGroup group, int page)
    {
        // A page spans its fraction of the dock: page 2 of 5 goes from 0.4 to 0.6. The cast and
        // the 1f keep the division from being a whole-number one, which would give 0 for the left
        // edge of all pages.
        var part = root.AddPart(pages[page].Label);
        (part.AnchorMin, part.AnchorMax) = (new(page / (float)pages.Length, 0), new((page + 1f) / pages.Length, 1));
        (part.Lower, part.Upper) = (default, default);
        part.Object.Add<Blank>();
        var ground = part.AddPicture("dock/page").Fill(-12, -6, -12, -28);
        var icon = part.AddPicture(pages[page].Icon);
        icon.KeepsAspect = true;
        var label = part.AddText(pages[page].Label, Theme.Label).Fill(top: Height - 62, bottom: 12);
        var toggle = part.Object.Add(new Toggle { Group = group });
        // Sets everything that differs in both directions, so the same callback also takes the
        // look back when another page is chosen.
        toggle.ShowBy(isChosen =>
        {
            ground.Object.Active = isChosen;
            var size = isChosen ? 150 : 108;
            // Turns the wanted centre into a top edge by taking off half the size: 68 - 75 = -7
            // when chosen, so the icon rises above the dock's edge, and 96 - 54 = 42 otherwise.
            icon.Anchor(Alignment.Top, 0, (isChosen ? 68 : 96) - size / 2f, size, size);
            label.Style = isChosen ? Theme.Heading : Theme.Label;
        });
        return (toggle, label);
    }
}
