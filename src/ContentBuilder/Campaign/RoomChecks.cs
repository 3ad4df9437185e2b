using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;

namespace ContentBuilder.Campaign;

/// <summary>What keeps a room fair: a free way to the door, room to arrive, and no enemy that nobody can hit or escape.</summary>
static class RoomChecks
{
    const int Width = 11;
    const int Lowest = 14;
    const int Highest = 18;
    const int StartX = 5;
    const int DoorRows = 4;
    const float FirstDistance = 5;
    const float ShotLength = 20;
    const int MostAlive = 12;
    const int MostObjects = 255;
    const int MostDirections = 10;

    public static void Check(Room room, LevelDescription level, BattleContent content, Place use, bool isBossRoom)
    {
        void Wrong(Place place, string message) => content.Problems.Add(place, message);

        if (room.Width != Width || room.Height is < Lowest or > Highest)
        {
            Wrong(room.Place, $"room \"{room.Name}\" is {room.Width} x {room.Height}; rooms are {Width} wide and {Lowest} to {Highest} high");
            return;
        }
        if (room[StartX, 0] != '@') Wrong(room.PlaceOf(0), $"the hero starts in the middle of the last row; put the \"@\" at column {StartX + 1}");
        for (var y = room.Height - DoorRows; y < room.Height; y++)
            for (var x = StartX - 1; x <= StartX + 1; x++)
                if (!room.IsFree(x, y))
                    Wrong(room.PlaceOf(y), $"column {x + 1} is closed; the door and the characters need columns {StartX} to {StartX + 2} of the first {DoorRows} rows free");

        var hero = Reach(room, StartX, 0);
        if (!hero.Contains((StartX, room.Height - 1))) Wrong(room.Place, $"room \"{room.Name}\": no free way leads from the start to the door");

        var combatants = new List<(LevelEnemyDescription Enemy, EnemyDescription Kind)>();
        foreach (var enemy in level.Enemies!.Concat(level.Waves!.SelectMany(wave => wave.Enemies!)))
        {
            var kind = content.Battle.Enemies.First(kind => kind.Id == enemy.Id);
            if (!kind.IgnoreToTarget) combatants.Add((enemy, kind));
        }
        foreach (var (enemy, kind) in combatants)
        {
            var (x, y) = ((int)enemy.X, (int)enemy.Y);
            var at = $"{kind.View} at column {x + 1}";
            if (level.Enemies!.Contains(enemy) && Distance(enemy.X - StartX - 0.5f, enemy.Y - 0.5f) < FirstDistance)
                Wrong(room.PlaceOf(y), $"{at} stands less than {FirstDistance} cells from the start; move it up");
            if (!hero.Any(cell => Distance(cell.X - x, cell.Y - y) <= ShotLength && Sees(room, cell, (x, y))))
                Wrong(room.PlaceOf(y), $"nobody can hit {at}: walls on all sides");
            if (kind.MoveType != EnemyMoveType.None && !kind.MoveAbility.HasFlag(MoveAbility.MoveThroughWalls) && !Reach(room, x, y, kind.MoveAbility).Contains((StartX, 0)))
                Wrong(room.PlaceOf(y), $"{at} can't walk to the hero; open a way or take an enemy that shoots or flies");
        }
        if (combatants.Count > 0 && combatants.All(fighter => fighter.Kind.MoveType == EnemyMoveType.None))
            foreach (var cell in hero.Where(cell => !combatants.Any(fighter => Sees(room, cell, ((int)fighter.Enemy.X, (int)fighter.Enemy.Y)))).Take(1))
                Wrong(room.PlaceOf(cell.Y), $"no enemy can attack column {cell.X + 1}; the hero would stand there for ever");

        var alive = level.Enemies!.Count(enemy => combatants.Exists(fighter => fighter.Enemy == enemy));
        foreach (var wave in level.Waves!)
        {
            alive = wave.SpawnByTimer ? alive + wave.Enemies!.Length : wave.Enemies!.Length;
            if (alive > MostAlive) Wrong(room.Place, $"room \"{room.Name}\": {alive} enemies can be alive at once, {MostAlive} at most");
        }
        if (level.Enemies!.Length + level.Obstacles!.Length > MostObjects) Wrong(room.Place, $"room \"{room.Name}\" has more than {MostObjects} things in it");
        if (isBossRoom && room.Cells.Any(cell => room.IsHazard(cell.Letter))) Wrong(use, $"room \"{room.Name}\" has hazards; after a boss no character would come");

        foreach (var (letter, legend) in room.Legends)
        {
            if (legend.Hazard == "turret" && legend.Words.SkipWhile(word => word != "at").Skip(1).TakeWhile(word => int.TryParse(word, out _)).Count() is 0 or > MostDirections)
                Wrong(legend.Place, $"a turret shoots in 1 to {MostDirections} directions; write \"at 180\"");
            if (!room.Cells.Any(cell => cell.Letter == letter) && !room.Waves.Exists(wave => wave.Letters.Contains($"{letter}")))
                Wrong(legend.Place, $"no \"{letter}\" in the drawing; take the line out");
        }
    }

    static float Distance(float x, float y) => MathF.Sqrt((x * x) + (y * y));

    static HashSet<(int X, int Y)> Reach(Room room, int startX, int startY, MoveAbility ability = MoveAbility.Undefined)
    {
        bool Open(int x, int y) => x >= 0 && y >= 0 && x < room.Width && y < room.Height
            && (room[x, y] != '#' || ability.HasFlag(MoveAbility.MoveThroughWalls)) && (room[x, y] != '~' || ability.HasFlag(MoveAbility.MoveThroughWater));

        var reached = new HashSet<(int, int)> { (startX, startY) };
        var open = new Queue<(int X, int Y)>(reached);
        while (open.TryDequeue(out var at))
            foreach (var next in new[] { (X: at.X + 1, at.Y), (X: at.X - 1, at.Y), (at.X, Y: at.Y + 1), (at.X, Y: at.Y - 1) })
                if (Open(next.X, next.Y) && reached.Add(next))
                    open.Enqueue(next);
        return reached;
    }

    /// <summary>Whether a shot from the middle of one cell to that of the other meets no wall.</summary>
    static bool Sees(Room room, (int X, int Y) from, (int X, int Y) to)
    {
        var steps = 4 * Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        for (var i = 1; i < steps; i++)
        {
            var part = i / (float)steps;
            var (x, y) = ((int)(from.X + 0.5f + ((to.X - from.X) * part)), (int)(from.Y + 0.5f + ((to.Y - from.Y) * part)));
            if (room[x, y] == '#' && (x, y) != to) return false;
        }
        return true;
    }
}
