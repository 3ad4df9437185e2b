using Kalvo.Engine.Descriptions;

namespace Kalvo.Engine.Game.Objects;

public struct LootInfo
{
    public int Id;
    public LootType Type;
    public int Count;
}
