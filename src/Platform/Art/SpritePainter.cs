using SkiaSharp;

namespace Platform;

/// <summary>Paints sprites in the house style: one dark outline, shapes lit from above, a crisp shadow below.</summary>
public static class SpritePainter
{
    static readonly SKColor OutlineColor = new(0x1C, 0x13, 0x38);
    const byte ShadowAlpha = 100;

    /// <summary>The widths of the line between two layers and of a layer's lit rim, for an outline of 1.</summary>
    const float ContourWidth = 0.4f;
    const float RimWidth = 0.65f;
    const float DefaultOutline = 4;

    /// <summary>Pulls colours towards a cool grey.</summary>
    static readonly float[] Muting =
    [
        0.34f, 0.36f, 0.10f, 0, 0.08f,
        0.18f, 0.52f, 0.10f, 0, 0.10f,
        0.18f, 0.36f, 0.30f, 0, 0.17f,
        0, 0, 0, 1, 0,
    ];

    /// <summary>Paints the sprite scaled into the given area, in its colours or muted.</summary>
    public static void Paint(SKCanvas canvas, SpriteArt sprite, SKRect area, bool isMuted = false)
    {
        var before = canvas.Save();
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(area.Width / sprite.Width, area.Height / sprite.Height);
        // The clip keeps the layers below as small as the sprite, which makes painting much faster.
        canvas.ClipRect(new SKRect(-sprite.Reach, -sprite.Reach, sprite.Width + sprite.Reach, sprite.Height + sprite.Reach));
        using var muted = new SKPaint { ColorFilter = SKColorFilter.CreateColorMatrix(Muting) };
        if (isMuted)
            canvas.SaveLayer(muted);

        if (sprite.Outline > 0 && sprite.Drop > 0)
        {
            using var shadow = new SKPaint { Color = SKColors.Black.WithAlpha(ShadowAlpha) };
            canvas.SaveLayer(shadow);
            PaintSilhouette(canvas, sprite, sprite.Drop);
            canvas.Restore();
        }
        if (sprite.Outline > 0)
            PaintSilhouette(canvas, sprite, 0);

        ArtLayer? body = null;
        foreach (var layer in sprite.Layers)
        {
            canvas.Save();
            if (layer.IsInlay && body != null)
                canvas.ClipPath(body.Path, antialias: true);
            else
                body = layer;
            PaintLayer(canvas, layer, sprite.Outline > 0 ? sprite.Outline : DefaultOutline);
            canvas.Restore();
        }
        canvas.RestoreToCount(before);
    }

    /// <summary>All solid layers together, widened by the outline.</summary>
    static void PaintSilhouette(SKCanvas canvas, SpriteArt sprite, float down)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = OutlineColor, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = sprite.Outline * 2,
            StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
        };
        canvas.Save();
        canvas.Translate(0, down);
        foreach (var layer in sprite.Layers)
            if (!layer.Tones.IsFlat && !layer.IsInlay)
                canvas.DrawPath(layer.Path, paint);
        canvas.Restore();
    }

    static void PaintLayer(SKCanvas canvas, ArtLayer layer, float outline)
    {
        var tones = layer.Tones;
        using var paint = new SKPaint { IsAntialias = true, Color = tones.Base };
        if (layer.Blur > 0)
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, layer.Blur);
        if (tones.IsFlat)
        {
            canvas.DrawPath(layer.Path, paint);
            return;
        }

        using (var contour = new SKPaint
        {
            IsAntialias = true, Color = tones.Line, Style = SKPaintStyle.Stroke, StrokeWidth = outline * ContourWidth * 2,
            StrokeJoin = SKStrokeJoin.Round,
        })
            canvas.DrawPath(layer.Path, contour);

        var bounds = layer.Path.Bounds;
        paint.Shader = SKShader.CreateLinearGradient(
            new SKPoint(bounds.MidX - bounds.Width * 0.15f, bounds.Top), new SKPoint(bounds.MidX + bounds.Width * 0.15f, bounds.Bottom),
            [tones.Light, tones.Base, tones.Shade], [0f, 0.45f, 1f], SKShaderTileMode.Clamp);
        canvas.DrawPath(layer.Path, paint);

        canvas.Save();
        canvas.ClipPath(layer.Path, antialias: true);
        PaintEdge(canvas, layer.Path, tones.Shade, -outline * RimWidth);
        PaintEdge(canvas, layer.Path, tones.Light, outline * RimWidth);
        canvas.Restore();
    }

    /// <summary>Paints what the shape loses when it moves: a lit rim above, a shaded one below.</summary>
    static void PaintEdge(SKCanvas canvas, SKPath path, SKColor color, float shift)
    {
        using var outside = new SKPath();
        path.Transform(SKMatrix.CreateTranslation(shift * 0.6f, shift), outside);
        outside.FillType = SKPathFillType.InverseWinding;
        using var paint = new SKPaint { IsAntialias = true, Color = color.WithAlpha(190) };
        canvas.DrawPath(outside, paint);
    }
}
