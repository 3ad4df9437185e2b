using Platform;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Paints the icons of the maker's games as files, since the server that hands them out can't paint, and that of the program's file.</summary>
static class ApplicationIcons
{
    const string Prefix = "application/", Program = "tolvane";
    const int Pixels = 256;

    /// <summary>Those that Windows shows in lists, in the task bar and on the desktop.</summary>
    static readonly int[] programSizes = [16, 24, 32, 48, 64, 256];

    public static void Write(string output)
    {
        var folder = Directory.CreateDirectory(Path.Combine(output, "icons")).FullName;
        foreach (var name in SpriteBook.Standard.Names.Where(name => name.StartsWith(Prefix, StringComparison.Ordinal)))
            File.WriteAllBytes(Path.Combine(folder, $"{name[Prefix.Length..]}.png"), Paint(name, Pixels));
        File.WriteAllBytes(Path.Combine(folder, $"{Program}.ico"), IconFile([.. programSizes.Select(size => (size, Paint(Prefix + Program, size)))]));
    }

    static byte[] Paint(string name, int pixels)
    {
        using var bitmap = new SKBitmap(pixels, pixels);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        SpritePainter.Paint(canvas, SpriteBook.Standard[name], new SKRect(0, 0, pixels, pixels));
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>The form of Windows: a list of the pictures with their sizes and places, then the pictures.</summary>
    static byte[] IconFile((int Pixels, byte[] Png)[] pictures)
    {
        const short icon = 1, planes = 1, bitsPerPixel = 32;
        const int headerSize = 6, entrySize = 16;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write((short)0);
        writer.Write(icon);
        writer.Write((short)pictures.Length);
        var place = headerSize + entrySize * pictures.Length;
        foreach (var (pixels, png) in pictures)
        {
            // 256 does not fit into a byte and is written as 0; so is "no palette", and a byte that is kept free.
            writer.Write([(byte)pixels, (byte)pixels, 0, 0]);
            writer.Write(planes);
            writer.Write(bitsPerPixel);
            writer.Write(png.Length);
            writer.Write(place);
            place += png.Length;
        }
        foreach (var (_, png) in pictures)
            writer.Write(png);
        return file.ToArray();
    }
}
