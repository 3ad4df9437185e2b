using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Loots;

namespace Kalvo.Engine.Game.Managers;

/// <summary>The entities of loot, which lies on the ground until a hero picks it up.</summary>
public sealed class LootEntityManager : GameEntityManager
{
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<LootComponent> Loots;
    public readonly ITable<LootLifeTicksComponent> Lifetimes;

    public LootEntityManager(GameState state) : base(state)
    {
        Register(out Positions);
        Register(out Loots);
        Register(out Lifetimes);
    }
}
