using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Descriptions.Talents;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;
using Simulation;

namespace ContentBuilder.Tests;

/// <summary>What the builder computes from the curves, as it stands in the files, against values that were worked out by hand.</summary>
public sealed class NumberTests
{
    readonly BundleDescription bundle = Shipped.Game.ReadBundle();
    readonly GameSettings settings = Shipped.Game.Settings;

    KalvoDescriptions Battle => bundle.KalvoDescriptions;

    [Theory]
    [InlineData(RarityKind.Common, 5, 136, 260)]
    [InlineData(RarityKind.Uncommon, 10, 253, 2280)]
    [InlineData(RarityKind.Rare, 15, 514, 14650)]
    [InlineData(RarityKind.Epic, 20, 1200, 92110)]
    public void Items_grow_by_their_rarity_and_are_the_same_on_both_sides(RarityKind rarity, int levels, int lastDamage, int allUpgrades)
    {
        Assert.Equal(lastDamage, Battle.WeaponAttacks[(int)rarity].Levels[levels - 1].BaseDps);

        var items = settings.Items.OfType<EquipmentDescriptor>().Where(item => (int)item.Rarity == (int)rarity).ToList();
        Assert.Equal(16, items.Count);
        Assert.Equal(allUpgrades, settings.GetItemLevelGoldCompensation(items[0], levels));
        IEquipmentDescription[][] slots = [Battle.Weapons, Battle.Armors, Battle.Totems, Battle.Pets];
        Assert.All(items, item =>
        {
            var inBattle = slots[(int)item.Type].Single(other => other.Id == item.ClientId);
            Assert.Equal((rarity, levels, levels), (inBattle.Rarity, inBattle.Levels.Count, item.MaxLevel));
            Assert.Equal(((int)item.Type + 1) * 1000 + item.GetEquipmentSubType() * 10 + (int)rarity, item.Id);
            Assert.Equal(levels - 1, settings.Upgrades.Count(row => row.EquipmentType == item.Type && row.EquipmentRarity == item.Rarity));
        });
    }

    [Fact]
    public void Shares_are_taken_of_the_level_and_cut()
    {
        Assert.Equal([10, 10, 11, 12, 13], Battle.Weapons.Single(weapon => weapon.Id == 20).Levels.Select(level => level.IncreaseDamageToFly));
        Assert.Equal(137, Battle.Armors.Single(armor => armor.Id == 30).Levels[0].IncreaseMaxHp);
        Assert.Equal(450, Battle.Totems.Single(totem => totem.Id == 23).Levels[0].IncreaseMaxHp);
        Assert.Equal([22, 33, 57, 114, 228, 457], Battle.PetDPS.Select(table => table.Levels[0].BaseDps));
        Assert.Equal(1300, Battle.Talents.Single(talent => talent.Type == TalentType.MaxHp).GetLevel(20).Value);

        var plumdrop = Battle.Enemies.Single(enemy => enemy.Id == 101);
        Assert.Equal((274, 2098, 101), (plumdrop.Levels[1].Health, plumdrop.Levels[39].Health, plumdrop.Levels[39].MeleeDamage));
        Assert.All(Battle.Enemies, enemy => Assert.Equal(40, enemy.Levels.Length));
        Assert.Equal(EnemyKind.Melee | EnemyKind.Fly, Battle.Enemies.Single(enemy => enemy.Id == 103).Kind);
        Assert.Equal(EnemyKind.Range | EnemyKind.Ground, Battle.Enemies.Single(enemy => enemy.Id == 104).Kind);
    }

    [Fact]
    public void An_account_grows_by_its_curves()
    {
        int[] levels = [1, 2, 3, 4, 10, 20, 30, 151];
        Assert.Equal([0, 38, 92, 162, 918, 3458, 7598, 1000000], levels.Select(level => settings.Levelups[level - 1].CumulativeXp));

        var rolls = new[] { 1, 2, 3, 10, 20, 60, 120 }.Select(roll => settings.TalentLevelupInfo[roll - 1]).ToList();
        Assert.Equal([80, 110, 130, 310, 620, 2370, 6590], rolls.Select(roll => roll.Price));
        Assert.Equal([1, 2, 2, 3, 7, 20, 40], rolls.Select(roll => roll.Gate));
        Assert.Equal("1 UncommonKey, 5 Crystal", Reward(settings.Levelups[4].BundleGroup));

        Assert.Equal((3999, 4000, int.MaxValue), (settings.ClanLeagues[0].MaxPower, settings.ClanLeagues[1].MinPower, settings.ClanLeagues[^1].MaxPower));
        Assert.Equal([(1, 1), (2, 2), (3, 3), (4, 10)], settings.LadderRewards.Take(4).Select(row => (row.PlaceFrom, row.PlaceTo)));
    }

    /// <param name="steps">A small letter ends with a perk.</param>
    [Theory]
    [InlineData(1, "SsSsS", 4, 8, "22 Gold")]
    [InlineData(2, "SsSAsS", 4, 5, "33 Gold, 5 Crystal")]
    [InlineData(3, "SsSASsS", 4, 5, "44 Gold")]
    [InlineData(4, "SsSWSsAS", 5, 6, "55 Gold, 5 Crystal")]
    [InlineData(5, "SsSWSsAsB", 5, 7, "66 Gold")]
    public void The_first_missions_are_as_planned(int number, string steps, int fewest, int most, string reward)
    {
        var mission = bundle.ChaptersDescriptions.GetMissionById(ChapterId.Chapter1, (MissionId)number)!;
        Assert.Equal(steps, string.Concat(mission.Steps.Select(Letter)));
        var written = Shipped.Game.Build.Campaign.Missions.Single(plan => $"{plan.Number}" == $"1/{number}").Steps;
        Assert.All(mission.Steps, step =>
            Assert.Equal(0.05 * step.Index + written[step.Index].Health, step.GetModifier(PlayType.Buddy).IncreaseEnemyHpPercent, 5));
        Assert.Equal(number is 3 or 5 ? [mission.Steps[^1]] : [], mission.Steps.Where(step => step.RouletteAdvertisingId != 0));

        var monsters = Battle.Enemies.Where(enemy => !enemy.IgnoreToTarget).Select(enemy => enemy.Id).ToList();
        foreach (var level in mission.Steps.Where(step => Letter(step) is 'S' or 's').SelectMany(step => GameLevel.AllIn(mission, step)).Select(Read))
            Assert.InRange(level!.Enemies!.Concat(level.Waves!.SelectMany(wave => wave.Enemies!)).Count(enemy => monsters.Contains(enemy.Id)), fewest, most);

        var levels = steps.Count(step => step != 'W');
        var firstClear = settings.CampaignRewards.Single(row => (row.Chapter, row.Mission, row.Level) == (1, number, levels));
        Assert.Equal((levels, reward), (settings.GetCampaignDescriptor(1, number).NumberOfLevels, Reward(firstClear.BundleGroup)));

        var caps = settings.SnapshotBattleRewardLimitations.FindAll(row => (row.Chapter, row.Mission) == (1, number));
        Assert.Equal(Enumerable.Range(0, levels + 1), caps.Select(row => row.Level));
        Assert.All(caps, row => Assert.True(row.Gold > 2 * mission.Steps.Sum(step => step.Coins), $"1/{number} caps the gold at {row.Gold}"));

        LevelDescription? Read(GameLevel level) => bundle.LevelPack.Read(level.Path);

        static char Letter(ChapterStepDescription step) => step.Category switch
        {
            ChapterStepCategory.Angels => 'A',
            ChapterStepCategory.Roulette => 'W',
            ChapterStepCategory.Boss => 'B',
            _ => step.LevelUp == 1 ? 's' : 'S',
        };
    }

    [Fact]
    public void The_first_mission_is_made_for_the_hero_who_leaves_the_tutorials()
    {
        var hero = Shipped.Game.Build.Campaign.Heroes[0];

        Assert.Equal((199, 670), (hero.Damage, hero.Health));
    }

    [Fact]
    public void Every_reward_in_the_document_gives_something()
    {
        var rows = typeof(GameSettings).GetProperties().Select(list => list.GetValue(settings)).OfType<IEnumerable<object>>().SelectMany(list => list);
        var groups = from row in rows.Append(settings.Constants)
                     from member in row.GetType().GetProperties()
                     where member.Name.Contains("Bundle") || member.Name == "Reward"
                     select (int)member.GetValue(row)!;

        Assert.All(groups, group => Assert.NotEqual("", Reward(group)));
        Assert.All(settings.Bundles, row => Assert.Contains(settings.Loots, loot => loot.Tier == row.LootTier && loot.Amount > 0));
        Assert.All(settings.Loots.Where(loot => loot.Type == LootItemType.SpecificItem),
            loot => Assert.Contains(settings.Items, item => item.Id == loot.Item!.Id));

        var rareChest = settings.Offers.OfType<ChestOfferDescriptor>().Single(chest => chest.Type == ChestType.Rare);
        Assert.Equal([(1, 65), (2, 33), (3, 2)], Loot(rareChest.BundleGroup).Select(loot => ((int)loot.Rarity, loot.Weight)));
    }

    string Reward(int group) => string.Join(", ", Loot(group).Select(loot => $"{loot.Amount} {loot.Type}"));

    IEnumerable<LootDescriptor> Loot(int group) =>
        settings.Bundles.Where(row => row.Group == group).SelectMany(row => settings.Loots.Where(loot => loot.Tier == row.LootTier));
}
