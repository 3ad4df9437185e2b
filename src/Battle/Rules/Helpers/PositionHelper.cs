using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Helpers;

public static class PositionHelper
{
    public static Point2F ClampToLevel(GameState gameState, Point2F position) =>
        new(MathHelpers.Clamp(position.X, 0f, gameState.Width), MathHelpers.Clamp(position.Y, 0f, gameState.Height));

    /// <summary>Takes over where the physics step has put an entity; only a change is stored and reported.</summary>
    public static void ApplyBody(GameState gameState, EntityId entity, PhysicBody body, ref PositionComponent component)
    {
        var position = gameState.Physics.GetBody(body).Position.ToPoint2F();
        if (position == component.Position)
            return;

        component.Position = position;
        ReportMove(gameState, entity, position);
    }

    public static void ReportMove(GameState gameState, EntityId entity, Point2F position)
    {
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<MoveOutput>();
        output.UniqueId = entity;
        output.Position = position;
    }

    /// <summary>Where an entity of any kind stands; nowhere once it is gone.</summary>
    public static Point2F? Find(GameState gameState, EntityId entity) =>
        gameState.Contains(entity) && gameState.GetManager(entity)!.GetComponent<PositionComponent>(entity, out var component) ? component.Position : null;
}
