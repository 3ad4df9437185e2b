using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>The time in which further hits on a hero are weakened.</summary>
public sealed class PlayerDamageDecreaseSystem : CountdownSystem<PlayerDamageDecreaseComponent>
{
    protected override ITable<PlayerDamageDecreaseComponent> TableOf(GameState gameState) => gameState.Players.DamageDecrease;

    protected override ref int TicksOf(ref PlayerDamageDecreaseComponent component) => ref component.TicksLeft;
}

public sealed class PlayerIncreaseDamageSystem : CountdownSystem<IncreaseDamageAfterAttackComponent>
{
    protected override ITable<IncreaseDamageAfterAttackComponent> TableOf(GameState gameState) => gameState.Players.IncreaseDamage;

    protected override ref int TicksOf(ref IncreaseDamageAfterAttackComponent component) => ref component.TicksLeft;
}

public sealed class PlayerIncreaseCritSystem : CountdownSystem<IncreaseCritAfterAttackComponent>
{
    protected override ITable<IncreaseCritAfterAttackComponent> TableOf(GameState gameState) => gameState.Players.IncreaseCritical;

    protected override ref int TicksOf(ref IncreaseCritAfterAttackComponent component) => ref component.TicksLeft;
}

public sealed class IncreaseAttackSpeedOnStartSystem : CountdownSystem<IncreaseAttackSpeedOnStartComponent>
{
    protected override ITable<IncreaseAttackSpeedOnStartComponent> TableOf(GameState gameState) => gameState.Players.IncreaseAttackSpeed;

    protected override ref int TicksOf(ref IncreaseAttackSpeedOnStartComponent component) => ref component.TicksLeft;
}

/// <summary>Counts down after a last chance was used; until it is over, a deadly hit kills.</summary>
public sealed class PlayerLastChanceSystem : CountdownSystem<PlayerLastChanceComponent>
{
    protected override ITable<PlayerLastChanceComponent> TableOf(GameState gameState) => gameState.Players.LastChance;

    protected override ref int TicksOf(ref PlayerLastChanceComponent component) => ref component.TicksLeft;
}

/// <summary>Counts down until the hero can be hit again. The count goes on below 0; the next hit sets it anew.</summary>
public sealed class PlayerTimeBetweenDamageSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var pauses = gameState.Players.RemainingTickToDamage;
        foreach (var hero in gameState.Players)
            if (pauses.RawContains[hero.Index])
                pauses.RawComponents[hero.Index].Tick--;
    }
}
