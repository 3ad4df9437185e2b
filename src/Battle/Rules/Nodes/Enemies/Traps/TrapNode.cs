using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Customs;

/// <summary>The traps of a level are enemies too. Their nodes have no way out: after its delay, a trap does its one thing for good.</summary>
[Category(Categories.Customs)]
public abstract class TrapNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();

    protected virtual int StartDelayOf(EnemyInfo enemy, GameState state) => 0;

    protected abstract void Run(EnemyInfo enemy, GameState state);

    protected sealed override void OnEnter(InputSlot? slot, EnemyInfo enemy, ExecuteContext context) =>
        enemy.RemainingTicks = StartDelayOf(enemy, context.GameState);

    protected sealed override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        if (enemy.RemainingTicks >= 1)
            enemy.RemainingTicks--;
        else
            Run(enemy, context.GameState);
    }
}
