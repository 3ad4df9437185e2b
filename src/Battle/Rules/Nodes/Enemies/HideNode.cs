using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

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
        if (Hide)
            state.Enemies.Hides[enemy.EntityId] = default;
        else
            state.Enemies.Hides.Delete(enemy.EntityId);

        if (state.Output.IsGenerate)
        {
            var output = state.Output.Enqueue<HideOutput>();
            output.Target = enemy.EntityId;
            output.Hide = Hide;
        }

        context.Next(Next);
    }
}
