using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Platform.Rooms;

/// <summary>
/// Lights a painted ground once and for all: the shadows of what never moves, the pools of light round lamps, the glow of the liquid on
/// its shores and the liquid's own colour. All of that is soft, so it is painted on two coarse sheets and spread over the fine one.
/// </summary>
sealed class GroundLight : IDisposable
{
    const int Coarse = 16;

    /// <summary>How wet the liquid is at its shore; it is 1 out in the open. floor.frag relies on this.</summary>
    const float ShoreWetness = 0.2f;

    readonly RoomStyle style;

    /// <summary>Red is shadow; green and blue are the liquid, blurred a little and much.</summary>
    readonly Sheet masks;
    readonly Sheet lamps;

    public GroundLight(Room room, Terrain terrain, List<RoomProp> props)
    {
        style = room.Style!;
        masks = new Sheet(room, Coarse);
        lamps = new Sheet(room, Coarse);
        PaintShadows(props);
        PaintLiquid(terrain, SKColors.Lime, 0.22f);
        PaintLiquid(terrain, SKColors.Blue, 0.75f);
        foreach (var lamp in style.Lamps)
            foreach (var prop in props.Where(prop => prop.Model.Name == lamp.Model))
                PaintLamp(lamp, new SKPoint(prop.Foot.X, prop.Foot.Y));
    }

    /// <summary>The pixels of the lit ground, the far row first. Their alpha is not opacity: it is 1 less the wetness.</summary>
    public byte[] Shine(Sheet ground)
    {
        var pixels = new byte[ground.Width * ground.Height * 4];
        Parallel.For(0, ground.Height, y => ShineRow(ground, y, pixels.AsSpan(y * ground.Width * 4, ground.Width * 4)));
        return pixels;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void ShineRow(Sheet ground, int y, Span<byte> into)
    {
        var step = Coarse / (float)ground.PixelsPerCell;
        Span<Vector4> maskRow = stackalloc Vector4[masks.Width + 1], lampRow = stackalloc Vector4[masks.Width + 1];
        ReadBetweenRows(masks, y * step, maskRow);
        ReadBetweenRows(lamps, y * step, lampRow);
        var (deep, shallow, glow) = (Tone(style.Liquid.Deep), Tone(style.Liquid.Shallow), Tone(style.Liquid.Glow));
        var (shade, glowing) = (new Vector4(style.Light.Shade, 1), style.Liquid.Glow.A);
        var painted = ground.Row(y);
        for (var x = 0; x < ground.Width; x++)
        {
            var left = (int)(x * step);
            var share = x * step - left;
            var mask = Vector4.Lerp(maskRow[left], maskRow[left + 1], share);
            var solid = Read(painted, x);
            var open = 1 - solid.W;
            var tone = solid + Vector4.Lerp(shallow, deep, Beyond(mask.Z)) * open;
            tone *= Vector4.Lerp(Vector4.One, shade, mask.X * (1 - open * glowing));

            var light = Vector4.Lerp(lampRow[left], lampRow[left + 1], share) + glow * (glowing * mask.Z * solid.W);
            // Light brightens the colours that it has and takes a little of the others, so that it tints a floor instead of greying it.
            var strength = MathF.Max(light.X, MathF.Max(light.Y, light.Z));
            tone = Vector4.Clamp(tone * (1 - strength * 0.6f) + light * (tone * 0.7f + new Vector4(0.75f)), Vector4.Zero, Vector4.One);
            tone.W = 1 - open * float.Lerp(ShoreWetness, 1, Beyond(mask.Y));
            tone = tone * 255 + new Vector4(0.5f);
            (into[x * 4], into[x * 4 + 1], into[x * 4 + 2], into[x * 4 + 3]) = ((byte)tone.X, (byte)tone.Y, (byte)tone.Z, (byte)tone.W);
        }

        // A blurred outline is half way at the shore itself.
        static float Beyond(float blurred) => MathF.Max(blurred * 2 - 1, 0);
        static Vector4 Tone(Colour colour) => new(colour.R, colour.G, colour.B, 1);
    }

    static void ReadBetweenRows(Sheet sheet, float y, Span<Vector4> into)
    {
        ReadOnlySpan<byte> upper = sheet.Row((int)y), lower = sheet.Row(Math.Min((int)y + 1, sheet.Height - 1));
        var share = y % 1;
        for (var x = 0; x < sheet.Width; x++)
            into[x] = Vector4.Lerp(Read(upper, x), Read(lower, x), share);
        into[^1] = into[^2];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector4 Read(ReadOnlySpan<byte> row, int x) => new Vector4(row[x * 4], row[x * 4 + 1], row[x * 4 + 2], row[x * 4 + 3]) * (1 / 255f);

    /// <summary>Every triangle is pushed down along the light.</summary>
    void PaintShadows(List<RoomProp> props)
    {
        var fall = new Vector2(style.Light.Sun.X, style.Light.Sun.Z) / -style.Light.Sun.Y;
        using var blur = SKImageFilter.CreateBlur(0.05f, 0.05f);
        using SKPaint soft = new() { ImageFilter = blur }, red = new() { Color = SKColors.Red };
        // The last pixels of the painting go on for ever, and a shadow on them would too.
        masks.Canvas.Save();
        masks.Canvas.ClipRect(SKRect.Inflate(masks.Canvas.LocalClipBounds, -0.4f, -0.4f));
        masks.Canvas.SaveLayer(soft);
        foreach (var (model, place) in props)
            foreach (var part in model.Mesh.Parts.Where(part => !part.Style.IsPaint))
            {
                var corners = part.Triangles.SelectMany(triangle => (int[])[triangle.A, triangle.B, triangle.C])
                    .Select(corner => Vector3.Transform(part.Vertices[corner].Position, place))
                    .Select(point => new SKPoint(point.X + fall.X * point.Y, point.Z + fall.Y * point.Y));
                using var triangles = SKVertices.CreateCopy(SKVertexMode.Triangles, [.. corners], null);
                masks.Canvas.DrawVertices(triangles, SKBlendMode.Dst, red);
            }
        masks.Canvas.Restore();
        masks.Canvas.Restore();
    }

    void PaintLiquid(Terrain terrain, SKColor channel, float softness)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness);
        using var paint = new SKPaint { Color = channel, BlendMode = SKBlendMode.Plus, MaskFilter = blur };
        using var sea = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        sea.AddRect(SKRect.Inflate(terrain.Land.Bounds, Room.Behind * 2, Room.Behind * 2));
        sea.AddPath(terrain.Land, SKPathAddMode.Append);
        using var outside = sea.Detach();
        using (masks.Moved(terrain.Sunk(Terrain.CoastDepth)))
            masks.Canvas.DrawPath(outside, paint);
        using (masks.Moved(terrain.Sunk(Terrain.PondDepth)))
            masks.Canvas.DrawPath(terrain.Ponds, paint);
    }

    void PaintLamp(Lamp lamp, SKPoint foot)
    {
        SKColor[] fading = [lamp.Light.ToSkia(), lamp.Light.Fade(0.4f).ToSkia(), lamp.Light.Fade(0).ToSkia()];
        using var pool = SKShader.CreateRadialGradient(foot, lamp.Radius, fading, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = pool, BlendMode = SKBlendMode.Screen };
        lamps.Canvas.DrawCircle(foot, lamp.Radius, paint);
    }

    public void Dispose()
    {
        masks.Dispose();
        lamps.Dispose();
    }
}
