using System.Numerics;
using Platform;
using SkiaSharp;

namespace Desktop.Gpu;

/// <summary>Sprites painted at the sizes at which they show, each once, and the soft shapes that lines and particles are made of.</summary>
sealed class ArtPictures(Atlas atlas)
{
    /// <summary>The picture reaches beyond the sprite's size by the bleed on each side, in pixels.</summary>
    public readonly record struct Painted(Picture Picture, Vector2 Bleed);

    readonly record struct Key(SpriteArt Art, int Width, int Height, bool IsMuted);

    readonly Dictionary<Key, Painted> pictures = [];
    Picture? dot, beam;
    int generation;

    /// <summary>A round spot that fades out.</summary>
    public Picture Dot
    {
        get
        {
            Follow();
            return dot ??= atlas.Add(64, 64, canvas =>
            {
                using var paint = new SKPaint
                {
                    Shader = SKShader.CreateRadialGradient(
                        new SKPoint(32, 32), 32, [SKColors.White, SKColors.White, SKColors.White.WithAlpha(70), SKColors.White.WithAlpha(0)],
                        [0, 0.45f, 0.7f, 1], SKShaderTileMode.Clamp),
                };
                canvas.DrawCircle(32, 32, 32, paint);
            });
        }
    }

    /// <summary>A band that fades out at both sides.</summary>
    public Picture Beam
    {
        get
        {
            Follow();
            return beam ??= atlas.Add(8, 32, canvas =>
            {
                using var paint = new SKPaint
                {
                    Shader = SKShader.CreateLinearGradient(
                        new SKPoint(0, 0), new SKPoint(0, 32), [SKColors.White.WithAlpha(0), SKColors.White, SKColors.White, SKColors.White.WithAlpha(0)],
                        [0, 0.25f, 0.75f, 1], SKShaderTileMode.Clamp),
                };
                canvas.DrawRect(0, 0, 8, 32, paint);
            });
        }
    }

    public Painted Get(SpriteArt art, int width, int height, bool isMuted)
    {
        Follow();
        var key = new Key(art, width, height, isMuted);
        return pictures.TryGetValue(key, out var known) ? known : pictures[key] = Paint(key);
    }

    /// <summary>Separate from <see cref="Get"/>: there, what its lambda captures would be allocated for every picture of every frame.</summary>
    Painted Paint(Key key)
    {
        var (art, width, height, isMuted) = key;
        var across = (int)MathF.Ceiling(art.Reach * width / art.Width);
        var down = (int)MathF.Ceiling(art.Reach * height / art.Height);
        var picture = atlas.Add(
            width + 2 * across, height + 2 * down,
            canvas => SpritePainter.Paint(canvas, art, SKRect.Create(across, down, width, height), isMuted));
        return new Painted(picture, new Vector2(across, down));
    }

    void Follow()
    {
        if (generation == atlas.Generation)
            return;

        generation = atlas.Generation;
        pictures.Clear();
        dot = beam = null;
    }
}
