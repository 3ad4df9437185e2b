using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;
using Buddy = Kalvo.Engine.Game.Entities.Buddy;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>A companion waits before an attack, as long as its target lives. A wait of n ends on run n + 1.</summary>
    [Category(Categories.Behaviours)]
    public abstract class WindUpNode<TInfo, TKind> : ActorNode<TInfo> where TInfo : class, IActorInfo where TKind : ICompanionKind<TInfo>
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();
        [Slot(2)] public readonly OutputFlow Fail = new();

        /// <summary>The slot has another number in each kind of node.</summary>
        protected abstract InputSlot<bool> DiscardSlot { get; }

        /// <summary>Begins the wait of a companion whose owner is there, and gives its length; none when there is nothing to wait for.</summary>
        protected abstract int? Begin(TInfo companion, ExecuteContext context);

        protected sealed override void OnEnter(InputSlot? slot, TInfo companion, ExecuteContext context)
        {
            if (context.GameState.Players.Contains(TKind.OwnerOf(companion)) && Begin(companion, context) is { } ticks)
                companion.RemainingTicks = ticks;
            else
                context.Next(Fail);
        }

        protected sealed override void Execute(TInfo companion, ExecuteContext context)
        {
            if (DiscardSlot.Read(context) || !context.GameState.Contains(TKind.TargetOf(companion)))
                context.Next(Fail);
            else if (--companion.RemainingTicks < 0)
                context.Next(Success);
        }

        /// <summary>Shortens a wait by a perk of the owner.</summary>
        protected static int Hasten(TInfo companion, GameState state, int ticks)
        {
            var boosts = state.Players.Abilities[TKind.OwnerOf(companion)].Count(PlayerPassiveAbility.SpiritAttackSpeedBoost);
            return boosts > 0 ? Math.Max((int)(ticks - state.DescriptionsProvider.Constants.SpiritAttackSpeedBoostPercent * boosts * ticks), 1) : ticks;
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    [Graph("Pet"), ExecuteImmediately]
    public sealed class PrepareToAttackNode : WindUpNode<PetInfo, PetNode>
    {
        [Slot(3)] public readonly InputSlot<int> Ticks = new();
        [Slot(4)] public readonly InputSlot<bool> Discard = new();

        protected override InputSlot<bool> DiscardSlot => Discard;

        protected override int? Begin(PetInfo pet, ExecuteContext context) => Hasten(pet, context.GameState, Ticks.Read(context));
    }

    /// <summary>Waits until the owner shoots.</summary>
    [Graph("Pet"), ExecuteImmediately]
    public sealed class PlayerAttackDelayNode : WindUpNode<PetInfo, PetNode>
    {
        [Slot(3)] public readonly InputSlot<bool> Discard = new();

        protected override InputSlot<bool> DiscardSlot => Discard;

        protected override int? Begin(PetInfo pet, ExecuteContext context) =>
            context.GameState.Players.Attacks.TryGet(pet.Owner, out var attack) ? attack.TicksToAttack : null;
    }
}

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    /// <summary>The buddy's weapon tells how long: one wait for the first shot after a move, another for those that follow.</summary>
    [Graph("Buddy")]
    public sealed class PrepareToAttackNode : WindUpNode<BuddyInfo, BuddyNode>
    {
        [Slot(3)] public readonly InputSlot<bool> Discard = new();

        protected override InputSlot<bool> DiscardSlot => Discard;

        protected override int? Begin(BuddyInfo buddy, ExecuteContext context)
        {
            var state = context.GameState;
            var weapon = Buddy.WeaponDescription(state, buddy.EntityId);
            var ticks = Hasten(buddy, state, buddy.StateComponent.IsFirstAttack ? weapon.DelayFirstAttackTicks : weapon.DelayAttackTicks);
            buddy.StateComponent.IsFirstAttack = false;
            if (!state.Output.IsGenerate)
                return ticks;

            var output = state.Output.Enqueue<PrepareToAttackOutput>();
            output.UniqueId = buddy.EntityId;
            output.PrepareTicks = ticks;
            output.Target = buddy.StateComponent.TargetId;
            return ticks;
        }
    }
}
