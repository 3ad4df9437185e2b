using System.Numerics;

namespace Platform.Models;

/// <summary>A body turned about an upright axis. Its profile has the radius as x and the height as y.</summary>
/// <param name="isRound">Whether the profile is a smooth curve; else it runs straight from point to point.</param>
sealed class LatheBody(Vector3 foot, Way profile, bool isRound) : Body
{
    /// <summary>Where the profile bends further than this cosine says, the light shows an edge.</summary>
    const float Crease = 0.5f;

    public override (Vector3 Lower, Vector3 Upper) Bounds
    {
        get
        {
            var (lower, upper) = profile.Bounds;
            return (foot + new Vector3(-upper.X, lower.Y, -upper.X), foot + upper with { Z = upper.X });
        }
    }

    public override float Along(Vector3 point) => (point.Y - Bounds.Lower.Y) / (Bounds.Upper.Y - Bounds.Lower.Y);

    protected override void Build(MeshMaker mesh, float grain)
    {
        var segments = Segments(profile.Bounds.Upper.X, grain);
        var points = isRound ? profile.Open(grain) : [.. profile.Places];
        if (points[0].X > 0)
            points.Insert(0, points[0] with { X = 0 });
        if (points[^1].X > 0)
            points.Add(points[^1] with { X = 0 });

        var rings = new List<int[]>();
        for (var i = 0; i < points.Count; i++)
        {
            rings.Add(Circle(points[i]));
            if (i > 0 && i < points.Count - 1 && Vector3.Dot(Heading(i - 1), Heading(i)) < Crease)
                rings.Add(Circle(points[i]));
        }
        mesh.Join(rings);

        Vector3 Heading(int from) => Vector3.Normalize(points[from + 1] - points[from]);

        int[] Circle(Vector3 point) => Ring(point.X > 0 ? segments : 1, step =>
        {
            var round = Around(step, segments) * point.X;
            return Add(mesh, foot + new Vector3(round.Y, point.Y, round.X));
        });
    }
}
