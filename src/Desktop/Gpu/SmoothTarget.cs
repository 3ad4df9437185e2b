using Raylib_cs;

namespace Desktop.Gpu;

/// <summary>A picture with several samples a pixel, in which the edges of figures come out smooth. It is then copied to where it shows.</summary>
sealed class SmoothTarget : IDisposable
{
    const int Samples = 4;

    readonly uint colours;

    public SmoothTarget(int width, int height)
    {
        Frame = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(Frame);
        colours = Gl.AttachSamples(width, height, Samples);
        IsUsable = Rlgl.FramebufferComplete(Frame);
        Rlgl.DisableFramebuffer();
    }

    public uint Frame { get; }
    public bool IsUsable { get; }

    /// <summary>Copies its lower left part.</summary>
    public void CopyTo(uint target, int width, int height) => Gl.Copy(Frame, target, width, height);

    /// <summary>Unloading a frame buffer deletes its depth as well.</summary>
    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(Frame);
        Gl.Delete(colours);
    }
}
