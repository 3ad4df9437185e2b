/*
 * Brings every enemy listed in CallDuringGameplay to a single free place near the caller, at once
 * or after Delay ticks. Execute first needs a list, then a place, then optionally announces the
 * place, and only then spawns, so the Fail exit leaves nothing announced or spawned.
 */
using Kalvo.Engine.Game.Components.Spawns;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Calls the enemies that the description names for this, all to one corner of a tile. Without any, the enemy stays on this node for good.</summary>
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
        // Only a null list holds the enemy here; an empty one goes on and, if a place is found,
        // takes Success with nothing spawned.
        if (Description(enemy, state).CallDuringGameplay?.Enemies is not { } called)
            return;

        if (RandomTile.Free(state, enemy.PositionComponent.Position, SpawnRadius.Read(context), MoveAbilityOf(enemy, state)) is not { } place)
        {
            context.Next(Fail);
            return;
        }

        if (ShowSpawnPoint && state.Output.IsGenerate)
        {
            // The marker is output only. Ticks takes Delay unchanged, so the marker lasts as long
            // as the wait.
            var output = state.Output.Enqueue<EnemySpawnPointOutput>();
            output.Position = place;
            output.Ticks = Delay;
        }

        foreach (var call in called)
        {
            // A Delay of 0 or less spawns in this run; 1 or more hands the wait to SpawnHelper,
            // and this node does not stay for it.
            if (Delay < 1)
                SpawnHelper.Bring(state, new SpawnEnemyComponent { Id = call.Id, Level = enemy.Level, Position = place, Parent = enemy.EntityId });
            else
                SpawnHelper.SpawnEnemyWithDelay(state, call.Id, call.Level, place, Delay, enemy.EntityId);
        }

        context.Next(Success);
    }
}
