using System.Numerics;
using SkiaSharp;

namespace Platform.Rooms;

/// <summary>
/// Paints the ground of a room from above: tiles, a worn path, scattered details, waters and pits with their banks, and the shadows of what
/// never moves. The alpha of the picture is not opacity: it is lower where water moves.
/// </summary>
sealed class GroundPainter(Room room, RoomStyle style, IReadOnlyList<(Vector2 Place, float Radius)> shadows)
{
    public const int PixelsPerCell = 56;

    /// <summary>How far the picture reaches beyond the room: left and right, before it, behind it.</summary>
    public const float Aside = 4.5f, Before = 4, Behind = 9;

    const byte WaterAlpha = 100;

    static readonly SKColor ink = new(0x1C, 0x13, 0x38);

    readonly Random random = new(room.Seed * 7919 + room.Width * 31 + room.Height);

    public static Vector2 Size(Room room) => new(room.Width + Aside * 2, room.Height + Before + Behind);

    public (byte[] Pixels, int Width, int Height) Paint()
    {
        var size = Size(room) * PixelsPerCell;
        var info = new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var bitmap = new SKBitmap(info);
        using var canvas = new SKCanvas(bitmap);
        // From here on one unit is one cell, x right and y up from the room's corner.
        canvas.Scale(PixelsPerCell, -PixelsPerCell);
        canvas.Translate(Aside, -room.Height - Behind);
        canvas.Clear(style.Floor[2]);

        using var water = Outline(CellKind.Water, 0.06f, 0.34f);
        using var pits = Outline(CellKind.Pit, 0.1f, 0.25f);
        using var walls = Outline(CellKind.Wall, 0.02f, 0.2f);
        PaintOutside(canvas);
        PaintTiles(canvas);
        PaintPath(canvas);
        PaintDetails(canvas);
        PaintShadows(canvas, walls);
        if (!pits.IsEmpty)
            PaintPits(canvas, pits);
        if (!water.IsEmpty)
            PaintWater(canvas, water);

        var pixels = bitmap.Bytes;
        if (!water.IsEmpty)
            MarkWater(pixels, info, water);
        return (pixels, info.Width, info.Height);
    }

    /// <summary>The outline round all cells of a kind, grown together where they meet, with round corners.</summary>
    SKPath Outline(CellKind kind, float inset, float corner)
    {
        using var builder = new SKPathBuilder();
        foreach (var ((x, y), cell) in room.Cells)
            if (cell == kind)
                builder.AddRect(new SKRect(
                    x + (Is(x - 1, y) ? 0 : inset), y + (Is(x, y - 1) ? 0 : inset), x + 1 - (Is(x + 1, y) ? 0 : inset), y + 1 - (Is(x, y + 1) ? 0 : inset)));
        using var raw = builder.Detach();
        using var joined = raw.Simplify() ?? new SKPath();
        using var pen = new SKPaint { PathEffect = SKPathEffect.CreateCorner(corner) };
        return pen.GetFillPath(joined, PixelsPerCell) ?? new SKPath();

        bool Is(int i, int k) => room[i, k] == kind;
    }

    void PaintOutside(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = style.Floor[3], IsAntialias = true };
        for (var i = 0; i < 260; i++)
        {
            var (x, y) = (random.NextSingle() * (room.Width + 9) - 4.5f, random.NextSingle() * (room.Height + 13) - 4);
            canvas.DrawOval(x, y, 0.25f + random.NextSingle() * 0.5f, 0.15f + random.NextSingle() * 0.3f, paint);
        }
        // The edge of the room throws a line of shade outwards.
        using var edge = new SKPaint { Color = ink.WithAlpha(60), IsAntialias = true };
        canvas.DrawRoundRect(-0.16f, -0.3f, room.Width + 0.32f, room.Height + 0.4f, 0.5f, 0.5f, edge);
    }

    void PaintTiles(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = style.Floor[0] };
        canvas.DrawRoundRect(0, 0, room.Width, room.Height, 0.35f, 0.35f, paint);
        for (var y = 0; y < room.Height; y++)
            for (var x = 0; x < room.Width; x++)
                if ((x + y) % 2 == 0)
                {
                    paint.Color = Mix(style.Floor[1], style.Floor[0], random.NextSingle() * 0.25f);
                    canvas.DrawRoundRect(x + 0.02f, y + 0.02f, 0.96f, 0.96f, 0.2f, 0.2f, paint);
                }
    }

    /// <summary>A way worn by many feet from the entrance to the gate: flat patches that run into each other.</summary>
    void PaintPath(SKCanvas canvas)
    {
        if (style.Path.Length == 0)
            return;
        using var patches = new SKPathBuilder();
        var sway = random.NextSingle() * MathF.Tau;
        for (var y = -1.2f; y < room.Height + 1; y += 0.42f)
        {
            var x = room.Width / 2f + MathF.Sin(y * 0.42f + sway) * 1.1f * MathF.Min(1, MathF.Min(y + 1, room.Height - y) / 4);
            var width = style.PathWidth / 2 * (0.8f + random.NextSingle() * 0.4f);
            patches.AddOval(new SKRect(x - width, y - width * 0.55f, x + width, y + width * 0.55f));
        }
        using var path = patches.Detach();
        path.FillType = SKPathFillType.Winding;
        using var paint = new SKPaint { IsAntialias = true, Color = style.Path[0] };
        canvas.DrawPath(path, paint);
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        paint.Color = style.Path[1];
        for (var y = -1; y <= room.Height; y++)
            for (var x = 0; x < room.Width; x++)
                if ((x + y & 1) == 0)
                    canvas.DrawRoundRect(x + 0.02f, y + 0.02f, 0.96f, 0.96f, 0.2f, 0.2f, paint);
        canvas.Restore();
    }

    void PaintDetails(SKCanvas canvas)
    {
        foreach (var detail in style.Details)
        {
            var art = SpriteBook.Standard[detail.Name];
            for (var i = 0; i < detail.Count; i++)
            {
                var (x, y) = (random.NextSingle() * room.Width, random.NextSingle() * room.Height);
                if (room[(int)x, (int)y] != CellKind.Floor)
                    continue;
                var (width, height) = (detail.Size, detail.Size * art.Height / art.Width);
                canvas.Save();
                canvas.Translate(x, y);
                canvas.Scale(random.Next(2) * 2 - 1, -1);
                SpritePainter.Paint(canvas, art, SKRect.Create(-width / 2, -height / 2, width, height));
                canvas.Restore();
            }
        }
    }

    void PaintShadows(SKCanvas canvas, SKPath walls)
    {
        var sun = style.Light.Sun;
        var fall = new Vector2(-sun.X, -sun.Z) / sun.Y;
        var shade = style.Light.Shade;
        using var paint = new SKPaint
        {
            IsAntialias = true, BlendMode = SKBlendMode.Multiply, Color = new SKColor((byte)(shade.X * 255), (byte)(shade.Y * 255), (byte)(shade.Z * 255)),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.05f),
        };
        using var builder = new SKPathBuilder();
        const int steps = 6;
        for (var i = 0; i <= steps; i++)
        {
            var aside = fall * style.WallHeight * i / steps;
            using var moved = new SKPath();
            walls.Transform(SKMatrix.CreateTranslation(aside.X, aside.Y), moved);
            builder.AddPath(moved, SKPathAddMode.Append);
        }
        foreach (var (place, radius) in shadows)
        {
            var middle = place + fall * radius * 0.9f;
            builder.AddOval(new SKRect(middle.X - radius, middle.Y - radius * 0.8f, middle.X + radius, middle.Y + radius * 0.8f));
        }
        using var all = builder.Detach();
        all.FillType = SKPathFillType.Winding;
        using var joined = all.Simplify() ?? new SKPath();
        canvas.DrawPath(joined, paint);
    }

    void PaintWater(SKCanvas canvas, SKPath water)
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = 0.3f, Color = ink };
        canvas.DrawPath(water, paint);
        (paint.StrokeWidth, paint.Color) = (0.2f, style.Water[3]);
        canvas.DrawPath(water, paint);
        (paint.Style, paint.Color) = (SKPaintStyle.Fill, style.Water[1]);
        canvas.DrawPath(water, paint);

        // The far bank hides a strip of the water, which is seen slantwise; the rest is lit.
        canvas.Save();
        canvas.ClipPath(water, antialias: true);
        using var lower = new SKPath();
        water.Transform(SKMatrix.CreateTranslation(0, -0.2f), lower);
        paint.Color = style.Water[0];
        canvas.DrawPath(lower, paint);
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 0.05f, style.Water[2].WithAlpha(200));
        canvas.DrawPath(lower, paint);
        canvas.Restore();
    }

    static void PaintPits(SKCanvas canvas, SKPath pits)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = ink };
        canvas.DrawPath(pits, paint);
        canvas.Save();
        canvas.ClipPath(pits, antialias: true);
        for (var i = 1; i <= 4; i++)
        {
            using var lower = new SKPath();
            pits.Transform(SKMatrix.CreateTranslation(0, -0.09f * i), lower);
            paint.Color = Mix(new SKColor(0x4A, 0x3E, 0x78), new SKColor(0x14, 0x0C, 0x2C), i / 4f);
            canvas.DrawPath(lower, paint);
        }
        canvas.Restore();
    }

    void MarkWater(byte[] pixels, SKImageInfo info, SKPath water)
    {
        using var mask = new SKBitmap(new SKImageInfo(info.Width, info.Height, SKColorType.Alpha8));
        using (var canvas = new SKCanvas(mask))
        {
            canvas.Scale(PixelsPerCell, -PixelsPerCell);
            canvas.Translate(Aside, -room.Height - Behind);
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            using var lower = new SKPath();
            water.Transform(SKMatrix.CreateTranslation(0, -0.2f), lower);
            canvas.ClipPath(water);
            canvas.DrawPath(lower, paint);
        }
        var marks = mask.GetPixelSpan();
        for (var i = 0; i < info.Width * info.Height; i++)
            pixels[i * 4 + 3] = (byte)(255 - marks[i / info.Width * mask.RowBytes + i % info.Width] * (255 - WaterAlpha) / 255);
    }

    static SKColor Mix(SKColor a, SKColor b, float t) =>
        new((byte)float.Lerp(a.Red, b.Red, t), (byte)float.Lerp(a.Green, b.Green, t), (byte)float.Lerp(a.Blue, b.Blue, t));
}
