using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The height of a floor that rises and falls along the room.</summary>
public sealed class LevelEnvironmentYPositionComponent : Component
{
    /// <summary>From near to far.</summary>
    public Transform[] Points { get; init; } = [];

    /// <summary>The point of the profile that lies as deep as the position; beyond its ends, the nearer end.</summary>
    public Vector3 GetY(Vector3 position)
    {
        if (Points.Length == 0)
            return position;
        if (position.Z <= Points[0].Position.Z)
            return Points[0].Position;

        for (var i = 1; i < Points.Length; i++)
        {
            var (near, far) = (Points[i - 1].Position, Points[i].Position);
            if (position.Z <= far.Z)
                return Vector3.Lerp(near, far, (position.Z - near.Z) / (far.Z - near.Z));
        }
        return Points[^1].Position;
    }
}
