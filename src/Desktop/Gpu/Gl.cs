using System.Runtime.InteropServices;

namespace Desktop.Gpu;

/// <summary>The few calls to the graphics driver that Raylib has no function for.</summary>
static unsafe partial class Gl
{
    public const int CornerBuffer = 0x8892, OrderBuffer = 0x8893;

    const int NotFarther = 0x0203, Farther = 0x0204;
    const int Triangles = 4, UnsignedInts = 0x1405, DrawnOnce = 0x88E0;
    const int Renderbuffer = 0x8D41, Framebuffer = 0x8D40, ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9;
    const int Colours = 0x8CE0, Depth = 0x8D00, Rgba8 = 0x8058, Depth24 = 0x81A6, ColourBit = 0x4000;

    static readonly delegate* unmanaged<int, uint*, void> makeBuffers = (delegate* unmanaged<int, uint*, void>)Find("glGenRenderbuffers");
    static readonly delegate* unmanaged<int, uint*, void> deleteBuffers = (delegate* unmanaged<int, uint*, void>)Find("glDeleteRenderbuffers");
    static readonly delegate* unmanaged<int, uint, void> bindBuffer = (delegate* unmanaged<int, uint, void>)Find("glBindRenderbuffer");
    static readonly delegate* unmanaged<int, int, int, int, int, void> store =
        (delegate* unmanaged<int, int, int, int, int, void>)Find("glRenderbufferStorageMultisample");
    static readonly delegate* unmanaged<int, int, int, uint, void> attach = (delegate* unmanaged<int, int, int, uint, void>)Find("glFramebufferRenderbuffer");
    static readonly delegate* unmanaged<int, nint, void*, int, void> fill = (delegate* unmanaged<int, nint, void*, int, void>)Find("glBufferData");
    static readonly delegate* unmanaged<int, void> compareDepth = (delegate* unmanaged<int, void>)Find("glDepthFunc");
    static readonly delegate* unmanaged<void> flush = (delegate* unmanaged<void>)Find("glFlush");
    static readonly delegate* unmanaged<int, int, int, nint, void> draw = (delegate* unmanaged<int, int, int, nint, void>)Find("glDrawElements");

    /// <summary>How often the graphics card was called for what stands in a scene, since the last reset.</summary>
    public static int Calls { get; set; }

    /// <summary>What draws: a graphics card, or a program that stands in for one.</summary>
    public static string Renderer => Text(0x1F01);

    public static string Vendor => Text(0x1F00);

    /// <summary>Whether pictures with several samples a pixel can be made.</summary>
    public static bool HasSamples { get; } = makeBuffers != null && deleteBuffers != null && bindBuffer != null && store != null && attach != null;

    /// <summary>Gives a frame buffer that is bound a picture and a depth with several samples a pixel; returns the picture.</summary>
    public static uint AttachSamples(int width, int height, int samples)
    {
        var buffers = stackalloc uint[2];
        makeBuffers(2, buffers);
        bindBuffer(Renderbuffer, buffers[0]);
        store(Renderbuffer, samples, Rgba8, width, height);
        attach(Framebuffer, Colours, Renderbuffer, buffers[0]);
        bindBuffer(Renderbuffer, buffers[1]);
        store(Renderbuffer, samples, Depth24, width, height);
        attach(Framebuffer, Depth, Renderbuffer, buffers[1]);
        bindBuffer(Renderbuffer, 0);
        return buffers[0];
    }

    /// <summary>Replaces all that the bound buffer of a kind holds, whatever its size was.</summary>
    public static void Fill<T>(int kind, ReadOnlySpan<T> items) where T : unmanaged
    {
        fixed (T* data = items)
            fill(kind, items.Length * sizeof(T), data, DrawnOnce);
    }

    /// <summary>Draws triangles of the bound array, whose order is written in numbers of 32 bits.</summary>
    public static void DrawTriangles(int first, int count)
    {
        draw(Triangles, count * 3, UnsignedInts, first * 3 * sizeof(int));
        Calls++;
    }

    /// <summary>Lets the driver begin with what it has been told so far.</summary>
    public static void Flush() => flush();

    /// <summary>Whether what follows shows only where something nearer is there already, instead of only where nothing is.</summary>
    public static void DrawOnlyBehind(bool isOn) => compareDepth(isOn ? Farther : NotFarther);

    public static void Delete(uint buffer) => deleteBuffers(1, &buffer);

    /// <summary>Copies the colours from one frame buffer to another and leaves that one bound.</summary>
    public static void Copy(uint from, uint to, int width, int height, int toLeft = 0, int toBottom = 0)
    {
        Raylib_cs.Rlgl.BindFramebuffer(ReadFramebuffer, from);
        Raylib_cs.Rlgl.BindFramebuffer(DrawFramebuffer, to);
        rlBlitFramebuffer(0, 0, width, height, toLeft, toBottom, toLeft + width, toBottom + height, ColourBit);
        Raylib_cs.Rlgl.EnableFramebuffer(to);
    }

    [LibraryImport("raylib")]
    private static partial void rlBlitFramebuffer(
        int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int parts);

    static string Text(int what)
    {
        var ask = (delegate* unmanaged<int, nint>)Find("glGetString");
        return ask == null ? "" : Marshal.PtrToStringUTF8(ask(what)) ?? "";
    }

    static nint Find(string name)
    {
        var (library, finder) = OperatingSystem.IsWindows() ? ("opengl32.dll", "wglGetProcAddress")
            : OperatingSystem.IsMacOS() ? ("/System/Library/Frameworks/OpenGL.framework/OpenGL", null)
            : ("libGL.so.1", "glXGetProcAddressARB");
        if (!NativeLibrary.TryLoad(library, out var handle))
            return 0;

        // The oldest calls are known to the library itself, and on Windows to it alone.
        if (NativeLibrary.TryGetExport(handle, name, out var export))
            return export;
        if (finder == null || !NativeLibrary.TryGetExport(handle, finder, out var find))
            return 0;

        var text = Marshal.StringToCoTaskMemUTF8(name);
        var found = ((delegate* unmanaged<nint, nint>)find)(text);
        Marshal.FreeCoTaskMem(text);
        return found;
    }
}
