using Settings.Game.Entity.Base;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

public abstract class OfferDescriptor : GameSettingsEntity
{
    /// <summary>What the offer contains.</summary>
    public int BundleGroup { get; set; }
}

/// <summary>An offer that is sold in the platform's store.</summary>
public abstract class InappOfferDescriptor : OfferDescriptor
{
    public int ProductDescriptorId { get; set; }
}

public class ChestOfferDescriptor : OfferDescriptor
{
    public ChestType Type { get; set; }
    public int CrystalCost { get; set; }

    /// <summary>Order among the offers of the same chest; opening it again moves on to the next one.</summary>
    public int Index { get; set; }
}

public class DailyOfferDescriptor : OfferDescriptor
{
    public int DayNumber { get; set; }
}

public class MarketOfferDescriptor : OfferDescriptor
{
    public PaymentType PaymentType { get; set; }
    public int Cost { get; set; }

    /// <summary>The discount that is shown.</summary>
    public int ProfitPercent { get; set; }
}

public class BattleOfferDescriptor : OfferDescriptor
{
    public int Cost { get; set; }
    public CurrencyType Currency { get; set; }
}

public class EnergyOfferDescriptor : OfferDescriptor
{
    public PaymentType Type { get; set; }
    public int CrystalCost { get; set; }
}

public class RegularOfferDescriptor : InappOfferDescriptor;

/// <summary>An event of the game puts it on sale for a while.</summary>
public class TriggerOfferDescriptor : InappOfferDescriptor
{
    public TimeSpan Duration { get; set; }
    public TriggerType Type { get; set; }
    public int Chapter { get; set; }
    public int UserLevel { get; set; }
    public int ProfitPercent { get; set; }

    /// <summary>The product whose price is shown as the full one.</summary>
    public int DiscountDescriptorId { get; set; }
}

public class ProductDescriptor : GameSettingsEntity
{
    public PriceTier PriceTier { get; set; }
    public string ProductId { get; set; }
    public double RealPriceInDollar { get; set; }
}

public class SpecialOfferDescriptor : GameSettingsEntity
{
    public PriceTier PriceTier { get; set; }
    public TimeSpan OfferDuration { get; set; }
    public string? LotKeys { get; set; }
    public List<int> LotKeyList { get; set; }
}

public class SpecialOfferLotDescriptor : GameSettingsEntity
{
    public int LotKey { get; set; }
    public double FullnessCoefficient { get; set; }
    public int ProductDescriptorId { get; set; }
    public int ProfitPercent { get; set; }
    public int Crystals { get; set; }
}

/// <summary>What a player of that chapter is expected to own; special offers are composed by it.</summary>
public class SpecialOfferProgressExpectationDescriptor : GameSettingsEntity
{
    public int Chapter { get; set; }
    public int AccountLevel { get; set; }
    public EquipmentItemRarity EquipmentRarity { get; set; }
    public int EquipmentRarityRequiredCount { get; set; }
    public int EquipmentLevel { get; set; }
    public int TalentsCount { get; set; }
    public int GoldImportancePercent { get; set; }
    public int XpImportancePercent { get; set; }
    public int EquipmentImportancePercent { get; set; }
    public int MinOverallProgressExpectationPercent { get; set; }
    public double NextChapterOfferCoefficient { get; set; }
}

public class AdDescriptor : GameSettingsEntity
{
    public AdAction AdAction { get; set; }
    public int DailyUsageLimit { get; set; }

    /// <summary>Wait after an advert before the next one.</summary>
    public TimeSpan RefreshPeriod { get; set; }

    /// <summary>The offer that the advert pays for.</summary>
    public int OfferDescriptor { get; set; }

    public int IncreaseFactor { get; set; }
}

public class AbTestOptionalUiDescriptor : GameSettingsEntity
{
    public string AbTestGroup { get; set; }
    public AbTestOptionalUi UiType { get; set; }
    public bool Show { get; set; }
}

public class AbTestGroupKeyDescriptor : GameSettingsEntity
{
    public string Key { get; set; }
    public bool IsDefaultGroup { get; set; }
}
