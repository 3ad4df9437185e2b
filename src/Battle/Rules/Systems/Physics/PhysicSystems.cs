using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Physics;

/// <summary>Opens the physics tick.</summary>
public sealed class BeginPhysicSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick) => gameState.Physics.Begin();
}

/// <summary>A hero who was told to move in this tick gets going; moving ends the wait for the next shot.</summary>
public sealed class PlayerPhysicMoveIntentSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> movingHeroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => movingHeroMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = movingHeroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
        {
            gameState.Physics.SetLinearVelocity(filter.PhysicComponents[hero.Index].Body, filter.MoveIntentComponents[hero.Index].MoveTo);
            gameState.Players.Attacks.Delete(hero);
        }
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PhysicComponent[] PhysicComponents = null!;
        public MoveIntentComponent[] MoveIntentComponents = null!;
    }
}

/// <summary>Forgets the touches of the last tick, so that bullets and orbs know only the new ones.</summary>
public sealed class PhysicClearContactsSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick) => gameState.Physics.ClearBeginContacts();
}

public sealed class PhysicSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick) => gameState.Physics.Calculate();
}

/// <summary>After the physics step, a hero is where its body is.</summary>
public sealed class PlayerPhysicApplyPositionSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => heroMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
            PositionHelper.ApplyBody(gameState, hero, filter.PhysicComponents[hero.Index].Body, ref filter.PositionComponents[hero.Index]);
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PositionComponent[] PositionComponents = null!;
        public PhysicComponent[] PhysicComponents = null!;
    }
}

/// <summary>A move lasts one tick: a hero needs a new order to go on moving.</summary>
public sealed class EndPhysicSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        gameState.Players.MoveIntent.DeleteAll();
        gameState.Physics.End();
    }
}
