using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Buddies;
using Kalvo.Engine.Descriptions.Enemies;

namespace ContentBuilder.Battle;

/// <summary>
/// Enemies, hazards, bosses and characters ("enemy 102 leapling"), and the companion ("buddy 1 companion"): settings, then the graph.
/// "enemy-levels" says how many levels all of them have and how health and damage grow with each.
/// </summary>
sealed class BeingBlocks(BattleContent content)
{
    int levels;
    double healthGrowth;
    double damageGrowth;

    public IEnumerable<Block> Blocks =>
    [
        new("enemy-levels", line => { }, ReadLevels),
        new("enemy", ReadEnemy, line => Declare(line, "enemy")),
        new("buddy", ReadBuddy, line => Declare(line, "buddy")),
    ];

    void Declare(SourceLine line, string kind)
    {
        if (line.Words.Length != 3) throw line.Wrong($"write \"{kind} NUMBER NAME\"");
        content.Names.Add(kind, line.Words[2], Values.Whole(line.Words[1], line.Place), line.Place);
    }

    void ReadLevels(SourceLine line)
    {
        foreach (var setting in Setting.Of(line, 1))
        {
            if (setting.Name == "count") levels = setting.Whole;
            else if (setting.Name == "health") healthGrowth = setting.Number;
            else if (setting.Name == "damage") damageGrowth = setting.Number;
            else throw new ContentException(setting.Place, $"no \"{setting.Name}\" here; known are count, health and damage");
        }
    }

    void ReadEnemy(SourceLine line)
    {
        var enemy = new EnemyDescription { Id = Values.Whole(line.Words[1], line.Place), View = line.Words[2], ViewSize = 0.5f };
        enemy.Levels = [.. Enumerable.Range(0, levels).Select(_ => new EnemyLevelDescription())];
        foreach (var below in line.Below)
        {
            if (below.Words[0] == "graph")
            {
                enemy.Graph = content.ReadGraph(below, line.Words[2], Vocabularies.Enemy);
                continue;
            }
            foreach (var setting in Setting.In(below)) Apply(setting, enemy);
        }
        if (enemy.ColliderSize == 0) enemy.ColliderSize = enemy.Size;
        content.Battle.Enemies = [.. content.Battle.Enemies, enemy];
    }

    void Apply(Setting setting, EnemyDescription enemy)
    {
        switch (setting.Name)
        {
            case "health":
                Grow(enemy, setting, healthGrowth, (level, value) => level.Health = value);
                break;
            case "melee":
                Grow(enemy, setting, damageGrowth, (level, value) => level.MeleeDamage = value);
                break;
            case "ranged":
                Grow(enemy, setting, damageGrowth, (level, value) => level.RangedDamage = value);
                break;
            case "blast":
                Grow(enemy, setting, damageGrowth, (level, value) => level.ExplosionDamage = value);
                break;
            case "after-shot":
                Grow(enemy, setting, damageGrowth, (level, value) => level.BulletAfterAttackDamage = value);
                break;
            case "coins":
                Grow(enemy, setting, 0, (level, value) => level.Coins = value);
                break;
            case "experience":
                Grow(enemy, setting, 0, (level, value) => level.Experience = value);
                break;
            case "leaves":
                enemy.CallAfterDeath = Calls(setting);
                break;
            case "calls":
                enemy.CallDuringGameplay = Calls(setting);
                break;
            case "interaction":
                content.Records.Set(enemy.Npc ??= new NpcDescription(), "NpcInteractionType", setting.Words, setting.Place);
                enemy.Npc.VerticalCollision = true;
                break;
            default:
                content.Records.Set(enemy, setting.Name, setting.Words.Length == 0 ? ["yes"] : setting.Words, setting.Place);
                break;
        }
    }

    static void Grow(EnemyDescription enemy, Setting setting, double growth, Action<EnemyLevelDescription, int> set)
    {
        for (var level = 0; level < enemy.Levels.Length; level++) set(enemy.Levels[level], (int)(setting.Whole * Math.Pow(1 + growth, level)));
    }

    CallEnemyDescription Calls(Setting setting) => new()
    {
        Enemies = [.. setting.Words.Select(name => new CallEnemy { Id = content.Names.Find("enemy", name, setting.Place) })],
    };

    void ReadBuddy(SourceLine line)
    {
        var buddy = new BuddyDescription { Id = Values.Whole(line.Words[1], line.Place) };
        foreach (var below in line.Below)
        {
            if (below.Words[0] == "graph") buddy.Graph = content.ReadGraph(below, line.Words[2], Vocabularies.Buddy);
            else foreach (var setting in Setting.In(below)) content.Records.Set(buddy, setting.Name, setting.Words, setting.Place);
        }
        content.Battle.Buddies = [.. content.Battle.Buddies, buddy];
    }
}
