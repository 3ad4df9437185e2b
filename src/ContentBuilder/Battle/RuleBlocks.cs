using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Abilities;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Obstacles;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.PointAttacks;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.TrajectoryLines;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Battle;

/// <summary>The battle's constants, small tables, perks, talents and wheels.</summary>
sealed class RuleBlocks(BattleContent content)
{
    public IEnumerable<Block> Blocks =>
    [
        new("battle-constants", ReadConstants),
        new("obstacles", line => content.Battle.Obstacles = [.. TableBlock.Read<ObstacleDescription>(line, content.Records)], line => TableBlock.Declare(line, content.Names, "obstacle")),
        new("bullets", line => content.Battle.Bullets = [.. TableBlock.Read<BulletDescription>(line, content.Records)], line => TableBlock.Declare(line, content.Names, "bullet")),
        new("markers", line => content.Battle.PointAttacks = [.. TableBlock.Read<PointAttackDescription>(line, content.Records)], line => TableBlock.Declare(line, content.Names, "marker")),
        new("lines", line => content.Battle.TrajectoryLines = [.. TableBlock.Read<TrajectoryLineDescription>(line, content.Records)], line => TableBlock.Declare(line, content.Names, "line")),
        new("perks", ReadPerks),
        new("talents", ReadTalents),
        new("wheel", ReadWheel, line => content.Names.Add("wheel", line.Words[2], Values.Whole(line.Words[1], line.Place), line.Place)),
    ];

    /// <summary>The damage of weapons and pets at each rarity and level comes from the table of rarities alone.</summary>
    public void AddDamageTables()
    {
        var rarities = content.Rarities;
        content.Battle.WeaponAttacks =
        [
            .. Enumerable.Range(0, rarities.Count).Select(rarity => new WeaponAttackDescription
            {
                Rarity = (RarityKind)rarity,
                Levels = [.. Enumerable.Range(0, rarities.Levels(rarity)).Select(level => new WeaponAttackLevelDescription { BaseDps = rarities.Value("weapon", rarity, level) })],
            }),
        ];
        content.Battle.PetDPS =
        [
            .. Enumerable.Range(0, rarities.Count).Select(rarity => new PetDPSDescription
            {
                Rarity = (RarityKind)rarity,
                Levels =
                [
                    .. Enumerable.Range(0, rarities.Levels(rarity)).Select(level =>
                        new PetDPSLevelDescription { BaseDps = (int)(rarities.Plain("pet-damage", rarity) * rarities.Value("weapon", rarity, level)) }),
                ],
            }),
        ];
    }

    void ReadConstants(SourceLine line)
    {
        foreach (var setting in Setting.Of(line, 1)) content.Records.Set(content.Battle.Constants!, setting.Name, setting.Words, setting.Place);
    }

    /// <summary>"perks Chapter2" and perks, parted by commas: "Dodge 2" may be taken twice, "AttackBoostMajor 2 Angel+Roulette" not at a level-up.</summary>
    void ReadPerks(SourceLine line)
    {
        var chapter = (ChapterId)Values.Member(typeof(ChapterId), line.Words[1], line.Place);
        var perks = Setting.Of(line, 2).Select(setting =>
        {
            var index = Array.IndexOf(PlayerPassiveAbilityHelper.Names, setting.Name);
            if (index < 1) throw new ContentException(setting.Place, $"no perk \"{setting.Name}\"; {Names.Suggestion(setting.Name, PlayerPassiveAbilityHelper.Names.Skip(1))}");

            var offers = setting.Words.Length > 1 ? setting.Words[1].Split('+') : ["Angel", "Roulette", "LevelUp"];
            var perk = new ChapterAbilityDescription
            {
                ChapterId = chapter,
                Ability = PlayerPassiveAbilityHelper.Values[index],
                Count = setting.Words.Length > 0 ? Values.Whole(setting.Words[0], setting.Place) : 1,
            };
            foreach (var offer in offers) content.Records.Set(perk, offer, ["yes"], setting.Place);
            return perk;
        });
        content.Battle.Abilities = [.. content.Battle.Abilities, .. perks];
    }

    /// <summary>"Damage Value 14 1" gives 14 l + l² at level l.</summary>
    void ReadTalents(SourceLine line)
    {
        var count = Values.Whole(line.Words[1], line.Place);
        content.Battle.Talents =
        [
            .. Setting.Of(line, 2).Select(setting =>
            {
                var factors = setting.Words.Skip(1).Select(word => Values.Number(word, setting.Place)).ToArray();
                return new TalentDescription
                {
                    Type = (TalentType)Values.Member(typeof(TalentType), setting.Name, setting.Place),
                    Levels = [.. Enumerable.Range(1, count).Select(level => Level(setting, (factors[0] * level) + (factors.ElementAtOrDefault(1) * level * level)))],
                };
            }),
        ];
    }

    TalentLevelDescription Level(Setting setting, double value)
    {
        var level = new TalentLevelDescription();
        content.Records.Set(level, setting.Words[0], [Values.Text(value)], setting.Place);
        return level;
    }

    /// <summary>"wheel 11 meadow-start Start" and a table of its sectors.</summary>
    void ReadWheel(SourceLine line)
    {
        var wheel = new RouletteDescription
        {
            Id = Values.Whole(line.Words[1], line.Place),
            Type = (RouletteType)Values.Member(typeof(RouletteType), line.Words[3], line.Place),
            Description = line.Words[2],
            Items = [.. TableBlock.Read<RouletteItemDescription>(line, content.Records)],
        };
        content.Battle.Roulettes!.Roulettes = [.. content.Battle.Roulettes.Roulettes, wheel];
    }
}
