using Platform;
using Raylib_cs;
using SkiaSharp;

namespace Desktop.Gpu;

/// <summary>
/// Packs painted pictures into a few large textures, so that a whole screen is drawn in a few calls. When there are too many
/// pages it starts anew: whoever keeps pictures looks at <see cref="Generation"/>.
/// </summary>
sealed unsafe class Atlas : IDisposable
{
    const int PageSize = 2048, MostPages = 8;

    /// <summary>The clear pixels round each picture, into which smoothing reaches. The rest of a page is never read.</summary>
    const int Border = 1;

    /// <summary>A row of pictures of about the same height.</summary>
    sealed class Shelf(uint page, int top, int height)
    {
        public readonly uint Page = page;
        public readonly int Top = top, Height = height;
        public int Used;
    }

    readonly List<uint> pages = [];
    readonly List<Shelf> shelves = [];
    readonly List<(Painting Painting, Shelf Shelf, int Left)> waiting = [];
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

    public static bool Fits(int width, int height) => Math.Max(width, height) <= PageSize - Border * 2;

    /// <summary>Finds the place for a picture. Its pixels come with the next <see cref="Send"/>.</summary>
    public Picture Add(int width, int height, Action<SKCanvas> paint)
    {
        if (!Fits(width, height))
            throw new ArgumentException($"A picture of {width} x {height} is larger than a page.");
        var painting = new Painting(width + Border * 2, height + Border * 2, canvas =>
        {
            canvas.Translate(Border, Border);
            canvas.ClipRect(SKRect.Create(width, height));
            paint(canvas);
        });
        var shelf = FindShelf(painting.Width, painting.Height);
        waiting.Add((painting, shelf, shelf.Used));
        var (left, top) = (shelf.Used + Border, shelf.Top + Border);
        shelf.Used += painting.Width;
        const float size = PageSize;
        return new Picture(shelf.Page, left / size, top / size, (left + width) / size, (top + height) / size);
    }

    /// <summary>Paints all that was added, side by side, and sends it to the graphics card; to be called before any of it is drawn.</summary>
    public void Send()
    {
        if (waiting.Count == 0)
            return;
        Painting.Finish(waiting.ConvertAll(static added => added.Painting));
        foreach (var (painting, shelf, left) in waiting)
            fixed (byte* pixels = painting.Pixels)
                Rlgl.UpdateTexture(shelf.Page, left, shelf.Top, painting.Width, painting.Height, PixelFormat.UncompressedR8G8B8A8, pixels);
        waiting.Clear();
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
            pages.Add(GpuTextures.Unfilled(PageSize, PageSize));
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
        waiting.Clear();
        white = null;
        filled = 0;
        Generation++;
    }

    public void Dispose() => Clear();
}
