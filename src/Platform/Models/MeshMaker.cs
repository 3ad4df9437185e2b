using System.Numerics;

namespace Platform.Models;

/// <summary>Collects the triangles of one part after another and finishes them into a mesh.</summary>
sealed class MeshMaker
{
    /// <summary>Corners closer than this count as one when the dark line is swelled.</summary>
    const float Closeness = 0.0005f;

    const int ToneParts = 32;

    struct Corner
    {
        public Vector3 Position, Normal;
        public float Weight;
        public int Bone, SecondBone;
    }

    readonly List<MeshVertex> vertices = [];
    readonly List<ushort> indices = [];
    readonly List<Corner> corners = [];
    readonly List<int> triangles = [];
    int turned;

    /// <summary>Adds a corner to the current part and gives its number. The normal may be zero: then the triangles decide.</summary>
    public int Add(Vector3 position, Vector3 normal, int bone, int secondBone = 0, float weight = 1)
    {
        corners.Add(new Corner { Position = position, Normal = normal, Bone = bone, SecondBone = secondBone, Weight = weight });
        return corners.Count - 1;
    }

    /// <summary>A triangle whose corners run clockwise when seen from outside.</summary>
    public void Triangle(int a, int b, int c)
    {
        if (a != b && b != c && c != a)
            triangles.AddRange([a, b, c]);
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>Turns the triangles added since the last call round if they face inwards, as those of mirrored shapes do.</summary>
    public void TurnOutwards()
    {
        var volume = 0f;
        for (var i = turned; i < triangles.Count; i += 3)
            volume += Vector3.Dot(
                corners[triangles[i]].Position, Vector3.Cross(corners[triangles[i + 1]].Position, corners[triangles[i + 2]].Position));
        if (volume < 0)
            for (var i = turned; i < triangles.Count; i += 3)
                (triangles[i + 1], triangles[i + 2]) = (triangles[i + 2], triangles[i + 1]);
        turned = triangles.Count;
    }

    /// <summary>Turns what was added since the last call into a part of the mesh.</summary>
    /// <param name="tone">First palette row.</param>
    /// <param name="toneSteps">Rows up to the colour at the lower end; 0 without a gradient.</param>
    /// <param name="isFaceted">Whether each triangle is lit as one flat face.</param>
    public void Finish(int tone, int toneSteps, float line, bool isFaceted)
    {
        var swell = SwellDirections();
        var (low, high) = (corners.Min(corner => corner.Position.Y), corners.Max(corner => corner.Position.Y));
        if (isFaceted)
            SplitFaces(ref swell);

        var first = vertices.Count;
        for (var i = 0; i < corners.Count; i++)
        {
            var corner = corners[i];
            var depth = high > low ? (high - corner.Position.Y) / (high - low) : 0;
            var vertex = new MeshVertex
            {
                Position = corner.Position, Line = (sbyte)Math.Clamp(line * 64, 0, 127),
                Tone = (ushort)(tone * ToneParts + (int)(depth * toneSteps * ToneParts)),
                Weight = (ushort)(Math.Clamp(corner.Weight, 0, 1) * ushort.MaxValue), Bone = (byte)corner.Bone, SecondBone = (byte)corner.SecondBone,
            };
            (vertex.NormalX, vertex.NormalY, vertex.NormalZ) = Pack(corner.Normal);
            (vertex.SwellX, vertex.SwellY, vertex.SwellZ) = Pack(swell[i]);
            vertices.Add(vertex);
        }
        foreach (var corner in triangles)
            indices.Add(checked((ushort)(first + corner)));
        corners.Clear();
        triangles.Clear();
        turned = 0;
    }

    public Mesh Done() => new([.. vertices], [.. indices]);

    /// <summary>Fills in missing normals, and gives the common normal of all corners at one place.</summary>
    Vector3[] SwellDirections()
    {
        var faces = new Vector3[corners.Count];
        for (var i = 0; i < triangles.Count; i += 3)
        {
            var normal = FaceNormal(i);
            for (var k = 0; k < 3; k++)
                faces[triangles[i + k]] += normal;
        }
        var common = new Dictionary<(int, int, int), Vector3>();
        for (var i = 0; i < corners.Count; i++)
        {
            var corner = corners[i];
            if (corner.Normal == Vector3.Zero)
                corner.Normal = Unit(faces[i]);
            corners[i] = corner;
            common[Place(corner)] = common.GetValueOrDefault(Place(corner)) + corner.Normal;
        }
        return [.. corners.Select(corner => Unit(common[Place(corner)]))];

        static (int, int, int) Place(Corner corner)
        {
            var steps = corner.Position / Closeness;
            return ((int)MathF.Round(steps.X), (int)MathF.Round(steps.Y), (int)MathF.Round(steps.Z));
        }
    }

    void SplitFaces(ref Vector3[] swell)
    {
        var split = new List<Corner>();
        var directions = new List<Vector3>();
        for (var i = 0; i < triangles.Count; i += 3)
        {
            var normal = Unit(FaceNormal(i));
            for (var k = 0; k < 3; k++)
            {
                split.Add(corners[triangles[i + k]] with { Normal = normal });
                directions.Add(swell[triangles[i + k]]);
                triangles[i + k] = split.Count - 1;
            }
        }
        corners.Clear();
        corners.AddRange(split);
        swell = [.. directions];
    }

    Vector3 FaceNormal(int triangle)
    {
        var a = corners[triangles[triangle]].Position;
        return Vector3.Cross(corners[triangles[triangle + 1]].Position - a, corners[triangles[triangle + 2]].Position - a);
    }

    static Vector3 Unit(Vector3 direction) => direction.LengthSquared() > 1e-20f ? Vector3.Normalize(direction) : Vector3.UnitY;

    static (sbyte, sbyte, sbyte) Pack(Vector3 normal) =>
        ((sbyte)MathF.Round(normal.X * 127), (sbyte)MathF.Round(normal.Y * 127), (sbyte)MathF.Round(normal.Z * 127));
}
