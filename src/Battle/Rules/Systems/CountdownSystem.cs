using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Game.Systems;

/// <summary>Ends something that lasts a while: what was given n ticks is gone on run n + 1.</summary>
public abstract class CountdownSystem<T> : ISystem where T : struct, IComponent
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var table = TableOf(gameState);
        if (table.Count == 0)
            return;

        using var entities = table.Owners(gameState);
        foreach (var entity in entities)
        {
            ref var component = ref table.RawComponents[entity.Index];
            if (TicksOf(ref component)-- <= 0)
                table.Delete(entity);
            else
                Run(gameState, entity, ref component);
        }
    }

    protected abstract ITable<T> TableOf(GameState gameState);

    protected abstract ref int TicksOf(ref T component);

    /// <summary>Called in each tick before the last.</summary>
    protected virtual void Run(GameState gameState, EntityId entity, ref T component)
    {
    }
}
