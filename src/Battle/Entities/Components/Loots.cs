using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.Game.Components.Loots;

public struct LootComponent : IComponent
{
    public int Id;
    public LootType Type;
    public int Count;
}

/// <summary>How long the loot lies before it is collected.</summary>
public struct LootLifeTicksComponent : IComponent
{
    public int Ticks;
}
