using System.Numerics;

namespace Platform.Models;

/// <summary>
/// A simple body that figures are made of. It can make its own triangles, and those kinds that know the distance to their surface can
/// melt with others.
/// </summary>
abstract class Body
{
    /// <summary>The grain is the length of an edge on a ball of this radius. Tighter curves get shorter edges, wider ones longer.</summary>
    const float GrainRadius = 0.3f;

    public int Bone { get; private set; }
    public int SecondBone { get; private set; }

    /// <summary>From the space in which it was written to the model's.</summary>
    public Matrix4x4 Placement { get; private set; } = Matrix4x4.Identity;

    /// <summary>How much larger the placement makes it.</summary>
    public float Scale => Vector3.TransformNormal(Vector3.UnitX, Placement).Length();

    public virtual bool CanMelt => false;

    /// <summary>The corners of the box round it before it is placed.</summary>
    public abstract (Vector3 Lower, Vector3 Upper) Bounds { get; }

    /// <summary>The point about which the body turns unless told otherwise.</summary>
    public virtual Vector3 Middle => (Bounds.Lower + Bounds.Upper) / 2;

    /// <summary>The points of a circle with radius 1 in the plane of x and y.</summary>
    public static Vector3 Around(float step, int steps)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * step / steps);
        return new Vector3(cos, sin, 0);
    }

    /// <summary>The number of edges that an arc needs.</summary>
    public static int Steps(float radius, float angle, float grain) => Math.Max((int)(angle * MathF.Sqrt(radius * GrainRadius) / grain + 0.6f), 1);

    /// <summary>A copy that is moved on by a matrix and bends from one bone to another.</summary>
    public Body Placed(in Matrix4x4 matrix, int bone, int secondBone)
    {
        var copy = (Body)MemberwiseClone();
        copy.Placement = Placement * matrix;
        copy.Bone = bone;
        copy.SecondBone = secondBone;
        return copy;
    }

    /// <summary>How far a point is outside (or, below 0, inside) the body before it is placed.</summary>
    public virtual float Distance(Vector3 point) => throw new NotSupportedException();

    /// <summary>How far along the way from the first to the second bone a point is, from 0 to 1.</summary>
    public virtual float Along(Vector3 point) => 0;

    /// <summary>Adds its triangles to the part that is being made.</summary>
    public virtual void AddTo(MeshMaker mesh, float grain)
    {
        Build(mesh, grain / MathF.Sqrt(Scale));
        mesh.TurnOutwards();
    }

    protected abstract void Build(MeshMaker mesh, float grain);

    /// <summary>Adds a corner; without a normal the triangles round it decide.</summary>
    protected int Add(MeshMaker mesh, Vector3 point, Vector3 normal = default)
    {
        var share = Bone == SecondBone ? 0 : Math.Clamp(Along(point), 0, 1);
        return mesh.Add(Vector3.Transform(point, Placement), Vector3.TransformNormal(normal, Placement), Bone, SecondBone, 1 - share * share * (3 - 2 * share));
    }

    /// <summary>The number of edges round a circle: even, so that both sides look alike.</summary>
    protected static int Segments(float radius, float grain) => Math.Max(Steps(radius, MathF.PI, grain), 2) * 2;

    /// <summary>The points of a round end, from just after its widest place to its tip: x the share of the width, y that of the length.</summary>
    protected static IEnumerable<Vector3> Quarter(float radius, float grain)
    {
        var steps = Steps(radius, MathF.PI / 2, grain);
        return Enumerable.Range(1, steps).Select(step => Around(step, steps * 4));
    }

    protected static int[] Ring(int count, Func<int, int> corner) => [.. Enumerable.Range(0, count).Select(corner)];
}
