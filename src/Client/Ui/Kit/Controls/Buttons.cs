using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

/// <summary>All buttons of the game are made here, so that each sinks or shrinks under the pointer and clicks.</summary>
public static class Buttons
{
    public const float Width = 420, Height = 124;

    /// <summary>The longest time between the two clicks of a double click.</summary>
    public const float DoubleClickSeconds = Interface.DoubleClickSeconds;

    /// <summary>A button with a text, and perhaps an icon before it. In a row or a column it has the usual size until it is given another.</summary>
    public static ButtonColored AddButton(
        this UiRect parent, EButtonColor color, Func<string?> text, Action onClick, string? icon = null, TextStyle? style = null,
        AudioId sound = AudioId.Click, [CallerArgumentExpression(nameof(text))] string code = "")
    {
        // The placeholder makes room for a label beside the icon.
        var button = parent.AddColored(new ButtonColored(), color, " ", style, icon, Width).OnClick(onClick, sound);
        button.ButtonText = button.Caption().Bind(text, code);
        return button;
    }

    /// <summary>A square button with a picture alone, named after it.</summary>
    public static ButtonColored AddIconButton(this UiRect parent, EButtonColor color, string icon, Action onClick, AudioId sound = AudioId.Click)
    {
        var button = parent.AddColored(new ButtonColored(), color, "", null, icon, Height).OnClick(onClick, sound);
        button.Object.Name = icon;
        return button;
    }

    /// <summary>Makes a card, a row or a picture a button. It shrinks while it is pressed and is muted while it can't be used.</summary>
    public static Button OnTap(this Component part, Action onClick, AudioId sound = AudioId.Click)
    {
        var rect = (UiRect)part.Transform;
        if (rect.Object.Get<Graphic>() is { } ground)
            ground.IsHitTarget = true;
        else
            rect.Object.Add<Blank>();

        var button = rect.Object.Add(new Button()).OnClick(onClick, sound);
        rect.Object.Add(new StateLook { Face = rect });
        return button;
    }

    /// <summary>For a button whose next click takes back what this one does: a double click does it once.</summary>
    public static T IgnoreDoubleClicks<T>(this T button) where T : Button
    {
        button.IgnoresDoubleClicks = true;
        return button;
    }

    /// <summary>For a button that starts, ends or costs something: quick clicks that began on something else do not press it.</summary>
    public static T IgnoreHurry<T>(this T button) where T : Button
    {
        button.IgnoresHurry = true;
        return button;
    }

    /// <summary>The red cross on the upper right corner.</summary>
    public static Button AddCross(this UiRect window, Action onClick) => window.AddCloseButton().IgnoreLayout().OnClick(onClick, AudioId.Close);

    internal static string Material(this EButtonColor color) => color.ToString().ToLowerInvariant();

    internal static T AddColored<T>(this UiRect parent, T button, EButtonColor color, string label, TextStyle? style, string? icon, float width)
        where T : ButtonColored
    {
        parent.AddButton(button, color.Material(), label, style, icon).DefaultSize(width, Height).SetButtonColor(color);
        return button;
    }

    internal static T OnClick<T>(this T button, Action onClick, AudioId sound) where T : Button
    {
        button.Clicked.Wire(() => UiSound.Play(sound));
        button.Clicked.Wire(onClick);
        return button;
    }
}
