using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Bullets;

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
            if (!bullet.ReturnBullet.IsReturning)
                continue;

            if (gameState.GetManager(bullet.Attacker) is null)
                throw new InvalidOperationException($"EntityManager not found by entityId:{bullet.Attacker}");
            if (PositionHelper.Find(gameState, bullet.Attacker) is not { } home)
            {
                gameState.Bullets.Dies[id] = default;
                continue;
            }

            var position = filter.Positions[id.Index].Position;
            var distance = MathHelpers.Distance(position, home);
            var isHome = distance < bullet.DistancePerSecond / gameState.DescriptionsProvider.Constants.TicksPerSecond;
            var velocity = MathHelpers.PolarRad(isHome ? distance : bullet.DistancePerSecond, MathHelpers.GetAngleRadian(position, home));
            gameState.Physics.SetLinearVelocity(gameState.Bullets.Physics[id].Body, velocity);
            if (isHome)
                gameState.Bullets.Dies[id] = default;
        }
    }

    public sealed class Filter
    {
        public BulletComponent[] Bullets = null!;
        public PositionComponent[] Positions = null!;
    }
}
