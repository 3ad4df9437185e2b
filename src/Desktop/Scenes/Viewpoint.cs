using System.Numerics;

namespace Desktop.Scenes;

/// <summary>How the world gets into a picture: through a camera, onto a canvas, or along the sun's rays onto the ground.</summary>
sealed class Viewpoint
{
    /// <summary>The point that all lines of sight come from, with a w of 0 where they are parallel.</summary>
    readonly Vector4 deeper;

    /// <param name="size">Of the picture, in pixels.</param>
    public Viewpoint(in Matrix4x4 toClip, Vector2 size)
    {
        ToClip = toClip;
        Size = size;
        ToPixels = toClip * Matrix4x4.CreateScale(size.X / 2, size.Y / 2, 1);
        Matrix4x4.Invert(ToPixels, out var back);
        Right = back.X.AsVector3();
        Up = back.Y.AsVector3();
        deeper = back.Z;
        IsMirrored = toClip.GetDeterminant() < 0;
    }

    public Matrix4x4 ToClip { get; }
    public Vector2 Size { get; }

    /// <summary>Like <see cref="ToClip"/>, but after the division by w it counts pixels from the picture's middle.</summary>
    public Matrix4x4 ToPixels { get; }

    /// <summary>A step of one pixel, in the world, where w is 1.</summary>
    public Vector3 Right { get; }
    public Vector3 Up { get; }

    public bool IsMirrored { get; }

    /// <summary>The line of sight through the middle of the picture.</summary>
    public Vector3 Forward => Vector3.Normalize(Vector3.Cross(Right, Up)) * (IsMirrored ? -1 : 1);

    /// <summary>The line of sight through a point, away from the eye.</summary>
    public Vector3 Ray(Vector3 point) => Vector3.Normalize(deeper.AsVector3() - point * deeper.W);

    /// <summary>How many pixels a length of 1 takes at a point.</summary>
    public float PixelsPerUnit(Vector3 point) => 1 / (Up.Length() * MathF.Max(Vector4.Transform(point, ToPixels).W, 0.01f));

    /// <summary>Whether a ball may show in the picture.</summary>
    public bool Sees(Vector3 middle, float radius)
    {
        var seen = Vector4.Transform(middle, ToPixels);
        var beyond = Vector2.Abs(seen.AsVector2()) - Size / 2 * seen.W;
        return beyond.X * Right.Length() < radius && beyond.Y * Up.Length() < radius;
    }
}
