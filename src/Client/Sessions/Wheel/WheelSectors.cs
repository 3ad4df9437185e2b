using Game.Descriptions;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;
using static Game.UI.Views.WheelInLocationWindow;

namespace Game.UI;

/// <summary>Turns the items of a wheel's description into prizes that can be given: a certain ability, a certain piece of equipment.</summary>
public static class WheelSectors
{
    /// <summary>One sector for each item, on a copy of it. An item that nothing can be found for is left out, so it can't be won.</summary>
    public static List<RouletteItemData> Fill(RouletteDescription wheel, List<PlayerPassiveAbility> offer, GDDescriptions descriptions)
    {
        List<RouletteItemData> sectors = [];
        var abilityIndex = 0;
        foreach (var item in wheel.Clone().Items)
        {
            if (item.Type != RouletteItemType.Ability)
            {
                if (TryComplete(item, descriptions))
                    sectors.Add(new(item));
            }
            else if (offer.Count > 0)
            {
                // The sectors take the offer's abilities from the second one on; the first fills the sectors that are left.
                sectors.Add(new(item, ++abilityIndex < offer.Count ? offer[abilityIndex] : offer[0]));
            }
        }

        return [.. sectors.Take(BonusWheel.SectorCount)];
    }

    /// <summary>The sector at which the wheel will stop.</summary>
    /// <param name="limits">What the session may still win.</param>
    public static RouletteItemData Draw(this List<RouletteItemData> sectors, LootLimit? limits)
    {
        var won = new RouletteDescription { Items = [.. sectors.Select(sector => sector.Description)] }.GetWinningDescription(limits, GameplayRandom.Current)!;
        return sectors.Find(sector => sector.Description == won)!;
    }

    public static bool IsEquipment(this RouletteItemDescription item) => item.Type is >= RouletteItemType.Equipment and <= RouletteItemType.EquipmentPet;

    static bool TryComplete(RouletteItemDescription item, GDDescriptions descriptions)
    {
        if (!item.IsEquipment())
            return item.Type != RouletteItemType.Undefined;
        if (item.Type != RouletteItemType.Equipment && item.EquipmentId != 0)
            return true;

        if (item.Type == RouletteItemType.Equipment)
            item.Type = RouletteItemType.EquipmentWeapon + GameplayRandom.Current.Next(3);
        IEnumerable<IEquipmentDescription> ofType = item.Type switch
        {
            RouletteItemType.EquipmentWeapon => descriptions.Weapons,
            RouletteItemType.EquipmentArmor => descriptions.Armors,
            RouletteItemType.EquipmentTotem => descriptions.Totems,
            _ => descriptions.Pets,
        };
        var candidates = ofType.Where(equipment => equipment.Rarity == item.EquipmentRarity).ToList();
        if (candidates.Count == 0)
            return false;

        // The last of several is never drawn.
        item.EquipmentId = candidates[GameplayRandom.Current.Next(candidates.Count - 1)].Id;
        return true;
    }
}
