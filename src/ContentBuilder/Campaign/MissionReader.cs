using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;

namespace ContentBuilder.Campaign;

/// <summary>Reads a block "mission 1/6", "dungeon 1/51" or "tutorial 1": its numbers, its steps, who fills the roles, and the rooms of each step.</summary>
sealed class MissionReader(ContentBuild content, SourceLine head)
{
    static readonly string[] words =
        ["after", "enemies", "health", "damage", "coins", "xp", "aim", "end", "level-ups", "steps", .. Room.Roles.Select(role => $"{role}")];

    /// <summary>The lines "S1 …", "A …", "W …" and "B …".</summary>
    readonly Dictionary<string, Setting> rooms = [];

    MissionPlan plan = null!;
    Setting? steps;

    public MissionPlan Read()
    {
        plan = content.Places.Note(ReadHeading(), head.Place);
        foreach (var setting in Setting.Of(head, 2))
        {
            content.Places.Note(plan, setting.Name, setting.Place);
            Apply(setting);
        }
        plan.Steps = ReadSteps(steps ?? throw head.Wrong("a mission without steps; add \"steps S S S\""));

        // The usual steps count as far as the mission goes on after them.
        if (!plan.IsTutorial && !content.Places.IsWritten(plan, "level-ups"))
            plan.LevelUps = Array.FindAll(content.Campaign.Rules.LevelUps, index => index < plan.Steps.Length - 1);
        return plan;
    }

    MissionPlan ReadHeading()
    {
        var (kind, word) = (head.Words[0], head.Heading($"{head.Words[0]} NUMBER")[1]);
        if (kind == "tutorial")
            return new MissionPlan(new MissionNumber((int)ChapterId.Tutorial, Values.Whole(word, head.Place)), MissionType.Mission);

        var number = MissionNumber.Read(word, head.Place);
        return new MissionPlan(number, kind == "dungeon" ? MissionType.Dungeon : MissionType.Mission)
        {
            Chapter = content.Campaign.Chapters.GetValueOrDefault(number.Chapter)
                ?? throw head.Wrong($"chapter {number.Chapter} is not described, so all its gold would become 1; add \"chapter {number.Chapter}\""),
        };
    }

    void Apply(Setting setting)
    {
        switch (setting.Name)
        {
            case "after": plan.After = MissionNumber.Read(setting.Word, setting.Place); break;
            case "enemies": plan.EnemyLevel = setting.Whole; break;
            case "health": plan.Health = Share(setting); break;
            case "damage": plan.Damage = Share(setting); break;
            case "coins": plan.Coins = setting.Whole; break;
            case "xp": plan.Experience = setting.Whole; break;
            case "aim": plan.Aim = ReadAim(setting); break;
            case "end": plan.End = content.Battle.Enemy(setting.Word, setting.Place); break;
            case "level-ups": plan.LevelUps = [.. setting.Words.Select(word => Values.Whole(word, setting.Place))]; break;
            case "steps": steps = setting; break;
            case [var role] when Room.Roles.Contains(role): plan.Kinds[role] = [.. setting.Several.Select(name => Monster(name, setting.Place))]; break;
            case [var letter, ..] when Enum.IsDefined((StepKind)letter): rooms[setting.Name] = setting; break;
            default: throw setting.Wrong($"a mission has no \"{setting.Name}\"; {Names.Suggestion(setting.Name, words)}");
        }
    }

    static float Share(Setting setting) =>
        setting.Number > -1 ? (float)setting.Number : throw setting.Wrong($"nothing is left of the enemies' {setting.Name}; write a share above -100%");

    static MissionAim ReadAim(Setting setting) =>
        setting.Words is [var chance, "in", var seconds]
        && new MissionAim(Values.Number(chance, setting.Place), Values.Whole(seconds, setting.Place)) is { FirstTry: > 0 and <= 1, Seconds: > 0 } aim
            ? aim
            : throw setting.Wrong("this aim is not understood; write the chance to win at once and the seconds, like \"aim 85% in 185\"");

    StepPlan[] ReadSteps(Setting letters)
    {
        var result = new List<StepPlan>();
        var used = new HashSet<string>();
        var fights = 0;
        foreach (var word in letters.Several)
        {
            var kind = word is [var letter] && Enum.IsDefined((StepKind)letter)
                ? (StepKind)letter
                : throw letters.Wrong($"\"{word}\" is no step; write S for a fight, A for an angel, W for a wheel, B for a boss");
            var (key, category) = kind switch
            {
                StepKind.Angel => (word, ChapterStepCategory.Angels),
                StepKind.Wheel => (word, ChapterStepCategory.Roulette),
                StepKind.Boss => (word, ChapterStepCategory.Boss),
                _ => ($"S{++fights}", (ChapterStepCategory)fights),
            };
            if (category > ChapterStepCategory.Stage20)
                throw letters.Wrong("more than 20 fights; take some out");
            if (!rooms.TryGetValue(key, out var line) && plan.Chapter?.Rooms.TryGetValue(key, out line) != true)
                throw letters.Wrong($"{plan.Number} has no rooms for {key}; add \"{key} ROOM ROOM ROOM\"");

            used.Add(key);
            result.Add(ReadStep(result.Count, kind, category, line));
        }
        foreach (var key in rooms.Keys.Except(used))
            throw rooms[key].Wrong($"{plan.Number} has no step {key}; take the line out, or add the step");
        return [.. result];
    }

    /// <summary>"S1 ROOM ROOM ROOM only h health 15% damage -20%".</summary>
    StepPlan ReadStep(int index, StepKind kind, ChapterStepCategory category, Setting line)
    {
        var names = line.Words;
        float health = 0f, damage = 0f;
        while (names is [.. var before, "health" or "damage", var share])
        {
            var setting = new Setting(names[^2], [share], line.Place);
            if (setting.Name == "health")
                health = Share(setting);
            else
                damage = Share(setting);
            names = before;
        }

        EnemyDescription[]? only = null;
        if (Array.IndexOf(names, "only") is >= 0 and var at)
        {
            only = [.. new Setting("only", names[(at + 1)..], line.Place).Several.SelectMany(KindsOf)];
            names = names[..at];
        }
        if (names.Length == 0)
            throw line.Wrong($"{line.Name} has no room; name one or more");
        return new StepPlan(index, kind, category, [.. names.Select(name => content.Campaign.Room(name, line.Place))], only, health, damage, line.Place);

        EnemyDescription[] KindsOf(string word) => word is [var role] && plan.Kinds.TryGetValue(role, out var kinds) ? kinds : [Monster(word, line.Place)];
    }

    EnemyDescription Monster(string name, Place place) => content.Battle.Enemy(name, place) is { IsFighter: true, IsBoss: false } monster
        ? monster
        : throw new ContentException(place, $"{name} can't fill a role; bosses, hazards and characters have letters of their own in the drawing");
}
