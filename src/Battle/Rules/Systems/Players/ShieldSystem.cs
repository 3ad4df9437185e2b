using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>The balls that circle a hero and destroy the enemy bullets that come near.</summary>
public sealed class ShieldSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => heroMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
        {
            ref var shield = ref filter.ShieldComponents[hero.Index];
            StopBullets(gameState, shield.Body);
            shield.Angle += gameState.DescriptionsProvider.Constants.CircleAbilityRotationDegreePerTick;
            gameState.Physics.MoveAndRotateTo(shield.Body, filter.PositionComponents[hero.Index].Position, MathHelpers.Deg2Rad(shield.Angle));
            Report(gameState, hero, shield);
        }
    }

    static void StopBullets(GameState gameState, PhysicBody shield)
    {
        using var bullets = gameState.BorrowList();
        gameState.Physics.GetContacts(shield, PhysicBodyOwnerType.Bullet, CollisionMask.BulletEnemy, bullets.Entities, isTouching: false);
        foreach (var bullet in bullets)
            if (!gameState.Bullets.Dies.Contains(bullet))
                gameState.Bullets.Dies[bullet] = default;
    }

    static void Report(GameState gameState, EntityId hero, in ShieldComponent shield)
    {
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<PlayerShieldAbilityOutput>();
        output.Player = hero;
        output.Ability = PlayerPassiveAbility.Shield;
        output.Angle = shield.Angle;
        output.Distance = shield.Distance;
        output.Radius = shield.Radius;
        output.Count = shield.Additional + 1;
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PositionComponent[] PositionComponents = null!;
        public ShieldComponent[] ShieldComponents = null!;
    }
}
