using System.Numerics;

namespace Platform.Models;

/// <summary>Collects the triangles of one part after another and finishes them into a mesh.</summary>
sealed class MeshMaker
{
    readonly List<MeshPart> parts = [];
    readonly List<MeshVertex> corners = [];
    readonly List<MeshTriangle> triangles = [];
    int turned;

    /// <summary>The finished part on which paint lands.</summary>
    public MeshPart? LastSolid => parts.FindLast(part => !part.Style.IsPaint);

    /// <summary>The first line whose paint found no skin.</summary>
    public ScriptLine? StrayPaint { get; set; }

    public int TriangleCount => triangles.Count;

    /// <summary>Adds a corner to the current part and gives its number. The normal may be zero: then the triangles decide.</summary>
    public int Add(Vector3 position, Vector3 normal, int bone, int secondBone = 0, float weight = 1) =>
        Add(new MeshVertex(position, normal, 0, (byte)bone, (byte)secondBone, weight));

    public int Add(MeshVertex corner)
    {
        corners.Add(corner);
        return corners.Count - 1;
    }

    /// <summary>A triangle whose corners run clockwise when seen from outside. One with two corners in one place is left out.</summary>
    public void Triangle(int a, int b, int c)
    {
        if (!IsOnePlace(a, b) && !IsOnePlace(b, c) && !IsOnePlace(c, a))
            triangles.Add(new MeshTriangle(a, b, c));
    }

    /// <summary>Two triangles that meet in a ridge rather than in a valley.</summary>
    public void Quad(int a, int b, int c, int d)
    {
        if (Vector3.Dot(Normal(new MeshTriangle(a, b, c)), corners[d].Position - corners[a].Position) > 1e-9f)
            (a, b, c, d) = (b, c, d, a);
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>Joins each ring of corners to the next. A ring of one corner closes an end; rings of two make a flat band.</summary>
    public void Join(List<int[]> rings)
    {
        foreach (var (a, b) in rings.Zip(rings.Skip(1)))
        {
            var count = Math.Max(a.Length, b.Length);
            for (var k = 0; k < (count == 2 ? 1 : count); k++)
            {
                var (from, to) = (a[k % a.Length], b[(k + 1) % b.Length]);
                Triangle(from, b[k % b.Length], to);
                Triangle(from, to, a[(k + 1) % a.Length]);
            }
        }
    }

    /// <summary>Turns the closed body that was added since the last call round if it faces inwards, as mirrored ones do.</summary>
    public void TurnOutwards()
    {
        if (triangles.Skip(turned).Sum(triangle => Vector3.Dot(corners[triangle.A].Position, Normal(triangle))) < 0)
            for (var i = turned; i < triangles.Count; i++)
                Flip(i);
        turned = triangles.Count;
    }

    /// <summary>Lets all triangles from the given one on face one way.</summary>
    public void TurnTowards(Vector3 direction, int first)
    {
        for (var i = first; i < triangles.Count; i++)
            if (Vector3.Dot(Normal(triangles[i]), direction) < 0)
                Flip(i);
    }

    /// <summary>Turns what was added since the last call into a part of the mesh.</summary>
    public void Finish(PartStyle style)
    {
        if (triangles.Count > 0)
        {
            if (style.IsFaceted)
                SplitFaces();
            MeshVertex[] vertices = [.. Finished(style)];
            parts.Add(new MeshPart(vertices, [.. triangles], style.IsPaint ? [] : Ridges.Of(vertices, triangles), style));
        }
        corners.Clear();
        triangles.Clear();
        turned = 0;
    }

    public Mesh Done(float grain) => new([.. parts], grain);

    IEnumerable<MeshVertex> Finished(PartStyle style)
    {
        var normals = NormalsOfFaces();
        var (low, high) = (corners.Min(corner => corner.Position.Y), corners.Max(corner => corner.Position.Y));
        var rowsPerHeight = style.IsGradient && high > low ? (Palette.GradientRows - 1) / (high - low) : 0;
        return corners.Select((corner, i) => corner with
        {
            Normal = Unit(corner.Normal == Vector3.Zero ? normals[i] : corner.Normal),
            Tone = style.Tone + (high - corner.Position.Y) * rowsPerHeight,
        });
    }

    /// <summary>Each triangle counts at a corner by its angle there, so that it doesn't matter how a face was cut.</summary>
    Vector3[] NormalsOfFaces()
    {
        var normals = new Vector3[corners.Count];
        foreach (var triangle in triangles)
        {
            var ((a, b, c), normal) = (triangle, Unit(Normal(triangle)));
            normals[a] += normal * Angle(a, b, c);
            normals[b] += normal * Angle(b, c, a);
            normals[c] += normal * Angle(c, a, b);
        }
        return normals;

        float Angle(int at, int one, int other) => MathF.Acos(Math.Clamp(Vector3.Dot(Unit(Between(at, one)), Unit(Between(at, other))), -1, 1));
    }

    void SplitFaces()
    {
        List<MeshVertex> shared = [.. corners];
        corners.Clear();
        for (var i = 0; i < triangles.Count; i++)
            triangles[i] = new MeshTriangle(Copy(triangles[i].A), Copy(triangles[i].B), Copy(triangles[i].C));

        int Copy(int corner) => Add(shared[corner] with { Normal = Vector3.Zero });
    }

    void Flip(int triangle) => triangles[triangle] = triangles[triangle] with { B = triangles[triangle].C, C = triangles[triangle].B };

    bool IsOnePlace(int a, int b) => Between(a, b).LengthSquared() < 1e-11f;

    Vector3 Between(int from, int to) => corners[to].Position - corners[from].Position;

    Vector3 Normal(MeshTriangle triangle) => Vector3.Cross(Between(triangle.A, triangle.B), Between(triangle.A, triangle.C));

    static Vector3 Unit(Vector3 direction) => direction.LengthSquared() > 1e-24f ? Vector3.Normalize(direction) : Vector3.UnitY;
}
