using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Takes the nearest hero for its target, of equally near ones the first. Without a distance there is no limit.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class FindTargetNode : EnemyNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> DistanceToFindTarget = new();

    protected override void Execute(EnemyInfo enemy, ExecuteContext context)
    {
        var (nearest, distance) = FindNearestHero(enemy, context.GameState);
        var reach = DistanceToFindTarget.Read(context);
        if (FindTargetHelper.IsTooFar(distance, reach))
            nearest = EntityId.Empty;
        enemy.StateComponent.TargetId = nearest;
        context.Next(nearest == EntityId.Empty ? Fail : Success);
    }

    static (EntityId Hero, float Distance) FindNearestHero(EnemyInfo enemy, GameState state)
    {
        using var heroes = state.Players.Positions.Owners(state);
        return FindTargetHelper.FindNearestAnywhere(heroes.Entities, enemy.PositionComponent.Position, state.Players.Positions.RawComponents);
    }
}
