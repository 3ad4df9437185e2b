using Settings.Game;

namespace Server.Players;

/// <summary>What items and talents add to a character's power.</summary>
static class Power
{
    static readonly SlotType[] Slots = Enum.GetValues<SlotType>();

    /// <summary>The best item for each slot counts, worn or not: the answer to putting one on has no delta that could tell a new power.</summary>
    public static int Rate(GameSettings settings, CharacterDto character)
    {
        var items = character.Inventory.Items.OfType<EquipmentItemDto>()
            .GroupBy(item => item.ItemType, item => Rate(settings, item))
            .Sum(kind => kind.OrderDescending().Take(Slots.Count(slot => slot.Holds() == kind.Key)).Sum());
        return items + character.Talents.Items.Sum(talent => Rate(settings, talent));
    }

    static int Rate(GameSettings settings, EquipmentItemDto item) =>
        settings.FindEquipment(item.DescriptorId) is { } row ? Rate(row.BasePower, row.PowerCoefficient, item.Level) : 0;

    static int Rate(GameSettings settings, TalentDto talent) =>
        settings.Talents.Find(row => row.Id == talent.DescriptorId) is { } row ? Rate(row.BasePower, row.PowerCoefficient, talent.Level) : 0;

    static int Rate(int basePower, double growth, int level) => (int)Math.Round(basePower * (1 + growth * (level - 1)));
}
