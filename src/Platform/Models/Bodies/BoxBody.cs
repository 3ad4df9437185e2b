using System.Numerics;

namespace Platform.Models;

/// <summary>A box with round edges: a ball that is cut into eighths, which are pulled apart.</summary>
sealed class BoxBody(Vector3 centre, Vector3 size, float round) : Body
{
    readonly Vector3 core = Vector3.Max(size / 2 - new Vector3(round), Vector3.Zero);

    public override bool CanMelt => true;
    public override (Vector3, Vector3) Bounds => (centre - size / 2, centre + size / 2);

    public override float Distance(Vector3 point)
    {
        var q = Vector3.Abs(point - centre) - core;
        return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - round;
    }

    protected override void Build(MeshMaker mesh, float grain)
    {
        var steps = Steps(round, MathF.PI / 2, grain);
        var radii = Vector3.Min(new Vector3(round), size / 2);
        var rings = new List<int[]> { Lid(1) };
        for (var half = 0; half < 2; half++)
            for (var row = 0; row <= steps; row++)
                rings.Add(Row(Around(half * steps + row, steps * 4), 1 - half * 2));
        rings.Add(Lid(-1));
        mesh.Join(rings);

        int[] Lid(int up) => [Add(mesh, centre + Vector3.UnitY * up * size.Y / 2, Vector3.UnitY * up)];

        int[] Row(Vector3 down, int up) => Ring(4 * (steps + 1), corner =>
        {
            var quarter = corner / (steps + 1);
            var (around, side) = (Around(corner - quarter, steps * 4), Around(quarter + 0.5f, 4));
            var direction = new Vector3(around.X * down.Y, down.X, around.Y * down.Y);
            return Add(mesh, centre + new Vector3(MathF.Sign(side.X), up, MathF.Sign(side.Y)) * core + direction * radii, direction);
        });
    }
}
