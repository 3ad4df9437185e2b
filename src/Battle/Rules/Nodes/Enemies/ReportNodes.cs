using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Customs
{
    /// <summary>Reports a sample of the enemy's damage.</summary>
    [Category(Categories.Customs)]
    public sealed class AnalyticsNode : EnemyNode
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Next = new();
        [Field(0)] public AnalyticType Type;

        protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
        {
            var state = context.GameState;
            if (state.Output.IsGenerate)
            {
                var output = state.Output.Enqueue<AnalyticOutput>();
                (output.UniqueId, output.Target, output.Type) = (enemy.EntityId, enemy.StateComponent.TargetId, Type);
                output.Value = Type switch
                {
                    AnalyticType.MeleeDamage => DamageHelpers.GetModifiedEnemyMeleeDamage(state, enemy.Id, enemy.Level),
                    AnalyticType.RangeDamage => DamageHelpers.GetModifiedEnemyRangedDamage(state, enemy.Id, enemy.Level),
                    _ => 0,
                };
            }

            context.Next(Next);
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Animations
{
    /// <summary>Plays an animation, and waits for it.</summary>
    [Category(Categories.Animations)]
    public sealed class AnimationNode : EnemyNode
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Next = new();
        [Field(0)] public Animation Animation;
        [Field(1)] public int Ticks;

        protected override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context)
        {
            enemy.RemainingTicks = Ticks;
            if (!context.GameState.Output.IsGenerate) return;

            var output = context.GameState.Output.Enqueue<EnemyAnimationOutput>();
            (output.Target, output.Animation, output.Ticks) = (enemy.EntityId, Animation, Ticks);
        }

        protected override void Execute(EnemyInfo enemy, ExecuteContext context)
        {
            if (--enemy.RemainingTicks < 1) context.Next(Next);
        }
    }
}
