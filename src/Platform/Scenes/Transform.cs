using System.Numerics;

namespace Platform;

/// <summary>
/// Where a scene object is and whom it belongs to. x is right, y up, z away. World values are kept until something above moves;
/// when they are out of date, so are those of everything below, and marking stops there.
/// </summary>
public class Transform : Component
{
    static readonly List<Transform> none = [];

    List<Transform> children = none;
    Vector3 position, scale = Vector3.One;
    Quaternion rotation = Quaternion.Identity, worldRotation;
    Matrix4x4 world;
    bool outdated = true;

    public Transform? Parent
    {
        get => parent;
        set => SetParent(value, keepWorld: true);
    }
    Transform? parent;

    /// <summary>In their order. To change them, change their parent.</summary>
    public List<Transform> Children => children;

    public Vector3 LocalPosition { get => position; set => MoveTo(value); }

    public Quaternion LocalRotation
    {
        get => rotation;
        set
        {
            rotation = value;
            Outdate();
        }
    }

    public Vector3 LocalScale
    {
        get => scale;
        set
        {
            scale = value;
            Outdate();
        }
    }

    /// <summary>Degrees, from 0 to 360: pitch (55 looks down), yaw (90 looks to the right), roll. Roll is applied first, then pitch, then yaw.</summary>
    public Vector3 LocalEuler { get => Angles.Of(rotation); set => LocalRotation = Angles.Turn(value); }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = parent == null ? value : parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Renew();
            return worldRotation;
        }
        set => LocalRotation = parent == null ? value : Quaternion.Normalize(Quaternion.Inverse(parent.Rotation) * value);
    }

    public Vector3 Euler { get => Angles.Of(Rotation); set => Rotation = Angles.Turn(value); }

    /// <summary>How much larger than life it appears along its own axes; negative where it is mirrored.</summary>
    public Vector3 WorldScale
    {
        get
        {
            var m = World;
            return new(
                Vector3.Dot(new(m.M11, m.M12, m.M13), Vector3.Transform(Vector3.UnitX, worldRotation)),
                Vector3.Dot(new(m.M21, m.M22, m.M23), Vector3.Transform(Vector3.UnitY, worldRotation)),
                Vector3.Dot(new(m.M31, m.M32, m.M33), Vector3.Transform(Vector3.UnitZ, worldRotation)));
        }
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From its own space to the world's; points stand left of it (v * World).</summary>
    public Matrix4x4 World
    {
        get
        {
            Renew();
            return world;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    /// <summary>The inverse of <see cref="ToWorld"/>; zero where the object is squashed flat.</summary>
    public Vector3 ToLocal(Vector3 point) => Matrix4x4.Invert(World, out var back) ? Vector3.Transform(point, back) : Vector3.Zero;

    public void LookAt(Vector3 point)
    {
        var way = point - Position;
        if (way.LengthSquared() < 1e-12f)
            return;

        var pitch = -MathF.Atan2(way.Y, MathF.Sqrt(way.X * way.X + way.Z * way.Z));
        Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), pitch, 0);
    }

    /// <summary>Its place among its siblings; too large a number means the last.</summary>
    public int Index
    {
        get => parent != null ? parent.children.IndexOf(this) : Scene.Roots.IndexOf(Object);
        set
        {
            if (parent == null)
            {
                Scene.MoveRoot(Object, value);
                return;
            }

            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
            parent.ChildrenChanged();
        }
    }

    public void MoveLast() => Index = int.MaxValue;

    /// <summary>Whether the other one is this one or stands below it.</summary>
    public bool Holds(Transform? other)
    {
        while (other != null && other != this)
            other = other.parent;
        return other != null;
    }

    /// <summary>Moves the object below another one, or to the top of the scene.</summary>
    /// <param name="keepWorld">Whether it stays where it is in the world, or keeps its values relative to the parent.</param>
    public void SetParent(Transform? to, bool keepWorld)
    {
        if (to == parent && (to != null || Object.IsRoot))
            return;
        if (Holds(to))
            throw new ArgumentException($"{Object} can't be moved below itself ({to!.Object}).");

        var (place, turn, size) = keepWorld ? (Position, Rotation, WorldScale) : default;
        Detach();
        parent = to;
        if (to == null)
        {
            if (!Templates.IsBuilding)
                Scene.AddRoot(Object);
        }
        else
        {
            if (to.children == none)
                to.children = [];
            to.children.Add(this);
        }

        Outdate();
        ParentChanged();
        if (keepWorld)
        {
            (Position, Rotation) = (place, turn);
            var above = to?.WorldScale ?? Vector3.One;
            LocalScale = new(Divide(size.X, above.X), Divide(size.Y, above.Y), Divide(size.Z, above.Z));
        }

        to?.ChildrenChanged();
        Object.RefreshActivity();

        static float Divide(float a, float b) => b == 0 ? 0 : a / b;
    }

    /// <summary>Takes it from its parent or from the top of the scene.</summary>
    internal void Detach()
    {
        if (Object.IsRoot)
            Scene.RemoveRoot(Object);
        var from = parent;
        parent = null;
        if (from == null)
            return;

        from.children.Remove(this);
        from.ChildrenChanged();
    }

    /// <summary>Sets the local position. Rectangles keep their anchored position in step with it.</summary>
    internal virtual void MoveTo(Vector3 local)
    {
        position = local;
        Outdate();
    }

    /// <summary>It stands below another parent now, or below none.</summary>
    internal virtual void ParentChanged() { }

    /// <summary>A child has come, gone or changed its place.</summary>
    internal virtual void ChildrenChanged() { }

    void Outdate()
    {
        if (outdated)
            return;

        outdated = true;
        foreach (var child in children)
            child.Outdate();
    }

    void Renew()
    {
        if (!outdated)
            return;

        world = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation);
        world.Translation = position;
        worldRotation = rotation;
        if (parent != null)
        {
            parent.Renew();
            world *= parent.world;
            worldRotation = parent.worldRotation * rotation;
        }

        outdated = false;
    }
}
