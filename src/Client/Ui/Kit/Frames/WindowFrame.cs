using System.Runtime.CompilerServices;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI;

/// <summary>For lists and long work: a header with a picture and the title, tabs, one body, and the way back at the lower left.</summary>
/// <param name="Header">Below the title: a row for a timer or a short note.</param>
/// <param name="Body">The well; a list fills it.</param>
/// <param name="Footer">A row in the middle of the lower bar, for the main button.</param>
/// <param name="Back">It closes the view, by the back signal of its <see cref="UICloseSignalsComponent"/>.</param>
public sealed record WindowFrame(UiRect Header, UiRect Body, UiRect Footer, Label Title, Button Back)
{
    internal const float PanelTop = 400, TabsHeight = 96;

    /// <summary>Makes room for tabs above the body.</summary>
    public SmartToggleGroup AddTabs()
    {
        var panel = (UiRect)Body.Parent!.Parent!;
        panel.Upper = panel.Upper with { Y = -PanelTop - TabsHeight + 16 };
        return panel.AddTabs().AlongTop(14 - TabsHeight, TabsHeight, margin: 44);
    }
}

/// <param name="Top">All the room above the body.</param>
public sealed record BareWindowFrame(UiRect Top, UiRect Body, UiRect Footer, Button Back)
{
    /// <summary>What lies round the body; tabs stand on its upper edge.</summary>
    public UiRect Panel => (UiRect)Body.Parent!.Parent!;
}

public static class WindowFrames
{
    const float SkyOverlap = 200, PictureSize = 230, PictureMiddle = 270, FooterHeight = 176;

    /// <param name="accent">The feature's own colour.</param>
    /// <param name="picture">The feature's own sprite.</param>
    public static WindowFrame AddWindowFrame(
        this UiRect root, Func<string?> title, EButtonColor accent, string picture, [CallerArgumentExpression(nameof(title))] string code = "")
    {
        var frame = root.AddBareWindowFrame(accent, WindowFrame.PanelTop, 60 + PictureSize / 2, PictureMiddle);

        // The header's upper part stays free for the top bar, which lies over most windows.
        var content = frame.Top;
        content.AddIcon(picture, 60 + PictureSize / 2, PictureMiddle, PictureSize).Rect.Floats(0, 5, 4);
        var heading = content.AddColumn(6, Alignment.Left).AlongTop(PictureMiddle - 95, 190);
        heading.Lower = heading.Lower with { X = PictureSize + 96 };
        heading.Upper = heading.Upper with { X = -40 };
        var caption = heading.AddText(title, Theme.Title with { Size = 76, Outline = 7 }, Alignment.Left, code: code).PreferredSize(height: 100);
        var header = heading.AddRow(16);
        return new WindowFrame(header, frame.Body, frame.Footer, caption, frame.Back);
    }

    /// <summary>A window without picture and title, which fills the room above its body itself.</summary>
    /// <param name="lightX">Where the sky's rays begin, from the left; in the middle unless it is given.</param>
    public static BareWindowFrame AddBareWindowFrame(this UiRect root, EButtonColor accent, float panelTop, float? lightX, float lightY)
    {
        root.AddPart("Ground").Fill().Object.Add(new Image { Colour = Colour.Parse(Accents.Night) });
        var sky = root.AddPart("Sky").AlongTop(0, panelTop + SkyOverlap);
        sky.Object.Add(new PaintedImage { Paint = backdrop => backdrop.FillAccent(accent, lightX ?? sky.Size.X / 2, lightY) });

        var top = root.AddPart("Top").AlongTop(0, panelTop);
        var panel = root.AddPanel("panel/window").Fill(12, panelTop, 12, FooterHeight - 70).Rect;
        var body = panel.AddPanel("panel/well").Fill(24, 24, 24, 60).Rect.AddPart("Body").Fill(16, 2, 16, 12);

        var bar = root.AddPanel("dock/back").AlongBottom(0, FooterHeight).Rect;
        var footer = bar.AddRow(24, Alignment.Centre).Fill(210, 28, 210, 24);
        var back = bar.AddIconButton(EButtonColor.Blue, "glyph/back", root.AddCloseSignals(WindowType.FullScreen).OnBackClick, AudioId.Close);
        back.Named("Back").Anchor(Alignment.Left, 36, 2, 150, Buttons.Height);
        WindowMotion.Add(root.Object, null);
        return new BareWindowFrame(top, body, footer, back);
    }
}
