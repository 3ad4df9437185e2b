using System.Runtime.CompilerServices;
using Game.Utils.ExtensionMethods;
using Game.Utils.Extensions;
using Platform;
using Shared.Types.Enums;

namespace Game.UI;

/// <summary>What something costs, as a button shows it.</summary>
/// <param name="Icon">The name of a sprite.</param>
public readonly record struct Price(string? Icon, string Text, bool CanPay = true, EButtonColor Color = EButtonColor.Green)
{
    static readonly Colour tooDear = Colour.Parse("#FF6B66");

    public Colour TextColour => CanPay ? Colour.White : tooDear;

    public static Price Free => new(null, ScriptLocalization.Button_Free);
    public static Price Advert => new("currency/advert", ScriptLocalization.Button_Free, Color: EButtonColor.Violet);

    /// <param name="owned">What the player has; with less than the amount it shows red.</param>
    public static Price Gold(long amount, long owned = long.MaxValue) => Of("currency/gold", amount, owned);

    /// <inheritdoc cref="Gold"/>
    public static Price Crystals(long amount, long owned = long.MaxValue) => Of("currency/crystal", amount, owned);

    /// <inheritdoc cref="Gold"/>
    public static Price Energy(long amount, long owned = long.MaxValue) => Of("currency/energy", amount, owned);

    /// <summary>The keys that the player has, and the one that the chest takes. Their number alone would pass for the price.</summary>
    public static Price Key(ChestType chest, int owned) => new($"key/{chest.Material()}", $"{owned}/1", owned > 0);

    /// <param name="text">As the store writes it.</param>
    public static Price Money(string text) => new(null, text);

    static Price Of(string icon, long amount, long owned) => new(icon, amount < 100_000 ? amount.ToCommaString() : amount.ToResourceString(), owned >= amount);
}

/// <summary>A button that pays. It can be tapped also when the price can't be paid: its owner then tells where to get more.</summary>
public sealed class PriceButton : ButtonColored, IValueView<Price>
{
    internal Image Icon = null!;
    internal Label Amount = null!;
    internal EButtonColor? FixedColor;

    /// <summary>Quick clicks that began on something else don't press it: nobody pays by accident.</summary>
    public PriceButton() => IgnoresHurry = true;

    /// <summary>The second click of a double click pays nothing more. A player who clicks again after that wants to pay.</summary>
    public override void OnClicked(PointerInfo pointer)
    {
        if (pointer is not { Clicks: 2, Presses: 2 })
            base.OnClicked(pointer);
    }

    public void Show(Price value)
    {
        Icon.Object.Active = value.Icon != null;
        if (value.Icon != null)
            Icon.Sprite = Sprite.Of(value.Icon);
        Amount.Text = value.Text;
        Amount.Colour = value.TextColour;
        SetButtonColor(FixedColor ?? value.Color);
    }
}

public static class PriceButtons
{
    /// <summary>With a verb over the price.</summary>
    public const float TallHeight = 156;

    /// <param name="verb">Stands above the price; the button is then 156 high.</param>
    /// <param name="color">In place of the price's own.</param>
    public static PriceButton AddPriceButton(
        this UiRect parent, Func<Price> price, Action onClick, Func<string?>? verb = null, EButtonColor? color = null, AudioId sound = AudioId.Click,
        [CallerArgumentExpression(nameof(price))] string code = "", [CallerArgumentExpression(nameof(verb))] string verbCode = "")
    {
        var button = parent.AddColored(
            new PriceButton { FixedColor = color }, color ?? EButtonColor.Green, " ", null, "currency/gold", verb == null ? 300 : Buttons.Width);
        button.Amount = button.Caption();
        var row = (UiRect)button.Amount.Transform.Parent!;
        button.Icon = row.Object.Get<Image>(Find.Children | Find.Inactive)!;
        if (verb != null)
        {
            ((UiRect)row.Parent!).AddText(verb, Theme.Number, code: verbCode).AlongTop(14, 50, margin: 22);
            row.Fill(22, 62, 22, 8);
            button.DefaultSize(Buttons.Width, TallHeight);
        }

        return button.Named("Price").OnClick(onClick, sound).Bind(price, code);
    }
}
