using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Bullets;

/// <summary>A splash bullet that has reached its mark bursts.</summary>
public sealed class BulletDeleteSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> markedMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => markedMatcher = state.Bullets.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var bullets = markedMatcher.Select(gameState, out var filter);
        foreach (var id in bullets)
        {
            ref var bullet = ref filter.Bullets[id.Index];
            gameState.Damages.GenerateDamage(id, ref bullet, bullet.ExactTargetPosition);
            gameState.Bullets.Delete.Delete(id);
            gameState.Bullets.Dies[id] = default;
        }
    }

    public sealed class Filter
    {
        public BulletDeleteComponent[] Deletes = null!;
        public BulletComponent[] Bullets = null!;
    }
}

/// <summary>Slows a splash bullet that would fly past its mark in this tick, so that it ends there.</summary>
public sealed class BulletSpeedControlSystem : ISystem, ISystemInitialize
{
    public void OnInitialize(EngineContext context, GameState state) { }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var manager = gameState.Bullets;
        foreach (var id in manager)
        {
            ref var bullet = ref manager.Bullets.RawComponents[id.Index];
            if (gameState.DescriptionsProvider.GetBullet(bullet.BulletId)!.Type != BulletType.Splash) continue;

            var position = manager.Positions.RawComponents[id.Index].Position;
            var distance = MathHelpers.Distance(position, bullet.ExactTargetPosition);
            if (distance >= bullet.DistancePerSecond / gameState.DescriptionsProvider.Constants.TicksPerSecond) continue;

            var velocity = MathHelpers.PolarRad(distance, MathHelpers.GetAngleRadian(position, bullet.ExactTargetPosition));
            gameState.Physics.SetLinearVelocity(manager.Physics.RawComponents[id.Index].Body, velocity);
            manager.Delete[id] = default;
        }
    }
}

/// <summary>Brings boomerangs home, wherever their thrower has gone.</summary>
public sealed class BulletReturnSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> bulletMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => bulletMatcher = state.Bullets.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var bullets = bulletMatcher.Select(gameState, out var filter);
        foreach (var id in bullets)
        {
            ref var bullet = ref filter.Bullets[id.Index];
            if (!bullet.ReturnBullet.IsReturning) continue;

            if (!TryFindAttacker(gameState, bullet.Attacker, out var home))
            {
                gameState.Bullets.Dies[id] = default;
                continue;
            }

            var position = filter.Positions[id.Index].Position;
            var distance = MathHelpers.Distance(position, home);
            var isHome = distance < bullet.DistancePerSecond / gameState.DescriptionsProvider.Constants.TicksPerSecond;
            var velocity = MathHelpers.PolarRad(isHome ? distance : bullet.DistancePerSecond, MathHelpers.GetAngleRadian(position, home));
            gameState.Physics.SetLinearVelocity(gameState.Bullets.Physics[id].Body, velocity);
            if (isHome) gameState.Bullets.Dies[id] = default;
        }
    }

    static bool TryFindAttacker(GameState gameState, EntityId attacker, out Point2F position)
    {
        position = default;
        var manager = gameState.GetManager(attacker) ?? throw new InvalidOperationException($"EntityManager not found by entityId:{attacker}");
        if (!manager.Contains(attacker) || !manager.GetComponent<PositionComponent>(attacker, out var component)) return false;

        position = component.Position;
        return true;
    }

    public sealed class Filter
    {
        public BulletComponent[] Bullets = null!;
        public PositionComponent[] Positions = null!;
    }
}

/// <summary>Carries bullets along their wave; their bodies have no speed of their own.</summary>
public sealed class BulletSinusoidControlSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> bulletMatcher = null!;
    float ticksPerSecond;

    public void OnInitialize(EngineContext context, GameState state)
    {
        bulletMatcher = state.Bullets.CreateMatcher<Filter>();
        ticksPerSecond = state.DescriptionsProvider.Constants.TicksPerSecond;
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var bullets = bulletMatcher.Select(gameState, out var filter);
        foreach (var id in bullets)
        {
            ref var wave = ref filter.Waves[id.Index];
            wave.PassedDistance += wave.DistancePerSecond / ticksPerSecond;
            var angle = MathHelpers.GetAngleRadian(wave.StartPosition, filter.Bullets[id.Index].TargetPosition);
            var position = wave.StartPosition + MathHelpers.Rotate(wave.GetNextPoint(wave.PassedDistance), angle);
            gameState.Physics.UpdatePositionPhysicBody(filter.Physics[id.Index].Body, position);
        }
    }

    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public PhysicComponent[] Physics = null!;
        public BulletComponent[] Bullets = null!;
        public SinusoidBulletComponent[] Waves = null!;
    }
}

/// <summary>Where the physics step has put the bullets.</summary>
public sealed class BulletPhysicApplyPositionSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> bulletMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => bulletMatcher = state.Bullets.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var bullets = bulletMatcher.Select(gameState, out var filter);
        foreach (var bullet in bullets)
            PositionHelper.ApplyBody(gameState, bullet, filter.Physics[bullet.Index].Body, ref filter.Positions[bullet.Index]);
    }

    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public PhysicComponent[] Physics = null!;
        public BulletComponent[] Bullets = null!;
    }
}
