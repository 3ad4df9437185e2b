using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>
    /// Walks the way that an earlier node has found, and forgets it at its end. An actor that gives up keeps the way.
    /// Without a limit of ticks it never gives up.
    /// </summary>
    [Category(Categories.Behaviours)]
    public abstract class MoveNode<TInfo, TWay> : ActorNode<TInfo> where TInfo : class, IActorInfo where TWay : struct, IMoveTarget
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();
        [Slot(2)] public readonly OutputFlow Fail = new();
        [Slot(3)] public readonly InputSlot<bool> Discard = new();
        [Slot(4)] public readonly InputSlot<float> MoveDistancePerTick = new();
        [Slot(5)] public readonly InputSlot<int> MaxMoveTicks = new();

        protected readonly record struct Tables(ITable<TWay> Ways, ITable<PreviousPositionComponent> PreviousPositions, ITable<PhysicComponent> Bodies);

        protected abstract Tables TablesOf(GameState state);

        protected virtual bool IsHeld(TInfo info, GameState state) => false;

        protected virtual void OnArrived(TInfo info) { }

        protected override void OnEnter(InputSlot? slot, TInfo info, ExecuteContext context)
        {
            info.RemainingTicks = MaxMoveTicks.Connection is null ? int.MaxValue : MaxMoveTicks.Read(context);
            if (context.GameState.Output.IsGenerate)
                context.GameState.Output.Enqueue<StartMoveOutput>().UniqueId = info.Actor;
        }

        protected override void OnExit(OutputSlot slot, TInfo info, ExecuteContext context)
        {
            if (context.GameState.Output.IsGenerate)
                context.GameState.Output.Enqueue<StopMoveOutput>().UniqueId = info.Actor;
        }

        protected sealed override void Execute(TInfo info, ExecuteContext context)
        {
            if (Discard.Read(context) || info.RemainingTicks < 1)
            {
                context.Next(Fail);
                return;
            }

            var state = context.GameState;
            if (IsHeld(info, state))
                return;

            info.RemainingTicks--;
            var tables = TablesOf(state);
            if (tables.Ways[info.Actor].Path is { Count: > 1 } path)
            {
                if (!Walk(info, state, tables, path, MoveDistancePerTick.Read(context)))
                    return;
                OnArrived(info);
            }

            tables.Ways.Delete(info.Actor);
            context.Next(Success);
        }

        protected static void ReportWay(TInfo info, GameState state, List<Point2F>? path)
        {
            if (!state.Output.IsGenerate)
                return;

            var output = state.Output.Enqueue<MovePathOutput>();
            output.Target = info.Actor;
            output.CopyFrom(path);
        }

        /// <summary>One tick's walk; true at the way's end. An actor that gets there with no distance to spare notices it in the next tick.</summary>
        static bool Walk(TInfo info, GameState state, Tables tables, List<Point2F> path, float distance)
        {
            ref var way = ref tables.Ways.RawComponents[info.Actor.Index];
            ref var position = ref info.PositionComponent.Position;
            while (way.CurrentIndex + 1 < path.Count)
            {
                tables.PreviousPositions.RawComponents[info.Actor.Index].Position = position;
                var step = MoveHelpers.MoveToPerTick(position, path[way.CurrentIndex + 1], distance);
                position = step.Position;
                state.Physics.UpdatePositionPhysicBody(tables.Bodies[info.Actor].Body, position);
                if (step.MoveToNext)
                    way.CurrentIndex++;

                PositionHelper.ReportMove(state, info.Actor, position);
                ReportWay(info, state, path);
                distance -= step.DistanceUsed;
                if (step.DistanceUsed <= float.Epsilon || distance <= float.Epsilon)
                    return false;
            }

            return true;
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours
{
    [Graph("Enemy")]
    public sealed class MoveNode : MoveNode<EnemyInfo, EnemyMoveTargetComponent>
    {
        protected override Tables TablesOf(GameState state) => new(state.Enemies.MoveTargets, state.Enemies.PreviousPositions, state.Enemies.Physics);

        protected override bool IsHeld(EnemyInfo enemy, GameState state) => state.Enemies.Freeze.Contains(enemy.EntityId);

        protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
        {
            base.OnEnter(slot, enemy, context);
            ReportWay(enemy, context.GameState, context.GameState.Enemies.MoveTargets[enemy.EntityId].Path);
        }

        protected override void OnExit(OutputSlot slot, EnemyInfo enemy, ExecuteContext context)
        {
            enemy.RemainingTicks = 0;
            ReportWay(enemy, context.GameState, null);
            base.OnExit(slot, enemy, context);
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    [Graph("Pet")]
    public sealed class MoveNode : MoveNode<PetInfo, PetMoveTargetComponent>
    {
        protected override Tables TablesOf(GameState state) => new(state.Pets.MoveTargets, state.Pets.PreviousPositions, state.Pets.Physics);
    }
}

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    /// <summary>Once the way is done, the next shot takes the wind-up of a first one.</summary>
    [Graph("Buddy")]
    public sealed class MoveNode : MoveNode<BuddyInfo, BuddyMoveTargetComponent>
    {
        protected override Tables TablesOf(GameState state) => new(state.Buddies.MoveTargets, state.Buddies.PreviousPositions, state.Buddies.Physics);

        protected override void OnArrived(BuddyInfo buddy) => buddy.StateComponent.IsFirstAttack = true;
    }
}
