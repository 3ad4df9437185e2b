namespace Kalvo.Engine.Descriptions.Roulette;

public enum RouletteType { Start = 0, Boss = 1, Advertising = 2 }

public enum RouletteItemType
{
    Undefined = 0,
    Coin = 1,
    CoinAndExp = 2,
    Crystal = 3,
    Ability = 4,
    Equipment = 7,
    EquipmentWeapon = 8,
    EquipmentArmor = 9,
    EquipmentTotem = 10,
    EquipmentPet = 11,
    Experience = 12,
    CommonKey = 20,
    UncommonKey = 21,
    RareKey = 22,
    EpicKey = 23,
    LegendaryKey = 24,
    MythicKey = 25,
}

public enum RaritySectorWheel { Common = 0, Uncommon = 1, Rare = 2, Epic = 3, Legendary = 4, Mythic = 5 }

[Serializable]
public sealed class RouletteDescriptions
{
    public RouletteDescription[] Roulettes = null!;
}

/// <summary>One sector of a wheel.</summary>
[Serializable]
public sealed class RouletteItemDescription
{
    public RouletteItemType Type;
    public int Count = 1;

    /// <summary>Its share in the draw.</summary>
    public int Weight = 100;
    public RaritySectorWheel SectorRarity = RaritySectorWheel.Epic;
    public int EquipmentId;
    public RarityKind EquipmentRarity;

    public RouletteItemDescription Clone() => (RouletteItemDescription)MemberwiseClone();
}

/// <summary>A fortune wheel. Its draws are no part of the battle: they use random numbers of their own, not the battle's.</summary>
[Serializable]
public sealed class RouletteDescription
{
    public int Id;
    public RouletteType Type;
    public RouletteItemDescription[] Items = null!;
    public string? Description;

    public RouletteDescription Clone()
    {
        var copy = (RouletteDescription)MemberwiseClone();
        copy.Items = [.. Items.Select(item => item.Clone())];
        return copy;
    }

    /// <summary>The weight of an item; 0 when it would give as much as the limits still allow, or more.</summary>
    public int GetWeight(RouletteItemDescription item, LootLimit? limits)
    {
        if (limits is not { } limit)
            return item.Weight;

        var allowed = item.Type switch
        {
            RouletteItemType.Coin => limit.Gold,
            RouletteItemType.CoinAndExp => Math.Min(limit.Gold, limit.Xp),
            RouletteItemType.Crystal => limit.Crystals,
            RouletteItemType.EquipmentWeapon => limit.Weapons,
            RouletteItemType.EquipmentArmor => limit.Armors,
            RouletteItemType.EquipmentTotem => limit.Totems,
            RouletteItemType.EquipmentPet => limit.Pets,
            RouletteItemType.Experience => limit.Xp,
            RouletteItemType.CommonKey => limit.CommonKey,
            RouletteItemType.UncommonKey => limit.UncommonKey,
            RouletteItemType.RareKey => limit.RareKey,
            RouletteItemType.EpicKey => limit.EpicKey,
            RouletteItemType.LegendaryKey => limit.LegendaryKey,
            RouletteItemType.MythicKey => limit.MythicKey,
            _ => (int?)null,
        };
        return item.Count >= allowed ? 0 : item.Weight;
    }

    /// <summary>Draws an item by weight: one of the wheel's own, never a copy. A wheel without items gives none, one without weights its first.</summary>
    public RouletteItemDescription? GetWinningDescription(Random? random = null) => Draw(item => item.Weight, random) ?? Items.FirstOrDefault();

    /// <summary>Draws an item by weight among those that the limits allow; when they allow none, the limits are ignored.</summary>
    public RouletteItemDescription? GetWinningDescription(LootLimit? limits, Random? random = null) =>
        Draw(item => GetWeight(item, limits), random) ?? GetWinningDescription(random);

    RouletteItemDescription? Draw(Func<RouletteItemDescription, int> weightOf, Random? random)
    {
        var total = Items.Sum(item => (long)weightOf(item));
        if (total <= 0)
            return null;

        var roll = (random ?? Random.Shared).NextInt64(1, total + 1);
        foreach (var item in Items)
        {
            roll -= weightOf(item);
            if (roll <= 0)
                return item;
        }

        return null;
    }
}
