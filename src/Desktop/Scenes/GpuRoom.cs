using System.Numerics;
using Desktop.Gpu;
using Platform;
using Platform.Models;
using Platform.Rooms;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>One version of a room as the graphics card has it: its painting, the rectangles that show it, and the figures of its props.</summary>
sealed unsafe class GpuRoom : IDisposable
{
    const int CornersOfRectangle = 6, Floats = 0x1406;

    /// <summary>Just enough for the liquid to hide the ground.</summary>
    const float WaterHeight = 0.004f;

    readonly uint array, buffer;
    readonly int waterCorners;

    public GpuRoom(RoomBuild build, int version)
    {
        Version = version;
        Painted = build.Painted;
        var figures = build.Props.Select(prop => prop.Model).Distinct().ToDictionary(model => model, model => new Figure(model));
        Props = [.. build.Props.Select(prop => (figures[prop.Model], prop.Place, Box.Between(prop.Model.Mesh.Lower, prop.Model.Mesh.Upper).Moved(prop.Place)))];

        fixed (byte* pixels = build.Ground)
            Painting = Rlgl.LoadTexture(pixels, build.GroundWidth, build.GroundHeight, PixelFormat.UncompressedR8G8B8A8, 1);
        GpuTextures.Smooth(Painting, repeats: false);

        Vector3[] corners = [.. Corners(build.Whole, 0), .. build.Waters.SelectMany(strip => Corners(strip, WaterHeight))];
        waterCorners = corners.Length - CornersOfRectangle;
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Vector3* data = corners)
            buffer = Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(Vector3), false);
        Rlgl.SetVertexAttribute(0, 3, Floats, false, 0, 0);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.DisableVertexArray();
    }

    public int Version { get; }
    public uint Painting { get; }

    /// <summary>What the painting covers, in the room's space.</summary>
    public Rect Painted { get; }

    public (Figure Figure, Matrix4x4 Place, Box Bounds)[] Props { get; }

    public void DrawGround() => Draw(0, CornersOfRectangle);

    public void DrawWaters() => Draw(CornersOfRectangle, waterCorners);

    void Draw(int first, int count)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArray(first, count);
        Gl.Calls++;
        Rlgl.DisableVertexArray();
    }

    static Vector3[] Corners(Rect area, float height)
    {
        Vector3 a = new(area.Left, height, area.Bottom), b = a with { Z = area.Top }, c = b with { X = area.Right }, d = a with { X = area.Right };
        return [a, b, c, a, c, d];
    }

    public void Dispose()
    {
        Rlgl.UnloadTexture(Painting);
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(buffer);
    }
}
