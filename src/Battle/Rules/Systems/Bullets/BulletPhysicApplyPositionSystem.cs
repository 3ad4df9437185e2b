using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Bullets;

/// <summary>After the physics step, a bullet is where its body is.</summary>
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
