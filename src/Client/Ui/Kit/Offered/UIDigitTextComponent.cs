using System.Globalization;
using Game.Presets;
using Platform;

namespace Game.UI;

/// <summary>
/// Offered to templates: a whole number with a sprite for each sign. Its rectangle takes the number's size; signs without an image are not drawn.
/// </summary>
public sealed class UIDigitTextComponent : RectTransformBehaviour
{
    public Image[] Images { get; init; } = [];
    public required DigitSpritesPreset DigitsPreset { get; init; }

    public int Value { get; set => Change(ref field, value); }
    public Colour Color { get; set => Change(ref field, value); } = Colour.White;
    public bool ShowPlus { get; set => Change(ref field, value); }
    public bool ShowMinus { get; set => Change(ref field, value); } = true;

    /// <summary>Otherwise 0 shows nothing.</summary>
    public bool ShowZero { get; set => Change(ref field, value); }

    public float LetterSpacing { get; set => Change(ref field, value); }

    /// <param name="slots">The most signs that it can show.</param>
    public static UIDigitTextComponent Add(UiRect parent, int slots)
    {
        var root = parent.AddPart("Digits");
        Image[] images = [.. Enumerable.Range(0, slots).Select(_ => root.AddPart("Sign").Object.Add(new Image { IsHitTarget = false, Enabled = false }))];
        return root.Object.Add(new UIDigitTextComponent { Images = images, DigitsPreset = DigitSpritesPreset.Standard() });
    }

    public void Set(int value, Colour colour)
    {
        Value = value;
        Color = colour;
    }

    public void Set(int value, Colour colour, bool showMinus, bool showPlus, bool showZero)
    {
        ShowMinus = showMinus;
        ShowPlus = showPlus;
        ShowZero = showZero;
        Set(value, colour);
    }

    protected override void OnWake() => LayOut();

    void Change<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;

        stored = value;
        if (Object != null)
            LayOut();
    }

    List<Sprite> Signs()
    {
        if (Value == 0 && !ShowZero)
            return [];

        var signs = Math.Abs((long)Value).ToString(CultureInfo.InvariantCulture).Select(digit => DigitsPreset.Numbers[digit - '0']).ToList();
        if (Value < 0 && ShowMinus)
            signs.Insert(0, DigitsPreset.Minus);
        if (Value > 0 && ShowPlus)
            signs.Insert(0, DigitsPreset.Plus);
        return signs;
    }

    void LayOut()
    {
        var signs = Signs();
        var left = 0f;
        foreach (var (index, image) in Images.Index())
        {
            image.Enabled = index < signs.Count;
            if (!image.Enabled)
                continue;

            image.Sprite = signs[index];
            image.Tinted(Color).Anchor(Alignment.Left, left, 0, signs[index].Size.X, signs[index].Size.Y);
            left += signs[index].Size.X + LetterSpacing;
        }

        rectTransform.SizeDelta = signs is [] ? default : new(signs.Sum(sign => sign.Size.X + LetterSpacing) - LetterSpacing, signs.Max(sign => sign.Size.Y));
    }
}
