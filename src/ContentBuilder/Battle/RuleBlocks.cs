/*
 * Reads the battle's rules from text blocks into the battle's data, all in the phase Battle.
 * Obstacles, bullets, markers and lines go through TableOf, which reads a whole table and replaces
 * the list; perks and wheels are added to what is there, so they may be spread over several
 * blocks. Constants are set on the object that exists already, and talents are computed level by
 * level from a short formula. Tables and wheels also declare names beforehand, so that other
 * blocks can refer to them in any order.
 */
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Abilities;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Obstacles;
using Kalvo.Engine.Descriptions.PointAttacks;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.TrajectoryLines;

namespace ContentBuilder.Battle;

/// <summary>The battle's constants, small tables, perks, talents and wheels.</summary>
sealed class RuleBlocks(BattleContent content)
{
    /// <summary>
    /// The members of a perk that say who offers it; all three are set when the line names none.
    /// </summary>
    static readonly string[] offerers = ["Angel", "Roulette", "LevelUp"];

    KalvoDescriptions Battle => content.Battle;

    public IEnumerable<Block> Blocks =>
    [
        new("battle-constants", Phase.Battle, ReadConstants) { OnceIn = "battle/constants.txt" },
        TableOf<ObstacleDescription>("obstacle", rows => Battle.Obstacles = rows),
        TableOf<BulletDescription>("bullet", rows => Battle.Bullets = rows),
        TableOf<PointAttackDescription>("marker", rows => Battle.PointAttacks = rows),
        TableOf<TrajectoryLineDescription>("line", rows => Battle.TrajectoryLines = rows),
        new("perks", Phase.Battle, ReadPerks),
        new("talents", Phase.Battle, ReadTalents) { OnceIn = "battle/perks.txt" },
        new("wheel", Phase.Battle, ReadWheel) { Declare = DeclareWheel },
    ];

    /// <summary>
    /// The block's word is the plural, as in "bullets", while its names are declared under the
    /// singular "bullet". References must look them up under the singular.
    /// </summary>
    Block TableOf<T>(string kind, Action<T[]> keep) => new($"{kind}s", Phase.Battle, line => keep(new Table(line).Read<T>(content.Records)))
    {
        Declare = line => new Table(line).Declare(content.Names, kind),
        OnceIn = "battle/shots.txt",
    };

    void ReadConstants(SourceLine line)
    {
        content.Places.Note(Battle.Constants, line.Place);
        foreach (var setting in Setting.Of(line, 1))
            content.Records.Set(Battle.Constants, setting);
    }

    /// <summary>"perks Chapter2" and perks, parted by commas: "Dodge 2" may be taken twice, "AttackBoostMajor 2 Angel+Roulette" not at a level-up.</summary>
    void ReadPerks(SourceLine line)
    {
        var chapter = Values.Member<ChapterId>(line.Heading("perks CHAPTER")[1], line.Place);
        // Appends, so each chapter can have its own block.
        Battle.Abilities = [.. Battle.Abilities, .. Setting.Of(line, 2).Select(setting => ReadPerk(chapter, setting))];
    }

    ChapterAbilityDescription ReadPerk(ChapterId chapter, Setting setting)
    {
        // Names and Values are used as parallel lists: the index found in one picks the perk from
        // the other. Index 0 is refused like an unknown name, which is -1, and is left out of the
        // suggestions too.
        var index = Array.IndexOf(PlayerPassiveAbilityHelper.Names, setting.Name);
        if (index < 1)
            throw setting.Wrong($"no perk \"{setting.Name}\"; {Names.Suggestion(setting.Name, PlayerPassiveAbilityHelper.Names.Skip(1))}");
        // Without a comma the next perk's words run into this one, which shows as more than two
        // words.
        if (setting.Words.Length > 2)
            throw setting.Wrong($"{setting.Name} takes a count and who offers it; is a comma missing?");

        var perk = new ChapterAbilityDescription { ChapterId = chapter, Ability = PlayerPassiveAbilityHelper.Values[index] };
        content.Records.Set(perk, nameof(perk.Count), [setting.Words.FirstOrDefault("1")], setting.Place);
        // "Dodge 2" has no second word and is offered by all three. "AttackBoostMajor 2
        // Angel+Roulette" sets just these two and leaves LevelUp as it was created.
        foreach (var offerer in setting.Words is [_, var own] ? own.Split('+') : offerers)
            content.Records.Set(perk, offerer, ["yes"], setting.Place);
        return perk;
    }

    /// <summary>"talents 20" and a row for each: "Damage Value 14 1" gives 14 l + l² at level l.</summary>
    void ReadTalents(SourceLine line)
    {
        var count = Values.Whole(line.Heading("talents LEVELS")[1], line.Place);
        if (count < 1)
            throw line.Wrong("talents without levels; write 1 or more");

        Battle.Talents = [.. Setting.Of(line, 2).Select(setting => ReadTalent(setting, count))];
        // The throw ends the loop at once, so one missing talent is reported at a time.
        foreach (var missing in Enum.GetValues<TalentType>().Except(Battle.Talents.Select(talent => talent.Type)))
            throw line.Wrong($"the talent {missing} is missing, and the game asks for each; add its row");
    }

    TalentDescription ReadTalent(Setting setting, int count)
    {
        // The first word is also the name of the level's member that gets the value, so a further
        // word here needs a member of that name.
        if (setting.Words is not ["Value" or "Percent", .. { Length: 1 or 2 } words])
            throw setting.Wrong($"{setting.Name} is not understood; write \"Value\" or \"Percent\", then the gain of a level and perhaps that of its square");

        // The copy drops the first word, so that just the numbers are parsed, while name and place
        // stay for messages.
        var factors = (setting with { Words = words }).Numbers();
        var talent = new TalentDescription { Type = Values.Member<TalentType>(setting.Name, setting.Place), Levels = new TalentLevelDescription[count] };
        for (var level = 1; level <= count; level++)
        {
            // "14 1" gives 14 * 3 + 1 * 9 = 51 at level 3. With one number the second factor is 0
            // and the gain is linear. Levels count from 1 here, but from 0 in the array.
            var value = factors[0] * level + factors.ElementAtOrDefault(1) * level * level;
            content.Records.Set(talent.Levels[level - 1] = new TalentLevelDescription(), setting.Words[0], [Values.Text(value)], setting.Place);
        }
        return content.Places.Note(talent, setting.Place);
    }

    /// <summary>
    /// The heading is checked here and not again in ReadWheel, which takes its words by position.
    /// </summary>
    void DeclareWheel(SourceLine line) =>
        content.Names.Add("wheel", line.Heading("wheel NUMBER NAME TYPE")[2], Values.Whole(line.Words[1], line.Place), line.Place);

    void ReadWheel(SourceLine line)
    {
        var wheel = new RouletteDescription
        {
            Id = Values.Whole(line.Words[1], line.Place),
            Description = line.Words[2],
            Type = Values.Member<RouletteType>(line.Words[3], line.Place),
            Items = new Table(line).Read<RouletteItemDescription>(content.Records),
        };
        // Note puts down where the wheel was written and hands it back, so it can be added in the
        // same step.
        Battle.Roulettes.Roulettes = [.. Battle.Roulettes.Roulettes, content.Places.Note(wheel, line.Place)];
    }
}
