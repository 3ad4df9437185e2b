/*
 * Gives enemy nodes their shared lookups and actions: size, level, body, aim, stored way, attacks
 * and reports. Its methods are static and keep nothing of their own; they work from the EnemyInfo
 * and GameState they are given. Two keys are in use: Id finds the enemy's description, and
 * EntityId finds its entries in the tables of state.Enemies.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies;

/// <summary>What an enemy can do.</summary>
[Graph("Enemy")]
public abstract class EnemyNode : ActorNode<EnemyInfo>, IActorKind<EnemyInfo>
{
    public static float SizeOf(EnemyInfo enemy, GameState state) => Description(enemy, state).Size;

    public static MoveAbility MoveAbilityOf(EnemyInfo enemy, GameState state) => state.Enemies.MoveAbilities[enemy.EntityId].MoveAbility;

    public static Point2F? TargetPositionOf(EnemyInfo enemy, GameState state) => PositionHelper.Find(state, enemy.StateComponent.TargetId);

    /// <summary>
    /// The place goes in as the centre of the search and comes out as the middle of the tile found;
    /// rely on it only when the result is true.
    /// </summary>
    public static bool TryPickPlace(GameState state, float radius, ref Point2F place, MoveAbility ability) =>
        RandomTile.Free(state, place, radius, ability).TryGetMiddle(ref place);

    /// <summary>
    /// Replaces any earlier way as a whole and notes the target the enemy has at this moment.
    /// </summary>
    public static void StoreWay(EnemyInfo enemy, GameState state, List<Point2F> path, Point2F goal) =>
        state.Enemies.MoveTargets[enemy.EntityId] = new EnemyMoveTargetComponent { Target = enemy.StateComponent.TargetId, Path = path };

    internal static EnemyLevelDescription Level(EnemyInfo enemy, GameState state) => Description(enemy, state).GetLevel(enemy.Level);

    /// <summary>The fixed aim or, without one, the target.</summary>
    internal static Point2F? AimOf(EnemyInfo enemy, GameState state) =>
        enemy.StateComponent.IsTargetFixedPositionValid ? enemy.StateComponent.TargetFixedPosition : TargetPositionOf(enemy, state);

    /// <summary>Needs an aim.</summary>
    internal static void Attack(EnemyInfo enemy, GameState state, in AttackDef attack)
    {
        // The flag is passed along with the position because a position can remain from an earlier
        // aim after the flag is cleared.
        var behaviour = enemy.StateComponent;
        Enemy.Attack(state, enemy.EntityId, behaviour.TargetId, behaviour.TargetFixedPosition, behaviour.IsTargetFixedPositionValid, attack);
    }

    /// <summary>
    /// The enemy's Id must have a description: the null check is silenced here, so a missing one
    /// would fail where a caller first uses it.
    /// </summary>
    protected static EnemyDescription Description(EnemyInfo enemy, GameState state) => state.DescriptionsProvider.GetEnemy(enemy.Id)!;

    protected static PhysicBody Body(EnemyInfo enemy, GameState state) => state.Enemies.Physics[enemy.EntityId].Body;

    /// <summary>A blow at every hero near the enemy's body; false when there is none.</summary>
    protected static bool HitContacted(EnemyInfo enemy, GameState state)
    {
        // Worked out once, so every player struck in this call gets the same damage value.
        var damage = DamageHelpers.GetModifiedEnemyMeleeDamage(state, enemy.Id, enemy.Level);
        // The list is disposed when the method ends, so it must not be kept; Count is read before
        // that.
        using var players = state.Contacts(Body(enemy, state), PhysicBodyOwnerType.Player, isTouching: false);
        foreach (var player in players)
            EnemyHelpers.Strike(state, enemy.EntityId, player, damage);
        return players.Count > 0;
    }

    protected static void ReportTurn(EnemyInfo enemy, GameState state, Point2F target)
    {
        // This tells only the output to turn the enemy; nothing in the game state changes, so it
        // can be skipped when no output is wanted.
        if (!state.Output.IsGenerate)
            return;

        var output = state.Output.Enqueue<RotateToPointOutput>();
        output.Actor = enemy.EntityId;
        output.Target = target;
    }
}
