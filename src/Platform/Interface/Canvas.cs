using System.Numerics;

namespace Platform;

/// <summary>
/// Shows the interface elements below it. One at the top covers the window: its units are such that <see cref="Reference"/> fits in, and the
/// rest of the window is added to it. One below another canvas only moves its elements to a sorting layer and order of their own.
/// </summary>
public sealed class Canvas : Component
{
    static readonly List<Canvas> tops = [];

    Vector2 reference = new(1080, 1920);
    Camera? camera;

    /// <summary>The camera whose view it fills, which becomes orthographic; canvases without one stand before the origin.</summary>
    public Camera? Camera
    {
        get => camera;
        set
        {
            camera = value;
            Fit();
        }
    }

    /// <summary>Pixels in a canvas unit.</summary>
    public float ScaleFactor { get; private set; } = 1;

    public Vector2 Reference
    {
        get => reference;
        set
        {
            reference = value;
            Fit();
        }
    }

    public string SortingLayer { get; set; } = "Default";
    public int Order { get; set; }

    /// <summary>Brings sizes and layout up to date at once.</summary>
    public static void UpdateAll()
    {
        FitAll();
        Layout.Run();
    }

    /// <summary>All active canvases that lie in no other.</summary>
    public static IReadOnlyList<Canvas> Tops => tops;

    /// <summary>The canvas at the top, which says how large everything below appears.</summary>
    public static Canvas? Above(Transform at)
    {
        Canvas? found = null;
        for (var above = at; above != null; above = above.Parent)
            if (above is UiRect)
                found = above.Object.Get<Canvas>() ?? found;
        return found;
    }

    /// <summary>Maps from a space with this place in the world to window pixels.</summary>
    internal Matrix3x2 Project(in Matrix4x4 world)
    {
        var scale = ScaleFactor;
        var centre = Transform.Position;
        return new Matrix3x2(
            world.M11 * scale, world.M12 * scale, world.M21 * scale, world.M22 * scale,
            (world.M41 - centre.X) * scale + Screen.Width / 2f, (world.M42 - centre.Y) * scale + Screen.Height / 2f);
    }

    internal static void FitAll()
    {
        // A component that is told of a new size may switch canvases on or off.
        foreach (var canvas in tops.ToArray())
            canvas.Fit();
    }

    /// <summary>To be called when it may have come below another canvas, or out from under one.</summary>
    internal void FindStand()
    {
        if (!Running || Above(Transform) != this)
            tops.Remove(this);
        else if (!tops.Contains(this))
            tops.Add(this);
        Fit();
    }

    internal override void RunningChanged() => FindStand();

    void Fit()
    {
        if (!tops.Contains(this) || Transform is not UiRect rect || Screen.Width <= 0 || Screen.Height <= 0)
            return;

        ScaleFactor = Math.Min(Screen.Width / reference.X, Screen.Height / reference.Y);
        rect.Anchor(Alignment.Centre, 0, 0, Screen.Width / ScaleFactor, Screen.Height / ScaleFactor);
        if (Camera.Live() is not { } seeing)
            return;

        const float distance = 100;
        (seeing.Orthographic, seeing.HalfHeight) = (true, rect.Size.Y / 2);
        rect.Position = seeing.Transform.Position + seeing.Transform.Forward * distance;
    }
}
