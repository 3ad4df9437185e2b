using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Helpers;

namespace ContentBuilder.Campaign;

/// <summary>Who fills the letters of a drawing in one mission.</summary>
/// <param name="Kinds">For each role the enemies that take turns.</param>
/// <param name="Only">Enemies that fill the letters of all roles: a new kind comes alone in its first room.</param>
/// <param name="Character">Who stands at "N".</param>
/// <param name="Last">A character that comes alone when everything else is done.</param>
sealed record Cast(Dictionary<char, string[]> Kinds, string[]? Only, string? Character, string? Last);

/// <summary>Makes a level of a drawing and a cast. The same drawing serves many missions.</summary>
sealed class LevelMaker(Names names)
{
    const int CharacterDistance = 2;

    readonly Dictionary<char, int> turns = [];
    int nextObject;

    public LevelDescription Make(Room room, Cast cast, Place use)
    {
        turns.Clear();
        nextObject = 0;
        var obstacles = new List<LevelObstacleDescription>();
        var enemies = new List<LevelEnemyDescription>();
        foreach (var (x, y, letter) in room.Cells)
        {
            if (letter is '#' or '~')
                obstacles.Add(new LevelObstacleDescription { ObjectId = ++nextObject, Id = names.Find("obstacle", letter == '#' ? "wall" : "water", room.Place), X = x, Y = y });
            else if (letter is not ('.' or '@'))
                enemies.Add(Enemy(room, cast, letter, x + 0.5f, y + 0.5f, use));
        }

        var taken = enemies.Select(enemy => (enemy.X, enemy.Y)).ToList();
        var waves = room.Waves.Select(wave => MakeWave(room, cast, wave, taken, use)).ToList();
        if (cast.Last != null)
            waves.Add(new EnemyWaveDescription { Enemies = [Named(cast.Last, room.Width / 2f, room.Height - CharacterDistance, use)] });

        return new LevelDescription
        {
            Size = new LevelSizeDescription { X = room.Width, Y = room.Height },
            Obstacles = [.. obstacles],
            Enemies = [.. enemies],
            Waves = [.. waves],
            Extra = room.Tag == null && cast.Last == null ? null : new LevelDescriptionExtra { Tag = room.Tag, DoNotSpawnNpcAfterBoss = cast.Last != null },
        };
    }

    LevelEnemyDescription Enemy(Room room, Cast cast, char letter, float x, float y, Place use)
    {
        if (letter == Room.Character)
            return Named(cast.Character ?? throw new ContentException(use, $"room \"{room.Name}\" has a place for a character, but this step has none"), x, y, use);
        if (room.Legends.TryGetValue(letter, out var legend)) return legend.Hazard == null ? Carrier(legend, x, y) : Hazard(legend, x, y);

        var role = cast.Only == null ? letter : default;
        if ((cast.Only ?? cast.Kinds.GetValueOrDefault(letter)) is not { } kinds)
            throw new ContentException(use, $"room \"{room.Name}\" asks for an enemy of the role \"{letter}\", but the mission has none; add one to its kinds or take another room");
        var turn = turns.GetValueOrDefault(role);
        turns[role] = turn + 1;
        return Named(kinds[turn % kinds.Length], x, y, use);
    }

    LevelEnemyDescription Named(string name, float x, float y, Place place) => new() { ObjectId = ++nextObject, Id = names.Find("enemy", name, place), X = x, Y = y };

    /// <summary>"b = plumdrop carries bow-common": the enemy leaves that behind.</summary>
    LevelEnemyDescription Carrier(Legend legend, float x, float y)
    {
        var enemy = Named(legend.Name, x, y, legend.Place);
        if (legend.Words.Length == 0) return enemy;
        if (legend.Words is not ["carries", var thing]) throw new ContentException(legend.Place, "expected \"carries THING\"");

        var loot = new LevelEnemyLootDescription { Count = 1 };
        if (Enum.TryParse<LootType>(thing.Replace("-", ""), true, out var type)) loot.Type = type;
        else
        {
            var slot = new[] { "weapon", "armor", "totem", "pet" }.FirstOrDefault(slot => names.TryFind(slot, thing, out _))
                ?? throw new ContentException(legend.Place, $"no item or key \"{thing}\"; items are written like bow-common");
            loot.Type = Enum.Parse<LootType>(slot, true);
            loot.Id = names.Find(slot, thing, legend.Place);
        }
        enemy.Extra = new LevelEnemyExtraDescription { Loots = [loot] };
        return enemy;
    }

    LevelEnemyDescription Hazard(Legend legend, float x, float y)
    {
        var words = new Dictionary<string, List<int>>();
        List<int>? numbers = null;
        foreach (var word in legend.Words)
        {
            if (int.TryParse(word, out var number) && numbers != null) numbers.Add(number);
            else words[word] = numbers = [];
        }
        int One(string word, int missing = 0) => words.TryGetValue(word, out var found) && found.Count > 0 ? found[0] : missing;

        switch (legend.Hazard)
        {
            case "saw":
                var across = words.ContainsKey("across");
                var range = words.GetValueOrDefault(across ? "across" : "along");
                if (range is not { Count: 2 }) throw new ContentException(legend.Place, "a saw needs its way: \"saw across 0 8\" runs 8 cells to the right, \"saw along 2 3\" 2 down and 3 up");
                var saw = Named("whirlblade", x, y, legend.Place);
                saw.MoveRange = new MoveRangeDescription { Orientation = across ? Orientation.Horizontal : Orientation.Vertical, From = range[0], To = range[1] };
                return saw;
            case "spears":
                var spears = Named("sprungspear", x, y, legend.Place);
                spears.Params = EnemyParamsHelper.ToParams(new SpearsDescription
                {
                    StartDelay = One("start"),
                    DeactivatedTicks = One("down", 60),
                    ActivateTicks = One("rise", 20),
                    ActiveTicks = One("up", 30),
                    DeactivateTicks = One("fall", 10),
                    DamageCooldown = One("hurt", 30),
                });
                return spears;
            case "turret":
                var turret = Named("stonemouth", x, y, legend.Place);
                turret.Params = EnemyParamsHelper.ToParams(new ShootingWallDescription
                {
                    StartDelay = One("start"),
                    Delay = One("every", 75),
                    BulletId = words.TryGetValue("shot", out var shot) && shot.Count > 0 ? shot[0] : names.Find("bullet", "stone", legend.Place),
                    ShootDirections = [.. (words.GetValueOrDefault("at") ?? []).Select(degree => new ShootDirection((short)degree, 1, One("far", 30)))],
                });
                return turret;
            default:
                return Named("thornmat", x, y, legend.Place);
        }
    }

    /// <summary>A wave takes the free cells of the upper half that are farthest from everything else.</summary>
    EnemyWaveDescription MakeWave(Room room, Cast cast, Wave wave, List<(float X, float Y)> taken, Place use)
    {
        var enemies = wave.Letters.Select(letter =>
        {
            var free = from cell in room.Cells
                       where cell.Y >= room.Height / 2 && room.IsFree(cell.X, cell.Y) && cell.Letter is not '@'
                       select (X: cell.X + 0.5f, Y: cell.Y + 0.5f);
            var (x, y) = free.MaxBy(cell => taken.Append((room.Width / 2f, 0.5f)).Min(other => Math.Abs(other.Item1 - cell.X) + Math.Abs(other.Item2 - cell.Y)));
            taken.Add((x, y));
            if (letter.Length != 1 || (!Room.Roles.Contains(letter[0]) && !room.Legends.ContainsKey(letter[0])))
                throw new ContentException(wave.Place, $"\"{letter}\" is no role; a wave lists letters like \"m m f\"");
            if (room.IsHazard(letter[0])) throw new ContentException(wave.Place, "a hazard can't come in a wave; draw it into the room");
            return Enemy(room, cast, letter[0], x, y, use);
        });
        return new EnemyWaveDescription { Enemies = [.. enemies], SpawnDelay = wave.Ticks ?? 0, SpawnByTimer = wave.Ticks != null };
    }
}
