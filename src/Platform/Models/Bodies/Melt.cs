using System.Numerics;

namespace Platform.Models;

/// <summary>
/// Melts shapes into one smooth skin, by surface nets: space is cut into cells; each cell that the surface passes gets one
/// corner, which then slides onto the surface, and corners round an edge that the surface crosses are joined.
/// </summary>
sealed class Melt(IReadOnlyList<Body> shapes, float softness, float grain)
{
    readonly Matrix4x4[] inverses = [.. shapes.Select(shape => Matrix4x4.Invert(shape.Placement, out var inverse) ? inverse : Matrix4x4.Identity)];

    /// <summary>The corner of the first cell, and the number of cells in each direction.</summary>
    Vector3 origin;
    int nx, ny, nz;

    /// <summary>For each cell how far its lower corner is from the surface, below 0 inside; and the corner of the mesh that lies in the cell.</summary>
    float[] distances = [];
    int[] corners = [];

    public void Build(MeshMaker mesh)
    {
        MeasureCells();
        AddCorners(mesh);
        JoinCorners(mesh);
    }

    void MeasureCells()
    {
        var (lower, upper) = Bounds();
        var counts = (upper - lower) / grain;
        origin = lower;
        (nx, ny, nz) = ((int)counts.X + 2, (int)counts.Y + 2, (int)counts.Z + 2);
        distances = new float[nx * ny * nz];
        for (var i = 0; i < distances.Length; i++)
            distances[i] = Distance(origin + new Vector3(i % nx, i / nx % ny, i / (nx * ny)) * grain);
    }

    void AddCorners(MeshMaker mesh)
    {
        corners = new int[distances.Length];
        for (var z = 0; z < nz - 1; z++)
            for (var y = 0; y < ny - 1; y++)
                for (var x = 0; x < nx - 1; x++)
                    if (Crossing(CellAt(x, y, z)) is { } inside)
                        corners[CellAt(x, y, z)] = AddCorner(mesh, origin + (new Vector3(x, y, z) + inside) * grain);
    }

    void JoinCorners(MeshMaker mesh)
    {
        for (var z = 1; z < nz - 1; z++)
            for (var y = 1; y < ny - 1; y++)
                for (var x = 1; x < nx - 1; x++)
                    for (var axis = 0; axis < 3; axis++)
                        JoinRound(mesh, CellAt(x, y, z), axis);
    }

    /// <summary>Where the surface crosses the edge that leads from a cell's lower corner along an axis, the four cells round that edge share a face.</summary>
    void JoinRound(MeshMaker mesh, int cell, int axis)
    {
        var isInside = distances[cell] < 0;
        if (isInside == distances[cell + Step(axis)] < 0)
            return;

        var (u, v) = (Step((axis + 1) % 3), Step((axis + 2) % 3));
        if (isInside)
            mesh.Quad(corners[cell], corners[cell - u], corners[cell - u - v], corners[cell - v]);
        else
            mesh.Quad(corners[cell], corners[cell - v], corners[cell - u - v], corners[cell - u]);
    }

    int CellAt(int x, int y, int z) => x + nx * (y + ny * z);

    /// <summary>From a cell to the next one along an axis.</summary>
    int Step(int axis) => axis switch { 0 => 1, 1 => nx, _ => nx * ny };

    /// <summary>The middle of the places where the surface crosses the edges of a cell, or null if it passes by.</summary>
    Vector3? Crossing(int cell)
    {
        var sum = Vector3.Zero;
        var count = 0;
        for (var edge = 0; edge < 12; edge++)
        {
            var axis = edge / 4;
            var from = Vector3.Zero;
            from[(axis + 1) % 3] = edge & 1;
            from[(axis + 2) % 3] = edge >> 1 & 1;
            var start = cell + CellAt((int)from.X, (int)from.Y, (int)from.Z);
            var (a, b) = (distances[start], distances[start + Step(axis)]);
            if (a < 0 == b < 0)
                continue;

            from[axis] = a / (a - b);
            sum += from;
            count++;
        }
        return count == 0 ? null : sum / count;
    }

    (Vector3 Lower, Vector3 Upper) Bounds()
    {
        var (lower, upper) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var shape in shapes)
            for (var corner = 0; corner < 8; corner++)
            {
                var (least, most) = shape.Bounds;
                var point = new Vector3((corner & 1) == 0 ? least.X : most.X, (corner & 2) == 0 ? least.Y : most.Y, (corner & 4) == 0 ? least.Z : most.Z);
                point = Vector3.Transform(point, shape.Placement);
                (lower, upper) = (Vector3.Min(lower, point), Vector3.Max(upper, point));
            }
        var margin = new Vector3(softness * 0.5f + grain * 1.5f);
        return (lower - margin, upper + margin);
    }

    int AddCorner(MeshMaker mesh, Vector3 point)
    {
        for (var step = 0; step < 2; step++)
            point -= Slope(point) * Distance(point) * 0.9f;
        var (bone, second, weight) = Bones(point);
        return mesh.Add(point, Slope(point), bone, second, weight);
    }

    Vector3 Slope(Vector3 point)
    {
        var step = grain * 0.35f;
        var slope = new Vector3(
            Distance(point + Vector3.UnitX * step) - Distance(point - Vector3.UnitX * step),
            Distance(point + Vector3.UnitY * step) - Distance(point - Vector3.UnitY * step),
            Distance(point + Vector3.UnitZ * step) - Distance(point - Vector3.UnitZ * step));
        return slope.LengthSquared() > 1e-12f ? Vector3.Normalize(slope) : Vector3.UnitY;
    }

    float Distance(Vector3 point)
    {
        var nearest = float.MaxValue;
        for (var i = 0; i < shapes.Count; i++)
        {
            var distance = shapes[i].Distance(Vector3.Transform(point, inverses[i])) * shapes[i].Scale;
            var blend = Math.Max(softness - MathF.Abs(nearest - distance), 0) / softness;
            nearest = MathF.Min(nearest, distance) - blend * blend * softness / 4;
        }
        return nearest;
    }

    /// <summary>The two bones whose shapes are nearest, and the share of the first.</summary>
    (int Bone, int Second, float Weight) Bones(Vector3 point)
    {
        Span<float> shares = stackalloc float[256];
        for (var i = 0; i < shapes.Count; i++)
        {
            var inner = Vector3.Transform(point, inverses[i]);
            var share = MathF.Exp(-MathF.Max(shapes[i].Distance(inner), 0) / softness * 3);
            var along = shapes[i].Bone == shapes[i].SecondBone ? 0 : Math.Clamp(shapes[i].Along(inner), 0, 1);
            shares[shapes[i].Bone] += share * (1 - along);
            shares[shapes[i].SecondBone] += share * along;
        }
        var (first, second) = (0, 0);
        for (var i = 1; i < shares.Length; i++)
            if (shares[i] > shares[first])
                (first, second) = (i, first);
            else if (shares[i] > shares[second] || second == first)
                second = i;
        return (first, second, shares[first] / (shares[first] + (second == first ? 0 : shares[second])));
    }
}
