/*
 * Holds the attack steps of an enemy's graph: a wind-up, two kinds of blow, a shot and a line
 * attack. The wind-up writes the fixed aim and its flag to the enemy's StateComponent, and the
 * shot and the lines later pass both to Enemy.Attack, so a graph should settle the aim before
 * them. The blows ignore that aim and go by the target id or by contact. The wind-up and the line
 * attack span several runs by counting down RemainingTicks; the others leave in the run that
 * executes them.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Winds up for an attack. A wait of n ends on run n + 1.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class PrepareToAttackNode : EnemyNode
{
    public enum TargetType
    {
        /// <summary>The aim stays as it is.</summary>
        Nothing = 0,

        /// <summary>The aim follows the target.</summary>
        Target = 1,

        /// <summary>The aim is fixed on where the target is now.</summary>
        Point = 2,
    }

    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<int> Ticks = new();
    [Slot(4)] public readonly InputSlot<bool> Discard = new();
    [Field(0)] public TargetType Target;

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        var ticks = Ticks.Read(context);
        ref var behaviour = ref enemy.StateComponent;
        behaviour.RemainingTicks = ticks;
        // Guards the position lookups here; without a target the aim is left untouched and nothing
        // is reported.
        if (!state.Contains(behaviour.TargetId))
        {
            context.Next(Fail);
            return;
        }

        // Nothing keeps flag and position, so an aim fixed by an earlier node lives on. Target
        // clears only the flag; the old position stays but no longer counts. Point sets the flag
        // here and the position on the next line.
        if (Target != TargetType.Nothing) behaviour.IsTargetFixedPositionValid = Target == TargetType.Point;
        if (Target == TargetType.Point) behaviour.TargetFixedPosition = state.Players.Positions[behaviour.TargetId].Position;
        // The game state is complete by this point; what follows only reports it, including the
        // aim just settled.
        if (!state.Output.IsGenerate) return;

        var output = state.Output.Enqueue<PrepareToAttackOutput>();
        (output.UniqueId, output.PrepareTicks, output.Target) = (enemy.EntityId, ticks, behaviour.TargetId);
        (output.TargetFixedPosition, output.IsTargetFixedPositionValid) = (behaviour.TargetFixedPosition, behaviour.IsTargetFixedPositionValid);
    }

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        // The order matters: a discarded or targetless run fails without touching the count.
        // Otherwise the decrement is part of the test, so Ticks of 2 passes through 1 and 0 and
        // leaves at -1 on the third run, and Ticks of 0 leaves on the first.
        if (Discard.Read(context) || !state.Contains(enemy.StateComponent.TargetId)) context.Next(Fail);
        else if (--enemy.RemainingTicks < 0) context.Next(Success);
        else if (!enemy.StateComponent.IsTargetFixedPositionValid && state.Output.IsGenerate)
        {
            // Reached only while waiting with an aim that is not fixed, so the output is told of
            // the target's present position on each such run. This goes by the flag, not by the
            // Target field, so it also happens with Nothing.
            var target = enemy.StateComponent.TargetId;
            var output = state.Output.Enqueue<PrepareToAttackUpdateOutput>();
            (output.UniqueId, output.Target, output.TargetFixedPosition) = (enemy.EntityId, target, state.Players.Positions[target].Position);
        }
    }
}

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
        // The offset joins the level's melee damage before the modifiers: an offset of 5 on 20 has
        // 25 modified, not 20 modified and 5 added.
        if (canHit) Hit(enemy, state, target, DamageHelpers.GetModifiedEnemyDamage(state, DamageOffset + Level(enemy, state).MeleeDamage));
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

    /// <summary>
    /// HitContacted strikes with the level's modified melee damage, with no offset, and its answer
    /// picks the exit: Fail means that nobody was there to hit.
    /// </summary>
    protected override void Execute(EnemyInfo enemy, ExecuteContext context) => context.Next(HitContacted(enemy, context.GameState) ? Success : Fail);
}

/// <summary>Shoots at the fixed aim or, without one, at the target.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class RangeAttackToTargetNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();

    /// <summary>The cone in which the shots scatter, in degrees.</summary>
    [Slot(2)] public readonly InputSlot<float> AttackAngel = new();
    /// <summary>
    /// Handed to the attack under the same name, unlike AttackAngel, which fills AttackRadius.
    /// </summary>
    [Slot(3)] public readonly InputSlot<float> TargetRadius = new();
    [Slot(4)] public readonly OutputFlow Fail = new();

    [Field(0)] public MoveAbility MoveAbility;
    [Field(1)] public float DistancePerSecond;
    [Field(2)] public float Weight;
    [Field(3)] public int BulletId;
    /// <summary>
    /// Added to the main bullet's damage only; the bullet let loose at its end has its damage from
    /// the level alone.
    /// </summary>
    [Field(4)] public int DamageOffset;
    [Field(5)] public AttackFocusType AttackFocus;
    [Field(6)] public AttackType AttackType;
    [Field(7)] public float SinusoidBackDistance;
    [Field(8)] public float SinusoidWidth;
    [Field(9)] public float SinusoidFrequency = 1f;
    [Field(10)] public int MultiShot;
    [Field(11)] public int Front;
    [Field(12)] public int Back;
    [Field(13)] public int Sides;
    [Field(14)] public int FrontDiagonals;
    [Field(15)] public int BackDiagonals;
    [Field(16)] public int Piercing;
    [Field(17)] public int BouncyWalls;
    [Field(18)] public int Ricochet;

    /// <summary>Another bullet is let loose where one ends; the fields that begin with Death are its own.</summary>
    [Field(19)] public bool Exist;
    [Field(20)] public int DeathBulletId;
    [Field(21)] public int DeathMultiShot;
    [Field(22)] public int DeathFront;
    [Field(23)] public int DeathBack;
    [Field(24)] public int DeathSides;
    [Field(25)] public int DeathFrontDiagonals;
    [Field(26)] public int DeathBackDiagonals;
    [Field(30)] public float SinusoidFullWidthByDistance = 5f;
    [Field(31)] public bool Return;
    /// <summary>
    /// Fills BulletReturn in the attack.
    /// </summary>
    [Field(32)] public bool UseCustomDirection;
    [Field(33)] public float DirectionInDegrees;
    /// <summary>
    /// Passed on together with UseCustomDirection and CustomBulletCount, whether or not that switch
    /// is on.
    /// </summary>
    [Field(34)] public int CustomBulletCount;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        var behaviour = enemy.StateComponent;
        // Required even when UseCustomDirection is set, since it is tested before the attack is
        // put together.
        if (!HasAim(enemy, state))
        {
            context.Next(Fail);
            return;
        }

        var level = Level(enemy, state);
        // AttackType chooses which of the level's damages is the base: with Melee, an offset of 5
        // and a MeleeDamage of 20 give 25 before modifiers. The attack is still marked
        // DamageKind.Ranged in both cases.
        var damage = DamageOffset + (AttackType == AttackType.Melee ? level.MeleeDamage : level.RangedDamage);
        // The fixed position travels with its flag, as it may be left over from an earlier aim
        // when the flag is false. AfterDeathAbility is filled in even if Exist is false, and Exist
        // goes along inside it to tell the two cases apart.
        Enemy.Attack(state, enemy.EntityId, behaviour.TargetId, behaviour.TargetFixedPosition, behaviour.IsTargetFixedPositionValid, new AttackDef
        {
            MoveAbility = MoveAbility,
            DistancePerSecond = DistancePerSecond,
            Weight = Weight,
            BulletId = BulletId,
            Damage = DamageHelpers.GetModifiedEnemyDamage(state, damage),
            DamageKind = DamageKind.Ranged,
            BouncyWalls = BouncyWalls,
            Piercing = Piercing,
            Ricochet = Ricochet,
            WeaponAbility = new()
            {
                MultiShot = MultiShot,
                Front = Front,
                Back = Back,
                Sides = Sides,
                FrontDiagonals = FrontDiagonals,
                BackDiagonals = BackDiagonals,
            },
            AfterDeathAbility = new()
            {
                BulletId = DeathBulletId,
                Damage = DamageHelpers.GetModifiedEnemyDamage(state, level.BulletAfterAttackDamage),
                Exist = Exist,
                WeaponAbility = new()
                {
                    MultiShot = DeathMultiShot,
                    Front = DeathFront,
                    Back = DeathBack,
                    Sides = DeathSides,
                    FrontDiagonals = DeathFrontDiagonals,
                    BackDiagonals = DeathBackDiagonals,
                },
            },
            Aimed = AttackFocus,
            AttackRadius = AttackAngel.Read(context),
            TargetRadius = TargetRadius.Read(context),
            AttackType = AttackType,
            SinusoidBackDistance = SinusoidBackDistance,
            SinusoidWidth = SinusoidWidth,
            SinusoidFrequency = SinusoidFrequency,
            SinusoidFullWidthByDistance = SinusoidFullWidthByDistance,
            BulletReturn = Return,
            UseCustomDirection = UseCustomDirection,
            DirectionInDegrees = DirectionInDegrees,
            BulletCountInCustomDirection = CustomBulletCount,
        });
        // Taken in the same run as the shot; the node does not wait for the bullets.
        context.Next(Success);
    }
}

/// <summary>Makes lines that hurt, and holds the enemy while they last.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class LineAttackNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();

    /// <summary>Never taken.</summary>
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> Length = new();
    [Slot(4)] public readonly InputSlot<float> Width = new();
    /// <summary>
    /// Serves twice: as the time the enemy is held and as LineTicks, the lines' own time.
    /// </summary>
    [Slot(5)] public readonly InputSlot<int> Ticks = new();
    [Slot(6)] public readonly InputSlot<int> AttackDelay = new();
    [Field(0)] public int BulletId;
    /// <summary>
    /// Starts at 1 while the other directions start at 0, so a node left at its defaults still asks
    /// for a front line.
    /// </summary>
    [Field(1)] public int Front = 1;
    [Field(2)] public int Back;
    [Field(3)] public int Sides;
    [Field(4)] public int FrontDiagonals;
    [Field(5)] public int BackDiagonals;

    protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context) => enemy.RemainingTicks = Ticks.Read(context);

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        // Ticks of 0 ends here on the first run, before any attack is made.
        if (enemy.RemainingTicks < 1)
        {
            context.Next(Success);
            return;
        }

        var ticks = Ticks.Read(context);
        // The count equals Ticks only before its first decrement, which makes the attack happen
        // once: Ticks of 3 attacks at 3, waits at 2 and 1, and leaves at 0 on the fourth run. This
        // needs the slot to read the same here as it did in OnEnter.
        if (enemy.RemainingTicks == ticks) Attack(enemy, context, ticks);
        // Goes down whether or not Attack found an aim, so the hold always comes to an end.
        enemy.RemainingTicks--;
    }

    void Attack(EnemyInfo enemy, ExecuteContext context, int ticks)
    {
        // Without an aim no lines are made, yet the enemy is held for the full time and leaves by
        // Success.
        if (!HasAim(enemy, context.GameState)) return;

        var behaviour = enemy.StateComponent;
        // The damage comes from the enemy's id and level alone; this node has no offset. Width,
        // length and delay are read once, at the moment of attack.
        var attack = new AttackDef
        {
            BulletId = BulletId,
            Damage = DamageHelpers.GetModifiedEnemyRangedDamage(context.GameState, enemy.Id, enemy.Level),
            DamageKind = DamageKind.Ranged,
            LineWidth = Width.Read(context),
            LineLength = Length.Read(context),
            LineTicks = ticks,
            LineDelayTicks = AttackDelay.Read(context),
            WeaponAbility = new() { Front = Front, Back = Back, Sides = Sides, FrontDiagonals = FrontDiagonals, BackDiagonals = BackDiagonals },
        };
        Enemy.Attack(
            context.GameState, enemy.EntityId, behaviour.TargetId, behaviour.TargetFixedPosition, behaviour.IsTargetFixedPositionValid, attack);
    }
}
