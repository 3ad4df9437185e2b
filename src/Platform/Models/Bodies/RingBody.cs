/*
 * Models a torus around the y axis, both as a distance for melting and as triangles: Build sweeps
 * a small circle round the large one and joins each slice to the next.
 */
using System.Numerics;

namespace Platform.Models;

/// <summary>A round tube in a circle that lies flat: collars, belts, halos.</summary>
sealed class RingBody(Vector3 centre, float radius, float thickness) : Body
{
    /// <summary>
    /// From the centre to the outermost skin; Build also takes its slice count from this outer
    /// radius, where edges are longest.
    /// </summary>
    readonly Vector3 reach = new(radius + thickness, thickness, radius + thickness);

    public override bool CanMelt => true;
    public override (Vector3, Vector3) Bounds => (centre - reach, centre + reach);

    public override float Distance(Vector3 point)
    {
        point -= centre;
        return float.Hypot(float.Hypot(point.X, point.Z) - radius, point.Y) - thickness;
    }

    protected override void Build(MeshMaker mesh, float grain)
    {
        var (slices, segments) = (Segments(reach.X, grain), Segments(thickness, grain));
        var rings = Enumerable.Range(0, slices).Select(Slice).ToList();
        // The first ring comes again at the end, so the tube closes on the very same corners and
        // shows no seam.
        mesh.Join([.. rings, rings[0]]);

        int[] Slice(int slice) => Ring(segments, step =>
        {
            var (along, round) = (Around(slice, slices), Around(step, segments));
            var outwards = new Vector3(along.X, 0, along.Y);
            var normal = outwards * round.X + Vector3.UnitY * round.Y;
            return Add(mesh, centre + outwards * radius + normal * thickness, normal);
        });
    }
}
