using Raylib_cs;
using SkiaSharp;

namespace Desktop.Gpu;

/// <summary>
/// Packs painted pictures into a few large textures, so that a whole screen is drawn in a few calls. When there are too many
/// pages it starts anew: whoever keeps pictures looks at <see cref="Generation"/>.
/// </summary>
sealed unsafe class Atlas : IDisposable
{
    const int PageSize = 2048, MostPages = 8, Gap = 1;

    /// <summary>A row of pictures of about the same height.</summary>
    sealed class Shelf(uint page, int top, int height)
    {
        public readonly uint Page = page;
        public readonly int Top = top, Height = height;
        public int Used;
    }

    readonly List<uint> pages = [];
    readonly List<Shelf> shelves = [];
    Picture? white;
    int filled;

    /// <summary>Grows when all pictures are forgotten.</summary>
    public int Generation { get; private set; }

    /// <summary>A picture that is white all over, for plain colours.</summary>
    public Picture White
    {
        get
        {
            if (white is { } known)
                return known;
            var area = Add(4, 4, canvas => canvas.Clear(SKColors.White));
            var (x, y) = ((area.Left + area.Right) / 2, (area.Top + area.Bottom) / 2);
            white = new Picture(area.Texture, x, y, x, y);
            return white.Value;
        }
    }

    public static bool Fits(int width, int height) => Math.Max(width, height) <= PageSize - Gap;

    /// <summary>Paints a picture and sends it to the graphics card.</summary>
    public Picture Add(int width, int height, Action<SKCanvas> paint)
    {
        if (!Fits(width, height))
            throw new ArgumentException($"A picture of {width} x {height} is larger than a page.");
        var shelf = FindShelf(width + Gap, height + Gap);
        var left = shelf.Used;
        shelf.Used += width + Gap;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
            paint(canvas);
        Rlgl.UpdateTexture(shelf.Page, left, shelf.Top, width, height, PixelFormat.UncompressedR8G8B8A8, (void*)bitmap.GetPixels());
        const float size = PageSize;
        return new Picture(shelf.Page, left / size, shelf.Top / size, (left + width) / size, (shelf.Top + height) / size);
    }

    /// <summary>Forgets everything if there is much; to be called between frames.</summary>
    public void Trim()
    {
        if (pages.Count > MostPages)
            Clear();
    }

    /// <summary>The lowest shelf that the picture fits without wasting a third of its height, or a new one.</summary>
    Shelf FindShelf(int width, int height)
    {
        Shelf? best = null;
        foreach (var shelf in shelves)
            if (shelf.Height >= height && shelf.Height <= height * 1.5f && shelf.Used + width <= PageSize && (best == null || shelf.Height < best.Height))
                best = shelf;
        if (best != null)
            return best;
        if (pages.Count == 0 || filled + height > PageSize)
        {
            pages.Add(GpuTextures.Blank(PageSize, PageSize));
            filled = 0;
        }
        var added = new Shelf(pages[^1], filled, height);
        shelves.Add(added);
        filled += height;
        return added;
    }

    public void Clear()
    {
        foreach (var page in pages)
            Rlgl.UnloadTexture(page);
        pages.Clear();
        shelves.Clear();
        white = null;
        filled = 0;
        Generation++;
    }

    public void Dispose() => Clear();
}
