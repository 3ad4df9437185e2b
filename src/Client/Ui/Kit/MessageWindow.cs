using Platform;

namespace Game.UI;

/// <summary>The look of a message: a title, a text on paper and a row of buttons, all read from a view. It is as high as its text needs.</summary>
public sealed class MessageWindow
{
    const float Width = 912, ButtonHeight = 124, EmblemSize = 200;

    readonly Component view;
    readonly UiRect buttons;

    /// <param name="title">The name of the view's member that gives the title; <paramref name="text"/> likewise.</param>
    /// <param name="emblem">A sprite that sits on the upper edge.</param>
    public MessageWindow(UiRect screen, Component view, string title, string text, string? emblem = null)
    {
        this.view = view;
        Rect = screen.AddWindow("").Anchor(Alignment.Centre, 0, 0, Width, 0).Rect;
        Rect.Object.Add(new VerticalGroup { Padding = new Margins(44, emblem == null ? 30 : EmblemSize / 2, 44, 48), Spacing = 26 });
        Rect.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        if (emblem != null) Loose(Rect.AddPicture(emblem).Anchor(Alignment.Top, 0, -EmblemSize * 0.55f, EmblemSize, EmblemSize));

        Bind(Rect.AddText("", Theme.Title).PreferredSize(height: 80), title);
        var paper = Rect.AddPicture("panel/paper").Rect;
        paper.Object.Add(new VerticalGroup { Padding = new Margins(56, 52, 56, 52), Alignment = Alignment.Centre });
        Bind(paper.AddText("", Theme.Paper with { Size = 40 }, wraps: true), text);
        buttons = Rect.AddRow(28, Alignment.Centre).PreferredSize(height: ButtonHeight);
    }

    public UiRect Rect { get; }

    /// <param name="label">The name of the view's member that gives the button's text.</param>
    /// <param name="isThere">That of the one that says whether the button is offered; without it, it always is.</param>
    public ButtonColored AddButton(EButtonColor color, string label, string? isThere = null)
    {
        var button = ButtonColored.Add(buttons, color).PreferredSize(398, ButtonHeight);
        Bind(button.Caption(), label);
        if (isThere != null) Offer(button, isThere);
        return button;
    }

    /// <summary>The red cross at the corner.</summary>
    public Button AddCloseButton(string isThere)
    {
        var cross = Loose(Rect.AddCloseButton());
        Offer(cross, isThere);
        return cross;
    }

    static T Loose<T>(T part) where T : Component
    {
        part.Object.Add(new LayoutElement { Ignored = true });
        return part;
    }

    void Bind(Label label, string member) => label.Object.Add(new TextBinder { Target = view, MemberName = member });

    void Offer(Button button, string member) =>
        Rect.Object.Add(new SceneObjectEnableBinder { Target = view, MemberName = member, SceneObject = button.Object });
}
