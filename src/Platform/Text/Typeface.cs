using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Platform;

/// <summary>A font file that can be measured and painted.</summary>
public sealed class Typeface
{
    readonly SKFont font;

    internal Typeface(SKTypeface skia) => (Skia, Shaper, font) = (skia, new SKShaper(skia), new SKFont(skia));

    internal SKTypeface Skia { get; }
    internal SKShaper Shaper { get; }

    internal bool Has(int letter) => font.ContainsGlyph(letter);
}
