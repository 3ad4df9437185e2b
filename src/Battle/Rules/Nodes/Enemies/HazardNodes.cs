using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Customs;

// The traps of a level are enemies too. Their nodes have no way out: a trap does its one thing for good.

[Category(Categories.Customs)]
public sealed class SawNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Field(0)] public float MoveDistancePerTick;
    [Field(1)] public int DamageCoolDown;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        ref var saw = ref state.Enemies.Saws.RawComponents[enemy.EntityId.Index];
        var length = saw.To + saw.From;
        var isMoving = length >= float.Epsilon;
        if (isMoving) saw.MoveAndSetPosition(MoveDistancePerTick / length, ref enemy.PositionComponent.Position);

        if (--saw.DamageCoolDown < 1)
        {
            saw.DamageCoolDown = DamageCoolDown;
            HitContacted(enemy, state);
        }

        if (!isMoving) return;
        state.Enemies.InvalidPositions[enemy.EntityId] = default;
        state.Physics.UpdatePositionPhysicBody(Body(enemy, state), enemy.PositionComponent.Position);
    }
}

/// <summary>Spears that rise, stay up, sink and stay down. They hurt while they are up.</summary>
[Category(Categories.Customs)]
public sealed class SpearsNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context) =>
        enemy.RemainingTicks = context.GameState.Enemies.Spears[enemy.EntityId].StartDelay;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        if (enemy.RemainingTicks >= 1)
        {
            enemy.RemainingTicks--;
            return;
        }

        var state = context.GameState;
        ref var spears = ref state.Enemies.Spears.RawComponents[enemy.EntityId.Index];
        if (spears.State == SpearsState.Active)
        {
            if (spears.DamageCooldownLeft >= 1) spears.DamageCooldownLeft--;
            else if (HitContacted(enemy, state)) spears.DamageCooldownLeft = spears.DamageCooldown;
        }

        if (spears.TicksLeft >= 1)
        {
            spears.TicksLeft--;
            return;
        }

        (spears.State, spears.TicksLeft) = spears.State switch
        {
            SpearsState.Activate => (SpearsState.Active, spears.ActiveTicks),
            SpearsState.Active => (SpearsState.Disactivate, spears.DeactivateTicks),
            SpearsState.Disactivate => (SpearsState.Disactive, spears.DeactivatedTicks),
            _ => (SpearsState.Activate, spears.ActivateTicks),
        };
        if (!state.Output.IsGenerate) return;

        var output = state.Output.Enqueue<SpearsOutput>();
        (output.SpearsId, output.State, output.TicksLeft) = (enemy.EntityId, spears.State, spears.TicksLeft);
    }
}

[Category(Categories.Customs)]
public sealed class ShootingWallNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context) =>
        enemy.RemainingTicks = context.GameState.Enemies.ShootingWalls[enemy.EntityId].StartDelay;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        if (enemy.RemainingTicks >= 1)
        {
            enemy.RemainingTicks--;
            return;
        }

        ref var wall = ref context.GameState.Enemies.ShootingWalls.RawComponents[enemy.EntityId.Index];
        if (wall.TicksLeft > 0)
        {
            wall.TicksLeft--;
            return;
        }

        wall.TicksLeft = wall.Delay;
        if (wall.Count > 0) Shoot(enemy, context.GameState, wall);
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
