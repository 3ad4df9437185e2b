using System.Numerics;
using System.Runtime.InteropServices;

namespace Platform.Models;

/// <summary>A corner of a mesh as the graphics card gets it: 28 bytes.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct MeshVertex
{
    public Vector3 Position;

    /// <summary>The direction for the light, in 127ths, and the width of the dark line here.</summary>
    public sbyte NormalX, NormalY, NormalZ, Line;

    /// <summary>The direction in which the dark line swells; the same for all corners at one place, so that it has no gaps.</summary>
    public sbyte SwellX, SwellY, SwellZ, Unused;

    /// <summary>The row of the palette, in 32nds.</summary>
    public ushort Tone;

    /// <summary>The share of the first bone; the rest belongs to the second.</summary>
    public ushort Weight;

    public byte Bone, SecondBone, Unused2, Unused3;
}

/// <summary>Triangles with their colours and bones, in the model's own space.</summary>
public sealed class Mesh(MeshVertex[] vertices, ushort[] indices)
{
    public MeshVertex[] Vertices { get; } = vertices;
    public ushort[] Indices { get; } = indices;
    public Vector3 Lower { get; } = vertices.Aggregate(new Vector3(float.MaxValue), (least, vertex) => Vector3.Min(least, vertex.Position));
    public Vector3 Upper { get; } = vertices.Aggregate(new Vector3(float.MinValue), (most, vertex) => Vector3.Max(most, vertex.Position));
}
