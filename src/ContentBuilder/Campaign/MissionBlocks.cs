using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Levels;

namespace ContentBuilder.Campaign;

/// <summary>
/// "chapter 1" says what its missions share, "mission 1/6" and "dungeon 1/51" list steps and the rooms of each, "tutorial 1" the scripted battles.
/// S is a fight, A an angel, W a wheel, B a boss. Health, damage, perks and drops grow by the rules of "campaign".
/// </summary>
sealed class MissionBlocks(BattleContent content, Func<string, Place, Room> findRoom)
{
    readonly Dictionary<int, ChapterPlan> chapters = [];
    readonly LevelMaker maker = new(content.Names);
    CampaignRules rules = null!;

    public List<MissionPlan> Missions { get; } = [];
    public List<MissionPlan> Tutorials { get; } = [];
    public Dictionary<string, LevelDescription> Levels { get; } = [];

    public IEnumerable<Block> Blocks =>
    [
        new("campaign", line => { }, line => rules = CampaignRules.Read(line)),
        new("chapter", line => { }, ReadChapter),
        new("mission", line => ReadMission(line, MissionType.Mission)),
        new("dungeon", line => ReadMission(line, MissionType.Dungeon)),
        new("tutorial", ReadTutorial),
    ];

    public ChaptersDescriptions Finish()
    {
        foreach (var mission in Missions.Where(mission => mission.After is { } parent && !Missions.Exists(other => other.Id == parent)))
            content.Problems.Add(mission.Place, $"{mission.Id} opens after {mission.After}, which is no mission");
        foreach (var mission in Missions)
        {
            var seen = new HashSet<MissionNumber>();
            for (var at = mission; at?.After is { } parent; at = Missions.Find(other => other.Id == parent))
                if (!seen.Add(at.Id))
                {
                    content.Problems.Add(mission.Place, $"{mission.Id} opens after itself through {at.Id}");
                    break;
                }
        }
        return new ChaptersDescriptions
        {
            HeadChapterId = ChapterId.Chapter1,
            HeadMissionId = MissionId.Mission1,
            Missions = [.. Missions.OrderBy(mission => mission.Id.Chapter).ThenBy(mission => mission.Id.Mission).Select(mission => mission.Description)],
            Tutorials = [.. Tutorials.Select(mission => mission.Description)],
        };
    }

    void ReadChapter(SourceLine line)
    {
        var plan = new ChapterPlan(Values.Whole(line.Words[1], line.Place));
        foreach (var setting in Setting.Of(line, 2))
        {
            if (setting.Name is "A" or "W") plan.Rooms[setting.Name[0]] = setting.Words;
            else if (setting.Name == "wheels") plan.Wheels = setting.Words is [_, _, _] ? setting.Words : throw new ContentException(setting.Place, "wheels: one for the way, one after bosses, one for adverts");
            else if (setting.Name == "gold") plan.GoldCoefficient = setting.Number;
            else if (setting.Name == "common-item") plan.CommonItemGold = setting.Whole;
            else throw new ContentException(setting.Place, $"a chapter has no \"{setting.Name}\"; known are A, W, wheels, gold and common-item");
        }
        if (!chapters.TryAdd(plan.Chapter, plan)) throw line.Wrong($"chapter {plan.Chapter} is there twice");
    }

    public IEnumerable<ChapterPlan> Chapters => chapters.Values.OrderBy(chapter => chapter.Chapter);

    void ReadMission(SourceLine line, MissionType type)
    {
        var id = MissionNumber.Read(line.Words.ElementAtOrDefault(1) ?? "", line.Place);
        if (!chapters.TryGetValue(id.Chapter, out var chapter)) throw line.Wrong($"chapter {id.Chapter} is not described; add \"chapter {id.Chapter}\"");
        var plan = new MissionPlan(id, type, line.Place);
        var rooms = ReadSettings(plan, line, 2);
        if (plan.Steps.Length == 0) throw line.Wrong("a mission without steps; add \"steps S S S\"");

        plan.Description = new MissionDescription
        {
            ChapterId = (ChapterId)id.Chapter,
            MissionId = (MissionId)id.Mission,
            Type = type,
            Description = $"{id}",
            ParentChapterId = (ChapterId)(plan.After?.Chapter ?? 0),
            ParentMissionId = (MissionId)(plan.After?.Mission ?? 0),
            BuddyModifier = new EnemyModifierDescription { IncreaseEnemyHpPercent = rules.BuddyHealth, IncreaseEnemyDamagePercent = rules.BuddyDamage },
        };
        var fights = 0;
        plan.Description.Steps = [.. plan.Steps.Select((step, index) => MakeStep(plan, chapter, rooms, step, index, step == 'S' ? ++fights : fights))];
        Missions.Add(plan);
    }

    ChapterStepDescription MakeStep(MissionPlan plan, ChapterPlan chapter, Dictionary<string, Setting> rooms, char step, int index, int fight)
    {
        var category = step switch { 'A' => ChapterStepCategory.Angels, 'W' => ChapterStepCategory.Roulette, 'B' => ChapterStepCategory.Boss, _ => (ChapterStepCategory)fight };
        var key = step == 'S' ? $"S{fight}" : $"{step}";
        if (!rooms.TryGetValue(key, out var drawn))
            drawn = chapter.Rooms.TryGetValue(step, out var shared) ? new Setting(key, shared, plan.Place)
                : throw new ContentException(plan.Place, $"{plan.Id} lacks the rooms of {key}; add \"{key} ROOM ROOM ROOM\"");

        var last = index == plan.Steps.Length - 1;
        var isFight = step is 'S' or 'B';
        var ending = last ? plan.End : null;
        MakeLevels(plan, category, drawn, step switch { 'A' => "dawnkeeper", 'W' => "wheelwright", _ => null }, ending);

        var modifier = new EnemyModifierDescription { IncreaseEnemyHpPercent = rules.HealthPerStep * index, IncreaseEnemyDamagePercent = rules.DamagePerStep * index };
        DropDescription[] drops = isFight
            ? [.. new[] { LootType.Weapon, LootType.Armor, LootType.Totem, LootType.Pet }.Select(slot => new DropDescription { LootType = slot, Chance = rules.DropChance, Count = 1 })]
            : [];
        return new ChapterStepDescription
        {
            Index = index,
            LevelsToComplete = 1,
            EnemyLevel = plan.EnemyLevel,
            LevelUp = step == 'S' && !last && plan.LevelUps(rules).Contains(index) ? 1 : 0,
            Coins = isFight ? plan.Coins : 0,
            Experience = isFight ? plan.Experience : 0,
            DropHeartChance = isFight ? rules.HeartChance : 0,
            DefaultModifier = modifier,
            BuddyModifier = modifier,
            Category = category,
            LevelsDescription = [new ChapterLevelDescription { Begin = 0, End = RoomNames(drawn).Length - 1 }],
            RouletteId = step == 'W' ? Wheel(chapter, 0, plan) : ending == "wheelwright" ? Wheel(chapter, 1, plan) : 0,
            RouletteAdvertisingId = ending != null ? Wheel(chapter, 2, plan) : 0,
            Drops = drops,
            BuddyDrops = drops,
        };
    }

    int Wheel(ChapterPlan chapter, int which, MissionPlan plan) => content.Names.Find("wheel", chapter.Wheels[which], plan.Place);

    void ReadTutorial(SourceLine line)
    {
        var mission = Values.Whole(line.Words[1], line.Place);
        var plan = new MissionPlan(new MissionNumber((int)ChapterId.Tutorial, mission), MissionType.Mission, line.Place);
        var rooms = ReadSettings(plan, line, 2);
        plan.Description = new MissionDescription
        {
            ChapterId = ChapterId.Tutorial,
            MissionId = (MissionId)mission,
            Description = $"tutorial {mission}",
            DefaultModifier = new EnemyModifierDescription { IncreaseEnemyDamagePercent = rules.TutorialDamage },
        };
        plan.Description.Steps =
        [
            .. rooms.OrderBy(room => room.Key, StringComparer.Ordinal).Select((room, index) =>
            {
                var category = (ChapterStepCategory)(index + 1);
                MakeLevels(plan, category, room.Value, "guide", null);
                return new ChapterStepDescription
                {
                    Index = index,
                    LevelsToComplete = 1,
                    EnemyLevel = plan.EnemyLevel,
                    LevelUp = plan.LevelUps(rules).Contains(index) ? 1 : 0,
                    Category = category,
                    LevelsDescription = [new ChapterLevelDescription()],
                    DefaultModifier = plan.Weak.Contains(index) ? new EnemyModifierDescription { IncreaseEnemyHpPercent = rules.TutorialBossHealth } : null,
                };
            }),
        ];
        Tutorials.Add(plan);
    }

    /// <summary>Reads what a mission says of itself; what is left are its rooms, by step.</summary>
    static Dictionary<string, Setting> ReadSettings(MissionPlan plan, SourceLine line, int skip)
    {
        var rooms = new Dictionary<string, Setting>();
        foreach (var setting in Setting.Of(line, skip))
        {
            switch (setting.Name)
            {
                case "after":
                    plan.After = MissionNumber.Read(setting.Word, setting.Place);
                    break;
                case "enemies":
                    plan.EnemyLevel = setting.Whole;
                    break;
                case "coins":
                    plan.Coins = setting.Whole;
                    break;
                case "xp":
                    plan.Experience = setting.Whole;
                    break;
                case "end":
                    plan.End = setting.Word;
                    break;
                case "level-ups":
                    plan.OwnLevelUps = [.. setting.Words.Select(word => Values.Whole(word, setting.Place))];
                    break;
                case "weak":
                    plan.Weak = [.. setting.Words.Select(word => Values.Whole(word, setting.Place))];
                    break;
                case "steps":
                    plan.Steps = [.. setting.Words.Select(word => word.Length == 1 && "SAWB".Contains(word[0]) ? word[0] : throw new ContentException(setting.Place, $"\"{word}\" is no step; S fight, A angel, W wheel, B boss"))];
                    break;
                case [var role] when Room.Roles.Contains(role):
                    plan.Kinds[role] = setting.Words;
                    break;
                case ['S' or 'A' or 'W' or 'B', ..]:
                    rooms[setting.Name] = setting;
                    break;
                default:
                    throw new ContentException(setting.Place, $"a mission has no \"{setting.Name}\"; rooms are listed as S1, S2 … A, W, B");
            }
        }
        return rooms;
    }

    static string[] RoomNames(Setting drawn) => [.. drawn.Words.TakeWhile(word => word != "only")];

    void MakeLevels(MissionPlan plan, ChapterStepCategory category, Setting drawn, string? character, string? last)
    {
        var names = RoomNames(drawn);
        if (names.Length == 0) throw new ContentException(drawn.Place, $"{drawn.Name} has no room");
        var only = drawn.Words.Length > names.Length ? drawn.Words[(names.Length + 1)..] : null;
        if (only is [[var role]] && plan.Kinds.TryGetValue(role, out var kinds)) only = kinds;
        for (var i = 0; i < names.Length; i++)
        {
            var room = findRoom(names[i], drawn.Place);
            var level = maker.Make(room, new Cast(plan.Kinds, only, character, last), drawn.Place);
            var path = $"{plan.Description.ChapterId}/{plan.Description.MissionId}/{category}/{i}";
            Levels[path] = level;
            RoomChecks.Check(room, level, content, drawn.Place, category == ChapterStepCategory.Boss);
        }
    }
}

/// <summary>How the campaign grows from step to step, the same for all missions.</summary>
sealed class CampaignRules
{
    public float HealthPerStep;
    public float DamagePerStep;
    public float BuddyHealth;
    public float BuddyDamage;
    public float HeartChance;
    public float DropChance;
    public float TutorialDamage;
    public float TutorialBossHealth;
    public int[] LevelUps = [];

    static readonly RecordReader reader = new((_, _, _, _) => null);

    public static CampaignRules Read(SourceLine line)
    {
        var rules = new CampaignRules();
        foreach (var setting in Setting.Of(line, 1)) reader.Set(rules, setting.Name, setting.Words, setting.Place);
        return rules;
    }
}

/// <summary>What the missions of a chapter share.</summary>
sealed class ChapterPlan(int chapter)
{
    public int Chapter { get; } = chapter;
    public Dictionary<char, string[]> Rooms { get; } = [];
    public string[] Wheels { get; set; } = ["", "", ""];
    public double GoldCoefficient { get; set; } = 1;
    public int CommonItemGold { get; set; }
}

readonly record struct MissionNumber(int Chapter, int Mission)
{
    public static MissionNumber Read(string word, Place place)
    {
        var parts = word.Split('/');
        return parts.Length == 2 ? new(Values.Whole(parts[0], place), Values.Whole(parts[1], place)) : throw new ContentException(place, $"\"{word}\" is no mission; write CHAPTER/MISSION, like 1/6");
    }

    public override string ToString() => $"{Chapter}/{Mission}";
}

/// <summary>A mission as it was written, and the record made of it.</summary>
sealed class MissionPlan(MissionNumber id, MissionType type, Place place)
{
    public MissionNumber Id { get; } = id;
    public MissionType Type { get; } = type;
    public Place Place { get; } = place;
    public MissionNumber? After { get; set; }
    public int EnemyLevel { get; set; }
    public int Coins { get; set; }
    public int Experience { get; set; }

    /// <summary>Who comes alone after the last fight.</summary>
    public string? End { get; set; }
    public char[] Steps { get; set; } = [];
    public int[]? OwnLevelUps { get; set; }
    public int[] Weak { get; set; } = [];
    public Dictionary<char, string[]> Kinds { get; } = [];
    public MissionDescription Description { get; set; } = null!;

    public int[] LevelUps(CampaignRules rules) => OwnLevelUps ?? rules.LevelUps;
}
