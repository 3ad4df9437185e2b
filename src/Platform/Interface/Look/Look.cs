namespace Platform;

/// <summary>
/// The ready pieces of which windows are built. Each is added to a rectangle and returned to be placed, for example
/// <c>window.AddButton("green", "Buy").Place(40, 300, 440, 116)</c>. What can be tapped is at least 84 wide and high.
/// </summary>
public static class Look
{
    const float ButtonLip = 13;
    const float BarRim = 5;

    /// <summary>What the outlines of rows need beside them.</summary>
    const float OutlineRoom = 8;

    /// <summary>An object to put others into.</summary>
    public static UiRect AddPart(this UiRect parent, string name = "Part") => UiRect.New(name, parent);

    /// <summary>Places what is added to it side by side.</summary>
    public static UiRect AddRow(this UiRect parent, float spacing, Alignment alignment = Alignment.Left) =>
        parent.AddGroup("Row", new HorizontalGroup { Spacing = spacing, Alignment = alignment });

    /// <summary>Places what is added to it below each other.</summary>
    public static UiRect AddColumn(this UiRect parent, float spacing, Alignment alignment = Alignment.Top) =>
        parent.AddGroup("Column", new VerticalGroup { Spacing = spacing, Alignment = alignment });

    /// <summary>The label of a button, a tab or another piece that has one.</summary>
    public static Label Caption(this Component piece) =>
        piece.Object.Get<Label>(Find.Children | Find.Inactive) ?? throw new ArgumentException($"{piece} has no label.");

    /// <summary>A sprite that the pointer ignores.</summary>
    public static Image AddPicture(this UiRect parent, string sprite) =>
        parent.AddPart(NameOf(sprite)).Object.Add(new Image { Sprite = Sprite.Of(sprite), IsHitTarget = false });

    /// <summary>A sprite that stops the pointer: the ground of a window or card.</summary>
    public static Image AddPanel(this UiRect parent, string sprite) =>
        parent.AddPart(NameOf(sprite)).Object.Add(new Image { Sprite = Sprite.Of(sprite) });

    /// <summary>A sprite centred at a point, from the upper left corner of the parent, down.</summary>
    public static Image AddIcon(this UiRect parent, string sprite, float x, float y, float size)
    {
        var icon = parent.AddPicture(sprite).CentreAt(x, y, size);
        icon.KeepsAspect = true;
        return icon;
    }

    /// <summary>A text that becomes smaller when it doesn't fit its place.</summary>
    public static Label AddText(this UiRect parent, string text, TextStyle style, Alignment alignment = Alignment.Centre, bool wraps = false) =>
        parent.AddPart("Text").Object.Add(new Label
        {
            Text = text, Style = style, Alignment = alignment, IsHitTarget = false,
            Options = wraps ? TextOptions.Wraps | TextOptions.Balances | TextOptions.Shrinks : TextOptions.Shrinks,
        });

    /// <param name="colour">gold leads, green agrees or pays, blue goes somewhere, violet is special, red cancels, gray has no weight.</param>
    public static Button AddButton(this UiRect parent, string colour, string label, TextStyle? style = null, string? icon = null) =>
        parent.AddButton(new Button(), colour, label, style, icon);

    /// <summary>Adds a button of a special kind.</summary>
    public static T AddButton<T>(this UiRect parent, T button, string colour, string label, TextStyle? style = null, string? icon = null) where T : Button
    {
        style ??= Theme.Heading;
        var body = parent.AddPanel($"button/{colour}");
        var face = body.Rect.AddPart("Face").Fill(bottom: ButtonLip);
        if (label != "" || icon == null)
        {
            var row = face.AddRow(style.Size * 0.2f, Alignment.Centre).Fill(22, 0, 22);
            if (icon != null)
                row.AddPicture(icon).PreferredSize(style.Size * 1.5f).KeepsAspect = true;
            row.AddText(label, style);
        }
        else
        {
            var picture = face.AddPicture(icon).Fill();
            picture.KeepsAspect = true;
            (picture.Rect.AnchorMin, picture.Rect.AnchorMax) = (new(0.1f, 0.15f), new(0.9f, 0.85f));
        }
        return body.Object.AddLook(button, new StateLook { Body = body, PressedSprite = Sprite.Of($"button/{colour}/down"), Face = face });
    }

    /// <summary>The red cross at the upper right corner of a window.</summary>
    public static Button AddCloseButton(this UiRect window)
    {
        var body = window.AddPart("Close").Anchor(Alignment.TopRight, 16, -16, 84, 84);
        body.Object.Add<Blank>();
        var face = body.AddPart("Face").Fill();
        face.AddPicture("round/red").Fill();
        face.AddIcon("glyph/close", 42, 38, 52);
        return body.Object.AddLook(new Button(), new StateLook { Face = face });
    }

    /// <summary>A count or a short mark that grows with its text, centred at a point from the upper left corner of the parent, down.</summary>
    public static Label AddBadge(this UiRect parent, string colour, string text, float x, float y)
    {
        var body = parent.AddPicture($"badge/{colour}").Place(x - 26, y - 26, 52, 52);
        body.Object.Add(new HorizontalGroup { Padding = new Margins(16, 0, 16, 0), Alignment = Alignment.Centre });
        body.Object.Add(new SizeFitter { Width = SizeFit.Preferred });
        return body.Rect.AddText(text, Theme.Mark);
    }

    /// <summary>A picture with a value in a dark capsule, 64 high.</summary>
    public static Label AddNumberPill(this UiRect parent, string icon, string value, float x, float y, float width)
    {
        var body = parent.AddPicture("bar/pill").Place(x, y, width, 64);
        body.Rect.AddIcon(icon, 14, 32, 80);
        return body.Rect.AddText(value, Theme.Number).Fill(54, 0, 16);
    }

    /// <summary>A window with its title; what belongs into it is added to the panel.</summary>
    public static Image AddWindow(this UiRect parent, string title)
    {
        var window = parent.AddPanel("panel/window");
        if (title != "")
        {
            var text = window.Rect.AddText(title, Theme.Title);
            (text.Rect.AnchorMin, text.Rect.AnchorMax) = (new(0, 1), new(1, 1));
            (text.Rect.Lower, text.Rect.Upper) = (new(100, -100), new(-100, -16));
        }
        return window;
    }

    /// <summary>A ribbon with a text: gold or violet.</summary>
    public static Label AddBanner(this UiRect parent, string colour, string text) =>
        parent.AddPicture($"panel/banner-{colour}").Rect.AddText(text, Theme.Title).Fill(80, 0, 80, 16);

    public static Toggle AddSwitch(this UiRect parent)
    {
        var image = parent.AddPanel("toggle/off");
        var toggle = image.Object.AddLook(new Toggle());
        toggle.ShowBy(on => image.Sprite = Sprite.Of(on ? "toggle/on" : "toggle/off"));
        return toggle;
    }

    /// <summary>One of several tabs; what it shows is added to it. A label takes the whole of it.</summary>
    public static Toggle AddTab(this UiRect parent, ToggleGroup group, string label = "")
    {
        var image = parent.AddPanel("tab/plain");
        if (label != "")
            image.Rect.AddText(label, Theme.Label).Fill(16, 0, 16);
        var toggle = image.Object.AddLook(new Toggle { Group = group });
        toggle.ShowBy(on => image.Sprite = Sprite.Of(on ? "tab/selected" : "tab/plain"));
        return toggle;
    }

    /// <param name="colour">gold, green, red or blue</param>
    public static Bar AddBar(this UiRect parent, string colour)
    {
        var track = parent.AddPicture("bar/track");
        var inside = track.Rect.AddPart("Inside").Fill(BarRim, BarRim, BarRim, BarRim);
        var bar = track.Object.Add(
            new Bar { Lost = inside.AddPicture("bar/fill-white").Fill().Rect, Filled = inside.AddPicture($"bar/fill-{colour}").Fill().Rect });
        bar.Value = 0;
        return bar;
    }

    public static Slider AddSlider(this UiRect parent)
    {
        var (track, fill) = parent.AddTrack();
        return track.Object.AddLook(new Slider { Fill = fill, Knob = track.AddKnob() });
    }

    public static RangeSlider AddRangeSlider(this UiRect parent)
    {
        var (track, fill) = parent.AddTrack();
        return track.Object.AddLook(new RangeSlider { Fill = fill, LowKnob = track.AddKnob(), HighKnob = track.AddKnob() });
    }

    /// <summary>A field on paper. The hint shows while it is empty.</summary>
    public static TextField AddField(this UiRect parent, string hint, bool manyLines = false)
    {
        var style = Theme.Paper with { Size = 30 };
        var body = parent.AddPanel("input");
        var inside = body.Rect.AddPart("Inside").Fill(28, 8, 28, 8);
        inside.Object.Add<Mask>();
        var alignment = manyLines ? Alignment.TopLeft : Alignment.Left;
        var placeholder = inside.AddText(hint, Theme.PaperSmall with { Size = 30 }, alignment).Fill();
        var text = inside.AddText("", style, alignment).Fill();
        return body.Object.AddLook(new TextField { Label = text, Placeholder = placeholder, ManyLines = manyLines });
    }

    /// <summary>Rows below each other that can be scrolled; they are added to the view's content.</summary>
    public static ScrollView AddList(this UiRect parent, float spacing = 12, Margins padding = default)
    {
        var view = parent.AddPart("List");
        view.Object.Add<Blank>();
        view.Object.Add(new Mask { Padding = new Margins(-OutlineRoom, 0, -OutlineRoom, 0) });
        var content = view.AddPart("Content");
        content.AnchorMin = new(0, 1);
        content.AnchorMax = new(1, 1);
        content.Pivot = new(0.5f, 1);
        content.SizeDelta = default;
        content.Object.Add(new VerticalGroup { Spacing = spacing, Padding = padding });
        content.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        return view.Object.Add(new ScrollView { Content = content });
    }

    static UiRect AddGroup(this UiRect parent, string name, LayoutGroup group)
    {
        var part = parent.AddPart(name);
        part.Object.Add(group);
        return part;
    }

    static (UiRect Track, UiRect Fill) AddTrack(this UiRect parent)
    {
        var track = parent.AddPicture("bar/track").Rect;
        track.AddPart("Reach").Fill(-20, -20, -20, -20).Object.Add<Blank>();
        return (track, track.AddPart("Inside").Fill(BarRim, BarRim, BarRim, BarRim).AddPicture("bar/fill-gold").Fill().Rect);
    }

    static UiRect AddKnob(this UiRect track)
    {
        var knob = track.AddPicture("slider/knob").Anchor(Alignment.Left, 0, 2, 78, 78).Rect;
        knob.Pivot = new(0.5f);
        return knob;
    }

    /// <summary>Adds a usable component with what shows its states; without a face it only turns grey when it can't be used.</summary>
    static T AddLook<T>(this SceneObject thing, T selectable, StateLook? look = null) where T : Selectable
    {
        thing.Add(selectable);
        thing.Add(look ?? new StateLook());
        return selectable;
    }

    static string NameOf(string sprite) => sprite[(sprite.LastIndexOf('/') + 1)..];
}
