using System.Globalization;
using System.Numerics;
using Game.Presets;
using Platform;

namespace Game.Worlds.Components;

/// <summary>A whole number in the scene, centred, with a sprite for each sign. Signs without a renderer are not drawn.</summary>
public sealed class DigitTextComponent : Component
{
    /// <summary>A sign and the ten digits of the largest value.</summary>
    const int LongestText = 11;

    int value;
    bool showPlus, showMinus = true, showZero;
    float letterSpacing;
    Colour color = Colour.White;

    public SpriteRenderer[] SpriteRenderers { get; init; } = [];
    public DigitSpritesPreset DigitsPreset { get; init; } = null!;

    /// <summary>Of all its signs, before it is scaled.</summary>
    public float Width { get; private set; }

    public int Value { get => value; set => Change(ref this.value, value); }
    public bool ShowPlus { get => showPlus; set => Change(ref showPlus, value); }
    public bool ShowMinus { get => showMinus; set => Change(ref showMinus, value); }
    public bool ShowZero { get => showZero; set => Change(ref showZero, value); }
    public float LetterSpacing { get => letterSpacing; set => Change(ref letterSpacing, value); }

    public Colour Color
    {
        get => color;
        set
        {
            color = value;
            foreach (var renderer in SpriteRenderers)
                renderer.Colour = value;
        }
    }

    public void Set(int value, Colour colour) => Set(value, colour, showMinus, showPlus, showZero);

    public void Set(int value, Colour colour, bool showMinus, bool showPlus, bool showZero)
    {
        this.value = value;
        this.showMinus = showMinus;
        this.showPlus = showPlus;
        this.showZero = showZero;
        Color = colour;
        Draw();
    }

    void Change<T>(ref T stored, T changed) where T : IEquatable<T>
    {
        if (stored.Equals(changed))
            return;

        stored = changed;
        Draw();
    }

    void Draw()
    {
        Span<char> buffer = stackalloc char[LongestText];
        var text = buffer[..Write(buffer)];
        var width = -letterSpacing;
        foreach (var sign in text)
            width += SpriteOf(sign).WorldSize.X + letterSpacing;

        Width = width;
        var left = -width / 2;
        for (var i = 0; i < SpriteRenderers.Length; i++)
        {
            var renderer = SpriteRenderers[i];
            renderer.Enabled = i < text.Length;
            if (!renderer.Enabled)
                continue;

            renderer.Sprite = SpriteOf(text[i]);
            renderer.Size = renderer.Sprite.WorldSize;
            renderer.Transform.LocalPosition = new Vector3(left + renderer.Size.X * renderer.Sprite.Pivot.X, 0, 0);
            left += renderer.Size.X + letterSpacing;
        }
    }

    int Write(Span<char> text)
    {
        if (value == 0 && !showZero)
            return 0;

        var signs = value < 0 && showMinus || value > 0 && showPlus ? 1 : 0;
        text[0] = value < 0 ? '-' : '+';
        Math.Abs((long)value).TryFormat(text[signs..], out var digits, provider: CultureInfo.InvariantCulture);
        return signs + digits;
    }

    Sprite SpriteOf(char sign) => sign switch
    {
        '-' => DigitsPreset.Minus,
        '+' => DigitsPreset.Plus,
        _ => DigitsPreset.Numbers[sign - '0'],
    };
}
