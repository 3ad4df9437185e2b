namespace Kalvo.Engine.Game.Systems;

public abstract class AbstractSystem : ISystem
{
    public abstract void OnTick(EngineContext context, GameState gameState, int tick);
}

/// <summary>Systems that run one after the other.</summary>
public abstract class SystemSequence(ISystem[] systems) : AbstractSystem, ISystemInitialize
{
    public ISystem[] Systems => systems;

    public virtual void OnInitialize(EngineContext context, GameState state)
    {
        foreach (var system in systems)
            (system as ISystemInitialize)?.OnInitialize(context, state);
    }

    /// <summary>All of them run, even after one of them has ended the battle.</summary>
    public override void OnTick(EngineContext context, GameState gameState, int tick)
    {
        foreach (var system in systems)
            system.OnTick(context, gameState, tick);
    }
}
