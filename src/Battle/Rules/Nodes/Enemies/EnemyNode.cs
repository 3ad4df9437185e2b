using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies;

/// <summary>What an enemy can do.</summary>
[Graph("Enemy")]
public abstract class EnemyNode : ActorNode<EnemyInfo>
{
    protected static EnemyDescription Description(EnemyInfo enemy, GameState state) => state.DescriptionsProvider.GetEnemy(enemy.Id)!;

    protected static EnemyLevelDescription Level(EnemyInfo enemy, GameState state) => Description(enemy, state).GetLevel(enemy.Level);

    protected static PhysicBody Body(EnemyInfo enemy, GameState state) => state.Enemies.Physics[enemy.EntityId].Body;

    protected static MoveAbility MoveAbilityOf(EnemyInfo enemy, GameState state) => state.Enemies.MoveAbilities[enemy.EntityId].MoveAbility;

    protected static bool HasAim(EnemyInfo enemy, GameState state) =>
        enemy.StateComponent.IsTargetFixedPositionValid || state.Contains(enemy.StateComponent.TargetId);

    /// <summary>A blow at one hero.</summary>
    protected static void Hit(EnemyInfo enemy, GameState state, EntityId player, int damage)
    {
        var hit = new DamageInfo { Damage = damage, Kind = DamageKind.Melee };
        state.Damages.GenerateDamage(player, hit, state.Players.Positions[player].Position, ActorType.Enemy, enemy.EntityId);
    }

    /// <summary>A blow at every hero near the enemy's body; false when there is none.</summary>
    protected static bool HitContacted(EnemyInfo enemy, GameState state)
    {
        var damage = DamageHelpers.GetModifiedEnemyMeleeDamage(state, enemy.Id, enemy.Level);
        var players = state.Pool.PopEntityIds(enemy);
        state.Physics.GetContacts(Body(enemy, state), PhysicBodyOwnerType.Player, players, isTouching: false);
        foreach (var player in players) Hit(enemy, state, player, damage);

        var isAnyone = players.Count > 0;
        state.Pool.Return(players);
        return isAnyone;
    }
}
