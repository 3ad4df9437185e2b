using Kalvo.Engine.Descriptions.Roulette;

namespace Game.Sessions;

/// <summary>What one spin of a wheel has won.</summary>
public sealed class RouletteRewardItemData(RouletteItemDescription description, RouletteType rouletteType, bool adDouble = false)
{
    public RouletteItemDescription Description => description;
    public RouletteType RouletteType => rouletteType;

    /// <summary>The part of the prize that came from an advert.</summary>
    public bool AdDouble => adDouble;

    /// <summary>What the session got from it; none until it is deposited.</summary>
    public StageSummary? StageSummary { get; set; }

    /// <summary>An ability adds nothing here but the spin.</summary>
    internal StageSummary ToSummary()
    {
        var gold = Count(RouletteItemType.Coin) + Count(RouletteItemType.CoinAndExp);
        return new()
        {
            WheelSpinCount = 1,
            Gold = gold,
            WheelGold = gold,
            Experience = Count(RouletteItemType.Experience) + Count(RouletteItemType.CoinAndExp),
            Crystal = Count(RouletteItemType.Crystal),
            WeaponsId = Items(RouletteItemType.EquipmentWeapon),
            ArmorsId = Items(RouletteItemType.EquipmentArmor),
            TotemsId = Items(RouletteItemType.EquipmentTotem),
            PetsId = Items(RouletteItemType.EquipmentPet),
            CommonKeys = Count(RouletteItemType.CommonKey),
            UncommonKeys = Count(RouletteItemType.UncommonKey),
            RareKeys = Count(RouletteItemType.RareKey),
            EpicKeys = Count(RouletteItemType.EpicKey),
            LegendaryKeys = Count(RouletteItemType.LegendaryKey),
            MythicKeys = Count(RouletteItemType.MythicKey),
        };
    }

    int Count(RouletteItemType type) => description.Type == type ? description.Count : 0;

    int[] Items(RouletteItemType type) => [.. Enumerable.Repeat(description.EquipmentId, Count(type))];
}
