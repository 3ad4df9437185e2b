using System.Numerics;

namespace Platform;

/// <summary>Lets the pointer find an object in space; see <see cref="Scene.Hit"/>.</summary>
public class BoxCollider : Component
{
    /// <summary>All enabled colliders, in no order.</summary>
    internal static List<BoxCollider> All { get; } = [];

    public Vector3 Centre { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>How far along the ray it is hit; null when it is not.</summary>
    internal float? Hit(Ray ray)
    {
        if (!Matrix4x4.Invert(Transform.World, out var back))
            return null;

        var way = Vector3.TransformNormal(ray.Direction, back);
        var stretch = way.Length();
        return new Box(Centre, Size).Hit(new(Vector3.Transform(ray.Origin, back), way / stretch)) / stretch;
    }

    internal override void RunningChanged() => Registry.Change(All, this);
}
