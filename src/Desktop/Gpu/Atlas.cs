using Platform;
using Raylib_cs;
using SkiaSharp;

namespace Desktop.Gpu;

/// <summary>
/// Packs painted pictures into a few large textures, so that a whole screen is drawn in a few calls. When there are too many
/// pages it starts anew: code that keeps pictures must look at <see cref="Generation"/>.
/// </summary>
sealed unsafe class Atlas : IDisposable
{
    /// <summary>Without a graphics card, a page four times as large takes 40 ms to make, which holds up a window's first picture.</summary>
    const int PageSize = 1024;

    /// <summary>Ten missions at 1080 x 1920 fill 30 pages. A loading screen clears the atlas above the first limit, any frame above the second.</summary>
    const int KeptPages = 32, MostPages = 64;

    /// <summary>A picture that is larger than a page gets one of its own size, up to what every graphics card takes.</summary>
    const int LargestPage = 2048;

    /// <summary>The clear pixels round each picture, into which smoothing reaches. The rest of a page is never read.</summary>
    const int Border = 1;

    readonly record struct Page(uint Texture, int Width, int Height);

    /// <summary>A free part of a page.</summary>
    readonly record struct Space(Page Page, int Left, int Top, int Width, int Height);

    readonly List<Page> pages = [];
    readonly List<Space> spaces = [];
    readonly List<(Painting Painting, Space Space)> waiting = [];
    Picture? white;

    /// <summary>Counts how often all pictures were forgotten.</summary>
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

    public static bool Fits(int width, int height) => Math.Max(width, height) <= LargestPage - Border * 2;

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
        var space = TakeSpace(painting.Width, painting.Height);
        waiting.Add((painting, space));
        var (left, top) = (space.Left + Border, space.Top + Border);
        var (across, down) = ((float)space.Page.Width, (float)space.Page.Height);
        return new Picture(space.Page.Texture, left / across, top / down, (left + width) / across, (top + height) / down);
    }

    /// <summary>Paints all that was added, side by side, and sends it to the graphics card; to be called before any of it is drawn.</summary>
    public void Send()
    {
        if (waiting.Count == 0)
            return;

        Painting.Finish(waiting.ConvertAll(static added => added.Painting));
        foreach (var (painting, space) in waiting)
            fixed (byte* pixels = painting.Pixels)
                Rlgl.UpdateTexture(space.Page.Texture, space.Left, space.Top, painting.Width, painting.Height, PixelFormat.UncompressedR8G8B8A8, pixels);
        waiting.Clear();
    }

    /// <summary>Forgets everything if there is much; to be called between frames. All that shows is then painted anew, which can be felt.</summary>
    /// <param name="isUnseen">Whether a loading screen hides that.</param>
    public void Trim(bool isUnseen)
    {
        if (pages.Count > (isUnseen ? KeptPages : MostPages))
            Clear();
    }

    /// <summary>
    /// The upper left corner of the free part that fits most closely. What remains of that is cut in two, so
    /// that the larger piece stays whole.
    /// </summary>
    Space TakeSpace(int width, int height)
    {
        var best = -1;
        var leastRoom = int.MaxValue;
        for (var i = 0; i < spaces.Count; i++)
        {
            var (across, down) = (spaces[i].Width - width, spaces[i].Height - height);
            if (across < 0 || down < 0 || Math.Min(across, down) >= leastRoom)
                continue;

            best = i;
            leastRoom = Math.Min(across, down);
        }
        if (best < 0)
        {
            var (across, down) = (Math.Max(width, PageSize), Math.Max(height, PageSize));
            var page = new Page(GpuTextures.Unfilled(across, down), across, down);
            pages.Add(page);
            spaces.Add(new Space(page, 0, 0, across, down));
            best = spaces.Count - 1;
        }
        var space = spaces[best];
        spaces.RemoveAt(best);
        var isWide = space.Width - width > space.Height - height;
        var right = space with { Left = space.Left + width, Width = space.Width - width, Height = isWide ? space.Height : height };
        var below = space with { Top = space.Top + height, Height = space.Height - height, Width = isWide ? width : space.Width };
        if (right.Width > 0)
            spaces.Add(right);
        if (below.Height > 0)
            spaces.Add(below);
        return space;
    }

    public void Clear()
    {
        foreach (var page in pages)
            Rlgl.UnloadTexture(page.Texture);
        pages.Clear();
        spaces.Clear();
        waiting.Clear();
        white = null;
        Generation++;
    }

    public void Dispose() => Clear();
}
