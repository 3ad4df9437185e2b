using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace ContentBuilder.Settings;

/// <summary>The lists of the settings that follow from the battle's data and the campaign: nobody writes them, so they always match.</summary>
sealed class ComputedSettings(SettingsBlocks blocks, BattleContent content, MissionBlocks campaign)
{
    const int SlotFactor = 1000;
    const int ItemsPerKind = 3;
    const int KeysPerKind = 3;

    readonly GameSettings settings = blocks.Document;

    Economy Economy => blocks.Economy;

    /// <summary>What rewards and constants may name: the items and the talents.</summary>
    public void AddItems()
    {
        foreach (var weapon in content.Battle.Weapons) Add(new WeaponDescriptor { SubType = (Shared.Types.Enums.WeaponType)weapon.Type }, EquipmentItemType.Weapon, weapon);
        foreach (var armor in content.Battle.Armors) Add(new ArmorDescriptor { SubType = (Shared.Types.Enums.ArmorType)armor.Type }, EquipmentItemType.Armor, armor);
        foreach (var totem in content.Battle.Totems) Add(new TotemDescriptor { SubType = (Shared.Types.Enums.TotemType)totem.Type }, EquipmentItemType.Totem, totem);
        foreach (var pet in content.Battle.Pets) Add(new PetDescriptor { SubType = (Shared.Types.Enums.PetType)pet.Type }, EquipmentItemType.Pet, pet);
        foreach (var talent in content.Battle.Talents)
        {
            var id = (int)talent.Type + 1;
            content.Names.Add("talent", $"{talent.Type}", id, Economy.Place);
            if (talent.Type != TalentType.Coins)
                settings.Talents.Add(new TalentDescriptor { Id = id, Name = $"{talent.Type}", ClientId = (int)talent.Type, MaxLevel = talent.Levels.Length, BasePower = (int)Economy.Numbers("talent-power", 2)[0], PowerCoefficient = Economy.Numbers("talent-power", 2)[1] });
        }
    }

    void Add(EquipmentDescriptor item, EquipmentItemType slot, IEquipmentDescription battle)
    {
        if (item.GetEquipmentSubType() == 0) return;

        item.Type = slot;
        item.ClientId = battle.Id;
        item.Id = (((int)slot + 1) * SlotFactor) + battle.Id;
        item.Rarity = (EquipmentItemRarity)battle.Rarity;
        item.MaxLevel = battle.Levels.Count;
        item.BasePower = (int)content.Rarities.Plain("power", (int)battle.Rarity);
        item.PowerCoefficient = Economy.Number("power-growth");
        item.GoldPrice = (int)Economy.Number("item-gold");
        content.Names.TryName($"{slot}".ToLowerInvariant(), battle.Id, out var name);
        item.Name = name!;
        content.Names.Add("item", name!, item.Id, content.Names.PlaceOf($"{slot}".ToLowerInvariant(), name!));
        settings.Items.Add(item);
    }

    public void AddRest()
    {
        AddUpgrades();
        AddTalentRolls();
        AddLevels();
        foreach (var chapter in campaign.Chapters)
            settings.CurrencyCoefficients.Add(new CurrencyCoefficientDescriptor { Id = chapter.Chapter, Chapter = chapter.Chapter, GoldCoefficient = chapter.GoldCoefficient, CommonEquipmentGoldCost = chapter.CommonItemGold });
        foreach (var mission in campaign.Missions.OrderBy(mission => mission.Type).ThenBy(mission => mission.Id.Chapter).ThenBy(mission => mission.Id.Mission)) AddMission(mission);
    }

    void AddUpgrades()
    {
        foreach (var slot in Enum.GetValues<EquipmentItemType>())
            for (var rarity = 0; rarity < RarityTable.Sold; rarity++)
                for (var level = 1; level < content.Rarities.Levels(rarity); level++)
                {
                    var price = content.Rarities.Plain("upgrade", rarity) * Math.Pow(content.Rarities.Plain("upgrade-growth", rarity), level - 1);
                    settings.Upgrades.Add(new UpgradeDescriptor
                    {
                        Id = settings.Upgrades.Count + 1,
                        EquipmentType = slot,
                        EquipmentRarity = (EquipmentItemRarity)rarity,
                        Level = level,
                        GoldCost = Tens(slot == EquipmentItemType.Weapon ? price : price * Economy.Number("other-upgrades")),
                        Chance = 1,
                    });
                }
    }

    /// <summary>Roll n costs (a + b n)(1 + c n); its gate is the account level it needs.</summary>
    void AddTalentRolls()
    {
        var (a, b, c) = Economy.Numbers("talent-price", 3) is [var first, var step, var growth] ? (first, step, growth) : default;
        var count = settings.Talents.Sum(talent => talent.MaxLevel);
        for (var n = 1; n <= count; n++)
            settings.TalentLevelupInfo.Add(new TalentLevelupInfoDescriptor
            {
                Id = n,
                Level = n,
                Price = Tens((a + (b * n)) * (1 + (c * n))),
                Gate = n == 1 ? 1 : Math.Clamp(1 + ((n - 2) / 3), 2, (int)Economy.Number("levels")),
            });
    }

    void AddLevels()
    {
        var (square, line) = Economy.Numbers("level-xp", 2) is [var first, var second] ? (first, second) : default;
        var count = (int)Economy.Number("levels");
        for (var level = 1; level <= count; level++)
            settings.Levelups.Add(new LevelupDescriptor
            {
                Id = level,
                Level = level,
                CumulativeXp = (int)((square * (level - 1) * (level - 1)) + (line * (level - 1))),
                BundleGroup = Reward(level % 5 == 0 ? "fifth-level-reward" : "level-reward"),
                AdBundleGroup = Reward("level-advert-reward"),
            });
        // The client needs a level after the last one to know the width of the last.
        settings.Levelups.Add(new LevelupDescriptor { Id = count + 1, Level = count + 1, CumulativeXp = (int)Economy.Number("last-xp"), BundleGroup = Reward("level-reward"), AdBundleGroup = Reward("level-advert-reward") });
    }

    int Reward(string name) => blocks.Reward(Economy.Text(name), Economy.PlaceOf(name));

    void AddMission(MissionPlan mission)
    {
        var chapter = campaign.Chapters.First(chapter => chapter.Chapter == mission.Id.Chapter);
        var levels = mission.Description.GetLevelCount();
        var fights = mission.Steps.Count(step => step is 'S' or 'B');
        var (gold, xp) = (fights * mission.Coins, fights * mission.Experience);
        var prizes = chapter.Wheels.SelectMany(wheel => content.Battle.Roulettes!.Roulettes.First(other => other.Description == wheel).Items).ToList();
        int Largest(params RouletteItemType[] types) => prizes.Where(prize => types.Contains(prize.Type)).Select(prize => prize.Count).DefaultIfEmpty().Max();
        var (goldPrize, xpPrize) = (Largest(RouletteItemType.Coin, RouletteItemType.CoinAndExp), Largest(RouletteItemType.Experience, RouletteItemType.CoinAndExp));

        var kills = fights * Economy.Number("kills-a-fight");
        var dropChance = mission.Description.Steps.SelectMany(step => step.Drops ?? []).Select(drop => (double)drop.Chance).DefaultIfEmpty().Max();
        settings.CampaignMissions.Add(new CampaignMissionDescriptor
        {
            Id = settings.CampaignMissions.Count + 1,
            Name = $"{mission.Id}",
            Type = (Shared.Types.Enums.MissionType)mission.Type,
            Chapter = mission.Id.Chapter,
            Mission = mission.Id.Mission,
            NumberOfLevels = levels,
            OpensAfterChapter = mission.After?.Chapter ?? 0,
            OpensAfterMission = mission.After?.Mission ?? 0,
            HintXpAmount = xp,
            HintGoldExpectedAmount = gold,
            HintGoldPossibleAmount = gold + goldPrize,
            HintEquipmentChance = Math.Round(1 - Math.Pow(1 - dropChance, 4 * kills), 2),
        });

        var number = campaign.Missions.Where(other => other.Type == mission.Type).OrderBy(other => other.Id.Chapter).ThenBy(other => other.Id.Mission).ToList().IndexOf(mission) + 1;
        var first = (int)(Economy.Number("first-clear-gold") * (number + 1) * chapter.GoldCoefficient);
        settings.CampaignRewards.Add(new CampaignRewardDescriptor
        {
            Id = settings.CampaignRewards.Count + 1,
            Chapter = mission.Id.Chapter,
            Mission = mission.Id.Mission,
            Level = levels,
            BundleGroup = blocks.Reward(number % 2 == 0 ? $"{first} gold + {Economy.Text("first-clear-extra")}" : $"{first} gold", mission.Place),
        });

        for (var level = 0; level <= levels; level++)
        {
            settings.CampaignBattleRewardLimitations.Add(Limit(new CampaignBattleRewardLimitation(), settings.CampaignBattleRewardLimitations.Count));
            settings.SnapshotBattleRewardLimitations.Add(Limit(new SnapshotBattleRewardLimitation(), settings.SnapshotBattleRewardLimitations.Count));

            T Limit<T>(T limit, int count) where T : BattleRewardLimitation
            {
                (limit.Id, limit.Chapter, limit.Mission, limit.Level) = (count + 1, mission.Id.Chapter, mission.Id.Mission, level);
                (limit.Gold, limit.Xp, limit.Crystals) = ((2 * gold) + (3 * goldPrize) + 1, (2 * xp) + (3 * xpPrize) + 1, (3 * Largest(RouletteItemType.Crystal)) + 1);
                limit.Weapons = limit.Armors = limit.Pets = limit.Totems = ItemsPerKind;
                limit.CommonKeys = limit.UncommonKeys = limit.RareKeys = limit.EpicKeys = limit.LegendaryKeys = limit.MythicKeys = KeysPerKind;
                return limit;
            }
        }
    }

    static int Tens(double price) => (int)Math.Round(price / 10, MidpointRounding.AwayFromZero) * 10;
}
