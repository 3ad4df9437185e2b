using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Abilities;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;

namespace ContentBuilder.Checks;

/// <summary>What the hero can learn and win: perks, talents and the wheels.</summary>
sealed class PerkChecks(ContentBuild content) : ContentChecks(content)
{
    /// <summary>Each further parallel arrow weakens all of them by more than it adds.</summary>
    const int MostArrows = 3;

    static readonly Dictionary<PlayerPassiveAbility, string> deadPerks = new()
    {
        [PlayerPassiveAbility.IncreaseCoins] = "has no effect",
        [PlayerPassiveAbility.IncreaseExperience] = "has no effect",
        [PlayerPassiveAbility.MoveThroughWalls] = "makes the hero safe inside a wall",
        [PlayerPassiveAbility.ExtraLife] = "comes back in every room",
    };

    public override void Run()
    {
        foreach (var perk in Battle.Abilities)
            CheckPerk(perk);
        foreach (var talent in Battle.Talents)
            CheckTalent(talent);
        foreach (var wheel in Battle.Roulettes.Roulettes)
            CheckWheel(wheel);

        foreach (var chapter in Content.Campaign.Chapters.Values)
        {
            if (Battle.Abilities.All(perk => (int)perk.ChapterId != chapter.Number))
                Refuse(chapter.Place, $"chapter {chapter.Number} has no perk of its own; add \"perks Chapter{chapter.Number}\"");

            var wheel = chapter.Wheels[RouletteType.Start];
            var pool = Battle.Abilities.Count(perk => (int)perk.ChapterId <= chapter.Number && perk.Roulette);
            var drawn = Math.Min(pool, Battle.Constants.CountAbilitiesInRouletteWindow);
            if (wheel.Items.Count(sector => sector.Type == RouletteItemType.Ability) > drawn)
                Refuse(wheel, $"a wheel in chapter {chapter.Number} draws {drawn} perks, and this one has more sectors for them; give some another prize");
        }
    }

    void CheckPerk(ChapterAbilityDescription perk)
    {
        var name = perk.Ability;
        var first = Battle.Abilities.First(other => other.Ability == name);
        if (first != perk)
            Refuse(perk, $"{name} is in the pool already ({Content.Places.Of(first)}); remove one");
        if (deadPerks.TryGetValue(name, out var reason))
            Refuse(perk, $"{name} {reason}; remove it");
        if (perk.Count < 1 || !(perk.Angel || perk.Roulette || perk.LevelUp))
            Refuse(perk, $"nobody offers {name}; give it a count above 0 and Angel, Roulette or LevelUp");
        if (!Content.Campaign.Chapters.ContainsKey((int)perk.ChapterId))
            Refuse(perk, $"the campaign has no {perk.ChapterId}; add the chapter, or move its perks");
        if (name == PlayerPassiveAbility.FrontShot && perk.Count + Battle.Weapons.Max(weapon => weapon.Ability.Front) > MostArrows)
            Refuse(perk, $"more than {MostArrows} parallel arrows do less damage in all; lower the count of {name}");

        var weaker = perk.Count * Battle.Constants.MultiShotDecreaseDamagePercent;
        if (name == PlayerPassiveAbility.MultiShot && weaker >= 1)
            Refuse(perk, $"{name} {perk.Count} makes arrows {weaker:0%} weaker, so that they no longer hurt monsters, or even heal them; lower its count");
    }

    void CheckTalent(TalentDescription talent)
    {
        if (talent.Type is TalentType.Damage or TalentType.MaxHp && talent.Levels.Any(level => level.Percent != 0))
            Refuse(talent, $"a Percent of {talent.Type} is shown and not applied; write a Value");
        if (talent.Levels.Zip(talent.Levels.Skip(1)).Any(pair => pair.Second.Value < pair.First.Value || pair.Second.Percent < pair.First.Percent))
            Refuse(talent, $"{talent.Type} falls from one level to the next; let it rise");
    }

    void CheckWheel(RouletteDescription wheel)
    {
        if (wheel.Items.All(sector => sector.Weight == 0))
            Refuse(wheel, "no sector can win; give some a Weight above 0");
        foreach (var sector in wheel.Items)
        {
            if (sector.Type == RouletteItemType.Undefined || sector.Count < 1 || sector.Weight < 0)
                Refuse(sector, "this sector gives nothing; write a Type, a Count above 0 and no Weight below 0");
            if (sector.Type == RouletteItemType.Ability && wheel.Type != RouletteType.Start)
                Refuse(sector, "a perk is worth nothing when the mission is over; take another prize");
            if (sector.EquipmentRarity is < RarityKind.Common or > RarityKind.Epic)
                Refuse(sector, $"there are no {sector.EquipmentRarity} items; take a rarity from Common to Epic");
        }
    }
}
