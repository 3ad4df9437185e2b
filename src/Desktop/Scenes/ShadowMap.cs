using System.Numerics;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>
/// The shadows on the ground, as a picture of the ground from above: whatever stands there is pushed down along the light.
/// Reading it smoothly makes soft edges for nothing.
/// </summary>
sealed unsafe class ShadowMap : IDisposable
{
    readonly int size;
    readonly uint frame, colours, depth;

    public ShadowMap(int size)
    {
        this.size = size;
        frame = Rlgl.LoadFramebuffer();
        colours = Rlgl.LoadTexture(null, size, size, PixelFormat.UncompressedR8G8B8A8, 1);
        foreach (var (parameter, value) in ((int, int)[])[(0x2800, 0x2601), (0x2801, 0x2601), (0x2802, 0x812F), (0x2803, 0x812F)])
            Rlgl.TextureParameters(colours, parameter, value);
        depth = Rlgl.LoadTextureDepth(size, size, true);
        Rlgl.FramebufferAttach(frame, colours, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(frame, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
    }

    public uint Texture => colours;

    /// <summary>Lets what is drawn next fall on the map. The area holds the lower corner, and one over the size.</summary>
    public void Begin()
    {
        Rlgl.EnableFramebuffer(frame);
        Rlgl.Viewport(0, 0, size, size);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    public static void End(int width, int height)
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(frame);
        Rlgl.UnloadTexture(colours);
    }
}
