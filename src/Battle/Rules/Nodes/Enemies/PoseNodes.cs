using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Shows the beginning or the end of a jump, and waits for it.</summary>
[Category(Categories.Behaviours)]
public sealed class JumpNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public bool Jump;
    [Field(1)] public int Ticks;

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        enemy.RemainingTicks = Ticks;
        if (!context.GameState.Output.IsGenerate) return;

        var output = context.GameState.Output.Enqueue<JumpOutput>();
        (output.Target, output.Jump, output.Ticks) = (enemy.EntityId, Jump, Ticks);
    }

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        if (--enemy.RemainingTicks < 1) context.Next(Next);
    }
}

/// <summary>Hides the enemy from view, or shows it again; for the rules nothing changes.</summary>
[Category(Categories.Behaviours)]
public sealed class HideNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public bool Hide;

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        if (Hide) state.Enemies.Hides[enemy.EntityId] = default;
        else state.Enemies.Hides.Delete(enemy.EntityId);

        if (state.Output.IsGenerate)
        {
            var output = state.Output.Enqueue<HideOutput>();
            (output.Target, output.Hide) = (enemy.EntityId, Hide);
        }

        context.Next(Next);
    }
}

/// <summary>Takes the enemy out of the players' reach, or puts it back.</summary>
[Category(Categories.Behaviours)]
public sealed class IgnoreToPlayerNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public bool Ignore;

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        if (Ignore)
        {
            state.Enemies.IgnoreTargets[enemy.EntityId] = default;
            state.Physics.SetCollisionCategory(Body(enemy, state), CollisionMask.Enemy, CollisionMaskUpdate.All);
            state.Physics.SetCollisionMask(Body(enemy, state), CollisionMask.World, CollisionMaskUpdate.All);
        }
        else
        {
            state.Enemies.IgnoreTargets.Delete(enemy.EntityId);
            state.Physics.UpdateToInitialFilter(Body(enemy, state));
        }

        if (state.Output.IsGenerate)
        {
            var output = state.Output.Enqueue<IgnoreToPlayerOutput>();
            (output.Target, output.Ignore) = (enemy.EntityId, Ignore);
        }

        context.Next(Next);
    }
}

/// <summary>Changes what the enemy's ways may lead through. Its body collides as before.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class MoveAbilityNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public MoveAbility Ability;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        context.GameState.Enemies.MoveAbilities[enemy.EntityId] = new EnemyMoveAbilityComponent { MoveAbility = Ability };
        context.Next(Next);
    }
}

/// <summary>Makes touching the enemy harmless, or harmful again.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class ContactDamageNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Field(0)] public bool Ignore;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var ignored = context.GameState.Enemies.IgnoreContactDamages;
        if (Ignore) ignored[enemy.EntityId] = default;
        else ignored.Delete(enemy.EntityId);
        context.Next(Next);
    }
}
