using Settings.Game.Entity.Base;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

public abstract class ItemDescriptor : GameSettingsEntity
{
    /// <summary>The id in the battle data; two slots may share one.</summary>
    public int ClientId { get; set; }

    public EquipmentItemType Type { get; set; }
}

public abstract class EquipmentDescriptor : ItemDescriptor
{
    public EquipmentItemRarity Rarity { get; set; }
    public int MaxLevel { get; set; }
    public int BasePower { get; set; }

    /// <summary>Growth of the power with each level.</summary>
    public double PowerCoefficient { get; set; }

    /// <summary>Value of the item in a chapter without a coefficient row.</summary>
    public int GoldPrice { get; set; }

    public abstract int GetEquipmentSubType();
}

public class WeaponDescriptor : EquipmentDescriptor
{
    public WeaponType SubType { get; set; }

    public override int GetEquipmentSubType() => (int)SubType;
}

public class ArmorDescriptor : EquipmentDescriptor
{
    public ArmorType SubType { get; set; }

    public override int GetEquipmentSubType() => (int)SubType;
}

public class TotemDescriptor : EquipmentDescriptor
{
    public TotemType SubType { get; set; }

    public override int GetEquipmentSubType() => (int)SubType;
}

public class PetDescriptor : EquipmentDescriptor
{
    public PetType SubType { get; set; }

    public override int GetEquipmentSubType() => (int)SubType;
}

public class MaterialDescriptor : ItemDescriptor;

/// <summary>What it costs to raise an item of this slot and rarity from this level to the next.</summary>
public class UpgradeDescriptor : GameSettingsEntity
{
    public EquipmentItemType EquipmentType { get; set; }
    public EquipmentItemRarity EquipmentRarity { get; set; }
    public int Level { get; set; }
    public int GoldCost { get; set; }
    public double Chance { get; set; }
}

public class TalentDescriptor : GameSettingsEntity
{
    /// <summary>The id in the battle data.</summary>
    public int ClientId { get; set; }

    public int MaxLevel { get; set; }
    public int BasePower { get; set; }
    public double PowerCoefficient { get; set; }
}

public class TalentLevelupInfoDescriptor : GameSettingsEntity
{
    /// <summary>Which roll of the account it is, counted from 1.</summary>
    public int Level { get; set; }

    public int Price { get; set; }

    /// <summary>The account level that it needs.</summary>
    public int Gate { get; set; }
}

public class CurrencyCoefficientDescriptor : GameSettingsEntity
{
    public int Chapter { get; set; }

    /// <summary>Factor on gold rewards and prices while the player is in that chapter.</summary>
    public double GoldCoefficient { get; set; }

    public int CommonEquipmentGoldCost { get; set; }
}
