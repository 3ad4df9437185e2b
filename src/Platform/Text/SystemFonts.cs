using System.Buffers.Binary;
using SkiaSharp;

namespace Platform;

/// <summary>Finds the system's font for a letter that the interface's own lacks: players give themselves names in all scripts.</summary>
static class SystemFonts
{
    /// <summary>Tables that only fonts with coloured letters have.</summary>
    static readonly uint[] colourTables =
        [BinaryPrimitives.ReadUInt32BigEndian("CBDT"u8), BinaryPrimitives.ReadUInt32BigEndian("COLR"u8), BinaryPrimitives.ReadUInt32BigEndian("sbix"u8)];

    /// <summary>Plain fonts first, and among them those made for many scripts: the special ones have the longer names.</summary>
    static readonly Lazy<string[]> families = new(() =>
        [.. SKFontManager.Default.GetFontFamilies().OrderByDescending(name => name.Contains("Sans")).ThenBy(name => name.Length)]);

    public static SKTypeface? Find(int letter, bool isBold)
    {
        var style = isBold ? SKFontStyle.Bold : SKFontStyle.Normal;
        // Some fonts for text have emoji too, in thin lines.
        var isEmoji = letter is >= 0x1F300 and < 0x1FB00;
        if (!OperatingSystem.IsLinux())
            return SKFontManager.Default.MatchCharacter(null, style, isEmoji ? ["und-Zsye"] : null, letter);

        // On Linux the drawing library lists the fonts, but can't tell which of them has a letter.
        var having = families.Value.Select(family => SKFontManager.Default.MatchFamily(family, style)).Where(face => Has(face, letter));
        return isEmoji ? having.MaxBy(HasColours) : having.FirstOrDefault();
    }

    static bool Has(SKTypeface face, int letter)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(letter);
    }

    static bool HasColours(SKTypeface face) => colourTables.Any(table => face.GetTableSize(table) > 0);
}
