using SkiaSharp;

namespace Platform;

/// <summary>
/// A glyph as it is painted at a size, all in pixels: a face, and behind it an outline with a lip below. Both are white, so
/// that colours can be applied later; only glyphs that bring their own colours (emoji) keep them.
/// </summary>
public readonly record struct GlyphInk(Typeface Typeface, ushort Glyph, float Size, float Outline, float Fatness)
{
    const float Lip = 0.8f;

    /// <summary>The pixels that the glyph covers, seen from its origin, with room for a shift by less than one pixel. Empty for a space.</summary>
    public SKRectI Area()
    {
        using var font = new SKFont(Typeface.Skia, Size);
        font.GetGlyphWidths([Glyph], out var bounds);
        if (bounds[0].IsEmpty)
            return default;

        var room = Outline + Fatness * Size + 1;
        bounds[0].Inflate(room, room);
        return new SKRectI(
            (int)MathF.Floor(bounds[0].Left), (int)MathF.Floor(bounds[0].Top),
            (int)MathF.Ceiling(bounds[0].Right + 1), (int)MathF.Ceiling(bounds[0].Bottom + Outline * Lip));
    }

    /// <summary>Whether the face has colours of its own and must not be tinted.</summary>
    public bool HasColours()
    {
        using var font = new SKFont(Typeface.Skia, Size);
        using var path = font.GetGlyphPath(Glyph);
        return path == null || path.IsEmpty;
    }

    /// <summary>Paints the face with the glyph's origin at the canvas's own.</summary>
    public void PaintFace(SKCanvas canvas) => Paint(canvas, Fatness * Size, 0);

    /// <summary>Paints the outline with its lip. Without an outline there is nothing to paint.</summary>
    public void PaintBack(SKCanvas canvas)
    {
        if (Outline > 0)
            Paint(canvas, Fatness * Size + Outline * 2, Outline * Lip);
    }

    void Paint(SKCanvas canvas, float stroke, float sink)
    {
        using var font = new SKFont(Typeface.Skia, Size) { Subpixel = true };
        using var path = font.GetGlyphPath(Glyph);
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = SKColors.White, Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            StrokeWidth = stroke, StrokeJoin = SKStrokeJoin.Round,
        };
        if (path == null || path.IsEmpty)
        {
            if (sink > 0)
                return;

            using var builder = new SKTextBlobBuilder();
            builder.AddRun([Glyph], font);
            using var blob = builder.Build();
            paint.Style = SKPaintStyle.Fill;
            canvas.DrawText(blob, 0, 0, paint);
            return;
        }

        canvas.DrawPath(path, paint);
        if (sink == 0)
            return;

        canvas.Save();
        canvas.Translate(0, sink);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }
}
