using Platform;

namespace Game.UI;

/// <summary>Gold leads, green agrees or pays, red cancels, violet is special, gray has no weight, blue goes somewhere.</summary>
public enum EButtonColor { Gold = 0, Green = 1, Red = 2, Violet = 3, Gray = 4, Blue = 5 }

public sealed record ButtonState(Sprite Background, Colour TextColor);

/// <summary>What a button of one colour looks like.</summary>
public sealed record ButtonStateSettings(EButtonColor ButtonColor, ButtonState NormalState, ButtonState DisabledState, Sprite Pressed);

/// <summary>The looks of buttons by their colour.</summary>
public sealed class ButtonColoredStates(params ButtonStateSettings[] settings)
{
    /// <summary>A disabled button keeps its sprite here, since every control that can't be used is drawn muted.</summary>
    public static ButtonColoredStates Standard { get; } = new([.. Enum.GetValues<EButtonColor>().Select(color =>
    {
        var name = $"button/{color.Material()}";
        return new ButtonStateSettings(color, new(Sprite.Of(name), Theme.White), new(Sprite.Of(name), Theme.Mist), Sprite.Of($"{name}/down"));
    })]);

    public ButtonStateSettings? GetSettings(EButtonColor color) => Array.Find(settings, entry => entry.ButtonColor == color);
}

/// <summary>The game's button. Its look follows its colour and whether it can be used.</summary>
public class ButtonColored : ButtonHoldable
{
    public ButtonColoredStates ButtonStates { get; init; } = ButtonColoredStates.Standard;

    /// <summary>Gets the text colour of the look.</summary>
    public Label? ButtonText { get; set; }

    /// <summary>The look of the present colour. Setting none changes nothing.</summary>
    public ButtonStateSettings? CurrentSettings
    {
        get;
        set
        {
            field = value;
            ApplyLook();
        }
    }

    public void SetButtonColor(EButtonColor color) => CurrentSettings = ButtonStates.GetSettings(color);

    public override void StateChanged(SelectState state) => ApplyLook();

    void ApplyLook()
    {
        if (CurrentSettings is not { } settings || Object?.Get<StateLook>() is not { } look)
            return;

        var state = Interactable ? settings.NormalState : settings.DisabledState;
        look.Body?.Sprite = state.Background;
        look.PressedSprite = settings.Pressed;
        ButtonText?.Colour = state.TextColor;
    }
}
