using Desktop.Gpu;
using Platform;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The part of the window that the game takes. It is made for upright screens: in a window that is wider than 3:4, or narrower than 9:20, it keeps
/// a column of that shape in the middle. Everything is drawn in the window's lower left corner, and the finished picture is moved over.
/// </summary>
sealed class Column : IDisposable
{
    static readonly Colour side = Colour.Parse("#15122E");

    RenderTexture2D copy;

    /// <summary>In pixels.</summary>
    public static int Width => Math.Min(Raylib.GetRenderWidth(), Raylib.GetRenderHeight() * 3 / 4);

    public static int Height => Math.Min(Raylib.GetRenderHeight(), Raylib.GetRenderWidth() * 20 / 9);

    public static int Left => (Raylib.GetRenderWidth() - Width) / 2;
    public static int Below => (Raylib.GetRenderHeight() - Height) / 2;

    public void MoveToMiddle(int width, int height)
    {
        if (Left == 0 && Below == 0)
            return;
        if (copy.Texture.Width != width || copy.Texture.Height != height)
        {
            Dispose();
            copy = Raylib.LoadRenderTexture(width, height);
        }
        Gl.Copy(0, copy.Id, width, height);
        Rlgl.DisableFramebuffer();
        var packed = QuadBatch.Pack(side);
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), 255);
        Rlgl.ClearScreenBuffers();
        Gl.Copy(copy.Id, 0, width, height, Left, Below);
    }

    public void Dispose()
    {
        if (copy.Id != 0)
            Raylib.UnloadRenderTexture(copy);
        copy = default;
    }
}
