using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Calls the enemies that the description names for this, all to one place. Without any the enemy stays here for good.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class AddEnemiesNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> SpawnRadius = new();
    [Field(0)] public int Delay;
    [Field(1)] public bool ShowSpawnPoint;

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var state = context.GameState;
        if (Description(enemy, state).CallDuringGameplay?.Enemies is not { } called) return;

        var place = enemy.PositionComponent.Position;
        if (!RandomTile.TryPick(state, SpawnRadius.Read(context), 0f, ref place, MoveAbilityOf(enemy, state)))
        {
            context.Next(Fail);
            return;
        }

        place = (Point2F)state.Converter.ToTile2D(place); // the corner, not the middle
        if (ShowSpawnPoint && state.Output.IsGenerate)
        {
            var output = state.Output.Enqueue<EnemySpawnPointOutput>();
            (output.Position, output.Ticks) = (place, Delay);
        }

        foreach (var call in called)
        {
            if (Delay < 1) Call(enemy, state, call, place);
            else SpawnHelper.SpawnEnemyWithDelay(state, call.Id, call.Level, place, Delay, enemy.EntityId);
        }

        context.Next(Success);
    }

    static void Call(EnemyInfo enemy, GameState state, CallEnemy call, Point2F place)
    {
        var child = EnemyHelpers.CallEnemy(state, call.Id, call.Level, place, 0);
        state.Enemies.Parents[child] = new EnemyParentComponent { Parent = enemy.EntityId };
        if (!state.Output.IsGenerate) return;

        var health = state.Enemies.Healths[child];
        var output = state.Output.Enqueue<SpawnEnemyOutput>();
        (output.UniqueId, output.Id, output.Level, output.Position) = (child, call.Id, enemy.Level, place);
        (output.Health, output.TotalHealth) = (health.Health, health.Total);
    }
}
