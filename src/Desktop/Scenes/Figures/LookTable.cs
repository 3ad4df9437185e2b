using System.Numerics;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>The looks of a frame's figures as a texture: one row of four texels for each.</summary>
sealed unsafe class LookTable : IDisposable
{
    const int Width = 4, Capacity = 1024;

    readonly Vector4[] texels = new Vector4[Width * Capacity];
    int count;

    public uint Texture { get; } = Rlgl.LoadTexture(null, Width, Capacity, PixelFormat.UncompressedR32G32B32A32, 1);

    public void Clear() => count = 0;

    /// <summary>The number of the look; those that no longer fit share the last row.</summary>
    /// <param name="shadeFrom">The height from which on things shade the figure.</param>
    public ushort Add(in FigureLook look, float shadeFrom)
    {
        count = Math.Min(count + 1, Capacity);
        var row = texels.AsSpan((count - 1) * Width, Width);
        (row[0], row[1], row[2], row[3]) = (look.Tint, look.Cover, look.Rim, new Vector4(look.Gone, look.Opacity, look.IsBubble ? 1 : 0, shadeFrom));
        return (ushort)(count - 1);
    }

    public void Upload()
    {
        if (count > 0)
            fixed (Vector4* data = texels)
                Rlgl.UpdateTexture(Texture, 0, 0, Width, count, PixelFormat.UncompressedR32G32B32A32, data);
    }

    public void Dispose() => Rlgl.UnloadTexture(Texture);
}
