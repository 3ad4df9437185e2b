/*
 * Runs a blast with a countdown that is armed on entry. OnEnter stores the count and sets
 * NodeActivated, then calls Begin; Execute counts down, clears the flag, calls End and leaves by
 * Next. If the flag was never set, Execute goes straight to Next. The two blasts split the work
 * differently: the explosion hands over its damage in Begin and marks the enemy dead in End, while
 * the splash only announces itself in Begin and deals its damage in End.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Counts down to a blast, if <see cref="IfNearPlayer"/> is true when the enemy comes to this node. A count that has begun always goes on.</summary>
[Category(Categories.Behaviours)]
public abstract class BlastNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Slot(2)] public readonly InputSlot<bool> IfNearPlayer = new();
    [Slot(3)] public readonly InputSlot<int> TicksToDamage = new();
    [Slot(4)] public readonly InputSlot<float> DamageRange = new();

    /// <summary>
    /// Called from OnEnter once count and flag are set; ticks is the value of TicksToDamage as read
    /// there.
    /// </summary>
    protected abstract void Begin(EnemyInfo enemy, ExecuteContext context, int ticks);

    /// <summary>
    /// Called once for each armed count, on the run that finds it used up and before the exit.
    /// </summary>
    protected abstract void End(EnemyInfo enemy, ExecuteContext context);

    protected sealed override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        if (!IfNearPlayer.Read(context))
            return;

        var ticks = TicksToDamage.Read(context);
        enemy.RemainingTicks = ticks;
        // Carries the decision over to Execute, which does not read IfNearPlayer again.
        enemy.StateComponent.NodeActivated = true;
        Begin(enemy, context, ticks);
    }

    protected sealed override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        ref var behaviour = ref enemy.StateComponent;
        if (behaviour.NodeActivated)
        {
            // With 2 ticks, two runs take the count to 1 and 0 and the third ends it; with 0, the
            // first run does.
            if (behaviour.RemainingTicks > 0)
            {
                behaviour.RemainingTicks--;
                return;
            }

            // Without this, a later visit with IfNearPlayer false would still be taken for an
            // armed one and blast again.
            behaviour.NodeActivated = false;
            End(enemy, context);
        }

        context.Next(Next);
    }
}

/// <summary>The enemy blows itself up.</summary>
[ExecuteImmediately]
public sealed class EnemyExplosionNode : BlastNode
{
    [Field(0)] public int PointAttackId;
    [Field(1)] public int DamageDuration;
    [Field(2)] public int DamageInterval;

    protected override void Begin(EnemyInfo enemy, ExecuteContext context, int ticks)
    {
        var state = context.GameState;
        var damage = DamageHelpers.GetModifiedEnemyExplosionDamage(state, enemy.Id, enemy.Level);
        // The damage is handed over when the count starts, with the position, level damage and
        // range of that moment; ticks - 1 ties its timing to the countdown.
        state.Damages.GeneratePointDamage(
            new DamageInfo { Damage = damage, PureDamage = damage }, enemy.PositionComponent.Position, ActorType.Enemy, enemy.EntityId,
            1, ticks - 1, DamageRange.Read(context), DamageDuration, DamageInterval, PointAttackId);
    }

    /// <summary>
    /// Adds the enemy's entry to Dies; the entry itself is the mark, so its value is left at
    /// default.
    /// </summary>
    protected override void End(EnemyInfo enemy, ExecuteContext context) => context.GameState.Enemies.Dies[enemy.EntityId] = default;
}

/// <summary>A blast around the enemy, who survives it.</summary>
[ExecuteImmediately]
public sealed class EnemySplashAttackNode : BlastNode
{
    [Field(0)] public int BulletId;

    protected override void Begin(EnemyInfo enemy, ExecuteContext context, int ticks)
    {
        var ticksPerSecond = context.GameState.DescriptionsProvider.Constants.TicksPerSecond;
        // Whole seconds, rounded down: 90 ticks at 60 per second report 1, and 30 report 0. The
        // check for 0 keeps the division from throwing.
        var seconds = ticksPerSecond == 0 ? 0 : ticks / ticksPerSecond;
        Report(enemy, context, EnemySplashAttackOutput.SplashAttackState.Preparing, seconds, DamageRange.Read(context));
    }

    protected override void End(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        // Position, damage and range are read anew at the end of the count, so the blast happens
        // where the enemy is now and may differ from what was announced.
        var position = enemy.PositionComponent.Position;
        var damage = DamageHelpers.GetModifiedEnemyExplosionDamage(state, enemy.Id, enemy.Level);
        // A bullet component describes the blast to GenerateDamage. Its TargetPosition is the
        // enemy's own position, though Target still names the enemy's target.
        var blast = new BulletComponent
        {
            BulletId = BulletId,
            Target = enemy.StateComponent.TargetId,
            Attacker = enemy.EntityId,
            TargetPosition = position,
            AttackerActor = ActorType.Enemy,
            Damage = new() { Damage = damage, PureDamage = damage },
            DamageRadius = DamageRange.Read(context),
        };
        state.Damages.GenerateDamage(enemy.EntityId, ref blast, position);
        // The radius is taken from the component after GenerateDamage has had it by reference, not
        // read from the slot again.
        Report(enemy, context, EnemySplashAttackOutput.SplashAttackState.Attack, 0, blast.DamageRadius);
    }

    static void Report(EnemyInfo enemy, ExecuteContext context, EnemySplashAttackOutput.SplashAttackState stage, int seconds, float range)
    {
        if (!context.GameState.Output.IsGenerate)
            return;

        var output = context.GameState.Output.Enqueue<EnemySplashAttackOutput>();
        output.Owner = enemy.EntityId;
        output.State = stage;
        output.SecondsToAttack = seconds;
        output.DamageRange = range;
        output.Position = enemy.PositionComponent.Position;
    }
}
