/*
 * Builds the request that Career sends after each battle, from a finished run and the game's
 * settings. Coins, experience and the level count come from won levels, while drops, kills,
 * ignited and frozen are summed over lost levels too. Wheel prizes are split by type: amounts go
 * into the totals, keys and equipment become items. The random source decides which piece of
 * equipment a prize turns into.
 */
using ContentBuilder.Battle;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Balance.Days;

/// <summary>Tells the server what a run has brought, as the client does: the pay of each cleared room, what was dropped, and the wheels' prizes.</summary>
static class BattleReceipt
{
    public static BattleCompleteRequest Of(MissionRun run, GameSettings settings, Random random)
    {
        // The run must hold at least one level; the first one names the mission.
        var mission = run.Levels[0].Level.Mission;
        // Roulette steps stay in this list: with five won steps, one of them a wheel, all five
        // pay, but Level is 4.
        var cleared = run.Levels.Where(level => level.IsWon).Select(level => level.Level.Step).ToList();
        var equipment = settings.Items.OfType<EquipmentDescriptor>().ToList();
        return new BattleCompleteRequest
        {
            Chapter = (int)mission.ChapterId,
            Mission = (int)mission.MissionId,
            Level = cleared.Count(step => step.Category != ChapterStepCategory.Roulette),
            GainedGold = cleared.Sum(step => step.Coins) + Won(RouletteItemType.Coin) + Won(RouletteItemType.CoinAndExp),
            GainedXp = cleared.Sum(step => step.Experience) + Won(RouletteItemType.Experience) + Won(RouletteItemType.CoinAndExp),
            GainedCrystal = Won(RouletteItemType.Crystal),
            GainedItems = [.. run.Levels.SelectMany(level => level.Items).Select(Dropped), .. run.Prizes.Select(Prize).OfType<InventoryItemDto>()],
            Statistics = new BattleStatisticsDto
            {
                KilledMonsters = run.Levels.Sum(level => level.Kills),
                KilledBosses = cleared.Count(step => step.Category == ChapterStepCategory.Boss),
                Ignited = run.Levels.Sum(level => level.Ignited.Count),
                Frozen = run.Levels.Sum(level => level.Frozen.Count),
            },
        };

        // Zero without such a prize. A CoinAndExp prize of 50 adds 50 to the gold and 50 to the
        // experience.
        int Won(RouletteItemType type) => run.Prizes.Where(prize => prize.Type == type).Sum(prize => prize.Count);

        InventoryItemDto Dropped((LootType Type, int Id) drop) =>
            New(equipment.Single(item => ItemSlot.All[(int)item.Type].Loot == drop.Type && item.ClientId == drop.Id));

        // The first arm takes all values from CommonKey up, and a key keeps its distance from
        // there: CommonKey + 1 becomes the resource type one above its own CommonKey. Equipment
        // needs a descriptor of the same type and rarity, drawn by the lowest random number. Null
        // stands for prizes without an item, which OfType then drops.
        InventoryItemDto? Prize(RouletteItemDescription prize) => prize.Type switch
        {
            >= RouletteItemType.CommonKey =>
                new ResourceItemDto { ItemType = ResourceItemType.CommonKey + (prize.Type - RouletteItemType.CommonKey), Count = prize.Count },
            >= RouletteItemType.EquipmentWeapon and <= RouletteItemType.EquipmentPet => New(equipment
                .Where(item => (int)item.Type == prize.Type - RouletteItemType.EquipmentWeapon && (int)item.Rarity == (int)prize.EquipmentRarity)
                .MinBy(_ => random.Next())!),
            _ => null,
        };
    }

    static EquipmentItemDto New(EquipmentDescriptor descriptor) => new() { Id = ObjectId.New(), DescriptorId = descriptor.Id };
}
