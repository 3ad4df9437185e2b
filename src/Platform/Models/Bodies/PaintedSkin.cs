using System.Numerics;

namespace Platform.Models;

/// <summary>The triangles of a part as a drawing sees them, to find where each of its points lands.</summary>
sealed class PaintedSkin
{
    readonly MeshVertex[] vertices;

    /// <summary>The corners in the drawing's space.</summary>
    readonly Vector3[] seen;

    readonly List<MeshTriangle> near;

    /// <param name="placement">From the drawing's space to the model's.</param>
    /// <param name="drawing">All points that will be asked for.</param>
    public PaintedSkin(MeshPart? part, Matrix4x4 placement, Vector3[] drawing)
    {
        Matrix4x4.Invert(placement, out var back);
        vertices = part?.Vertices ?? [];
        seen = [.. vertices.Select(vertex => Vector3.Transform(vertex.Position, back))];
        var (lower, upper) = (drawing.Aggregate(Vector3.Min), drawing.Aggregate(Vector3.Max));
        var handedness = MathF.Sign(placement.GetDeterminant());
        near = [.. (part?.Triangles ?? []).Where(IsNear)];

        bool IsNear(MeshTriangle triangle)
        {
            var (a, b, c) = (seen[triangle.A], seen[triangle.B], seen[triangle.C]);
            var (least, most) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
            return Area(a, b, c) * handedness > 1e-9f && least.X <= upper.X && most.X >= lower.X && least.Y <= upper.Y && most.Y >= lower.Y;
        }
    }

    /// <summary>True when nothing lies under the drawing.</summary>
    public bool IsMissed => near.Count == 0;

    /// <summary>The skin under a point: of several layers the one nearest to the drawing; beside the skin, its rim.</summary>
    public MeshVertex Under(Vector3 point)
    {
        var best = (Cost: float.MaxValue, Triangle: default(MeshTriangle), Shares: Vector3.Zero);
        foreach (var triangle in near)
        {
            var (a, b, c) = (seen[triangle.A], seen[triangle.B], seen[triangle.C]);
            var shares = NearestShares(point, a, b, c);
            var landing = a * shares.X + b * shares.Y + c * shares.Z;
            var cost = (landing - point).AsVector2().Length() * 100 + MathF.Abs(landing.Z);
            if (cost < best.Cost)
                best = (cost, triangle, shares);
        }
        return Blend(vertices[best.Triangle.A], vertices[best.Triangle.B], vertices[best.Triangle.C], best.Shares);
    }

    /// <summary>The shares of the three corners in the point of the triangle that is nearest, seen along z.</summary>
    static Vector3 NearestShares(Vector3 point, Vector3 a, Vector3 b, Vector3 c)
    {
        var shares = new Vector3(Area(point, b, c), Area(a, point, c), Area(a, b, point)) / Area(a, b, c);
        return shares.X < 0 ? OnEdge(b, c, Vector3.UnitY, Vector3.UnitZ)
            : shares.Y < 0 ? OnEdge(c, a, Vector3.UnitZ, Vector3.UnitX)
            : shares.Z < 0 ? OnEdge(a, b, Vector3.UnitX, Vector3.UnitY)
            : shares;

        Vector3 OnEdge(Vector3 from, Vector3 to, Vector3 first, Vector3 second)
        {
            var edge = (to - from).AsVector2();
            return Vector3.Lerp(first, second, Math.Clamp(Vector2.Dot((point - from).AsVector2(), edge) / edge.LengthSquared(), 0, 1));
        }
    }

    static MeshVertex Blend(MeshVertex a, MeshVertex b, MeshVertex c, Vector3 shares)
    {
        var nearest = shares.X >= shares.Y && shares.X >= shares.Z ? a : shares.Y >= shares.Z ? b : c;
        return nearest with
        {
            Position = a.Position * shares.X + b.Position * shares.Y + c.Position * shares.Z,
            Normal = a.Normal * shares.X + b.Normal * shares.Y + c.Normal * shares.Z,
            Weight = Vector3.Dot(new Vector3(Weight(a), Weight(b), Weight(c)), shares),
        };

        float Weight(MeshVertex vertex) => vertex.Bone == nearest.Bone ? vertex.Weight : vertex.SecondBone == nearest.Bone ? 1 - vertex.Weight : 0;
    }

    static float Area(Vector3 a, Vector3 b, Vector3 c) => Vector3.Cross(b - a, c - a).Z;
}
