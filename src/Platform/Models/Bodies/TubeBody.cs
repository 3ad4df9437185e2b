using System.Numerics;

namespace Platform.Models;

/// <summary>A round or flat band along a smooth way: capsules, cones, tails, horns, ribbons.</summary>
/// <param name="flatness">Thickness as a share of the width; a flat band lies across the x axis.</param>
sealed class TubeBody(Way way, float start, float end, float flatness, bool hasRoundEnds) : Body
{
    /// <summary>The grain of the way along which distances are measured.</summary>
    const float MeasuringGrain = 0.06f;

    readonly Line measured = new(way.Open(MeasuringGrain));

    /// <summary>Points, and for each the share of the whole length that lies before it.</summary>
    sealed class Line(List<Vector3> points)
    {
        public readonly List<Vector3> Points = points;
        public readonly float[] Shares = Way.Shares(points);
    }

    public override bool CanMelt => true;

    public override (Vector3, Vector3) Bounds
    {
        get
        {
            var radius = new Vector3(MathF.Max(start, end));
            return (measured.Points.Aggregate(Vector3.Min) - radius, measured.Points.Aggregate(Vector3.Max) + radius);
        }
    }

    public override float Distance(Vector3 point)
    {
        var (at, distance) = Nearest(point);
        return distance - float.Lerp(start, end, at);
    }

    public override float Along(Vector3 point) => Nearest(point).At;

    protected override void Build(MeshMaker mesh, float grain)
    {
        var segments = Segments(MathF.Max(start, end), grain);
        var points = way.Open(grain);
        var shares = Way.Shares(points);
        var rings = new List<int[]>();
        var side = Vector3.UnitX;
        for (var i = 0; i < points.Count; i++)
        {
            var forward = Way.Direction(points, i);
            if (MathF.Abs(Vector3.Dot(side, forward)) > 0.95f)
                side = Vector3.UnitZ;
            side = Vector3.Normalize(side - forward * Vector3.Dot(side, forward));
            var up = Vector3.Cross(forward, side) * flatness;
            var (middle, radius) = (points[i], float.Lerp(start, end, shares[i]));

            if (i == 0)
                rings.AddRange(End(-forward).Reverse());
            rings.Add(Circle(middle, radius));
            if (i == points.Count - 1)
                rings.AddRange(End(forward));

            int[] Circle(Vector3 centre, float size) => Ring(size > 1e-5f ? segments : 1, step =>
            {
                var round = Around(step, segments) * size;
                return Add(mesh, centre + side * round.X + up * round.Y);
            });

            // A flat end has a rim of its own, so that the light shows an edge there.
            IEnumerable<int[]> End(Vector3 outwards)
            {
                if (radius == 0)
                    return [];
                if (!hasRoundEnds)
                    return [Circle(middle, radius), Circle(middle, 0)];

                var depth = radius * MathF.Min(flatness * 2, 1);
                return Quarter(depth, grain).Select(arc => Circle(middle + outwards * depth * arc.Y, radius * arc.X));
            }
        }
        mesh.Join(rings);
    }

    (float At, float Distance) Nearest(Vector3 point)
    {
        var (points, best) = (measured.Points, (At: 0f, Distance: float.MaxValue));
        for (var i = 1; i < points.Count; i++)
        {
            var step = points[i] - points[i - 1];
            var t = Math.Clamp(Vector3.Dot(point - points[i - 1], step) / step.LengthSquared(), 0, 1);
            var distance = Vector3.Distance(point, points[i - 1] + step * t);
            if (distance < best.Distance)
                best = (float.Lerp(measured.Shares[i - 1], measured.Shares[i], t), distance);
        }
        return best;
    }
}
