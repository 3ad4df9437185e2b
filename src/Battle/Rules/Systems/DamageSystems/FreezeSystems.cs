using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Damages;

namespace Kalvo.Engine.Game.Systems.DamageSystems;

/// <summary>Counts a freeze down; until it is over, the enemy's behaviour rests.</summary>
public sealed class FreezeSystem : CountdownSystem<FreezeComponent>
{
    protected override ITable<FreezeComponent> TableOf(GameState gameState) => gameState.Enemies.Freeze;

    protected override ref int TicksOf(ref FreezeComponent component) => ref component.Ticks;
}

/// <summary>Counts down until the enemy can be frozen again.</summary>
public sealed class FreezeCoolDownSystem : CountdownSystem<FreezeCoolDownComponent>
{
    protected override ITable<FreezeCoolDownComponent> TableOf(GameState gameState) => gameState.Enemies.FreezeCoolDowns;

    protected override ref int TicksOf(ref FreezeCoolDownComponent component) => ref component.Ticks;
}
