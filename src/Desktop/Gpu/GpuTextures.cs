using System.Diagnostics.CodeAnalysis;
using Platform;
using Raylib_cs;

namespace Desktop.Gpu;

/// <summary>The textures of the game on the graphics card. Each is sent when it first shows and whenever its pixels change.</summary>
sealed unsafe class GpuTextures : IDisposable
{
    const int Magnify = 0x2800, Minify = 0x2801, WrapAcross = 0x2802, WrapUp = 0x2803;
    const int Nearest = 0x2600, Linear = 0x2601, Repeat = 0x2901, Clamp = 0x812F;

    sealed class Entry
    {
        public uint Texture, Frame, Depth;
        public int Version = -1;
    }

    readonly Dictionary<Texture, Entry> entries = [];
    readonly List<Texture> gone = [];

    /// <summary>How often pixels were sent to the graphics card.</summary>
    public int Sent { get; private set; }

    public static void Smooth(uint texture, bool repeats, bool isSmooth = true)
    {
        Rlgl.TextureParameters(texture, Magnify, isSmooth ? Linear : Nearest);
        Rlgl.TextureParameters(texture, Minify, isSmooth ? Linear : Nearest);
        Rlgl.TextureParameters(texture, WrapAcross, repeats ? Repeat : Clamp);
        Rlgl.TextureParameters(texture, WrapUp, repeats ? Repeat : Clamp);
    }

    /// <summary>A clear texture. Without pixels, a graphics card may leave old contents of its memory in it.</summary>
    public static uint Blank(int width, int height)
    {
        fixed (byte* data = new byte[width * height * 4])
            return Load(data, width, height);
    }

    /// <summary>A texture that may hold anything, and is much quicker to make than a clear one.</summary>
    public static uint Unfilled(int width, int height) => Load(null, width, height);

    public Picture this[Texture texture] => texture is RenderTexture target
        ? new Picture(Find(target).Texture, 0, 1, 1, 0)
        : new Picture(Find(texture).Texture, 0, 0, 1, 1);

    /// <summary>The frame buffer that draws into a texture.</summary>
    public uint FrameOf(RenderTexture target) => Find(target).Frame;

    /// <summary>The frame buffer of a picture that a drawer keeps for itself; it is made anew when it is missing or has another size.</summary>
    public uint FrameOf([NotNull] ref RenderTexture? kept, int width, int height)
    {
        if (kept.Live() is not { } target || target.Width != width || target.Height != height)
        {
            Scene.Destroy(kept);
            target = new RenderTexture(width, height);
        }
        return FrameOf(kept = target);
    }

    /// <summary>Lets go of textures that were destroyed.</summary>
    public void Trim()
    {
        gone.Clear();
        foreach (var texture in entries.Keys)
            if (texture.Live() == null)
                gone.Add(texture);
        foreach (var texture in gone)
        {
            Unload(entries[texture]);
            entries.Remove(texture);
        }
    }

    static uint Load(byte* data, int width, int height)
    {
        var texture = Rlgl.LoadTexture(data, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Smooth(texture, repeats: false);
        return texture;
    }

    Entry Find(Texture texture)
    {
        if (!entries.TryGetValue(texture, out var entry))
            entries[texture] = entry = texture is RenderTexture ? MakeTarget(texture.Width, texture.Height) : new Entry();
        if (texture is RenderTexture || entry.Version == texture.Version || texture.Pixels.Length == 0)
            return entry;

        var pixels = texture.IsPremultiplied ? texture.Pixels : Premultiplied(texture.Pixels);
        fixed (byte* data = pixels)
            if (entry.Texture == 0)
                entry.Texture = Rlgl.LoadTexture(data, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            else
                Rlgl.UpdateTexture(entry.Texture, 0, 0, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, data);
        Smooth(entry.Texture, texture.Repeats, texture.Smooth);
        entry.Version = texture.Version;
        Sent++;
        texture.PixelsSent();
        return entry;
    }

    static Entry MakeTarget(int width, int height)
    {
        // It may first be asked for in the middle of another picture, whose frame buffer must stay bound.
        var bound = Rlgl.GetActiveFramebuffer();
        var entry = new Entry { Frame = Rlgl.LoadFramebuffer(), Texture = Blank(width, height), Depth = Rlgl.LoadTextureDepth(width, height, true) };
        Rlgl.FramebufferAttach(entry.Frame, entry.Texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(entry.Frame, entry.Depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.EnableFramebuffer(bound);
        return entry;
    }

    static byte[] Premultiplied(byte[] pixels)
    {
        var result = new byte[pixels.Length];
        for (var i = 0; i < pixels.Length; i += 4)
        {
            int alpha = pixels[i + 3];
            for (var part = 0; part < 3; part++)
                result[i + part] = (byte)((pixels[i + part] * alpha + 127) / 255);
            result[i + 3] = (byte)alpha;
        }
        return result;
    }

    /// <summary>Unloading a frame buffer deletes its depth as well.</summary>
    static void Unload(Entry entry)
    {
        if (entry.Frame != 0)
            Rlgl.UnloadFramebuffer(entry.Frame);
        if (entry.Texture != 0)
            Rlgl.UnloadTexture(entry.Texture);
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values)
            Unload(entry);
        entries.Clear();
    }
}
