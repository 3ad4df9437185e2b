using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Nodes.Enemies.Customs;

/// <summary>A wall that fires in each of its directions, every so often.</summary>
public sealed class ShootingWallNode : TrapNode
{
    protected override int StartDelayOf(EnemyInfo enemy, GameState state) => state.Enemies.ShootingWalls[enemy.EntityId].StartDelay;

    protected override void Run(EnemyInfo enemy, GameState state)
    {
        ref var wall = ref state.Enemies.ShootingWalls.RawComponents[enemy.EntityId.Index];
        if (Period.IsOver(ref wall.TicksLeft, wall.Delay) && wall.Count > 0)
            Shoot(enemy, state, wall);
    }

    static void Shoot(EnemyInfo enemy, GameState state, EnemyShootingWallComponent wall)
    {
        var bullet = state.DescriptionsProvider.RequireBullet(wall.BulletId);
        var damage = DamageHelpers.GetModifiedEnemyDamage(state, Level(enemy, state).RangedDamage);
        for (var i = 0; i < wall.Count; i++)
        {
            var direction = wall.GetDirection(i);
            var shot = new BulletDef
            {
                Attacker = enemy.EntityId,
                AttackerActorType = ActorType.Enemy,
                BulletId = wall.BulletId,
                StartPosition = enemy.PositionComponent.Position,
                Distance = direction.FlightLength,
                Radius = bullet.Radius,
                DamageRadius = bullet.DamageRadius,
                DistancePerSecond = bullet.MoveDistancePerSecond,
                Weight = bullet.Weight,
                Damage = new() { Damage = damage, PureDamage = damage },
                Aimed = AttackFocusType.Flat,
                IgnoreBody = Body(enemy, state).Index, // the wall doesn't stop its own bullets
                IgnoreBullet = true,
                UseCustomDirections = true,
                DirectionInDegrees = direction.Degree,
                BulletCountInCustomDirection = direction.Count,
            };
            state.Bullets.Attack(shot, default(WeaponAbility), default(BulletAfterDeath));
        }
    }
}
