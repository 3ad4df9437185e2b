using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Game.Systems;

/// <summary>Ends something that lasts a while: what was given n ticks is gone on run n + 1.</summary>
public abstract class CountdownSystem<T> : ISystem where T : struct, IComponent
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var table = TableOf(gameState);
        if (table.Count == 0) return;

        var entities = gameState.Pool.PopEntityIds(this);
        table.GetEntities(entities);
        foreach (var entity in entities)
            if (TicksOf(ref table.RawComponents[entity.Index])-- <= 0)
                table.Delete(entity);
        gameState.Pool.Return(entities);
    }

    protected abstract ITable<T> TableOf(GameState gameState);

    protected abstract ref int TicksOf(ref T component);
}
