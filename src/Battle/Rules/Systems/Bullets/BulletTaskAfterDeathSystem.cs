using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Bullets;

/// <summary>The bullet that some bullets leave behind: splash bullets that end without a hit, target bullets that end with one.</summary>
public sealed class BulletTaskAfterDeathSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => dyingMatcher = state.Bullets.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var bullets = dyingMatcher.Select(gameState);
        foreach (var id in bullets)
        {
            var bullet = gameState.Bullets.Bullets[id];
            if (!bullet.Main || !bullet.AfterDeathAbility.Exist)
                continue;

            var isHit = gameState.Bullets.Dies[id].Hit;
            switch (gameState.DescriptionsProvider.GetBullet(bullet.BulletId)!.Type)
            {
                case BulletType.Splash when !isHit: BulletHelpers.CreateNewSplashBullet(gameState, bullet); break;
                case BulletType.Target when isHit: BulletHelpers.CreateNewTargetBullet(gameState, bullet); break;
            }
        }
    }

    public sealed class Filter
    {
        public BulletComponent[] Bullets = null!;
        public DieComponent[] Dies = null!;
        public PositionComponent[] Positions = null!;
    }
}
