using System.Numerics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI;

/// <summary>What lies over a battle or the map: rows and columns at the edges, which take no touches themselves.</summary>
public sealed record DisplayFrame(UiRect Top, UiRect Left, UiRect Right, UiRect Bottom);

public static class PageFrames
{
    /// <summary>The heights that the menu's bars cover of a page.</summary>
    public const float TopBarHeight = 150, DockHeight = 190;

    const float Margin = 36, EdgeSize = 140;

    /// <summary>A page of the menu under a sky of its colour; returns the room between the top bar and the dock.</summary>
    public static UiRect AddPage(this UiRect root, EButtonColor accent) => root.AddPage((sky, size) => sky.FillAccent(accent, size.X / 2, 520));

    /// <summary>A page of the menu with a backdrop of its own, which is painted for the page's size.</summary>
    public static UiRect AddPage(this UiRect root, Action<Backdrop, Vector2> paint)
    {
        root.AddSky(paint).Object.Add<BackgroundShiftScaler>();
        return root.AddPart("Page").Fill(top: TopBarHeight, bottom: DockHeight);
    }

    public static DisplayFrame AddDisplay(this UiRect root)
    {
        root.Object.Get<UIView>()?.WindowType = WindowType.Overlay;
        root.AddPicture("bar/shade").AlongTop(0, 250);
        var edges = root.AddPart("Edges").Fill(Margin, Margin, Margin, Margin);
        var frame = new DisplayFrame(
            edges.AddRow(24, Alignment.Centre).AlongTop(0, EdgeSize),
            edges.AddColumn(24, Alignment.TopLeft).Fill(top: EdgeSize + Margin, bottom: EdgeSize),
            edges.AddColumn(24, Alignment.TopRight).Fill(top: EdgeSize + Margin, bottom: EdgeSize),
            edges.AddRow(24, Alignment.Bottom).AlongBottom(0, EdgeSize));
        foreach (var edge in edges.Children)
            edge.Object.Get<LineGroup>()!.Stretches = false;
        return frame;
    }
}
