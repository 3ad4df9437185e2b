namespace Kalvo.Engine.Descriptions;

/// <summary>One entry of the drop table of a chapter's step.</summary>
[Serializable]
public sealed class DropDescription
{
    public LootType LootType;
    public float Chance;
    public int Count;
}
