using Platform;

namespace Game.UI;

/// <summary>Beginnings of templates, and the grounds that many of them have.</summary>
public static class UiTemplate
{
    /// <summary>A screen of its own, above the game's interface.</summary>
    public static UiRect Screen(string name, string layer, int order = 0)
    {
        var screen = UiRect.New(name);
        screen.Object.Add(new Canvas { SortingLayer = layer, Order = order });
        screen.Object.Add<CanvasGroup>();
        return screen;
    }

    /// <summary>A view that fills its layer.</summary>
    public static UiRect View(string name) => UiRect.New(name).Fill();

    /// <summary>A darkened ground that stops touches.</summary>
    public static Image AddShade(this UiRect parent, float opacity = 0.6f) =>
        parent.AddPart("Shade").Fill().Object.Add(new Image { Colour = Theme.Ink with { A = opacity } });

    /// <summary>A spinner on a darkened ground that stops touches.</summary>
    public static UiRect AddWaiting(this UiRect parent)
    {
        var shade = parent.AddShade(0.45f).Rect;
        Spinner.Add(shade, 220);
        return shade;
    }
}
