using System.Runtime.CompilerServices;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.Game.Components.Enemies;

/// <summary>A wall that shoots in fixed directions.</summary>
public struct EnemyShootingWallComponent : IComponent
{
    public const int Capacity = 10;

    [InlineArray(Capacity)]
    public struct PackedDirections
    {
        long first;
    }

    public int StartDelay;
    public int Delay;
    public int BulletId;
    public int TicksLeft;
    public PackedDirections Directions;
    public int Count;

    /// <summary>Adds directions; when they don't all fit it adds none and answers false.</summary>
    public bool Fill(IReadOnlyCollection<ShootDirection> directions)
    {
        if (Count + directions.Count > Capacity)
            return false;

        foreach (var direction in directions)
            Directions[Count++] = (long)direction;
        return true;
    }

    public readonly ShootDirection GetDirection(int index) => (ShootDirection)Directions[index];
}
