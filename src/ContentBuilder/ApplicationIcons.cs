using Platform;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>Paints the icons of the maker's games as files, since the server that hands them out can't paint.</summary>
static class ApplicationIcons
{
    const string Prefix = "application/";
    const int Pixels = 256;

    public static void Write(string output)
    {
        var folder = Directory.CreateDirectory(Path.Combine(output, "icons")).FullName;
        foreach (var name in SpriteBook.Standard.Names.Where(name => name.StartsWith(Prefix, StringComparison.Ordinal)))
        {
            using var bitmap = new SKBitmap(Pixels, Pixels);
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear();
            SpritePainter.Paint(canvas, SpriteBook.Standard[name], new SKRect(0, 0, Pixels, Pixels));
            using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(Path.Combine(folder, $"{name[Prefix.Length..]}.png"), png.ToArray());
        }
    }
}
