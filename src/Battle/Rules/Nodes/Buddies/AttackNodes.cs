using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;
using Buddy = Kalvo.Engine.Game.Entities.Buddy;

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours;

[Category(Categories.Behaviours)]
public sealed class FindTargetNode : BuddyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> DistanceToFindTarget = new();
    [Slot(4)] public readonly InputSlot<bool> IgnoreObstacle = new();

    Matcher<EnemyFilter>? enemyMatcher;

    public override void OnInitialize(GameState world) => enemyMatcher = world.Enemies.CreateMatcher<EnemyFilter>();

    public override void OnDispose(GameState world) => enemyMatcher = null;

    protected override void Execute(BuddyInfo buddy, ExecuteContext context)
    {
        var state = context.GameState;
        var enemies = state.Pool.PopEntityIds(this);
        enemyMatcher!.GetEntities(enemies);
        var isFound = FindTargetHelper.FindBuddyTarget(state, enemies, buddy.EntityId, IgnoreObstacle.Read(context), DistanceToFindTarget.Read(context));
        state.Pool.Return(enemies);

        if (isFound) buddy.StateComponent.TargetId = state.Buddies.Targets[buddy.EntityId].Target;
        context.Next(isFound ? Success : Fail);
    }

    [Exclude(typeof(EnemyIgnoreTargetComponent))]
    public sealed class EnemyFilter
    {
        public PositionComponent[] Positions = null!;
    }
}

/// <summary>Whether no wall stands between the buddy and its target.</summary>
[Category(Categories.Behaviours)]
public sealed class CanAttackEnemyNode : BuddyNode
{
    [Slot(0)] public readonly OutputSlot<bool> CanAttack = new();

    protected override void GetValue(OutputSlot slot, BuddyInfo buddy, ExecuteContext context, ref SlotValue value) =>
        value.AsBool = IsTargetInSight(buddy, context.GameState, buddy.PositionComponent.Position);

    internal static bool IsTargetInSight(BuddyInfo buddy, GameState state, Point2F from)
    {
        var target = buddy.StateComponent.TargetId;
        return state.Enemies.Contains(target) && Paths.IsClear(state, from, state.Enemies.Positions[target].Position, CollisionMask.WallObstacle);
    }
}

/// <summary>Winds up for a shot: longer for the first one after a move. A wait of n ends on run n + 1.</summary>
[Category(Categories.Behaviours)]
public sealed class PrepareToAttackNode : BuddyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<bool> Discard = new();

    protected override void OnEnter(InputSlot? slot, BuddyInfo buddy, ExecuteContext context)
    {
        var state = context.GameState;
        if (!IsOwnerPresent(buddy, state))
        {
            context.Next(Fail);
            return;
        }

        var weapon = Buddy.WeaponDescription(state, buddy.EntityId);
        var ticks = buddy.StateComponent.IsFirstAttack ? weapon.DelayFirstAttackTicks : weapon.DelayAttackTicks;
        buddy.StateComponent.IsFirstAttack = false;

        var boosts = state.Players.Abilities[buddy.Owner].Count(PlayerPassiveAbility.SpiritAttackSpeedBoost);
        if (boosts > 0) ticks = Math.Max((int)(ticks - state.DescriptionsProvider.Constants.SpiritAttackSpeedBoostPercent * boosts * ticks), 1);
        buddy.StateComponent.RemainingTicks = ticks;
        if (!state.Output.IsGenerate) return;

        var output = state.Output.Enqueue<PrepareToAttackOutput>();
        (output.UniqueId, output.PrepareTicks, output.Target) = (buddy.EntityId, ticks, buddy.StateComponent.TargetId);
    }

    protected override void Execute(BuddyInfo buddy, ExecuteContext context)
    {
        if (Discard.Read(context) || !context.GameState.Contains(buddy.StateComponent.TargetId)) context.Next(Fail);
        else if (--buddy.StateComponent.RemainingTicks < 0) context.Next(Success);
    }
}

[Category(Categories.Behaviours)]
public sealed class RangeAttackNode : BuddyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(4)] public readonly OutputFlow Fail = new();

    protected override void Execute(BuddyInfo buddy, ExecuteContext context)
    {
        var state = context.GameState;
        var target = state.Buddies.Targets[buddy.EntityId].Target;
        if (!IsOwnerPresent(buddy, state) || !state.Contains(buddy.StateComponent.TargetId) || !state.Enemies.Contains(target))
        {
            context.Next(Fail);
            return;
        }

        Buddy.AttackEnemy(state, buddy.EntityId, target);
        context.Next(Success);
    }
}
