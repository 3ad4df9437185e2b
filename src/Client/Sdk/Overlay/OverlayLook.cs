using System.Numerics;
using Game;
using Game.UI;
using Platform;

namespace PellucorSDK;

public enum ButtonWeight { Main, Plain, Quiet }

/// <summary>The pieces of the overlay's windows. It is another product than the game and looks so: light cards, flat shapes, one accent colour.</summary>
static class OverlayLook
{
    public const float ButtonHeight = 108, Gap = 24;
    public const string AccentCode = "#0B8F87";

    const float OpenSeconds = 0.18f, CloseSeconds = 0.1f, Rise = 36;

    public static readonly Colour Ink = Colour.Parse("#1F2D3A"), Muted = Colour.Parse("#66768A"), Line = Colour.Parse("#D5DEE6");
    public static readonly Colour Accent = Colour.Parse(AccentCode), Tint = Colour.Parse("#DDF1EF"), Warning = Colour.Parse("#D2493F");
    public static readonly Colour Ground = Colour.Parse("#F2F5F8");

    public static readonly TextStyle Title = new(FontWeight.Bold, 54, Ink), Strong = new(FontWeight.SemiBold, 38, Ink);
    public static readonly TextStyle Body = new(FontWeight.SemiBold, 33, Muted), Small = new(FontWeight.SemiBold, 27, Muted);

    /// <summary>Lets the window fade in and out, while a part of it rises into its place.</summary>
    public static void Animate(this UiRect root, UiRect? rising = null)
    {
        var group = root.Object.Add(new CanvasGroup { Alpha = 0 });
        void Show(float share, bool takesTaps)
        {
            group.Alpha = share;
            group.BlocksPointer = takesTaps;
            rising?.Anchored = new Vector2(0, (Ease.OutCubic.At(share) - 1) * Rise);
        }

        root.Object.Add(new ClipPlayer
        {
            RealTime = true,
            Clips =
            [
                Clip.Make(WindowAnimatorController.ANIMATION_NAME_OPEN, OpenSeconds, (_, time) => Show(time / OpenSeconds, takesTaps: true)),
                Clip.Make(WindowAnimatorController.ANIMATION_NAME_CLOSE, CloseSeconds, (_, time) => Show(1 - time / CloseSeconds, takesTaps: false)),
            ],
        });
        root.Object.Add<WindowAnimatorController>();
    }

    /// <summary>An animator whose flags say how its part looks; <paramref name="show"/> is asked in every frame.</summary>
    public static Animator AddFlags(this UiRect part, Action<Animator> show)
    {
        var animator = new Animator { RealTime = true };
        animator.Plan = new([new AnimatorState("Flags", new Clip("Flags", 1, (_, _) => show(animator)) { Loops = true })]);
        return part.Object.Add(animator);
    }

    /// <summary>Makes the root a window of the body, and returns the column for its content.</summary>
    public static UiRect AddPage(this UiRect root, string picture, Alignment alignment = Alignment.Centre)
    {
        root.Animate(rising: root);
        var beside = root.AddPicture($"orvell/picture-{picture}").Anchor(Alignment.Left, 70, -20, 560, 560);
        var column = root.AddColumn(Gap, alignment);
        var above = alignment == Alignment.Centre ? column.AddPicture($"orvell/picture-{picture}").PreferredSize(height: 330) : null;
        above?.KeepsAspect = true;
        above?.Object.Get<LayoutElement>()!.Minimum = new Vector2(-1, 120);
        root.Object.Add(new PageLayout { Column = column, PictureBeside = beside.Object, PictureAbove = above?.Object });
        return column;
    }

    /// <summary>Makes the root a card on top of everything that is shown, and returns the column for its content.</summary>
    public static UiRect AddNotice(this UiRect root, string glyph)
    {
        root.AddShape(Ink.Fade(0.45f), "orvell/sheet").Fill().IsHitTarget = true;
        var card = root.AddShape(Colour.White, "orvell/sheet").Anchor(Alignment.Centre, 0, 0, 820, 0).Rect;
        card.Object.Add(new VerticalGroup { Padding = new Margins(56, 56, 56, 56), Spacing = Gap });
        card.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        card.AddPart("Sign").PreferredSize(height: 150).AddSign(glyph).Anchor(Alignment.Centre, 0, 0, 150, 150);
        root.Animate(rising: card);
        return card;
    }

    public static Image AddShape(this UiRect parent, Colour colour, string sprite = "orvell/round") => parent.AddPicture(sprite).Tinted(colour);

    public static Image AddGlyph(this UiRect parent, string glyph, Colour colour) => parent.AddShape(colour, $"orvell/{glyph}");

    public static UiRect AddCard(this UiRect parent) => parent.AddPicture("orvell/card").Rect;

    /// <summary>A symbol on a tinted disc.</summary>
    public static UiRect AddSign(this UiRect parent, string glyph)
    {
        var disc = parent.AddShape(Tint, "orvell/disc").Rect;
        var symbol = disc.AddGlyph(glyph, Accent).Fill().Rect;
        symbol.AnchorMin = new Vector2(0.22f);
        symbol.AnchorMax = new Vector2(0.78f);
        return disc;
    }

    /// <summary>The overlay's text of a key.</summary>
    public static Label AddTerm(this UiRect parent, string key, TextStyle style, Alignment alignment = Alignment.Centre, bool wraps = true) =>
        parent.AddText("", style, alignment, wraps).Localized(key);

    public static T Localized<T>(this T label, string key) where T : Label
    {
        label.Object.Add(new UiTextLocalizer { LocalizationKey = key });
        return label;
    }

    /// <summary>For what a player or a server has written, such as an address.</summary>
    public static TruncatedText AddName(this UiRect parent, TextStyle style, Alignment alignment = Alignment.Left) =>
        parent.AddPart("Name").Object.Add(new TruncatedText { Style = style, Alignment = alignment, Options = TextOptions.Literal, IsHitTarget = false });

    /// <summary>A button with the overlay's text of a key, after which it is named. In a row all get the same width.</summary>
    public static Button AddAction(this UiRect parent, ButtonWeight weight, string key, string? glyph = null)
    {
        var colour = weight switch { ButtonWeight.Main => Colour.White, ButtonWeight.Plain => Ink, _ => Accent };
        var body = (weight == ButtonWeight.Plain ? parent.AddCard() : parent.AddShape(weight == ButtonWeight.Main ? Accent : Tint).Rect).Named(key);
        body.Object.Add(new LayoutElement { Minimum = new(0, ButtonHeight), Preferred = new(0, ButtonHeight), Flexible = new(1, -1) });
        if (glyph != null)
            body.AddGlyph(glyph, weight == ButtonWeight.Main ? colour : Accent).Anchor(Alignment.Left, 34, 0, 52, 52);

        var margin = glyph == null ? 20 : 96;
        body.AddTerm(key, new TextStyle(FontWeight.SemiBold, 35, colour), wraps: false).Fill(margin, 0, margin);
        if (weight == ButtonWeight.Main)
            body.Object.Add(new EnterAnswer { IsHighlighted = _ => true });
        return body.AsButton();
    }

    /// <summary>A symbol alone, after which it is named.</summary>
    public static Button AddGlyphButton(this UiRect parent, string glyph, float restingAlpha = 0.45f)
    {
        var body = parent.AddPart(glyph);
        body.AddGlyph(glyph, Muted).Anchor(Alignment.Centre, 0, 0, 56, 56);
        return body.AsButton(restingAlpha);
    }

    /// <param name="restingAlpha">How much of it shows while it can't be used.</param>
    public static Button AsButton(this UiRect body, float restingAlpha = 0.45f)
    {
        (body.Object.Get<Graphic>() ?? body.Object.Add<Blank>()).IsHitTarget = true;
        var (button, group) = (body.Object.Add<Button>(), body.Object.Add<CanvasGroup>());
        button.Clicked.Wire(() => UiSound.Play(AudioId.Click));
        button.Shown.Wire(state => group.Alpha = state switch { SelectState.Disabled => restingAlpha, SelectState.Pressed => 0.7f, _ => 1 });
        return button;
    }

    public static UiRect AddActionRow(this UiRect column) => column.AddRow(Gap).PreferredSize(height: ButtonHeight);

    /// <summary>A turning ring at the right end of a button or a row, while that waits.</summary>
    public static LoaderView AddLoader(this Component host, Colour colour, float fromRight = 24)
    {
        var holder = ((UiRect)host.Transform).AddPart("Loader").Anchor(Alignment.Right, -fromRight, 0, 52, 52);
        var ring = holder.AddSpinner(colour).Fill();
        return holder.Object.Add(
            new LoaderView { Animator = holder.AddFlags(flags => ring.Object.Active = flags.GetBool(LoaderView.ANIMATOR_PARAMETER_NAME_LOADING)) });
    }

    /// <summary>The ring turns inside the part that is returned, so about its middle wherever that is anchored.</summary>
    public static UiRect AddSpinner(this UiRect parent, Colour colour)
    {
        var place = parent.AddPart("Spinner");
        place.AddGlyph("spinner", colour).Fill().Object.Add(new Spinner { RotationSpeed = 360 });
        return place;
    }

    /// <summary>A part that fades in and out when it is told to.</summary>
    public static AnimatedElement AsAnimatedElement(this UiRect part)
    {
        const float fadeSeconds = 0.15f;
        var group = part.Object.Add(new CanvasGroup { Alpha = 0 });
        var animator = part.AddFlags(flags =>
            group.Alpha = Math.Clamp(
                group.Alpha + (flags.GetBool(AnimatedElement.ANIMATION_PARAMETER_NAME_VISIBLE) ? 1 : -1) * Clock.RealFrameTime / fadeSeconds, 0, 1));
        return part.Object.Add(new AnimatedElement { Animator = animator });
    }

    /// <summary>The cells of a list, each of which is connected to its window when it is made.</summary>
    public static ObjectPool<T> Pool<T>(Action<T, UiRect> build, Action<T> connect) where T : Component, new()
    {
        var template = new System.Lazy<T>(() => Templates.Local(typeof(T).Name, () =>
        {
            var root = UiRect.New(typeof(T).Name);
            build(root.Object.Add<T>(), root);
            return root.Object;
        }).Get<T>()!);
        return new(parent =>
        {
            var cell = Scene.Create(template.Value, parent);
            cell.Object.Name = template.Value.Object.Name;
            connect(cell);
            return cell;
        });
    }

    /// <summary>Cells below each other that take the rest of a page's height, and scroll when they need more.</summary>
    public static UiRect AddCells(this UiRect column)
    {
        var list = column.AddList(Gap, new Margins(0, 4, 0, 8));
        list.Object.Add(new LayoutElement { Flexible = Vector2.One });
        return list.Content;
    }
}
