using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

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
            output.Target = enemy.EntityId;
            output.Ignore = Ignore;
        }

        context.Next(Next);
    }
}
