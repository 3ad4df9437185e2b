namespace Kalvo.Engine.Descriptions.Loots;

[Serializable]
public sealed class LootDescription : IDescription
{
    public int Id;
    public LootType Type;
    public int Count;
}
