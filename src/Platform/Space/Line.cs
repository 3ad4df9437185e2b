using System.Numerics;

namespace Platform;

/// <summary>A band through points, always turned to the camera.</summary>
public class Line : Renderer
{
    public List<Vector3> Points { get; } = [];

    /// <summary>Whether the points lie in the world or move with the object.</summary>
    public bool InWorld { get; set; } = true;

    public float StartWidth { get; set; } = 0.1f;
    public float EndWidth { get; set; } = 0.1f;
    public Colour StartColour { get; set; } = Colour.White;
    public Colour EndColour { get; set; } = Colour.White;

    public override Box LocalBounds
    {
        get
        {
            if (Points.Count == 0)
                return default;

            var (lower, upper) = (Points[0], Points[0]);
            foreach (var point in Points)
                (lower, upper) = (Vector3.Min(lower, point), Vector3.Max(upper, point));
            var room = new Vector3(MathF.Max(StartWidth, EndWidth));
            var box = Box.Between(lower - room / 2, upper + room / 2);
            return InWorld && Matrix4x4.Invert(Transform.World, out var back) ? box.Moved(back) : box;
        }
    }
}
