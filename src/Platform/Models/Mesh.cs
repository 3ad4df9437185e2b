using System.Numerics;

namespace Platform.Models;

/// <summary>A corner of a mesh.</summary>
/// <param name="Tone">The row of the palette; between two rows in a gradient.</param>
/// <param name="Weight">The share of the first bone; the rest belongs to the second.</param>
public readonly record struct MeshVertex(Vector3 Position, Vector3 Normal, float Tone, byte Bone, byte SecondBone, float Weight);

/// <summary>Three corners that run clockwise when seen from outside.</summary>
public readonly record struct MeshTriangle(int A, int B, int C);

/// <summary>
/// Where two triangles meet in a ridge. It is on the outline when just one of them faces the eye. The edge runs forwards in its first triangle.
/// </summary>
public readonly record struct MeshEdge(int From, int To, int First, int Second);

/// <summary>A piece of a mesh in one material. Its triangles and edges count within the piece.</summary>
public sealed record MeshPart(MeshVertex[] Vertices, MeshTriangle[] Triangles, MeshEdge[] Edges, PartStyle Style)
{
    /// <summary>The bones that carry its corners.</summary>
    public byte[] Bones { get; } = [.. Vertices.Select(vertex => vertex.Bone).Distinct()];
}

/// <summary>Triangles with their colours and bones, in the model's own space.</summary>
public sealed class Mesh
{
    /// <param name="grain">About the length of an edge.</param>
    public Mesh(MeshPart[] parts, float grain)
    {
        Parts = parts;
        Grain = grain;
        var places = parts.SelectMany(part => part.Vertices).Select(vertex => vertex.Position).DefaultIfEmpty().ToList();
        (Lower, Upper) = (places.Aggregate(Vector3.Min), places.Aggregate(Vector3.Max));
    }

    public MeshPart[] Parts { get; }
    public float Grain { get; }
    public Vector3 Lower { get; }
    public Vector3 Upper { get; }
}
