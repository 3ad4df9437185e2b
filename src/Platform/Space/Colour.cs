using System.Globalization;
using SkiaSharp;

namespace Platform;

/// <summary>A colour whose parts run from 0 to 1; values above 1 are allowed for light.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(1, 1, 1, 0);

    public static Colour FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Reads "#RGB", "#RRGGBB", both with alpha at their end, and the colour names of HTML.</summary>
    public static bool TryParse(string? text, out Colour colour)
    {
        colour = default;
        if (string.IsNullOrEmpty(text))
            return false;
        if (text[0] != '#')
        {
            var named = System.Drawing.Color.FromName(text);
            if (!named.IsKnownColor || named.IsSystemColor)
                return false;

            colour = FromBytes(named.R, named.G, named.B, named.A);
            return true;
        }

        if (!uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;

        switch (text.Length)
        {
            case 4: colour = Short(value << 4 | 0xF); return true;
            case 5: colour = Short(value); return true;
            case 7: colour = Long(value << 8 | 0xFF); return true;
            case 9: colour = Long(value); return true;
            default: return false;
        }

        static Colour Short(uint v) => new((v >> 12 & 15) / 15f, (v >> 8 & 15) / 15f, (v >> 4 & 15) / 15f, (v & 15) / 15f);
        static Colour Long(uint v) => FromBytes((byte)(v >> 24), (byte)(v >> 16), (byte)(v >> 8), (byte)v);
    }

    public static Colour Parse(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"'{text}' is no colour");

    public static Colour Lerp(Colour from, Colour to, float part) => new(
        from.R + (to.R - from.R) * part, from.G + (to.G - from.G) * part, from.B + (to.B - from.B) * part, from.A + (to.A - from.A) * part);

    /// <summary>The colour at a share of the way, from 0 to 1, that passes evenly through some.</summary>
    public static Colour Along(ReadOnlySpan<Colour> colours, float share)
    {
        var at = share * (colours.Length - 1);
        return Lerp(colours[(int)at], colours[Math.Min((int)at + 1, colours.Length - 1)], at % 1);
    }

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Colour Fade(float factor) => this with { A = A * factor };

    /// <summary>The form "#RRGGBB", with alpha only where it is not full.</summary>
    public string ToHex() => A >= 1 ? $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}" : $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    internal SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    static byte Byte(float part) => (byte)Math.Clamp(part * 255 + 0.5f, 0, 255);
}
