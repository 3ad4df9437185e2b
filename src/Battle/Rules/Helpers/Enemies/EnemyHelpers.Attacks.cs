using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Where enemies aim, and how they strike.</summary>
public static partial class EnemyHelpers
{
    public static Point2F GetPlayerPosition(GameState state, EntityId targetPlayer, Point2F playerFixedPosition, bool isFixedPositionValid) =>
        isFixedPositionValid ? playerFixedPosition : state.Players.Positions[targetPlayer].Position;

    /// <summary>A blow at a hero, however far away it is.</summary>
    public static void Strike(GameState state, EntityId enemy, EntityId player, int damage)
    {
        var hit = new DamageInfo { Damage = damage, Kind = DamageKind.Melee };
        state.Damages.GenerateDamage(player, hit, state.Players.Positions[player].Position, ActorType.Enemy, enemy);
    }

    /// <summary>The far end of a line attack.</summary>
    public static Point2F GetLineTargetPosition(GameState state, float lineLength, Point2F enemyPosition, Point2F targetPosition) =>
        enemyPosition + MathHelpers.PolarRad(lineLength, MathHelpers.GetAngleRadian(enemyPosition, targetPosition));

    /// <summary>The end point turned about the start by an angle in degrees.</summary>
    public static Point2F GetPoint(Point2F start, Point2F end, float angle) => BulletEntityManager.GetPoint(start, end, angle);

    /// <summary>
    /// A random point near the player, within the target radius and inside the enemy's cone of fire, and never behind the enemy.
    /// Takes two draws: the first for across, the second for along.
    /// </summary>
    /// <param name="attackRadius">the whole cone, in degrees</param>
    public static Point2F GetTargetPosition(GameState state, Point2F enemyPosition, Point2F playerPosition, float attackRadius, float targetRadius)
    {
        // Turned so that the player lies straight below the enemy, and back at the end.
        var turn = MathHelpers.Rad2Deg(MathHelpers.GetAngleRadian(enemyPosition, playerPosition)) + 90f;
        var player = GetPoint(enemyPosition, playerPosition, -turn);
        var across = state.Random.Next(0f, 1f);
        var along = state.Random.Next(0f, 1f);

        var lowest = player.Y - targetRadius;
        var highest = MathF.Min(player.Y + targetRadius, enemyPosition.Y);
        var y = lowest + along * (highest - lowest);

        var toPlayer = MathHelpers.Distance(new Point2F(player.X, y), player);
        var toEnemy = MathHelpers.Distance(new Point2F(player.X, y), enemyPosition);
        var cone = (float)(Math.Tan(MathHelpers.Deg2Rad(attackRadius * 0.5f)) * toEnemy);
        var circle = MathF.Sqrt(MathF.Max(0f, targetRadius * targetRadius - toPlayer * toPlayer));
        var half = MathF.Min(cone, circle);

        return GetPoint(enemyPosition, new Point2F(player.X - half + across * (2f * half), y), turn);
    }
}
