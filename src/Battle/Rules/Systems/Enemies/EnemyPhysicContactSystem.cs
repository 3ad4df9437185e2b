using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>Touching enemies hurts: every hero is looked at once in so many ticks, and one enemy at most hurts it then.</summary>
public sealed class EnemyPhysicContactSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> playerMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => playerMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var players = playerMatcher.Select(gameState, out var filter);
        foreach (var player in players)
        {
            ref var coolDown = ref filter.CoolDowns[player.Index];
            if (coolDown.Ticks >= 2)
            {
                coolDown.Ticks--;
                continue;
            }

            coolDown.Ticks = gameState.DescriptionsProvider.Constants.PlayerMeleeContactDamageCoolDownTicks;
            var touching = gameState.Pool.PopEntityIds(this);
            gameState.Physics.GetContacts(filter.Physics[player.Index].Body, PhysicBodyOwnerType.Enemy, touching, isTouching: true);
            foreach (var enemy in touching)
            {
                if (gameState.Enemies.IgnoreContactDamages.Contains(enemy)) continue;
                Hurt(gameState, player, filter.Positions[player.Index].Position, enemy);
                break;
            }

            gameState.Pool.Return(touching);
        }
    }

    static void Hurt(GameState state, EntityId player, Point2F position, EntityId enemy)
    {
        var component = state.Enemies.Enemies[enemy];
        var damage = new DamageInfo
        {
            Damage = DamageHelpers.GetModifiedEnemyMeleeDamage(state, component.Id, component.Level),
            Kind = DamageKind.Melee,
        };
        state.Damages.GenerateDamage(player, damage, position, ActorType.Enemy, enemy);
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public PhysicComponent[] Physics = null!;
        public PlayerMeleeContactDamageCoolDownComponent[] CoolDowns = null!;
    }
}
