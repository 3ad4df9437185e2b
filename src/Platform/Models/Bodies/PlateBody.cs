using System.Numerics;

namespace Platform.Models;

/// <summary>A flat outline with straight, sharp edges that is thickest in its centre: blades, stars. The centre must see every corner.</summary>
sealed class PlateBody(Vector3 middle, float thickness, Way outline) : Body
{
    public override (Vector3, Vector3) Bounds => (middle + outline.Bounds.Lower, middle + outline.Bounds.Upper);
    public override Vector3 Middle => middle;

    protected override void Build(MeshMaker mesh, float grain)
    {
        var ridge = Vector3.UnitZ * thickness / 2;
        // Front and back have edges of their own, so that each is lit as a face.
        mesh.Join([[Add(mesh, middle + outline.Centre + ridge)], Edge(), Edge(), [Add(mesh, middle + outline.Centre - ridge)]]);

        int[] Edge() => [.. outline.Places.Select(point => Add(mesh, middle + point))];
    }
}
