namespace Platform;

/// <summary>A window above everything that the game shows. It works while the interface is switched off, and outlives a change of the scene.</summary>
static class SystemWindow
{
    const float Width = 860;

    static readonly List<SceneObject> open = [];

    /// <summary>One of these has the player's attention.</summary>
    public static bool IsOpen => open.Exists(static window => window.Live() != null);

    /// <summary>Makes the window and gives the column that its parts are added to.</summary>
    public static UiRect Open(string title)
    {
        var top = UiRect.New(title);
        top.Object.Survive();
        top.Object.Add(new Canvas { SortingLayer = Scene.SortingLayers[^1], Order = int.MaxValue });
        top.AddPart("Shade").Fill().Object.Add(new Image { Colour = Theme.Ink.Fade(0.7f) });
        open.RemoveAll(static window => window.Live() == null);
        open.Add(top.Object);

        var column = top.AddPanel("panel/window").Hang(Alignment.Centre, 0, 0, Width, 400).Rect;
        column.Object.Add(new VerticalGroup { Padding = new Margins(64, 44, 64, 64), Spacing = 28, Alignment = Alignment.Top });
        column.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        column.AddText(title, Theme.Title).Wants(height: 84);
        return column;
    }

    public static void Close(UiRect? column)
    {
        if (column?.Parent is { } top) Scene.Destroy(top.Object);
    }

    public static void Reset() => open.Clear();
}
