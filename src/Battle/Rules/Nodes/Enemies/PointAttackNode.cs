using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Attacks random places around the enemy or its target, one after the other.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class PointAttackNode : EnemyNode
{
    public enum SearchCentre { FromEnemy = 0, FromPlayer = 1 }

    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> SearchRadius = new();
    [Slot(4)] public readonly InputSlot<int> PointCount = new();

    /// <summary>Ticks to the first attack, and from each to the next.</summary>
    [Field(0)] public int SpawnDelay;
    [Field(1)] public int AttackDelay;
    [Field(2)] public float DamageRadius;
    [Field(3)] public SearchCentre SearchFrom;
    [Field(4)] public int DurationTicks;
    [Field(5)] public int IntervalTicks;
    [Field(7)] public int PointAttackId;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        if ((SearchFrom == SearchCentre.FromPlayer ? TargetPositionOf(enemy, state) : enemy.PositionComponent.Position) is not { } centre)
        {
            context.Next(Fail);
            return;
        }

        var radius = SearchRadius.Read(context);
        var damage = DamageHelpers.GetModifiedEnemyRangedDamage(state, enemy.Id, enemy.Level);
        var delay = SpawnDelay;
        for (var left = PointCount.Read(context); left > 0; left--)
        {
            var point = centre;
            if (radius >= float.Epsilon && !RandomTile.Any(state, centre, radius).TryGetMiddle(ref point))
                break; // nor is there one for the next

            state.Damages.GeneratePointDamage(
                new DamageInfo { Damage = damage, PureDamage = damage }, point, ActorType.Enemy, enemy.EntityId,
                delay, AttackDelay, DamageRadius, DurationTicks, IntervalTicks, PointAttackId);
            if (SpawnDelay >= 0)
                delay += SpawnDelay;
        }

        context.Next(Success);
    }
}
