using ContentBuilder.Reading;

namespace ContentBuilder.Campaign;

/// <summary>Enemies that come later: when the room is empty, or after some ticks at the latest.</summary>
sealed record Wave(int? Ticks, char[] Letters, Place Place);

/// <summary>A room as it is drawn. Letters stand for roles, which each mission fills with its own enemies, or are explained below the drawing.</summary>
sealed class Room(string name, Place place, List<SourceLine> rows)
{
    public const char Floor = '.', Wall = '#', Water = '~', Hero = '@', Character = 'N';

    /// <summary>Melee, ranged, flyer, heavy and caster.</summary>
    public const string Roles = "mrfhc";

    public const int Width = 11;

    public static readonly Cell Start = new(Width / 2, 0);

    public string Name => name;
    public Place Place => place;
    public int Height => rows.Count;
    public Dictionary<char, Legend> Legends { get; } = [];
    public List<Wave> Waves { get; } = [];
    public string? Tag { get; set; }

    /// <summary>The cell before the door.</summary>
    public Cell Door => Start with { Y = Height - 1 };

    public IEnumerable<Cell> Cells => Enumerable.Range(0, Height * Width).Select(index => new Cell(index % Width, index / Width));

    public IEnumerable<(Cell Cell, Hazard Hazard)> Hazards => Cells.Where(cell => LegendAt(cell) is Hazard).Select(cell => (cell, (Hazard)LegendAt(cell)!));

    public char this[Cell cell] => rows[Height - 1 - cell.Y].Text[cell.X];

    public bool Contains(Cell cell) => cell.X is >= 0 and < Width && cell.Y >= 0 && cell.Y < Height;

    public Legend? LegendAt(Cell cell) => Legends.GetValueOrDefault(this[cell]);

    /// <summary>A turret is as solid as a wall, for feet and for arrows.</summary>
    public bool IsSolid(Cell cell) => this[cell] == Wall || LegendAt(cell) is Turret;

    public bool IsWater(Cell cell) => this[cell] == Water || LegendAt(cell) is NamedEnemy { IsInWater: true };

    public bool IsGround(Cell cell) => !IsSolid(cell) && !IsWater(cell);

    public Place PlaceOf(Cell cell) => rows[Height - 1 - cell.Y].Place;

    /// <summary>A cell as an author counts: from the top left corner of the drawing, and from 1.</summary>
    public string Show(Cell cell) => $"column {cell.X + 1}, row {Height - cell.Y}";

    /// <summary>All cells to which single steps lead from the first one. A gap of one cell is wide enough for the hero's body.</summary>
    public HashSet<Cell> Reach(Cell first, Func<Cell, Cell, bool> canStep)
    {
        HashSet<Cell> reached = [first];
        var open = new Queue<Cell>(reached);
        while (open.TryDequeue(out var from))
            foreach (var to in from.Neighbours.Where(to => Contains(to) && canStep(from, to) && reached.Add(to)))
                open.Enqueue(to);
        return reached;
    }

    /// <summary>Whether a shot from the middle of one cell to that of the other meets nothing solid.</summary>
    public bool IsInSight(Cell from, Cell to)
    {
        var steps = 8 * Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        var before = from;
        for (var i = 1; i <= steps; i++)
        {
            var cell = new Cell((int)(from.X + 0.5 + (to.X - from.X) * i / (double)steps), (int)(from.Y + 0.5 + (to.Y - from.Y) * i / (double)steps));
            var isBetweenCorners = IsSolid(cell with { X = before.X }) && IsSolid(cell with { Y = before.Y });
            if (IsSolid(cell) || isBetweenCorners)
                return false;
            before = cell;
        }
        return true;
    }
}
