namespace Kalvo.Engine.Descriptions.Materials;

/// <summary>What upgrades an item of its kind. The battle knows no materials; the meta game keeps the list.</summary>
[Serializable]
public sealed class MaterialDescription
{
    public int Id;
    public EquipmentType EquipmentType;
    public string? DropView;
}
