using Desktop.Gpu;
using Platform.Models;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>The triangles that one program draws in a frame, however many figures they belong to.</summary>
sealed unsafe class TriangleStream : IDisposable
{
    /// <summary>Without a graphics card, the other cores fill the triangles of one call while this one prepares those of the next.</summary>
    const int MostAtOnce = 20_000;

    const int Shorts = 0x1402, UnsignedShorts = 0x1403, Floats = 0x1406;

    readonly uint array = Rlgl.LoadVertexArray(), cornerBuffer, triangleBuffer;

    public TriangleStream()
    {
        Rlgl.EnableVertexArray(array);
        cornerBuffer = Rlgl.LoadVertexBuffer(null, 0, true);
        Attribute(0, 3, Floats, isNormalised: false, 0);
        Attribute(1, 4, Shorts, isNormalised: true, 12);
        Attribute(2, 2, UnsignedShorts, isNormalised: false, 20);
        triangleBuffer = Rlgl.LoadVertexBufferElement(null, 0, true);
        Rlgl.DisableVertexArray();

        static void Attribute(uint place, int size, int type, bool isNormalised, int offset)
        {
            Rlgl.SetVertexAttribute(place, size, type, isNormalised, sizeof(FigureCorner), offset);
            Rlgl.EnableVertexAttribute(place);
        }
    }

    public GrowingBuffer<FigureCorner> Corners { get; } = new();

    /// <summary>Skins and their dark lines.</summary>
    public GrowingBuffer<MeshTriangle> Solids { get; } = new();

    /// <summary>Triangles that hide nothing by their depth: later ones simply lie over earlier ones.</summary>
    public GrowingBuffer<MeshTriangle> Films { get; } = new();

    public bool IsEmpty => Corners.Count == 0;

    public void Clear() => Corners.Count = Solids.Count = Films.Count = 0;

    /// <summary>Sends all to the graphics card.</summary>
    public void Upload()
    {
        if (IsEmpty)
            return;

        Films.All.CopyTo(Solids.Add(Films.Count));
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableVertexBuffer(cornerBuffer);
        Gl.Fill<FigureCorner>(Gl.CornerBuffer, Corners.All);
        Gl.Fill<MeshTriangle>(Gl.OrderBuffer, Solids.All);
        Rlgl.DisableVertexArray();
        Solids.Count -= Films.Count;
    }

    public void DrawSolids() => Draw(0, Solids.Count);

    public void DrawFilms()
    {
        Rlgl.DisableDepthMask();
        Draw(Solids.Count, Films.Count);
        Rlgl.EnableDepthMask();
    }

    void Draw(int first, int count)
    {
        if (count == 0)
            return;

        Rlgl.EnableVertexArray(array);
        for (; count > MostAtOnce; (first, count) = (first + MostAtOnce, count - MostAtOnce))
        {
            Gl.DrawTriangles(first, MostAtOnce);
            Gl.Flush();
        }
        Gl.DrawTriangles(first, count);
        Rlgl.DisableVertexArray();
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(cornerBuffer);
        Rlgl.UnloadVertexBuffer(triangleBuffer);
    }
}
