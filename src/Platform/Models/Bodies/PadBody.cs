using System.Numerics;

namespace Platform.Models;

/// <summary>A smooth outline blown up like a cushion: wings, leaves, ears, flames, hearts. Some point in it must see all of the outline.</summary>
/// <param name="curl">How far its sides bend forwards.</param>
sealed class PadBody(Vector3 middle, float thickness, Way outline, float curl) : Body
{
    public override (Vector3, Vector3) Bounds => (middle + outline.Bounds.Lower, middle + outline.Bounds.Upper);
    public override Vector3 Middle => middle;

    public override float Along(Vector3 point) => (point - middle).Length() / outline.Places.Max(place => place.Length());

    protected override void Build(MeshMaker mesh, float grain)
    {
        var edge = outline.Closed(grain, longest: curl == 0 ? float.MaxValue : grain * 1.5f);
        var centre = Lookout(edge, outline.Centre);
        var rows = Math.Max(Steps(thickness / 2, MathF.PI / 2, grain), 2) * 2;
        mesh.Join([.. Enumerable.Range(0, rows + 1).Select(Row)]);

        int[] Row(int row) => Ring(row % rows == 0 ? 1 : edge.Count, step =>
        {
            var arc = Around(row, rows * 2);
            var point = Vector3.Lerp(centre, edge[step], arc.Y);
            return Add(mesh, middle + point with { Z = arc.X * thickness / 2 + curl * point.X * point.X });
        });
    }

    /// <summary>
    /// A point near the given one that has every edge of the outline before it. Round any other the skin folds over, and the fold shows as a
    /// dotted line. The point steps towards the edge's inner side for as long as it is behind one.
    /// </summary>
    static Vector3 Lookout(List<Vector3> edge, Vector3 point)
    {
        const int tries = 60;
        const float margin = 0.01f;
        var sides = edge.Select((from, i) => (From: from, Way: edge[(i + 1) % edge.Count] - from)).ToList();
        var inwards = Vector3.UnitZ * MathF.Sign(sides.Sum(side => Vector3.Cross(side.From, side.Way).Z));
        var walls = sides.ConvertAll(side => (side.From, Normal: Vector3.Normalize(Vector3.Cross(inwards, side.Way))));
        var best = (Point: point, Room: float.MinValue);
        for (var i = 0; i < tries && best.Room < 0; i++)
        {
            var wall = walls.MinBy(one => Vector3.Dot(point - one.From, one.Normal));
            var room = Vector3.Dot(point - wall.From, wall.Normal);
            if (room > best.Room)
                best = (point, room);
            point += wall.Normal * (margin - room);
        }
        return best.Point;
    }
}
