using System.Numerics;
using Desktop.Gpu;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>The triangles of a frame, in pieces as large as one call can draw.</summary>
sealed unsafe class TriangleStream : IDisposable
{
    const int MostCorners = ushort.MaxValue, MostIndices = MostCorners * 6;
    const int Bytes = 0x1401, Shorts = 0x1402, UnsignedShorts = 0x1403, Floats = 0x1406;

    sealed class Piece
    {
        public readonly LitCorner[] Corners = new LitCorner[MostCorners];
        public readonly ushort[] Indices = new ushort[MostIndices];
        public readonly uint Array, Buffer, Order;
        public int CornerCount, IndexCount;

        public Piece()
        {
            Array = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(Array);
            Buffer = Rlgl.LoadVertexBuffer(null, MostCorners * sizeof(LitCorner), true);
            Attribute(0, 3, Floats, false, 0);
            Attribute(1, 4, Bytes, true, 12);
            Attribute(2, 2, Shorts, true, 16);
            Attribute(3, 2, UnsignedShorts, false, 20);
            Order = Rlgl.LoadVertexBufferElement(null, MostIndices * sizeof(ushort), true);
            Rlgl.DisableVertexArray();
        }

        static void Attribute(uint place, int size, int type, bool isNormalised, int offset)
        {
            Rlgl.SetVertexAttribute(place, size, type, isNormalised, sizeof(LitCorner), offset);
            Rlgl.EnableVertexAttribute(place);
        }
    }

    readonly List<Piece> pieces = [new()];
    int filling;

    /// <summary>The looks that corners name by number.</summary>
    public LookTable Looks { get; } = new();

    public void Clear()
    {
        foreach (var piece in pieces)
            piece.CornerCount = piece.IndexCount = 0;
        filling = 0;
        Looks.Clear();
    }

    /// <summary>Adds a mesh by its order of corners and gives the room for these.</summary>
    public Span<LitCorner> Add(int corners, ushort[] indices)
    {
        if (pieces[filling].CornerCount + corners > MostCorners || pieces[filling].IndexCount + indices.Length > MostIndices)
            if (++filling == pieces.Count)
                pieces.Add(new Piece());
        var piece = pieces[filling];
        var first = piece.CornerCount;
        var into = piece.Indices.AsSpan(piece.IndexCount, indices.Length);
        for (var i = 0; i < into.Length; i++)
            into[i] = (ushort)(indices[i] + first);
        piece.CornerCount += corners;
        piece.IndexCount += indices.Length;
        return piece.Corners.AsSpan(first, corners);
    }

    public void Upload()
    {
        foreach (var piece in pieces)
        {
            if (piece.IndexCount == 0)
                continue;
            Rlgl.EnableVertexArray(piece.Array);
            fixed (LitCorner* corners = piece.Corners)
                Rlgl.UpdateVertexBuffer(piece.Buffer, corners, piece.CornerCount * sizeof(LitCorner), 0);
            fixed (ushort* indices = piece.Indices)
                Rlgl.UpdateVertexBufferElements(piece.Order, indices, piece.IndexCount * sizeof(ushort), 0);
        }
        Rlgl.DisableVertexArray();
        Looks.Upload();
    }

    /// <summary>Draws everything and tells how many calls that took.</summary>
    public int Draw(ShaderProgram program)
    {
        var calls = 0;
        program.SetTexture("looks", 1, Looks.Texture);
        foreach (var piece in pieces)
        {
            if (piece.IndexCount == 0)
                continue;
            Rlgl.EnableVertexArray(piece.Array);
            Rlgl.DrawVertexArrayElements(0, piece.IndexCount, null);
            calls++;
        }
        Rlgl.DisableVertexArray();
        return calls;
    }

    public void Dispose()
    {
        foreach (var piece in pieces)
        {
            Rlgl.UnloadVertexArray(piece.Array);
            Rlgl.UnloadVertexBuffer(piece.Buffer);
            Rlgl.UnloadVertexBuffer(piece.Order);
        }
        Looks.Dispose();
    }
}

/// <summary>The looks of a frame's figures as a texture: four texels each, one row for each look.</summary>
sealed unsafe class LookTable : IDisposable
{
    const int Width = 4, Most = 512;

    readonly Vector4[] texels = new Vector4[Width * Most];
    int count;

    public uint Texture { get; } = Rlgl.LoadTexture(null, Width, Most, PixelFormat.UncompressedR32G32B32A32, 1);

    public void Clear() => count = 0;

    /// <summary>The number of the look; those that no longer fit get the last one's.</summary>
    public ushort Add(in FigureLook look)
    {
        if (look == FigureLook.Plain)
            return 0;
        count = Math.Min(count + 1, Most);
        var row = texels.AsSpan((count - 1) * Width, Width);
        (row[0], row[1], row[2], row[3]) = (look.Tint, look.Cover, look.Rim, new Vector4(look.Gone, look.Opacity, 0, 0));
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
