using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours
{
    /// <summary>Has the views show something, and waits for it: n ticks end on run n.</summary>
    public abstract class ShowNode : EnemyNode
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Next = new();

        [Field(1)] public int Ticks;

        protected abstract void Report(EntityId enemy, GameOutput outputs);

        protected sealed override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
        {
            enemy.RemainingTicks = Ticks;
            if (context.GameState.Output.IsGenerate)
                Report(enemy.EntityId, context.GameState.Output);
        }

        protected sealed override void Execute(EnemyInfo enemy, ExecuteContext context)
        {
            if (--enemy.RemainingTicks < 1)
                context.Next(Next);
        }
    }

    /// <summary>The beginning of a jump, or its end.</summary>
    [Category(Categories.Behaviours)]
    public sealed class JumpNode : ShowNode
    {
        [Field(0)] public bool Jump;

        protected override void Report(EntityId enemy, GameOutput outputs)
        {
            var output = outputs.Enqueue<JumpOutput>();
            output.Target = enemy;
            output.Jump = Jump;
            output.Ticks = Ticks;
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Animations
{
    [Category(Categories.Animations)]
    public sealed class AnimationNode : Behaviours.ShowNode
    {
        [Field(0)] public Animation Animation;

        protected override void Report(EntityId enemy, GameOutput outputs)
        {
            var output = outputs.Enqueue<EnemyAnimationOutput>();
            output.Target = enemy;
            output.Animation = Animation;
            output.Ticks = Ticks;
        }
    }
}
