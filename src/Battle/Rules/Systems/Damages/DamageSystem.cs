using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Damages;

/// <summary>
/// Applies the damage packets. A packet strikes in its first run, then after each interval, and with a duration of n it
/// lives n + 1 runs.
/// </summary>
public sealed class DamageSystem : ISystem, ISystemInitialize
{
    Matcher<DamageFilter> packetMatcher = null!;
    Matcher<EnemyFilter> enemyMatcher = null!;
    Matcher<PlayerFilter> playerMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        packetMatcher = state.Damages.CreateMatcher<DamageFilter>();
        enemyMatcher = state.Enemies.CreateMatcher<EnemyFilter>();
        playerMatcher = state.Players.CreateMatcher<PlayerFilter>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var packets = packetMatcher.Select(gameState, out var filter);
        foreach (var packet in packets)
        {
            ref var damage = ref filter.Damages[packet.Index];
            if (--damage.TickToDamage <= 0)
            {
                damage.TickToDamage = damage.TickInterval;
                if (damage.BulletType == BulletType.Splash)
                    StrikeArea(gameState, damage);
                else
                    StrikeTarget(gameState, damage);
            }

            if (damage.DamageDuration >= 1)
                damage.DamageDuration--;
            else
                gameState.Remove(packet);
        }
    }

    void StrikeArea(GameState gameState, in DamageComponent damage)
    {
        if (damage.AttackerActor == ActorType.Enemy)
        {
            var reach = gameState.DescriptionsProvider.Constants.PlayerSizeRadius + damage.Radius;
            using var players = playerMatcher.Select(gameState, out var filter);
            foreach (var player in players)
                if (MathHelpers.Distance(filter.Positions[player.Index].Position, damage.TargetPosition) <= reach)
                    DamageHelpers.DamageToPlayer(gameState, player, damage.Damage, damage.Attacker);
        }
        else if (damage.AttackerActor is ActorType.Player or ActorType.Pet or ActorType.Buddy)
        {
            using var enemies = enemyMatcher.Select(gameState, out var filter);
            foreach (var enemy in enemies)
            {
                var reach = gameState.DescriptionsProvider.GetEnemy(filter.Enemies[enemy.Index].Id)!.Size + damage.Radius;
                if (MathHelpers.Distance(filter.Positions[enemy.Index].Position, damage.TargetPosition) <= reach)
                    DamageHelpers.DamageToEnemy(gameState, enemy, damage.Damage, damage.Attacker);
            }
        }
    }

    static void StrikeTarget(GameState gameState, in DamageComponent damage)
    {
        if (!gameState.Contains(damage.Target))
            return;

        switch (damage.AttackerActor)
        {
            case ActorType.Player or ActorType.Pet or ActorType.Buddy when IsAlive(gameState.Enemies, gameState.Enemies.Dies, damage.Target):
                DamageHelpers.DamageToEnemy(gameState, damage.Target, damage.Damage, damage.Attacker);
                break;
            case ActorType.Enemy when IsAlive(gameState.Players, gameState.Players.Dies, damage.Target):
                DamageHelpers.DamageToPlayer(gameState, damage.Target, damage.Damage, damage.Attacker);
                break;
        }
    }

    static bool IsAlive(EntityManager manager, ITable<DieComponent> dies, EntityId entity) => manager.Contains(entity) && !dies.Contains(entity);

    [Exclude(typeof(DamageSpawnDelayComponent))]
    [Exclude(typeof(DamageUseDelayComponent))]
    public sealed class DamageFilter
    {
        public DamageComponent[] Damages = null!;
    }

    [Exclude(typeof(EnemyIgnoreTargetComponent))]
    public sealed class EnemyFilter
    {
        public PositionComponent[] Positions = null!;
        public EnemyComponent[] Enemies = null!;
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PositionComponent[] Positions = null!;
    }
}
