/*
 * Turns simple shapes into triangles that are bound to one or two bones. Each Build works out its
 * corners before placement and hands them to Add, which weighs the bones, applies Placement and
 * passes the corner to the MeshMaker. Ball, lathe and tube collect rings and let Join close them,
 * while box and plate emit their faces themselves. Bounds, Distance and Along use the space before
 * placement too, so a point from the model must be taken back through Placement first. Bones and
 * Placement have to be set before Build, because Add reads them for every corner.
 */
using System.Numerics;

namespace Platform.Models;

/// <summary>
/// A simple body that figures are made of, in the model's space. It can make its own triangles, and those kinds that know
/// the distance to their surface can melt with others.
/// </summary>
abstract class Body
{
    /// <summary>
    /// With both equal the body is rigid: Add skips Along and gives the bone full weight. MeshMaker
    /// stores them as bytes, so they must lie between 0 and 255.
    /// </summary>
    public int Bone, SecondBone;

    /// <summary>Turns the shape about its middle, and mirrors it for the left side.</summary>
    public Matrix4x4 Placement = Matrix4x4.Identity;

    /// <summary>How much larger the placement makes it.</summary>
    public float Scale = 1;

    /// <summary>
    /// A kind that returns true must override Distance as well, since the one here throws.
    /// </summary>
    public virtual bool CanMelt => false;

    /// <summary>The corners of the box round the shape before it is placed.</summary>
    public abstract (Vector3 Lower, Vector3 Upper) Bounds { get; }

    /// <summary>How far a point is outside (or, below 0, inside) the shape before it is placed.</summary>
    public virtual float Distance(Vector3 point) => throw new NotSupportedException();

    /// <summary>How far along the way from the first to the second bone a point is, from 0 to 1.</summary>
    public virtual float Along(Vector3 point) => 0;

    /// <summary>Adds the triangles; grain is the length that an edge should have.</summary>
    public abstract void Build(MeshMaker mesh, float grain);

    /// <summary>
    /// Along must see the point before it is placed. A normal left at zero stays zero through the
    /// transform, which tells MeshMaker to take it from the faces around the corner.
    /// </summary>
    protected int Add(MeshMaker mesh, Vector3 point, Vector3 normal = default)
    {
        // The weight of the first bone falls from 1 to 0 along a curve that is level at both ends,
        // so the skin doesn't crease where the blend begins. A share of 0.25 leaves it 0.84, and
        // 0.5 leaves 0.5.
        var share = Bone == SecondBone ? 0 : Math.Clamp(Along(point), 0, 1);
        return mesh.Add(
            Vector3.Transform(point, Placement), Vector3.TransformNormal(normal, Placement), Bone, SecondBone, 1 - share * share * (3 - 2 * share));
    }

    /// <summary>
    /// Halving before rounding and doubling afterwards makes the count even, unless an odd limit
    /// takes over. Radius 0.1 at grain 0.05 gives 12.57 edges, hence 12.
    /// </summary>
    protected static int Segments(float radius, float grain, int least = 6, int most = 32) =>
        Math.Clamp((int)MathF.Round(MathF.Tau * radius / grain / 2) * 2, least, most);

    /// <summary>Joins rings of points into a closed skin. A ring of one point closes an end.</summary>
    protected static void Join(MeshMaker mesh, List<int[]> rings)
    {
        // Neighbouring rings need equally many corners unless one has a single corner. Their order
        // decides which way the faces look: reversed rings turn the skin inside out.
        for (var i = 1; i < rings.Count; i++)
        {
            var (a, b) = (rings[i - 1], rings[i]);
            var count = Math.Max(a.Length, b.Length);
            for (var k = 0; k < count; k++)
            {
                var next = (k + 1) % count;
                // Where both rings have one corner, the triangle has two corners in one place and
                // MeshMaker drops it.
                if (a.Length == 1)
                    mesh.Triangle(a[0], b[k], b[next]);
                else if (b.Length == 1)
                    mesh.Triangle(a[k], b[0], a[next]);
                else
                    mesh.Quad(a[k], b[k], b[next], a[next]);
            }
        }
    }
}

/// <summary>A ball, or an egg with three different radii.</summary>
sealed class BallBody(Vector3 centre, Vector3 radii) : Body
{
    public override bool CanMelt => true;
    public override (Vector3, Vector3) Bounds => (centre - radii, centre + radii);

    public override float Distance(Vector3 point)
    {
        // Exact for a ball, close to it near the skin of an egg, and 0 on the surface of either.
        // With all radii 2 and a point 3 away, inner is 1.5 long and outer 0.75, which gives 1.5 *
        // 0.5 / 0.75 = 1.
        var inner = (point - centre) / radii;
        var outer = (inner / radii).Length();
        var length = inner.Length();
        // In the centre both lengths are 0 and the quotient has no value, so the smallest radius
        // stands in.
        return outer < 1e-6f ? -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z)) : length * (length - 1) / outer;
    }

    public override void Build(MeshMaker mesh, float grain)
    {
        var segments = Segments(MathF.Max(radii.X, radii.Z), grain);
        // Rows span only half a turn, so they need half the segments of a full circle.
        var rows = Math.Max(3, Segments(MathF.Max(radii.Y, radii.X), grain) / 2);
        var rings = new List<int[]>();
        for (var row = 0; row <= rows; row++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * row / rows);
            rings.Add([.. Enumerable.Range(0, row == 0 || row == rows ? 1 : segments).Select(k =>
            {
                // Odd rows are shifted by half a segment, which makes the triangles between rows
                // more even.
                var (across, away) = MathF.SinCos(MathF.Tau * (k + row % 2 * 0.5f) / segments);
                var direction = new Vector3(across * sin, cos, away * sin);
                // Dividing by the radii once more gives the true normal of an egg; the direction
                // itself would only fit a ball.
                return Add(mesh, centre + direction * radii, Vector3.Normalize(direction / radii));
            })]);
        }
        Join(mesh, rings);
    }
}

/// <summary>A box with round edges.</summary>
sealed class BoxBody(Vector3 centre, Vector3 size, float round) : Body
{
    /// <summary>
    /// Half the size of the inner box round which the edge is rolled: size 1 and round 0.1 leave
    /// 0.4.
    /// </summary>
    readonly Vector3 core = Vector3.Max(size / 2 - new Vector3(round), Vector3.Zero);

    public override bool CanMelt => true;
    public override (Vector3, Vector3) Bounds => (centre - size / 2, centre + size / 2);

    public override float Distance(Vector3 point)
    {
        // Outside the core the first term counts, inside it the second, and round moves the
        // surface outwards. For size 1 and round 0.1, the centre gives 0 - 0.4 - 0.1 = -0.5.
        var q = Vector3.Abs(point - centre) - core;
        return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - round;
    }

    public override void Build(MeshMaker mesh, float grain)
    {
        Span<Vector3> axes = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];
        for (var side = 0; side < 6; side++)
        {
            var out_ = axes[side % 3] * (side < 3 ? 1 : -1);
            var (across, up) = (axes[(side + 1) % 3], axes[(side + 2) % 3]);
            var grid = new int[16];
            for (var i = 0; i < 16; i++)
            {
                // The two middle lines of the grid bound the flat part; the outer ones lie half-way round the edge.
                var (column, row) = (i % 4, i / 4);
                // The outer lines lean 45 degrees towards the next side, which computes the same
                // places and normals there, so the sides meet without a gap or a visible seam.
                var bend = out_ + across * (column is 0 ? -1 : column is 3 ? 1 : 0) + up * (row is 0 ? -1 : row is 3 ? 1 : 0);
                var corner = out_ + across * (column < 2 ? -1 : 1) + up * (row < 2 ? -1 : 1);
                var direction = Vector3.Normalize(bend);
                grid[i] = Add(mesh, centre + corner * core + direction * round, direction);
            }
            // Nine quads per side, whatever the grain; the last column and row only end them.
            // Opposite sides share across and up, so the corner order is swapped to let both face
            // outwards. With round 0 the outer quads shrink to nothing and are dropped.
            for (var i = 0; i < 11; i++)
                if (i % 4 != 3)
                    if (side < 3)
                        mesh.Quad(grid[i], grid[i + 4], grid[i + 5], grid[i + 1]);
                    else
                        mesh.Quad(grid[i], grid[i + 1], grid[i + 5], grid[i + 4]);
        }
    }
}

/// <summary>A body turned about an upright axis, from its profile of radii and heights.</summary>
sealed class LatheBody(Vector3 foot, (float Radius, float Height)[] profile) : Body
{
    /// <summary>
    /// These three scan the profile at each use, and it must not be empty.
    /// </summary>
    float Widest => profile.Max(point => point.Radius);
    float Lowest => profile.Min(point => point.Height);
    float Highest => profile.Max(point => point.Height);

    public override (Vector3, Vector3) Bounds =>
        (foot + new Vector3(-Widest, Lowest, -Widest), foot + new Vector3(Widest, Highest, Widest));

    /// <summary>
    /// Height alone decides, not the order of the profile, and the heights must differ.
    /// </summary>
    public override float Along(Vector3 point) => (point.Y - foot.Y - Lowest) / (Highest - Lowest);

    public override void Build(MeshMaker mesh, float grain)
    {
        var segments = Segments(Widest, grain, 8);
        var rings = new List<int[]>();
        for (var i = 0; i < profile.Length; i++)
        {
            // An end with a radius would stay open, so a corner on the axis closes it; an end of
            // radius 0 is already a point. It goes in before the first ring and after the last to
            // keep the rings in order.
            if (i == 0 && profile[i].Radius > 0)
                rings.Add([Add(mesh, foot + new Vector3(0, profile[i].Height, 0))]);
            rings.Add(Ring(profile[i]));
            if (i == profile.Length - 1 && profile[i].Radius > 0)
                rings.Add([Add(mesh, foot + new Vector3(0, profile[i].Height, 0))]);
        }
        Join(mesh, rings);

        int[] Ring((float Radius, float Height) at) =>
            [.. Enumerable.Range(0, at.Radius > 0 ? segments : 1).Select(k =>
            {
                var (across, away) = MathF.SinCos(MathF.Tau * k / segments);
                return Add(mesh, foot + new Vector3(across * at.Radius, at.Height, away * at.Radius));
            })];
    }
}

/// <summary>A round or flat band along a smooth way: capsules, cones, tails, horns, ribbons.</summary>
sealed class TubeBody : Body
{
    const int StepsBetween = 3;

    readonly Vector3[] way;
    /// <summary>
    /// For each point of the way the share of its length that lies before it, so radius and bone
    /// weight follow length rather than the number of points.
    /// </summary>
    readonly float[] reach;
    readonly float start, end, flatness;
    readonly bool hasRoundEnds;

    /// <param name="flatness">Thickness as a share of the width; a flat band lies across the x axis.</param>
    public TubeBody(Vector3[] points, float start, float end, float flatness, bool hasRoundEnds)
    {
        (this.start, this.end, this.flatness, this.hasRoundEnds) = (start, end, flatness, hasRoundEnds);
        way = points.Length == 2 ? points : Smooth(points);
        reach = new float[way.Length];
        for (var i = 1; i < way.Length; i++)
            reach[i] = reach[i - 1] + Vector3.Distance(way[i - 1], way[i]);
        // The floor avoids a division by zero when all points coincide.
        var length = MathF.Max(reach[^1], 1e-6f);
        for (var i = 1; i < way.Length; i++)
            reach[i] /= length;
    }

    public override bool CanMelt => true;

    public override (Vector3, Vector3) Bounds
    {
        get
        {
            // The way already holds the smoothed points, so a curve that swings out beyond the
            // given ones is covered.
            var radius = new Vector3(MathF.Max(start, end));
            return (way.Aggregate(Vector3.Min) - radius, way.Aggregate(Vector3.Max) + radius);
        }
    }

    public override float Distance(Vector3 point)
    {
        var (at, distance) = Nearest(point);
        // The radius is taken at the nearest place: half-way from 0.2 to 0.1 it is 0.15.
        return distance - float.Lerp(start, end, at);
    }

    public override float Along(Vector3 point) => Nearest(point).At;

    (float At, float Distance) Nearest(Vector3 point)
    {
        var best = (At: 0f, Distance: float.MaxValue);
        for (var i = 1; i < way.Length; i++)
        {
            var step = way[i] - way[i - 1];
            // Clamping keeps the place on this piece; a piece without length counts as its first
            // point.
            var t = step.LengthSquared() > 0 ? Math.Clamp(Vector3.Dot(point - way[i - 1], step) / step.LengthSquared(), 0, 1) : 0;
            var distance = Vector3.Distance(point, way[i - 1] + step * t);
            if (distance < best.Distance)
                best = (float.Lerp(reach[i - 1], reach[i], t), distance);
        }
        return best;
    }

    public override void Build(MeshMaker mesh, float grain)
    {
        var segments = flatness < 0.5f ? grain < 0.05f ? 10 : 6 : Segments(MathF.Max(start, end), grain, 5);
        var rings = new List<int[]>();
        var side = Vector3.UnitX;
        for (var i = 0; i < way.Length; i++)
        {
            var forward = Vector3.Normalize(way[Math.Min(i + 1, way.Length - 1)] - way[Math.Max(i - 1, 0)]);
            // Within about 18 degrees of the way too little of the side would remain after the
            // projection below, so another axis takes over.
            if (MathF.Abs(Vector3.Dot(side, forward)) > 0.95f)
                side = Vector3.UnitZ;
            // Each ring starts from the side of the one before, which keeps corner k near corner k
            // of the next ring and the band from twisting.
            side = Vector3.Normalize(side - forward * Vector3.Dot(side, forward));
            var up = Vector3.Cross(forward, side);
            var radius = float.Lerp(start, end, reach[i]);
            if (i == 0)
                AddEnd(-1);
            rings.Add(Ring(way[i], radius));
            if (i == way.Length - 1)
                AddEnd(1);

            void AddEnd(int direction)
            {
                // A flat band gets a shallower cap: radius 0.2 with flatness 0.25 gives 0.1, while
                // from flatness 0.5 on the cap is as deep as the radius.
                var depth = hasRoundEnds ? radius * MathF.Min(flatness * 2, 1) : 0;
                int[] tip = [Add(mesh, way[i] + forward * direction * depth)];
                // A deep enough cap gets a ring about half-way round its arc, as 0.7 is nearly the
                // sine and cosine of 45 degrees. A flat end repeats the rim in the same place with
                // corners of its own, so that the light breaks there.
                int[] shoulder = depth > grain / 3
                    ? Ring(way[i] + forward * direction * depth * 0.7f, radius * 0.7f)
                    : depth == 0 && radius > 0 ? Ring(way[i], radius) : [];
                // At the start the tip comes before the shoulder, at the end after it, so that all
                // rings run one way.
                if (direction < 0)
                    rings.Add(tip);
                if (shoulder.Length > 0)
                    rings.Add(shoulder);
                if (direction > 0)
                    rings.Add(tip);
            }

            int[] Ring(Vector3 centre, float size) => size <= 0
                ? [Add(mesh, centre)]
                : [.. Enumerable.Range(0, segments).Select(k =>
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * k / segments);
                    return Add(mesh, centre + (side * cos + up * sin * flatness) * size);
                })];
        }
        Join(mesh, rings);
    }

    static Vector3[] Smooth(Vector3[] points)
    {
        var smooth = new List<Vector3>();
        // A Catmull-Rom curve through all given points, with the end points standing in for their
        // missing neighbours. Each piece stops short of its end, so the last point is added
        // afterwards; 4 points become 10.
        for (var i = 0; i < points.Length - 1; i++)
            for (var step = 0; step < StepsBetween; step++)
                smooth.Add(Between(points[Math.Max(i - 1, 0)], points[i], points[i + 1], points[Math.Min(i + 2, points.Length - 1)], step / (float)StepsBetween));
        smooth.Add(points[^1]);
        return [.. smooth];
    }

    static Vector3 Between(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float t) =>
        0.5f * (2 * from + (to - before) * t + (2 * before - 5 * from + 4 * to - after) * t * t + (3 * from - before - 3 * to + after) * t * t * t);
}

/// <summary>A flat outline that is thickest in the middle: blades, leaves, wings, stars. The middle must see every corner.</summary>
sealed class PlateBody(Vector3 middle, float thickness, Vector2[] outline) : Body
{
    public override (Vector3, Vector3) Bounds
    {
        get
        {
            var reach = new Vector3(outline.Max(point => point.Length()));
            return (middle - reach, middle + reach);
        }
    }

    /// <summary>
    /// 0 in the middle and 1 at the farthest corner, so the second bone gains towards the tips.
    /// </summary>
    public override float Along(Vector3 point) => (point - middle).Length() / outline.Max(corner => corner.Length());

    public override void Build(MeshMaker mesh, float grain)
    {
        // The ridge sits over the mean of the corners, which need not be the middle that Along
        // measures from.
        var centre = outline.Aggregate(Vector2.Zero, (sum, point) => sum + point) / outline.Length;
        // Front and back have edges of their own, so that each is lit as a face.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var ridge = Add(mesh, middle + new Vector3(centre, side * thickness / 2));
            int[] edge = [.. outline.Select(point => Add(mesh, middle + new Vector3(point, side * thickness * 0.1f)))];
            // Seen from behind, the outline runs the other way round, so one side swaps two
            // corners.
            for (var i = 0; i < edge.Length; i++)
                if (side < 0)
                    mesh.Triangle(ridge, edge[i], edge[(i + 1) % edge.Length]);
                else
                    mesh.Triangle(ridge, edge[(i + 1) % edge.Length], edge[i]);
        }
    }
}
