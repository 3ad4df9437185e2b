using Raylib_cs;

namespace Desktop.Gpu;

/// <summary>A picture with several samples a pixel, in which the edges of figures come out smooth. It is then copied to where it shows.</summary>
sealed class SmoothTarget : IDisposable
{
    const int Samples = 4;

    readonly uint frame, colours, depth;

    public SmoothTarget(int width, int height)
    {
        (Width, Height) = (width, height);
        frame = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(frame);
        (colours, depth) = Gl.AttachSamples(width, height, Samples);
        IsUsable = Rlgl.FramebufferComplete(frame);
        Rlgl.DisableFramebuffer();
    }

    public int Width { get; }
    public int Height { get; }
    public bool IsUsable { get; }

    public void Begin() => Rlgl.EnableFramebuffer(frame);

    public void CopyTo(uint target) => Gl.Copy(frame, target, Width, Height);

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(frame);
        Gl.Delete(colours);
        Gl.Delete(depth);
    }
}
