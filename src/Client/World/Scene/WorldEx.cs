using System.Numerics;
using Kalvo.Engine.Game.Objects;

namespace Game.Worlds;

/// <summary>How the engine's plane lies in the scene.</summary>
public readonly record struct WorldToScene(bool IsPerspective);

/// <summary>The engine's y is the scene's depth. An orthographic camera at a slant shortens the depth, which is stretched to make up for it.</summary>
public static class WorldEx
{
    public const float TwoSqr = 1.4142135f;

    public static Vector3 ToScene(this Point2F point, WorldToScene mapping) => point.ToScene(0, mapping);

    public static Vector3 ToScene(this Point2F point, float height, WorldToScene mapping) => new Vector3(point.X, height, point.Y).GetViewFixed(mapping);

    public static Vector3 GetViewFixed(this Vector3 vector, WorldToScene mapping) => mapping.IsPerspective ? vector : vector with { Z = vector.Z * TwoSqr };
}
