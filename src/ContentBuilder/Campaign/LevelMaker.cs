using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Helpers;

namespace ContentBuilder.Campaign;

/// <summary>Writes a room and its cast as the record that the battle plays, with object ids and the settings of its hazards.</summary>
sealed class LevelMaker(Cast cast, BattleContent content)
{
    /// <summary>How far below the door a character stands who comes in the end.</summary>
    const int CharacterDistance = 2;

    static readonly Dictionary<string, LootType> keys = Enum.GetValues<LootType>()
        .Where(type => type >= LootType.CommonKey)
        .ToDictionary(type => $"{type}".Replace("Key", "-key").ToLowerInvariant());

    readonly Room room = cast.Room;
    int objects;

    public LevelDescription Make()
    {
        var level = new LevelDescription
        {
            Size = new LevelSizeDescription { X = Room.Width, Y = room.Height },
            Obstacles = [.. room.Cells.Where(cell => room[cell] == Room.Wall || room.IsWater(cell)).Select(Obstacle)],
            Enemies = EnemiesOf(null),
            Waves = [.. room.Waves.Select(Wave)],
        };
        if (cast.Last is { } last)
        {
            var character = new LevelEnemyDescription { ObjectId = ++objects, Id = last.Id, X = Room.Width / 2f, Y = room.Height - CharacterDistance };
            level.Waves = [.. level.Waves, new EnemyWaveDescription { Enemies = [character] }];
        }
        if (room.Tag != null || cast.Last != null)
            level.Extra = new LevelDescriptionExtra { Tag = room.Tag, DoNotSpawnNpcAfterBoss = cast.Last != null };
        return level;
    }

    LevelObstacleDescription Obstacle(Cell cell) =>
        new() { ObjectId = ++objects, Id = (int)(room.IsWater(cell) ? ObstacleType.Water : ObstacleType.Wall), X = cell.X, Y = cell.Y };

    EnemyWaveDescription Wave(Wave wave) => new() { Enemies = EnemiesOf(wave), SpawnByTimer = wave.Ticks != null, SpawnDelay = wave.Ticks ?? 0 };

    LevelEnemyDescription[] EnemiesOf(Wave? wave) => [.. cast.Parts.Where(part => part.Wave == wave).Select(Enemy)];

    LevelEnemyDescription Enemy(Part part)
    {
        var enemy = new LevelEnemyDescription { ObjectId = ++objects, Id = part.Being.Id, X = part.Cell.X + 0.5f, Y = part.Cell.Y + 0.5f };
        switch (room.Legends.GetValueOrDefault(part.Letter))
        {
            case NamedEnemy { Carries: { } thing } named:
                enemy.Extra = new LevelEnemyExtraDescription { Loots = [Loot(thing, named.Place)] };
                break;
            case Saw saw:
                enemy.MoveRange = new MoveRangeDescription { Orientation = saw.Orientation, From = saw.Behind, To = saw.Ahead };
                break;
            case Spears spears:
                enemy.Params = EnemyParamsHelper.ToParams(spears.Timing);
                break;
            case Turret turret:
                enemy.Params = EnemyParamsHelper.ToParams(new ShootingWallDescription
                {
                    StartDelay = turret.Start,
                    Delay = turret.Every,
                    BulletId = content.Names.Find("bullet", turret.Bullet, turret.Place),
                    ShootDirections = [.. turret.Degrees.Select(degrees => new ShootDirection((short)degrees, 1, turret.Far))],
                });
                break;
        }
        return enemy;
    }

    LevelEnemyLootDescription Loot(string name, Place place)
    {
        if (keys.TryGetValue(name, out var key))
            return new LevelEnemyLootDescription { Type = key, Count = 1 };

        var (slot, id) = ItemSlot.Find(name, content.Names, place, keys.Keys);
        return new LevelEnemyLootDescription { Type = slot.Loot, Id = id, Count = 1 };
    }
}
