using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Bullets;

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
