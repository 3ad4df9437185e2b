using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Roulette;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace ContentBuilder;

/// <summary>What the data may not do because a battle or the server would silently do something else: each check names the row to change.</summary>
sealed class DataChecks(ContentBuild content)
{
    /// <summary>Perks that the battle knows and nobody should be offered: without effect, or breaking the rooms.</summary>
    static readonly string[] deadPerks = ["IncreaseCoins", "IncreaseExperience", "MoveThroughWalls", "ExtraLife"];

    readonly KalvoDescriptions battle = content.Battle.Battle;
    readonly GameSettings settings = content.Settings.Document;
    readonly Problems problems = content.Problems;
    readonly Names names = content.Names;

    public static void Check(ContentBuild content)
    {
        var checks = new DataChecks(content);
        checks.CheckEnemies();
        checks.CheckGraphs();
        checks.CheckItems();
        checks.CheckPerksAndWheels();
        checks.CheckPrices();
        checks.CheckTexts();
    }

    Place PlaceOf(string kind, int id) => names.TryName(kind, id, out var name) ? names.PlaceOf(kind, name) : default;

    void CheckEnemies()
    {
        foreach (var enemy in battle.Enemies)
        {
            var place = PlaceOf("enemy", enemy.Id);
            var isCharacter = enemy.NpcType == NpcType.Npc;
            if (enemy.Id is 2 && enemy.Type != EnemyType.Dealer || enemy.Id is 3 && enemy.Type != EnemyType.Demon)
                problems.Add(place, $"id {enemy.Id} belongs to the {(enemy.Id == 2 ? "peddler" : "duskbroker")}: whoever has it leaves the last wave when there are no adverts; take another id");
            if (isCharacter && !enemy.IgnoreToTarget) problems.Add(place, $"{enemy.View} counts as an enemy and keeps the door shut; add IgnoreToTarget");
            if (enemy.ColliderType == ColliderType.Square && enemy.ColliderSize <= 0) problems.Add(place, $"{enemy.View} is square without a ColliderSize: nothing would ever touch it");
            if (enemy.Weight == 0 && !enemy.IgnoreToTarget && enemy.NpcType == NpcType.Enemy && enemy.MoveType != EnemyMoveType.None) problems.Add(place, $"{enemy.View} walks but has no Weight, so nothing pushes it; write 1 to 5");
            if (!enemy.IgnoreToTarget && enemy.Levels.Any(level => level.Health <= 0)) problems.Add(place, $"{enemy.View} has no health; add \"health …\"");
        }
    }

    void CheckGraphs()
    {
        foreach (var enemy in battle.Enemies)
            if (enemy.Graph is { } graph)
            {
                var steps = content.Battle.Steps[graph];
                GraphChecks.Check(graph, steps, problems, hurts: !enemy.IgnoreToTarget);
                foreach (var step in steps.Where(step => step.Verb.Name == "call others"))
                {
                    if (enemy.CallDuringGameplay == null) problems.Add(step.Place, $"{enemy.View} calls nobody and would wait here for ever; add \"calls NAME\"");
                    if (!graph.Nodes!.Any(node => node.SerializedType.EndsWith(".EnemyChildrenCountNode", StringComparison.Ordinal))) problems.Add(step.Place, "nothing limits the callings; ask \"if children < 3\" before");
                }
                foreach (var step in steps.Where(step => step.Verb.Name == "blast"))
                {
                    var fields = graph.Nodes!.First(node => node.Guid == step.Guid).Fields;
                    var bullet = battle.Bullets.FirstOrDefault(bullet => $"{bullet.Id}" == fields.FirstOrDefault(field => field.Index == 0)?.Value);
                    if (bullet?.Type != BulletType.Splash) problems.Add(step.Place, "a blast needs a bullet of the type Splash; with another nobody is hurt");
                }
            }
        foreach (var pet in battle.Pets) GraphChecks.Check(pet.Graph!, content.Battle.Steps[pet.Graph!], problems, hurts: false);
        foreach (var buddy in battle.Buddies) GraphChecks.Check(buddy.Graph!, content.Battle.Steps[buddy.Graph!], problems, hurts: false);
    }

    void CheckItems()
    {
        foreach (var weapon in battle.Weapons)
        {
            var place = PlaceOf("weapon", weapon.Id);
            if (weapon.Ability.Front < 1) problems.Add(place, $"{weapon.Type} shoots nothing to the front; add Ability.Front 1");
            if (weapon.DelayFirstAttackTicks * 4 < weapon.DelayAttackTicks * 3) problems.Add(place, $"{weapon.Type}: whoever keeps tapping shoots faster than one who stands still; DelayFirstAttackTicks is at least three quarters of DelayAttackTicks");
            if (weapon.Levels.Any(level => level.PerkMod <= 0)) problems.Add(place, $"{weapon.Type} does no damage; add PerkMod");
            if (weapon.Levels.Any(level => level.IncreaseAttackSpeedAtStartForTimeTicks > 0 && level.IncreaseAttackSpeedAtStartForTimePercent <= 0))
                problems.Add(place, $"{weapon.Type} would shoot every tick at the start; add IncreaseAttackSpeedAtStartForTimePercent, a factor of the delay");
        }
        foreach (var pet in battle.Pets.Where(pet => pet.Levels.Any(level => level.PetMod <= 0))) problems.Add(PlaceOf("pet", pet.Id), $"{pet.Type} does no damage; add PetMod");

        // A talent raises the stat that the item names; on a stat that it lacks the talent does nothing.
        CheckMain(battle.Weapons, "weapon", weapon => weapon.Type == 0, weapon => weapon.MainSpecification);
        CheckMain(battle.Armors, "armor", armor => armor.Type == 0, armor => armor.MainSpecification);
        CheckMain(battle.Totems, "totem", totem => totem.Type == 0, totem => totem.MainSpecification);
        CheckMain(battle.Pets, "pet", pet => pet.Type == 0, pet => pet.MainSpecification);
    }

    void CheckMain<T>(IEnumerable<T> items, string kind, Func<T, bool> isBare, Func<T, SpecificationsType> main) where T : IEquipmentDescription
    {
        foreach (var item in items.Where(item => !isBare(item)))
        {
            var level = item.Levels[0];
            var name = $"{main(item)}";
            var field = level.GetType().GetField(name) ?? level.GetType().GetField(name.Replace("IncreaseDamageTo", "IncreaseDPSTo"));
            if (field == null || Convert.ToDouble(field.GetValue(level)) == 0)
                problems.Add(PlaceOf(kind, item.Id), $"MainSpecification {name} names a value that this item lacks, so its talent does nothing");
        }
    }

    void CheckPerksAndWheels()
    {
        foreach (var perk in battle.Abilities.Where(perk => deadPerks.Contains($"{perk.Ability}")))
            problems.Add(new Place("content/battle/perks.txt", 1), $"{perk.Ability} has no effect, or breaks the rooms; remove it");
        foreach (var chapter in content.Campaign.Chapters)
        {
            if (battle.Abilities.All(perk => perk.ChapterId != (ChapterId)chapter.Chapter)) problems.Add(new Place("content/battle/perks.txt", 1), $"chapter {chapter.Chapter} has no perks of its own; add \"perks Chapter{chapter.Chapter}\"");
            var pool = battle.Abilities.Count(perk => (int)perk.ChapterId <= chapter.Chapter && perk.Roulette);
            foreach (var wheel in chapter.Wheels.Select(name => battle.Roulettes!.Roulettes.First(wheel => wheel.Description == name)))
            {
                var place = names.PlaceOf("wheel", wheel.Description!);
                if (wheel.Items.Sum(item => item.Weight) <= 0) problems.Add(place, "all sectors have the weight 0");
                if (wheel.Items.Count(item => item.Type == RouletteItemType.Ability) > Math.Min(pool, battle.Constants!.CountAbilitiesInRouletteWindow))
                    problems.Add(place, $"more sectors with perks than the {battle.Constants.CountAbilitiesInRouletteWindow} that a wheel draws");
                if (wheel.Type != RouletteType.Start && wheel.Items.Any(item => item.Type == RouletteItemType.Ability)) problems.Add(place, "a perk is worth nothing when the mission is over; take another prize");
            }
        }
    }

    void CheckPrices()
    {
        var economy = content.Settings.Economy.Place;
        foreach (var (roll, next) in settings.TalentLevelupInfo.Zip(settings.TalentLevelupInfo.Skip(1)))
            if (next.Price < roll.Price) problems.Add(economy, $"roll {next.Level} costs less than roll {roll.Level}");
        foreach (var (level, next) in settings.Levelups.Zip(settings.Levelups.Skip(1)))
            if (next.CumulativeXp <= level.CumulativeXp) problems.Add(economy, $"level {next.Level} takes no more experience than level {level.Level}");

        // The tutorial lets the player buy one talent and raise the first bow to its last level, and takes no other tap.
        var firstBow = settings.Items.OfType<WeaponDescriptor>().First(item => item.Id == settings.Constants.InitialEquipment1);
        var needed = settings.TalentLevelupInfo[0].Price
            + settings.Upgrades.Where(upgrade => upgrade.EquipmentType == EquipmentItemType.Weapon && upgrade.EquipmentRarity == firstBow.Rarity && upgrade.Level < firstBow.MaxLevel).Sum(upgrade => upgrade.GoldCost);
        if (settings.Constants.InitialGold < needed) problems.Add(economy, $"the tutorial spends {needed} gold, and a new account has {settings.Constants.InitialGold}; raise InitialGold");

        var cheapest = settings.Offers.OfType<MarketOfferDescriptor>().Where(offer => offer.PaymentType == PaymentType.Crystals).OrderBy(offer => offer.Cost).First();
        if (!Loot(cheapest.BundleGroup).Any(loot => loot.Type == LootItemType.Gold)) problems.Add(PlaceOf("offer", cheapest.Id), "the cheapest offer for crystals is the rate for missing gold; it must sell gold");
        if (settings.Constants.ResolveItemCompensationCoefficient >= 1) problems.Add(economy, "taking an item apart pays as much as it costs; ResolveItemCompensationCoefficient stays below 1");

        var chests = settings.Offers.OfType<ChestOfferDescriptor>().ToList();
        foreach (var quest in settings.Quests)
            if (!Loot(quest.Reward).Any(loot => loot.Type is >= LootItemType.CommonKey and <= LootItemType.MythicKey && chests.Exists(chest => (int)chest.Type == loot.Type - LootItemType.CommonKey)))
                problems.Add(economy, $"the {quest.Type} quest gives no key of a chest that exists");
    }

    /// <summary>Texts whose keys follow from the data: who adds a boss or a task writes its name, too.</summary>
    void CheckTexts()
    {
        foreach (var boss in battle.Enemies.Where(enemy => enemy.NpcType == NpcType.Boss))
            Need(PlaceOf("enemy", boss.Id), string.IsNullOrEmpty(boss.LocalizationKey) ? $"boss_{boss.View}_name" : boss.LocalizationKey);
        foreach (var task in settings.Tasks)
            Need(PlaceOf("task", task.Id), $"daily_tasks_{task.Type}{(task.Type == TaskType.CompletedDailyQuests ? task.Count : "")}");
        foreach (var task in settings.CvcTasks) Need(PlaceOf("clan task", task.Id), $"CompetitionTask_{task.Type}", $"CompetitionTask_{task.Group}");
        foreach (var task in settings.PvpTasks) Need(PlaceOf("duel task", task.Id), $"CompetitionTask_{task.Type}", $"CompetitionTask_{task.Group}");
        foreach (var task in settings.LadderTasks) Need(PlaceOf("ladder task", task.Id), $"CompetitionTask_{task.Type}", $"CompetitionTask_{task.Group}");
        foreach (var calendar in settings.RewardsCalendars) Need(new Place("content/settings/days.txt", 1), calendar.TitleKey, calendar.DescriptionKey);
        foreach (var chapter in content.Campaign.Chapters) Need(new Place("content/campaign/campaign.txt", 1), $"LocationName{chapter.Chapter}", $"LocationDesc{chapter.Chapter}");

        void Need(Place place, params ReadOnlySpan<string> keys)
        {
            foreach (var key in keys)
                if (!content.Texts.Has($"Client/{key}")) problems.Add(place, $"no text \"{key}\"; write it in content/texts");
        }
    }

    IEnumerable<LootDescriptor> Loot(int reward) =>
        from bundle in settings.Bundles
        where bundle.Group == reward
        from loot in settings.Loots
        where loot.Tier == bundle.LootTier
        select loot;
}
