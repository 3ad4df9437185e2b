using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems;

public static class RemoveEx
{
    /// <summary>Deletes an entity and tells the views.</summary>
    public static void Remove(this GameState gameState, EntityId entity, bool isHit = false, bool isOutOfRange = false)
    {
        gameState.DeleteEntity(entity);
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<DeleteOutput>();
        output.UniqueId = entity;
        output.Hit = isHit;
        output.RangeDisappear = isOutOfRange;
    }
}
