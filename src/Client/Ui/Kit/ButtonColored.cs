using Platform;

namespace Game.UI;

/// <summary>Gold leads, green agrees or pays, red cancels, violet is special, gray has no weight, blue goes somewhere.</summary>
public enum EButtonColor { Gold = 0, Green = 1, Red = 2, Violet = 3, Gray = 4, Blue = 5 }

/// <summary>What a button of one colour looks like.</summary>
public sealed record ButtonStateSettings(EButtonColor ButtonColor)
{
    public string Material => ButtonColor.ToString().ToLowerInvariant();
    public Sprite Normal => Sprite.Of($"button/{Material}");
    public Sprite Pressed => Sprite.Of($"button/{Material}/down");
}

/// <summary>A button whose colour can change.</summary>
public sealed class ButtonColored : Button
{
    public ButtonStateSettings? CurrentSettings { get; private set; }

    public static ButtonColored Add(UiRect parent, EButtonColor color, string label = "")
    {
        var settings = new ButtonStateSettings(color);
        return parent.AddButton(new ButtonColored { CurrentSettings = settings }, settings.Material, label);
    }

    public void SetButtonColor(EButtonColor color)
    {
        CurrentSettings = new(color);
        var look = Object.Get<StateLook>()!;
        (look.Body!.Sprite, look.PressedSprite) = (CurrentSettings.Normal, CurrentSettings.Pressed);
    }
}
