using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Settings.Game;
using Settings.Game.Entity;

namespace ContentBuilder.Settings;

/// <summary>Chapters and missions as the server knows them: what they promise, what their first clear gives, and the most that a run can bring.</summary>
sealed class CampaignSettings(ContentBuild content)
{
    /// <summary>The caps leave room for this many spins of a wheel, items of a slot and keys of a kind.</summary>
    const int Few = 3;

    readonly GameSettings settings = content.Settings.Document;
    readonly NamedRows economy = content.Settings.Economy;
    readonly CampaignContent campaign = content.Campaign;

    public void Add()
    {
        foreach (var chapter in campaign.Chapters.Values)
            settings.CurrencyCoefficients.Add(new CurrencyCoefficientDescriptor
            {
                Id = chapter.Number, Chapter = chapter.Number, GoldCoefficient = chapter.GoldCoefficient, CommonEquipmentGoldCost = chapter.CommonItemGold,
            });

        foreach (var ofOneType in campaign.Missions.GroupBy(plan => plan.Type))
            foreach (var (index, plan) in ofOneType.Index())
            {
                var mission = AddMission(plan);
                AddFirstClear(plan, mission, index + 1);
                AddCaps(settings.CampaignBattleRewardLimitations, plan, mission);
                AddCaps(settings.SnapshotBattleRewardLimitations, plan, mission);
            }
    }

    CampaignMissionDescriptor AddMission(MissionPlan plan)
    {
        var record = campaign.Descriptions.GetMissionById((ChapterId)plan.Number.Chapter, (MissionId)plan.Number.Mission)!;
        var gold = record.Steps.Sum(step => step.Coins);
        var wheels = record.Steps.SelectMany(step => plan.Chapter!.Wheels.Values.Where(wheel => wheel.Id == step.RouletteId)).ToList();
        var mission = new CampaignMissionDescriptor
        {
            Id = settings.CampaignMissions.Count + 1,
            Name = $"{plan.Number}",
            Type = (Shared.Types.Enums.MissionType)plan.Type,
            Chapter = plan.Number.Chapter,
            Mission = plan.Number.Mission,
            NumberOfLevels = record.GetLevelCount(),
            OpensAfterChapter = (int)record.ParentChapterId,
            OpensAfterMission = (int)record.ParentMissionId,
            HintXpAmount = record.Steps.Sum(step => step.Experience),
            HintGoldExpectedAmount = gold,
            HintGoldPossibleAmount = gold + wheels.Sum(wheel => Largest([wheel], RouletteItemType.Coin, RouletteItemType.CoinAndExp)),
            HintEquipmentChance = Math.Round(1 - Math.Pow(1 - campaign.Rules.DropChance, ItemSlot.All.Length * Kills(plan)), 2),
            HintCommonKeyChance = Chance(RouletteItemType.CommonKey),
            HintUncommonKeyChance = Chance(RouletteItemType.UncommonKey),
            HintRareKeyChance = Chance(RouletteItemType.RareKey),
            HintEpicKeyChance = Chance(RouletteItemType.EpicKey),
            HintLegendaryKeyChance = Chance(RouletteItemType.LegendaryKey),
            HintMythicKeyChance = Chance(RouletteItemType.MythicKey),
        };
        settings.CampaignMissions.Add(mission);
        return mission;

        // At least one of the wheels must stop at it.
        double Chance(RouletteItemType key)
        {
            var missed = 1.0;
            foreach (var items in wheels.Select(wheel => wheel.Items))
                missed *= (double)items.Where(item => item.Type != key).Sum(item => item.Weight) / items.Sum(item => item.Weight);
            return Math.Round(1 - missed, 2);
        }
    }

    /// <summary>In an average run.</summary>
    double Kills(MissionPlan plan) => plan.Steps.Sum(step => Enumerable.Range(0, step.Rooms.Length)
        .Select(layout => campaign.Levels[MissionMaker.PathOf(plan, step, layout)])
        .Average(level => level.Enemies!.Concat(level.Waves!.SelectMany(wave => wave.Enemies!)).Count(enemy => content.Battle.Enemy(enemy.Id).IsFighter)));

    /// <summary>The amount includes the chapter's coefficient: the server gives it as it stands.</summary>
    void AddFirstClear(MissionPlan plan, CampaignMissionDescriptor mission, int number)
    {
        var (gold, extra) = (economy["first-clear-gold"], economy["first-clear-extra"]);
        if (gold.Whole < 1)
            throw gold.Wrong("a first clear would bring no gold; write more than 0");

        var text = $"{Curve.Part(plan.Chapter!.GoldCoefficient, gold.Whole * (number + 1))} gold";
        settings.CampaignRewards.Add(new CampaignRewardDescriptor
        {
            Id = settings.CampaignRewards.Count + 1,
            Chapter = mission.Chapter,
            Mission = mission.Mission,
            Level = mission.NumberOfLevels,
            BundleGroup = content.Settings.Rewards.Group(number % 2 == 0 ? $"{text} + {extra.Word}" : text, extra.Place),
        });
    }

    /// <summary>A row for each count of completed levels, all with the caps of the whole run. A wheel pays only below a cap, hence the 1.</summary>
    static void AddCaps<T>(List<T> rows, MissionPlan plan, CampaignMissionDescriptor mission) where T : BattleRewardLimitation, new()
    {
        var wheels = plan.Chapter!.Wheels.Values;
        for (var level = 0; level <= mission.NumberOfLevels; level++)
            rows.Add(new T
            {
                Id = rows.Count + 1, Chapter = mission.Chapter, Mission = mission.Mission, Level = level,
                Gold = 2 * mission.HintGoldExpectedAmount + Few * Largest(wheels, RouletteItemType.Coin, RouletteItemType.CoinAndExp) + 1,
                Xp = 2 * mission.HintXpAmount + Few * Largest(wheels, RouletteItemType.Experience, RouletteItemType.CoinAndExp) + 1,
                Crystals = Few * Largest(wheels, RouletteItemType.Crystal) + 1,
                Weapons = Few, Armors = Few, Totems = Few, Pets = Few,
                CommonKeys = Few, UncommonKeys = Few, RareKeys = Few, EpicKeys = Few, LegendaryKeys = Few, MythicKeys = Few,
            });
    }

    static int Largest(IEnumerable<RouletteDescription> wheels, params RouletteItemType[] types) =>
        wheels.SelectMany(wheel => wheel.Items).Where(prize => types.Contains(prize.Type)).Select(prize => prize.Count).DefaultIfEmpty().Max();
}
