using SkiaSharp;

namespace Platform;

/// <summary>A picture of pixels: four bytes each (red, green, blue, alpha), the top row first.</summary>
public class Texture : PlatformObject
{
    byte[] pixels;

    public Texture(int width, int height, byte[]? pixels = null)
    {
        if (width <= 0 || height <= 0 || pixels != null && pixels.Length != width * height * 4)
            throw new ArgumentException($"A texture of {width} x {height} pixels can't be made from {pixels?.Length ?? 0} bytes.");
        Width = width;
        Height = height;
        this.pixels = pixels ?? [];
    }

    public string Name { get; set; } = "";
    public int Width { get; }
    public int Height { get; }

    /// <summary>Whether the colours are multiplied with alpha already, as they are drawn. Those of files are not.</summary>
    public bool IsPremultiplied { get; init; }

    /// <summary>Whether the game never reads the pixels again, so that they need not stay once the graphics card has them.</summary>
    public bool IsOnlyShown { get; init; }

    /// <summary>Whether it goes on beyond its edges, and whether it is smoothed when it shows larger or smaller.</summary>
    public bool Repeats { get; set; }
    public bool Smooth { get; set; } = true;

    /// <summary>Changes whenever other pixels are set, so that copies on the graphics card can follow.</summary>
    public int Version { get; private set; }

    /// <summary>Empty for pictures that only the graphics card holds.</summary>
    public byte[] Pixels
    {
        get => pixels;
        set
        {
            if (value.Length != Width * Height * 4)
                throw new ArgumentException($"{Width} x {Height} pixels don't have {value.Length} bytes.");
            pixels = value;
            Version++;
        }
    }

    /// <summary>Reads a picture file (PNG, JPEG, WebP); null when it is damaged.</summary>
    public static Texture? Read(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null)
            return null;

        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var bitmap = new SKBitmap(info);
        return codec.GetPixels(info, bitmap.GetPixels()) is SKCodecResult.Success or SKCodecResult.IncompleteInput
            ? new Texture(info.Width, info.Height, bitmap.Bytes)
            : null;
    }

    /// <summary>To be called when the pixels have been copied to the graphics card.</summary>
    public void PixelsSent()
    {
        if (IsOnlyShown)
            pixels = [];
    }

    internal override void Release() => pixels = [];
}

/// <summary>A texture that a camera draws into. Its pixels stay on the graphics card.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height);
