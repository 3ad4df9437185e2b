using System.Numerics;

namespace Platform.Rooms;

/// <summary>What fills a cell of a room.</summary>
public enum CellKind { Floor, Wall, Water, Pit }

/// <summary>
/// A room of a battle: the ground, what grows round it, and the walls and waters of the cells that are told to it. Cells that meet grow
/// together. Its lower left corner is its own place; a cell is one unit.
/// </summary>
public sealed class Room : Renderer
{
    readonly Dictionary<(int X, int Y), CellKind> cells = [];
    RoomStyle? style;
    int width = 11, height = 15, seed;

    /// <summary>Grows with every change, so that whoever draws it can follow.</summary>
    public int Version { get; private set; }

    public RoomStyle? Style { get => style; set => Change(ref style, value); }
    public int Width { get => width; set => Change(ref width, value); }
    public int Height { get => height; set => Change(ref height, value); }

    /// <summary>Decides where details lie; the same seed gives the same room.</summary>
    public int Seed { get => seed; set => Change(ref seed, value); }

    public CellKind this[int x, int y]
    {
        get => cells.GetValueOrDefault((x, y));
        set
        {
            if (this[x, y] == value)
                return;
            if (value == CellKind.Floor)
                cells.Remove((x, y));
            else
                cells[(x, y)] = value;
            Version++;
        }
    }

    internal IReadOnlyDictionary<(int X, int Y), CellKind> Cells => cells;

    public override Box LocalBounds => Box.Between(new Vector3(-5, 0, -5), new Vector3(Width + 5, 3, Height + 12));

    /// <summary>Fills the cells from a drawing: one line for each row, the far one first; # is wall, ~ water, o a pit.</summary>
    public void Draw(string drawing)
    {
        var rows = drawing.ReplaceLineEndings("\n").Trim('\n').Split('\n');
        cells.Clear();
        (Width, Height) = (rows.Max(row => row.Length), rows.Length);
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
                this[x, rows.Length - 1 - y] = rows[y][x] switch { '#' => CellKind.Wall, '~' => CellKind.Water, 'o' => CellKind.Pit, _ => CellKind.Floor };
        Version++;
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Version++;
    }
}

/// <summary>Fills the cell on which its object stands, as long as it is there. The room is the one that covers the cell.</summary>
public sealed class RoomCell : Component
{
    Room? room;
    (int X, int Y) cell;

    public CellKind Kind { get; init; } = CellKind.Wall;

    protected override void OnStart() => Place();

    protected override void OnEnabled() => Place();

    protected override void OnDisabled()
    {
        if (room.Live() is { } known)
            known[cell.X, cell.Y] = CellKind.Floor;
        room = null;
    }

    void Place()
    {
        OnDisabled();
        // The corner of the cell may be a little off its whole number.
        const float nearly = 0.01f;
        foreach (var renderer in Renderer.All)
        {
            if (renderer is not Room candidate)
                continue;
            var place = Transform.Position - candidate.Transform.Position + new Vector3(nearly);
            var (x, y) = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Z));
            if (x < 0 || y < 0 || x >= candidate.Width || y >= candidate.Height)
                continue;
            (room, cell) = (candidate, (x, y));
            room[x, y] = Kind;
            return;
        }
    }
}
