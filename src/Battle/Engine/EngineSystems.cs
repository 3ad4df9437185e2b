using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Systems;

namespace Kalvo.Engine;

/// <summary>One rule of the battle, run once in every tick.</summary>
public interface ISystem
{
    void OnTick(EngineContext context, GameState state, int tick);
}

/// <summary>A system that prepares itself when its world is new.</summary>
public interface ISystemInitialize
{
    void OnInitialize(EngineContext context, GameState state);
}

public interface IEngineSystemsProvider
{
    /// <summary>New system objects: nothing of an earlier run may live on in them.</summary>
    ISystem[] CreateSystems();
}

public sealed class EngineSystemsProvider : IEngineSystemsProvider
{
    public ISystem[] CreateSystems() => [new EngineRootSystem()];
}

/// <summary>The systems of the present world, in tick order.</summary>
public sealed class EngineSystems(IEngineSystemsProvider provider)
{
    ISystem[] systems = [];

    public void Initialize(EngineContext context, GameState state)
    {
        systems = provider.CreateSystems();
        foreach (var system in systems)
            (system as ISystemInitialize)?.OnInitialize(context, state);
    }

    public void Tick(EngineContext context, int tick)
    {
        foreach (var system in systems)
            system.OnTick(context, context.State.GameState, tick);
    }
}
