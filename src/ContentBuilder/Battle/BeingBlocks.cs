using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Buddies;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

namespace ContentBuilder.Battle;

/// <summary>
/// Enemies, hazards, bosses and characters ("enemy 102 leapling"), and the companion ("buddy 1 companion"): settings, then the graph.
/// "enemy-levels" says how health and damage grow with each level.
/// </summary>
sealed class BeingBlocks(BattleContent content)
{
    /// <summary>Everybody has all levels, since a battle looks even a character up at the level of its enemies.</summary>
    public const int LevelCount = 40;

    const string Graph = "graph";

    /// <summary>With the first, a figure is as large as it was written. With the second, a boss is an eighth larger than that.</summary>
    const float ViewSize = 0.5f, BossViewSize = 0.39f;

    /// <summary>Monsters are drawn larger than their bodies, the small ones most: in the far half of a room they must still show a face.</summary>
    const float SmallMonsterViewSize = 0.63f, LargeMonsterViewSize = 0.56f, LargestSmallMonster = 0.45f;

    /// <summary>What a being has for each level: the curve of "enemy-levels" by which it grows, and its place in the level's record.</summary>
    static readonly Dictionary<string, (string? Curve, Action<EnemyLevelDescription, int> Set)> stats = new()
    {
        ["health"] = ("health", (level, value) => level.Health = value),
        ["melee"] = ("damage", (level, value) => level.MeleeDamage = value),
        ["ranged"] = ("damage", (level, value) => level.RangedDamage = value),
        ["blast"] = ("damage", (level, value) => level.ExplosionDamage = value),
        ["after-shot"] = ("damage", (level, value) => level.BulletAfterAttackDamage = value),
        ["coins"] = (null, (level, value) => level.Coins = value),
        ["experience"] = (null, (level, value) => level.Experience = value),
    };

    readonly Dictionary<string, double> growths = [];

    public IEnumerable<Block> Blocks =>
    [
        new("enemy-levels", Phase.Curves, ReadGrowths) { OnceIn = "battle/constants.txt" },
        new("enemy", Phase.Battle, ReadEnemy) { Declare = Declare },
        new("buddy", Phase.Battle, ReadBuddy) { Declare = Declare, OnceIn = "battle/characters.txt" },
    ];

    void Declare(SourceLine line)
    {
        var words = line.Heading($"{line.Words[0]} NUMBER NAME");
        var id = Values.Whole(words[1], line.Place);
        if (id > short.MaxValue)
            throw line.Wrong($"a level can't hold the id {id}; take one from 1 to {short.MaxValue}");
        content.Names.Add(words[0], words[2], id, line.Place);
    }

    void ReadGrowths(SourceLine line)
    {
        string[] curves = ["health", "damage"];
        var rows = new NamedRows(line, 1, curves);
        foreach (var row in curves.Select(curve => rows[curve]))
            growths[row.Name] = row.Number >= 0 ? row.Number : throw row.Wrong($"{row.Name} falls from level to level; write a share of 0 or more");
    }

    static float ViewSizeOf(EnemyDescription enemy) => enemy switch
    {
        { IsBoss: true } => BossViewSize,
        { IsFighter: false, IsCharacter: false } => ViewSize,
        { Size: <= LargestSmallMonster } or { IsCharacter: true } => SmallMonsterViewSize,
        _ => LargeMonsterViewSize,
    };

    void ReadEnemy(SourceLine line)
    {
        var enemy = content.Places.Note(new EnemyDescription { Id = Values.Whole(line.Words[1], line.Place), View = line.Words[2] }, line.Place);
        enemy.Levels = [.. Enumerable.Range(0, LevelCount).Select(_ => new EnemyLevelDescription())];
        foreach (var setting in Setting.Of(line, 3, Graph))
            Apply(setting, enemy);
        enemy.Graph = ReadGraph(line, Vocabularies.Enemy);

        if (IsLeftOut(nameof(enemy.ColliderSize)))
            enemy.ColliderSize = enemy.Size;
        if (IsLeftOut(nameof(enemy.ViewSize)))
            enemy.ViewSize = ViewSizeOf(enemy);
        if (IsLeftOut(nameof(enemy.Kind)) && enemy.IsFighter)
            enemy.Kind = KindOf(enemy);
        content.Battle.Enemies = [.. content.Battle.Enemies, enemy];

        bool IsLeftOut(string member) => !content.Places.IsWritten(enemy, member);
    }

    void Apply(Setting setting, EnemyDescription enemy)
    {
        if (stats.TryGetValue(setting.Name, out var stat))
        {
            if (setting.Whole <= 0)
                throw setting.Wrong($"{setting.Name} is {setting.Whole}; write more than 0, or leave it out");
            foreach (var (index, level) in enemy.Levels.Index())
                stat.Set(level, (int)Curve.Grow(setting.Whole, stat.Curve == null ? 0 : growths[stat.Curve], index));
        }
        else if (setting.Name == "leaves")
            enemy.CallAfterDeath = Calls(setting);
        else if (setting.Name == "calls")
            enemy.CallDuringGameplay = Calls(setting);
        else if (setting.Name == "interaction")
            enemy.Npc = new NpcDescription { NpcInteractionType = Values.Member<NpcInteractionType>(setting.Word, setting.Place), VerticalCollision = true };
        else if (setting.Name == nameof(enemy.Type) && !Enum.TryParse<EnemyType>(setting.Word, ignoreCase: true, out _))
            throw setting.Wrong($"no EnemyType \"{setting.Word}\", and content can't add one; take the nearest of {string.Join(", ", Beings.FighterTypes)}");
        else if (RecordReader.Has(typeof(EnemyDescription), setting.Name))
            content.Records.Set(enemy, setting);
        else
        {
            string[] known = [.. stats.Keys, "leaves", "calls", "interaction", .. RecordReader.MembersOf(typeof(EnemyDescription))];
            throw setting.Wrong($"an enemy has no \"{setting.Name}\"; {Names.Suggestion(setting.Name, known)}");
        }
    }

    CallEnemyDescription Calls(Setting setting) => content.Places.Note(
        new CallEnemyDescription { Enemies = [.. setting.Several.Select(name => new CallEnemy { Id = content.Names.Find("enemy", name, setting.Place) })] },
        setting.Place);

    /// <summary>Some items do more damage to enemies of one kind, such as those that fly.</summary>
    EnemyKind KindOf(EnemyDescription enemy)
    {
        var shoots = enemy.Graph != null && content.BehaviourOf(enemy.Graph).Steps.Any(step => step.Is<RangeAttackToTargetNode>() || step.Is<LineAttackNode>());
        return (shoots ? EnemyKind.Range : EnemyKind.Melee) | (enemy.MoveAbility.HasFlag(MoveAbility.MoveThroughWalls) ? EnemyKind.Fly : EnemyKind.Ground);
    }

    void ReadBuddy(SourceLine line)
    {
        var buddy = content.Places.Note(new BuddyDescription { Id = Values.Whole(line.Words[1], line.Place) }, line.Place);
        foreach (var setting in Setting.Of(line, 3, Graph))
            content.Records.Set(buddy, setting);
        buddy.Graph = ReadGraph(line, Vocabularies.Buddy) ?? throw line.Wrong("a companion without a graph would only stand there; write one below");
        content.Battle.Buddies = [buddy];
    }

    GraphDescription? ReadGraph(SourceLine line, Vocabulary vocabulary) => line.Below.FindAll(below => below.Words[0] == Graph) switch
    {
        [] => null,
        [var graph] => content.ReadGraph(line.Words[2], graph, vocabulary),
        [_, var second, ..] => throw second.Wrong("a second graph; make one of the two"),
    };
}
