using System.Numerics;

namespace Platform;

/// <summary>Looks along its forward axis and shows the layers that it is told to. Screen points are window pixels from the bottom left.</summary>
public class Camera : Component
{
    float? aspect;

    /// <summary>All enabled cameras, in no order.</summary>
    public static List<Camera> All { get; } = [];

    public bool Orthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    public float HalfHeight { get; set; } = 5;

    /// <summary>The angle from bottom to top that a perspective camera sees, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000;

    /// <summary>Width by height; follows the picture until it is set.</summary>
    public float Aspect
    {
        get => aspect ?? (Pixels.Height > 0 ? Pixels.Width / Pixels.Height : 1);
        set => aspect = value;
    }

    /// <summary>Takes the place of the projection that follows from the other values.</summary>
    public Matrix4x4? Projection { get; set; }

    /// <summary>The part of the window or target that it fills, in shares from 0 to 1.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The part of the window or target that it fills, in pixels.</summary>
    public Rect Pixels
    {
        get
        {
            var (width, height) = Target.Live() is { } target ? (target.Width, target.Height) : (FrameLoop.Host.Width, FrameLoop.Host.Height);
            return new(Viewport.X * width, Viewport.Y * height, Viewport.Width * width, Viewport.Height * height);
        }
    }

    /// <summary>One bit for each layer that it shows.</summary>
    public int Layers { get; set; } = -1;

    /// <summary>Cameras with a higher number draw over those with a lower one.</summary>
    public int Order { get; set; }

    /// <summary>What it fills its picture with first; null leaves what is there.</summary>
    public Colour? Background { get; set; } = Colour.Black;

    /// <summary>Draws into this picture instead of the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>Maps from the world to the camera's own space: x right, y up, z the distance.</summary>
    public Matrix4x4 View
    {
        get
        {
            var back = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation));
            return Matrix4x4.CreateTranslation(-Transform.Position) * back;
        }
    }

    /// <summary>Maps from the camera's own space to the picture: x and y from -1 to 1, depth from 0 to 1.</summary>
    public Matrix4x4 Lens => Projection ?? (Orthographic
        ? Matrix4x4.CreateOrthographicLeftHanded(HalfHeight * 2 * Aspect, HalfHeight * 2, Near, Far)
        : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(FieldOfView * MathF.PI / 180, Aspect, Near, Far));

    /// <summary>Draws once into the target, whether the camera is enabled or not.</summary>
    public void RenderNow() => FrameLoop.Host.Render(this);

    /// <summary>Aspect and projection follow the other values again.</summary>
    public void Reset() => (aspect, Projection) = (null, null);

    /// <summary>The pixel that shows a point, with its distance as z.</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var (share, pixels) = (ToViewport(world), Pixels);
        return new(pixels.X + share.X * pixels.Width, pixels.Y + share.Y * pixels.Height, share.Z);
    }

    /// <summary>The point at a pixel and a distance.</summary>
    public Vector3 FromScreen(Vector3 screen)
    {
        var pixels = Pixels;
        return FromViewport(new((screen.X - pixels.X) / pixels.Width, (screen.Y - pixels.Y) / pixels.Height, screen.Z));
    }

    /// <summary>Where a point shows, in shares of the picture from 0 to 1, with its distance as z.</summary>
    public Vector3 ToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world, View);
        var flat = Vector4.Transform(seen, Lens);
        return new((flat.X / flat.W + 1) / 2, (flat.Y / flat.W + 1) / 2, seen.Z);
    }

    public Vector3 FromViewport(Vector3 share)
    {
        var (lens, z) = (Lens, share.Z);
        var w = z * lens.M34 + lens.M44;
        var x = ((share.X * 2 - 1) * w - z * lens.M31 - lens.M41) / lens.M11;
        var y = ((share.Y * 2 - 1) * w - z * lens.M32 - lens.M42) / lens.M22;
        return Transform.Position + Vector3.Transform(new Vector3(x, y, z), Transform.Rotation);
    }

    /// <summary>The ray from the nearest point that shows at the pixel into the scene.</summary>
    public Ray RayAt(Vector2 screen)
    {
        var near = FromScreen(new(screen, Near));
        return new(near, Vector3.Normalize(FromScreen(new(screen, Far)) - near));
    }

    /// <summary>Whether any of the box may show.</summary>
    public bool Sees(Box box)
    {
        var flat = View * Lens;
        Span<int> outside = stackalloc int[6];
        for (var i = 0; i < 8; i++)
        {
            var p = Vector4.Transform(box.Corner(i), flat);
            if (p.X < -p.W)
                outside[0]++;
            if (p.X > p.W)
                outside[1]++;
            if (p.Y < -p.W)
                outside[2]++;
            if (p.Y > p.W)
                outside[3]++;
            if (p.Z < 0)
                outside[4]++;
            if (p.Z > p.W)
                outside[5]++;
        }

        return !outside.Contains(8);
    }

    internal override void RunningChanged() => Registry.Change(All, this);
}
