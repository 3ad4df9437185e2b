using System.Numerics;

namespace Platform.Models;

/// <summary>A smooth outline blown up like a cushion: wings, leaves, ears, flames, hearts. Its centre must see all of the outline.</summary>
/// <param name="curl">How far its sides bend forwards.</param>
sealed class PadBody(Vector3 middle, float thickness, Way outline, float curl) : Body
{
    public override (Vector3, Vector3) Bounds => (middle + outline.Bounds.Lower, middle + outline.Bounds.Upper);
    public override Vector3 Middle => middle;

    public override float Along(Vector3 point) => (point - middle).Length() / outline.Places.Max(place => place.Length());

    protected override void Build(MeshMaker mesh, float grain)
    {
        var (edge, centre) = (outline.Closed(grain, longest: curl == 0 ? float.MaxValue : grain * 1.5f), outline.Centre);
        var rows = Math.Max(Steps(thickness / 2, MathF.PI / 2, grain), 2) * 2;
        mesh.Join([.. Enumerable.Range(0, rows + 1).Select(Row)]);

        int[] Row(int row) => Ring(row % rows == 0 ? 1 : edge.Count, step =>
        {
            var arc = Around(row, rows * 2);
            var point = Vector3.Lerp(centre, edge[step], arc.Y);
            return Add(mesh, middle + point with { Z = arc.X * thickness / 2 + curl * point.X * point.X });
        });
    }
}
