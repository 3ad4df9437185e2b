using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Bullets;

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
