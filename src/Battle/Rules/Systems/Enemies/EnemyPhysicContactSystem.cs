using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>Touching enemies hurts: every hero is checked once in so many ticks, and then at most one enemy hurts it.</summary>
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
            HurtByFirstToucher(gameState, player, filter.Physics[player.Index].Body);
        }
    }

    static void HurtByFirstToucher(GameState state, EntityId player, PhysicBody body)
    {
        using var touching = state.Contacts(body, PhysicBodyOwnerType.Enemy, isTouching: true);
        foreach (var id in touching)
        {
            if (state.Enemies.IgnoreContactDamages.Contains(id))
                continue;

            var enemy = state.Enemies.Enemies[id];
            EnemyHelpers.Strike(state, id, player, DamageHelpers.GetModifiedEnemyMeleeDamage(state, enemy.Id, enemy.Level));
            return;
        }
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public PhysicComponent[] Physics = null!;
        public PlayerMeleeContactDamageCoolDownComponent[] CoolDowns = null!;
    }
}
