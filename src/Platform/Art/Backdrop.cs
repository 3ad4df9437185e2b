using SkiaSharp;

namespace Platform;

/// <summary>A sprite that stands in a painted scene: the middle of its foot and its width, in canvas units.</summary>
public readonly record struct Prop(string Sprite, float X, float Foot, float Width, bool IsMuted = false);

/// <summary>Paints what lies behind a screen. Units count from its upper left corner; it is painted once for each window size.</summary>
public sealed class Backdrop(SKCanvas canvas, float width, float height)
{
    /// <summary>Fills the canvas from top to bottom with evenly spaced colours.</summary>
    public void Fill(params string[] colours)
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(
                new SKPoint(0, 0), new SKPoint(0, height), [.. colours.Select(Tone)], SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(0, 0, width, height, paint);
    }

    /// <summary>Lays one colour over everything painted so far.</summary>
    public void Cover(string colour) => canvas.DrawColor(Tone(colour), SKBlendMode.SrcOver);

    /// <summary>A soft light that fades out at the radius.</summary>
    public void Glow(float x, float y, float radius, string colour)
    {
        var tone = Tone(colour);
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new SKPoint(x, y), radius, [tone, tone.WithAlpha(0)], SKShaderTileMode.Clamp),
        };
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Beams that run outwards from a point and fade.</summary>
    public void Rays(float x, float y, float radius, int count, string colour)
    {
        var tone = Tone(colour);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateRadialGradient(new SKPoint(x, y), radius, [tone, tone.WithAlpha(0)], SKShaderTileMode.Clamp),
        };
        using var beams = new SKPathBuilder();
        for (var i = 0; i < count; i++)
        {
            var angle = MathF.Tau * i / count;
            var half = MathF.PI / count / 2;
            beams.MoveTo(x, y);
            beams.LineTo(x + radius * MathF.Cos(angle - half), y + radius * MathF.Sin(angle - half));
            beams.LineTo(x + radius * MathF.Cos(angle + half), y + radius * MathF.Sin(angle + half));
            beams.Close();
        }
        using var path = beams.Detach();
        canvas.DrawPath(path, paint);
    }

    public void Box(float x, float y, float wide, float high, float corner, string colour)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Tone(colour) };
        canvas.DrawRoundRect(x, y, wide, high, corner, corner, paint);
    }

    public void Line(SKPath path, string colour, float thickness)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = Tone(colour), Style = SKPaintStyle.Stroke, StrokeWidth = thickness,
            StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
    }

    public void Place(params ReadOnlySpan<Prop> props)
    {
        foreach (var prop in props)
        {
            var sprite = SpriteBook.Standard[prop.Sprite];
            var tall = prop.Width * sprite.Height / sprite.Width;
            var area = SKRect.Create(prop.X - prop.Width / 2, prop.Foot - tall, prop.Width, tall);
            SpritePainter.Paint(canvas, sprite, area, prop.IsMuted);
        }
    }

    static SKColor Tone(string colour) => Colour.Parse(colour).ToSkia();
}
