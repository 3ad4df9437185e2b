using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Pet = Kalvo.Engine.Game.Entities.Pet;

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours;

/// <summary>Waits before an attack, as long as the target lives. A wait of n ends on run n + 1.</summary>
[Category(Categories.Behaviours)]
public abstract class AttackDelayNode : PetNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();

    protected abstract InputSlot<bool> DiscardSlot { get; }

    protected sealed override void Execute(PetInfo pet, ExecuteContext context)
    {
        if (DiscardSlot.Read(context) || !context.GameState.Contains(pet.StateComponent.TargetId)) context.Next(Fail);
        else if (--pet.RemainingTicks < 0) context.Next(Success);
    }
}

/// <summary>Winds up for an attack; a perk of the owner makes it faster.</summary>
[ExecuteImmediately]
public sealed class PrepareToAttackNode : AttackDelayNode
{
    [Slot(3)] public readonly InputSlot<int> Ticks = new();
    [Slot(4)] public readonly InputSlot<bool> Discard = new();

    protected override InputSlot<bool> DiscardSlot => Discard;

    protected override void OnEnter(InputSlot? slot, PetInfo pet, ExecuteContext context)
    {
        var state = context.GameState;
        if (!IsOwnerPresent(pet, state))
        {
            context.Next(Fail);
            return;
        }

        var ticks = Ticks.Read(context);
        var boosts = CountPerk(pet, state, PlayerPassiveAbility.SpiritAttackSpeedBoost);
        if (boosts > 0) ticks = Math.Max((int)(ticks - state.DescriptionsProvider.Constants.SpiritAttackSpeedBoostPercent * boosts * ticks), 1);
        pet.RemainingTicks = ticks;
    }
}

/// <summary>Waits until the owner shoots.</summary>
[ExecuteImmediately]
public sealed class PlayerAttackDelayNode : AttackDelayNode
{
    [Slot(3)] public readonly InputSlot<bool> Discard = new();

    protected override InputSlot<bool> DiscardSlot => Discard;

    protected override void OnEnter(InputSlot? slot, PetInfo pet, ExecuteContext context)
    {
        var state = context.GameState;
        if (IsOwnerPresent(pet, state) && state.Players.Attacks.TryGet(pet.Owner, out var attack)) pet.RemainingTicks = attack.TicksToAttack;
        else context.Next(Fail);
    }
}

/// <summary>Makes lines that hurt, and holds the pet while they last.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class LineAttackNode : PetNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> Length = new();
    [Slot(4)] public readonly InputSlot<float> Width = new();
    [Slot(5)] public readonly InputSlot<int> Ticks = new();
    [Slot(6)] public readonly InputSlot<int> AttackDelay = new();
    [Field(0)] public int BulletId;
    [Field(1)] public bool IsLightning;
    [Field(2)] public bool IsFreeze;
    [Field(3)] public bool IsPoison;
    [Field(4)] public bool IsFire;

    protected override void OnEnter(InputSlot? slot, PetInfo pet, ExecuteContext context) => pet.RemainingTicks = Ticks.Read(context);

    protected override void Execute(PetInfo pet, ExecuteContext context)
    {
        if (pet.RemainingTicks < 1)
        {
            context.Next(Success);
            return;
        }

        var ticks = Ticks.Read(context);
        if (pet.RemainingTicks == ticks && !TryAttack(pet, context, ticks))
        {
            context.Next(Fail);
            return;
        }

        pet.RemainingTicks--;
    }

    bool TryAttack(PetInfo pet, ExecuteContext context, int ticks)
    {
        var state = context.GameState;
        var target = state.Pets.Targets[pet.EntityId].Target;
        if (!IsOwnerPresent(pet, state) || !state.Enemies.Contains(target)) return false;

        Pet.Attack(state, pet.EntityId, target, new AttackDef
        {
            BulletId = BulletId,
            Damage = Boost(pet, state, BaseDamage(pet, state)),
            DamageAbility = Elements(IsLightning, IsFreeze, IsPoison, IsFire),
            DamageKind = DamageKind.Ranged,
            LineWidth = Width.Read(context),
            LineLength = Length.Read(context),
            LineTicks = ticks,
            LineDelayTicks = AttackDelay.Read(context),
            WeaponAbility = new()
            {
                MultiShot = CountPerk(pet, state, PlayerPassiveAbility.SpiritMultiShot),
                Front = CountPerk(pet, state, PlayerPassiveAbility.SpiritFrontArrow) + 1,
                FrontDiagonals = Math.Min(CountPerk(pet, state, PlayerPassiveAbility.SpiritDiagonalFront), 1),
            },
        });
        return true;
    }
}

/// <summary>Shoots at the target.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class RangeAttackNode : PetNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();

    /// <summary>The cone in which the shots scatter, in degrees.</summary>
    [Slot(2)] public readonly InputSlot<float> AttackAngel = new();
    [Slot(3)] public readonly InputSlot<float> TargetRadius = new();
    [Slot(4)] public readonly OutputFlow Fail = new();

    [Field(0)] public MoveAbility MoveAbility;
    [Field(1)] public float DistancePerSecond;
    [Field(2)] public float Weight;
    [Field(3)] public int BulletId;
    [Field(4)] public int DamageOffset;
    [Field(5)] public AttackFocusType AttackFocus;
    [Field(6)] public AttackType AttackType;
    [Field(10)] public int MultiShot;
    [Field(11)] public int Front;
    [Field(12)] public int Back;
    [Field(13)] public int Sides;
    [Field(14)] public int FrontDiagonals;
    [Field(15)] public int BackDiagonals;
    [Field(16)] public int Piercing;
    [Field(17)] public int BouncyWalls;
    [Field(18)] public int Ricochet;
    [Field(19)] public bool IsLightning;
    [Field(20)] public bool IsFreeze;
    [Field(21)] public bool IsPoison;
    [Field(22)] public bool IsFire;

    protected override void Execute(PetInfo pet, ExecuteContext context)
    {
        var state = context.GameState;
        var target = state.Pets.Targets[pet.EntityId].Target;
        if (!IsOwnerPresent(pet, state) || !state.Contains(pet.StateComponent.TargetId) || !state.Enemies.Contains(target))
        {
            context.Next(Fail);
            return;
        }

        var multiShots = CountPerk(pet, state, PlayerPassiveAbility.SpiritMultiShot);
        var damage = Boost(pet, state, DamageOffset + BaseDamage(pet, state));
        Pet.Attack(state, pet.EntityId, target, new AttackDef
        {
            MoveAbility = MoveAbility,
            DistancePerSecond = DistancePerSecond,
            Weight = Weight,
            BulletId = BulletId,
            Damage = (int)(damage - state.DescriptionsProvider.Constants.SpiritMultishootDecreaseDamage * multiShots * damage),
            DamageAbility = Elements(IsLightning, IsFreeze, IsPoison, IsFire),
            DamageKind = DamageKind.Ranged,
            BouncyWalls = BouncyWalls,
            Piercing = Piercing,
            Ricochet = Ricochet,
            WeaponAbility = new()
            {
                MultiShot = MultiShot + multiShots,
                Front = Front + CountPerk(pet, state, PlayerPassiveAbility.SpiritFrontArrow),
                Back = Back,
                Sides = Sides,
                FrontDiagonals = FrontDiagonals + CountPerk(pet, state, PlayerPassiveAbility.SpiritDiagonalFront),
                BackDiagonals = BackDiagonals,
            },
            Aimed = AttackFocus,
            AttackRadius = AttackAngel.Read(context),
            TargetRadius = TargetRadius.Read(context),
            AttackType = AttackType,
        });
        context.Next(Success);
    }
}
