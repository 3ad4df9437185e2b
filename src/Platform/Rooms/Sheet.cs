using System.Numerics;
using SkiaSharp;

namespace Platform.Rooms;

/// <summary>A picture of a room and its surroundings from above, on which one paints in cells: x right and y up from the room's corner.</summary>
sealed class Sheet : IDisposable
{
    public static readonly Colour Ink = Colour.Parse("#1C1338");

    readonly SKBitmap bitmap;
    readonly Dictionary<(string Name, int Width), SKImage> stamps = [];

    public Sheet(Room room, int pixelsPerCell)
    {
        PixelsPerCell = pixelsPerCell;
        var size = room.LocalBounds.Size * pixelsPerCell;
        bitmap = new SKBitmap(new SKImageInfo((int)size.X, (int)size.Z, SKColorType.Rgba8888, SKAlphaType.Premul));
        Canvas = new SKCanvas(bitmap);
        Canvas.Clear();
        Canvas.Scale(pixelsPerCell, -pixelsPerCell);
        Canvas.Translate(Room.Aside, -room.Height - Room.Behind);
    }

    public SKCanvas Canvas { get; }
    public int PixelsPerCell { get; }
    public int Width => bitmap.Width;
    public int Height => bitmap.Height;

    /// <summary>A row of pixels with premultiplied colours; row 0 is the farthest.</summary>
    public ReadOnlySpan<byte> Row(int y) => bitmap.GetPixelSpan().Slice(y * bitmap.RowBytes, Width * 4);

    public void Fill(SKPath outline, Colour colour)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = colour.ToSkia() };
        Canvas.DrawPath(outline, paint);
    }

    /// <summary>Draws along an outline; dashes are the lengths of strokes and gaps in turn.</summary>
    public void Stroke(SKPath outline, Colour colour, float width, float[]? dashes = null, float shift = 0, SKStrokeCap ends = SKStrokeCap.Butt)
    {
        using var dashed = dashes == null ? null : SKPathEffect.CreateDash(dashes, shift);
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = colour.ToSkia(), Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, StrokeCap = ends,
            PathEffect = dashed,
        };
        Canvas.DrawPath(outline, paint);
    }

    /// <summary>Lets paint reach only what lies inside the outline, or only what lies outside, until the result is disposed of.</summary>
    public SKAutoCanvasRestore Only(SKPath outline, bool inside = true)
    {
        var restore = new SKAutoCanvasRestore(Canvas);
        Canvas.ClipPath(outline, inside ? SKClipOperation.Intersect : SKClipOperation.Difference, antialias: true);
        return restore;
    }

    /// <summary>Moves all that is painted until the result is disposed of.</summary>
    public SKAutoCanvasRestore Moved(SKMatrix by)
    {
        var restore = new SKAutoCanvasRestore(Canvas);
        Canvas.Concat(by);
        return restore;
    }

    /// <summary>Puts down a sprite with its middle at a place. Each is painted once for a size, since hundreds lie about.</summary>
    public void Stamp(string sprite, Vector2 place, float width, float degrees = 0, bool isMirrored = false)
    {
        var pixels = Math.Max(1, (int)MathF.Round(width * PixelsPerCell));
        if (!stamps.TryGetValue((sprite, pixels), out var stamp))
            stamps[(sprite, pixels)] = stamp = Paint(SpriteBook.Standard[sprite], pixels);

        // On whole pixels, an upright stamp stays sharp and is only copied.
        var corner = Canvas.TotalMatrix.MapPoint(place.X, place.Y) - new SKPoint(stamp.Width / 2f, stamp.Height / 2f);
        using var restore = new SKAutoCanvasRestore(Canvas);
        Canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(corner.X), MathF.Round(corner.Y)));
        Canvas.RotateDegrees(degrees, stamp.Width / 2f, stamp.Height / 2f);
        Canvas.Scale(isMirrored ? -1 : 1, 1, stamp.Width / 2f, 0);
        Canvas.DrawImage(stamp, 0, 0, new SKSamplingOptions(degrees == 0 ? SKFilterMode.Nearest : SKFilterMode.Linear));
    }

    static SKImage Paint(SpriteArt art, int width)
    {
        var scale = width / art.Width;
        var (height, bleed) = ((int)MathF.Round(art.Height * scale), (int)MathF.Ceiling(art.Reach * scale));
        using var surface = SKSurface.Create(new SKImageInfo(width + bleed * 2, height + bleed * 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        SpritePainter.Paint(surface.Canvas, art, SKRect.Create(bleed, bleed, width, height));
        return surface.Snapshot();
    }

    public void Dispose()
    {
        foreach (var stamp in stamps.Values)
            stamp.Dispose();
        Canvas.Dispose();
        bitmap.Dispose();
    }
}
