using System.Runtime.InteropServices;
using SkiaSharp;

namespace Platform;

/// <summary>
/// A picture that is noted down stroke by stroke on the main thread, where sprites and fonts may be used, and then turned into pixels by all cores.
/// That second step is most of what a window's first picture costs.
/// </summary>
public sealed class Painting
{
    /// <summary>A large picture is shared out in bands of about so many pixels. Each band goes through all strokes, so they must not be many.</summary>
    const int BandPixels = 70_000;

    readonly SKPicture strokes;

    public Painting(int width, int height, Action<SKCanvas> paint)
    {
        (Width, Height) = (width, height);
        using var recorder = new SKPictureRecorder();
        paint(recorder.BeginRecording(SKRect.Create(width, height)));
        strokes = recorder.EndRecording();
        Pixels = new byte[width * height * 4];
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Red, green and blue multiplied with alpha, then alpha; the top row first. Clear until <see cref="Finish"/>.</summary>
    public byte[] Pixels { get; }

    /// <summary>Fills the pixels of paintings, once.</summary>
    public static void Finish(IReadOnlyList<Painting> paintings)
    {
        var bands = paintings.SelectMany(painting => painting.Bands().Select(band => (painting, band))).ToArray();
        Parallel.ForEach(System.Collections.Concurrent.Partitioner.Create(bands, loadBalance: true), work => work.painting.Fill(work.band));
        foreach (var painting in paintings)
            painting.strokes.Dispose();
    }

    IEnumerable<SKRectI> Bands()
    {
        var count = Math.Clamp(Width * Height / BandPixels, 1, Height);
        return Enumerable.Range(0, count).Select(i => new SKRectI(0, Height * i / count, Width, Height * (i + 1) / count));
    }

    void Fill(SKRectI band)
    {
        var pinned = GCHandle.Alloc(Pixels, GCHandleType.Pinned);
        try
        {
            using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul), pinned.AddrOfPinnedObject());
            surface.Canvas.ClipRect(band);
            strokes.Playback(surface.Canvas);
        }
        finally
        {
            pinned.Free();
        }
    }
}
