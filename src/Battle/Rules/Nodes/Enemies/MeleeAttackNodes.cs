using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>A blow at the target, however far it is.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class MeleeAttackToTargetNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Field(0)] public int DamageOffset;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        var target = enemy.StateComponent.TargetId;
        var canHit = state.Players.Contains(target);
        var damage = DamageHelpers.GetModifiedEnemyDamage(state, DamageOffset + Level(enemy, state).MeleeDamage);
        if (canHit)
            EnemyHelpers.Strike(state, enemy.EntityId, target, damage);
        context.Next(canHit ? Success : Fail);
    }
}

/// <summary>A blow at all heroes near the enemy's body.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class MeleeAttackToContactedNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();

    protected override void Execute(EnemyInfo enemy, ExecuteContext context) => context.Next(HitContacted(enemy, context.GameState) ? Success : Fail);
}
