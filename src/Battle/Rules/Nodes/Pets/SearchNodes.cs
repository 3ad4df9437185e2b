using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours;

[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class FindTargetNode : PetNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> DistanceToFindTarget = new();
    [Slot(4)] public readonly InputSlot<bool> IgnoreObstacle = new();

    Matcher<EnemyFilter>? enemyMatcher;

    public override void OnInitialize(GameState world) => enemyMatcher = world.Enemies.CreateMatcher<EnemyFilter>();

    public override void OnDispose(GameState world) => enemyMatcher = null;

    protected override void Execute(PetInfo pet, ExecuteContext context)
    {
        var state = context.GameState;
        var enemies = state.Pool.PopEntityIds(this);
        enemyMatcher!.GetEntities(enemies);
        var isFound = FindTargetHelper.FindPetTarget(state, enemies, pet.EntityId, IgnoreObstacle.Read(context), DistanceToFindTarget.Read(context));
        state.Pool.Return(enemies);

        if (isFound) pet.StateComponent.TargetId = state.Pets.Targets[pet.EntityId].Target;
        context.Next(isFound ? Success : Fail);
    }

    [Exclude(typeof(EnemyIgnoreTargetComponent))]
    public sealed class EnemyFilter
    {
        public PositionComponent[] Positions = null!;
    }
}

[Category(Categories.Behaviours)]
public sealed class IfNearPlayerRadiusNode : PetNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> SearchRadius = new();

    protected override void Execute(PetInfo pet, ExecuteContext context)
    {
        var state = context.GameState;
        var isNear = IsOwnerPresent(pet, state)
            && MathHelpers.Distance(state.Players.Positions[pet.Owner].Position, pet.PositionComponent.Position)
                <= Description(pet, state).Size + SearchRadius.Read(context);
        context.Next(isNear ? Success : Fail);
    }
}

/// <summary>Finds a way to a free place near the owner. Without a distance the pet stays where it is.</summary>
[Category(Categories.Behaviours), ExecuteImmediately]
public sealed class FindPointInPlayerRadius : PetNode
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success = new();
    [Slot(2)] public readonly OutputFlow Fail = new();
    [Slot(3)] public readonly InputSlot<float> MoveDistance = new();
    [Slot(5)] public readonly InputSlot<float> SearchRadius = new();
    [Field(0)] public bool MoveDiagonals;

    protected override void Execute(PetInfo pet, ExecuteContext context) => context.Next(TryFind(pet, context) ? Success : Fail);

    bool TryFind(PetInfo pet, ExecuteContext context)
    {
        var state = context.GameState;
        if (!IsOwnerPresent(pet, state)) return false;

        var ability = Description(pet, state).MoveAbility;
        var target = state.Players.Positions[pet.Owner].Position;
        if (!PetHelper.GetRandomPosition(state, SearchRadius.Read(context), ref target, ability)) return false;

        var settings = new PathSettings { MoveAbility = ability, MoveDiagonals = MoveDiagonals };
        var path = state.Pool.PopList<Point2F>(32);
        if (!state.PathFinder.Find(settings, pet.PositionComponent.Position, target, path))
        {
            state.Pool.PushList(path);
            return false;
        }

        state.PathFinder.Truncate(settings, path, MoveDistance.Read(context));
        state.Pets.MoveTargets[pet.EntityId] = new PetMoveTargetComponent { TargetPoint = target, Path = path };
        return true;
    }
}
