using System.Numerics;

namespace Platform.Models;

/// <summary>A ball, or an egg with three different radii.</summary>
sealed class BallBody(Vector3 centre, Vector3 radii) : Body
{
    public override bool CanMelt => true;
    public override (Vector3, Vector3) Bounds => (centre - radii, centre + radii);

    public override float Distance(Vector3 point)
    {
        var inner = (point - centre) / radii;
        var outer = (inner / radii).Length();
        var length = inner.Length();
        return outer < 1e-6f ? -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z)) : length * (length - 1) / outer;
    }

    protected override void Build(MeshMaker mesh, float grain)
    {
        var segments = Segments(MathF.Max(radii.X, radii.Z), grain);
        var rows = Segments((radii.Y + MathF.Max(radii.X, radii.Z)) / 2, grain) / 2;
        mesh.Join([.. Enumerable.Range(0, rows + 1).Select(Row)]);

        int[] Row(int row) => Ring(row % rows == 0 ? 1 : segments, step =>
        {
            var (down, round) = (Around(row, rows * 2), Around(step, segments));
            var direction = new Vector3(round.X * down.Y, down.X, round.Y * down.Y);
            return Add(mesh, centre + direction * radii, direction / radii);
        });
    }
}
