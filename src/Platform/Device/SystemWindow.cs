namespace Platform;

/// <summary>A window above everything that the game shows. It works while the interface is switched off, and outlives a change of the scene.</summary>
sealed class SystemWindow
{
    const float Width = 860, ButtonHeight = 104;

    /// <summary>A window may come by itself, and an Enter that follows at once was meant for something else.</summary>
    const float NoticeSeconds = 0.5f;

    /// <summary>The topmost is the last.</summary>
    static readonly List<SystemWindow> open = [];

    readonly SceneObject root;
    readonly Action back;
    readonly Dictionary<string, Button> buttons = [];
    readonly float openedAt = Clock.RealNow;
    Action? highlighted;

    /// <param name="back">What the back key does.</param>
    public SystemWindow(string title, Action back)
    {
        var top = UiRect.New(title);
        root = top.Object;
        this.back = back;
        root.Survive();
        root.Add(new Canvas { SortingLayer = Scene.SortingLayers[^1], Order = int.MaxValue });
        top.AddPart("Shade").Fill().Object.Add(new Image { Colour = Theme.Ink.Fade(0.7f) });

        Column = top.AddPanel("panel/window").Anchor(Alignment.Centre, 0, 0, Width, 400).Rect;
        Column.Object.Add(new VerticalGroup { Padding = new Margins(64, title == "" ? 64 : 44, 64, 64), Spacing = 28, Alignment = Alignment.Top });
        Column.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        if (title != "")
            Column.AddText(title, Theme.Title).PreferredSize(height: 84);

        // What is typed from now on is not meant for a field behind it.
        TextField.Current?.Focused = false;
        open.Add(this);
    }

    /// <summary>The topmost open window, if any.</summary>
    public static SystemWindow? Top => open.Count > 0 ? open[^1] : null;

    /// <summary>The column in which the window's parts stand.</summary>
    public UiRect Column { get; }

    /// <summary>The buttons by what they say in English.</summary>
    public IReadOnlyDictionary<string, Button> Buttons => buttons;

    /// <summary>A text of the system's own in the game's language; any other stays as it is.</summary>
    public static string Translate(string english) => Terms.IsKey($"System/{english}") ? Terms.Get($"System/{english}") : english;

    public void AddButton(string colour, string text, Action chosen)
    {
        buttons[text] = Column.AddButton(colour, Translate(text)).PreferredSize(height: ButtonHeight);
        buttons[text].IgnoresHurry = true;
        buttons[text].Clicked.Wire(chosen);
    }

    /// <summary>The answer that Enter gives.</summary>
    public void AddHighlightedButton(string text, Action chosen)
    {
        AddButton("green", text, chosen);
        highlighted = chosen;
    }

    /// <summary>Closes the window; false when it was closed before.</summary>
    public bool Close()
    {
        Scene.Destroy(root);
        return open.Remove(this);
    }

    public static void RunFrame()
    {
        if (Top is not { } window)
            return;

        if (Keys.Take(Key.Escape))
            Guard.Run(window.back);
        else if (Keys.Take(Key.Enter) && window.highlighted != null && Clock.RealNow - window.openedAt >= NoticeSeconds
            && Keys.PressesOf(Key.Enter).First >= window.openedAt)
            Guard.Run(window.highlighted);
    }

    public static void Reset() => open.Clear();
}
