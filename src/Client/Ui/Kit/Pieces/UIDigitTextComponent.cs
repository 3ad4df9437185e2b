using System.Globalization;
using Platform;

namespace Game.UI;

/// <summary>Shows a whole number.</summary>
public sealed class UIDigitTextComponent : Component
{
    public Label Digits { get; init; } = null!;

    /// <summary>Otherwise 0 shows nothing.</summary>
    public bool ShowZero { get; init; }

    public int Value
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    protected override void OnWake() => Show();

    void Show() => Digits.Text = Value != 0 || ShowZero ? Value.ToString(CultureInfo.InvariantCulture) : "";
}
