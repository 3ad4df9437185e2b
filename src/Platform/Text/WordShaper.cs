using System.Text;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;
using Category = System.Globalization.UnicodeCategory;

namespace Platform;

/// <summary>Shapes one word. It may need several typefaces: each stretch of letters that one of them has is shaped by itself.</summary>
sealed class WordShaper(string word, FontWeight weight)
{
    const float Size = 1000;

    /// <summary>Stands for a letter that no font has.</summary>
    const int Mark = '•';

    readonly List<ShapedGlyph> glyphs = [];
    float width;
    bool isRightToLeft;

    public ShapedWord Shape()
    {
        Typeface? current = null;
        var start = 0;
        var at = 0;
        foreach (var rune in word.EnumerateRunes())
        {
            var joins = current != null && at > start && ContinuesLetter(rune);
            var typeface = joins ? current : FontBook.Find(rune, weight);
            if (typeface != current)
            {
                AddStretch(current, start, at);
                current = typeface;
                start = at;
            }
            if (typeface == null)
                AddMark(rune, at);
            at += rune.Utf16SequenceLength;
        }
        AddStretch(current, start, word.Length);
        return new ShapedWord([.. glyphs], width, isRightToLeft);
    }

    /// <summary>Joiners, variation selectors, skin tones and accents belong to the letter before them.</summary>
    static bool ContinuesLetter(Rune rune) =>
        rune.Value is 0x200D or (>= 0xFE00 and <= 0xFE0F) or (>= 0x1F3FB and <= 0x1F3FF) || Rune.GetUnicodeCategory(rune) == Category.NonSpacingMark;

    void AddStretch(Typeface? typeface, int start, int end)
    {
        if (typeface == null || end <= start)
            return;

        using var buffer = new Buffer();
        buffer.AddUtf16(word.AsSpan(start, end - start));
        buffer.GuessSegmentProperties();
        isRightToLeft |= buffer.Direction == HarfBuzzSharp.Direction.RightToLeft;
        using var font = new SKFont(typeface.Skia, Size);
        var shape = typeface.Shaper.Shape(buffer, font);
        for (var i = 0; i < shape.Codepoints.Length; i++)
        {
            var place = shape.Points[i];
            glyphs.Add(new ShapedGlyph(typeface, (ushort)shape.Codepoints[i], width + place.X / Size, place.Y / Size, start + (int)shape.Clusters[i]));
        }
        width += shape.Width / Size;
    }

    void AddMark(Rune rune, int at)
    {
        if (Rune.GetUnicodeCategory(rune) is Category.Format or Category.Control or Category.NonSpacingMark)
            return;

        var typeface = FontBook.Inter(weight);
        using var font = new SKFont(typeface.Skia, Size);
        var id = font.GetGlyph(Mark);
        glyphs.Add(new ShapedGlyph(typeface, id, width, 0, at));
        width += font.GetGlyphWidths([id])[0] / Size;
    }
}
