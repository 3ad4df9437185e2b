using System.Numerics;

namespace Platform.Rooms;

/// <summary>The way that feet would wear from the entrance of a room to its gate: it sways a little and goes round what is in the way.</summary>
static class Footpath
{
    /// <summary>What a step costs beside its length: onto a filled cell, for each one beside it, and for each cell off the swaying line.</summary>
    const float Filled = 40, Beside = 0.45f, Astray = 0.3f;

    /// <summary>Points of a smooth line, from the near edge of the room to its far edge.</summary>
    public static List<Vector2> Through(Room room, Random random)
    {
        var middle = room.Width / 2f;
        var cells = CheapestCells(room, sway: random.Off(MathF.PI));
        List<Vector2> way = [new(middle, -1), .. cells.Select(cell => new Vector2(cell.X + 0.5f, cell.Y + 0.5f)), new(middle, room.Height + 1)];
        for (var round = 0; round < 2; round++)
            way = [way[0], .. cells.Select((cell, i) => IsTight(cell) ? way[i + 1] : (way[i] + way[i + 1] * 2 + way[i + 2]) / 4), way[^1]];
        return way;

        // Smoothing cuts corners: beside a wall or water, the way would cut into it.
        bool IsTight((int X, int Y) cell) => room[cell.X - 1, cell.Y] != CellKind.Floor || room[cell.X + 1, cell.Y] != CellKind.Floor;
    }

    static List<(int X, int Y)> CheapestCells(Room room, float sway)
    {
        (int X, int Y) start = (room.Width / 2, 0), goal = (room.Width / 2, room.Height - 1);
        var cameFrom = new Dictionary<(int X, int Y), (int X, int Y)>();
        var open = new PriorityQueue<((int X, int Y) Cell, (int X, int Y) From), float>([((start, start), 0)]);
        while (!cameFrom.ContainsKey(goal) && open.TryDequeue(out var step, out var cost))
            if (cameFrom.TryAdd(step.Cell, step.From))
                foreach (var next in Around(step.Cell).Where(next => room.Holds(next.X, next.Y)))
                    open.Enqueue((next, step.Cell), cost + float.Hypot(next.X - step.Cell.X, next.Y - step.Cell.Y) + Toll(next));

        var cells = new List<(int X, int Y)> { goal };
        while (cells[0] != start && cameFrom.TryGetValue(cells[0], out var before))
            cells.Insert(0, before);
        return cells;

        float Toll((int X, int Y) cell) =>
            (IsFilled(cell) ? Filled : 0) + Around(cell).Count(IsFilled) * Beside
            + MathF.Abs(cell.X - start.X - MathF.Sin(cell.Y * 0.5f + sway) * 1.2f) * Astray;

        bool IsFilled((int X, int Y) cell) => room[cell.X, cell.Y] != CellKind.Floor;
    }

    static IEnumerable<(int X, int Y)> Around((int X, int Y) cell) =>
        Enumerable.Range(0, 9).Where(i => i != 4).Select(i => (cell.X + i % 3 - 1, cell.Y + i / 3 - 1));
}
