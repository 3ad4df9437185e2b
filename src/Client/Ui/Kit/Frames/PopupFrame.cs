using System.Runtime.CompilerServices;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI;

/// <summary>One question or one thing: a shade, and a window that is as high as its content.</summary>
/// <param name="Body">A column, into which the content goes.</param>
/// <param name="Cross">It closes the view, by the back signal of its <see cref="UICloseSignalsComponent"/>.</param>
public sealed record PopupFrame(UiRect Body, Label Title, Button Cross, Image Shade)
{
    public const float Width = 960, Padding = 44;

    public const float BodyWidth = Width - 2 * Padding;
}

public static class PopupFrames
{
    const float EmblemSize = 220, BannerHeight = 124;

    /// <param name="emblem">A sprite that sits on the upper edge.</param>
    /// <param name="banner">Puts the title on a ribbon of this colour, for what is festive.</param>
    public static PopupFrame AddPopup(
        this UiRect root, Func<string?> title, string? emblem = null, EButtonColor? banner = null, [CallerArgumentExpression(nameof(title))] string code = "")
    {
        var shade = root.AddShade();
        var body = root.AddWindow("").Anchor(Alignment.Centre, 0, 0, PopupFrame.Width, 0).Rect;
        var top = banner != null ? BannerHeight - 24 : emblem != null ? EmblemSize * 0.42f : 30;
        body.Object.Add(new VerticalGroup { Padding = new Margins(PopupFrame.Padding, top, PopupFrame.Padding, 48), Spacing = 26 });
        body.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        if (emblem != null)
            body.AddPicture(emblem).Anchor(Alignment.Top, 0, -EmblemSize * (banner == null ? 0.6f : 1.06f), EmblemSize, EmblemSize)
                .IgnoreLayout().KeepsAspect = true;

        var caption = banner is { } color ? AddRibbon(body, color) : body.AddPart("Title").PreferredSize(height: 80).AddText("", Theme.Title).Fill(36, 0, 36);
        var cross = body.AddCross(root.AddCloseSignals(WindowType.Popup).OnBackClick);
        WindowMotion.Add(root.Object, body);
        return new PopupFrame(body, caption.Bind(title, code), cross, shade);
    }

    /// <summary>A longer text on paper, as high as it needs in a column.</summary>
    public static Label AddPaper(this UiRect column, Func<string?> text, [CallerArgumentExpression(nameof(text))] string code = "")
    {
        var paper = column.AddPicture("panel/paper").Rect;
        paper.Object.Add(new VerticalGroup { Padding = new Margins(52, 48, 52, 48), Alignment = Alignment.Centre });
        return paper.AddText(text, Theme.Paper with { Size = 40 }, wraps: true, code: code);
    }

    /// <summary>For the buttons at the end of a popup: cancel first, then agree. Enter presses the gold or green one.</summary>
    public static UiRect AddButtonRow(this UiRect column, float height = Buttons.Height)
    {
        var row = column.AddRow(28, Alignment.Centre).PreferredSize(height: height);
        row.Object.Add<EnterAnswer>();
        return row;
    }

    /// <summary>Sets the window type of the view on this root, and adds the signals by which its frame closes it.</summary>
    internal static UICloseSignalsComponent AddCloseSignals(this UiRect root, WindowType type)
    {
        root.Object.Get<UIView>()?.WindowType = type;
        return root.Object.Get<UICloseSignalsComponent>() ?? root.Object.Add<UICloseSignalsComponent>();
    }

    static Label AddRibbon(UiRect window, EButtonColor color)
    {
        var caption = window.AddBanner(color.Material(), "");
        caption.Rect.Parent!.Anchor(Alignment.Top, 0, -44, 760, BannerHeight).IgnoreLayout();
        return caption;
    }
}
