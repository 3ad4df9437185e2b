using System.Numerics;
using Platform.Models;

namespace Platform.Rooms;

/// <summary>What fills a cell of a room. A shunned one looks like floor, but no path is worn across it.</summary>
public enum CellKind { Floor, Wall, Water, Pit, Shunned }

/// <summary>
/// A room of a battle: the ground, what grows round it, and the walls and waters of the cells that are told to it. Cells that meet grow
/// together. Its lower left corner is its own place; a cell is one unit. The way out lies in the middle of the far edge.
/// </summary>
public sealed class Room : Renderer
{
    /// <summary>How wide the way out is; nothing stands on it.</summary>
    public const float ExitWidth = 3;

    /// <summary>How far behind the far edge the gate stands.</summary>
    public const float ExitOffset = 0.45f;

    /// <summary>A hero who goes through the gate has left the room this far behind the far edge.</summary>
    public const float ExitDepth = 4;

    /// <summary>How far the surroundings are furnished: left and right of the room, before it, behind it.</summary>
    internal const int Aside = 6, Before = 6, Behind = 12;

    readonly Dictionary<(int X, int Y), CellKind> cells = [];
    RoomStyle? style;
    int width = 11, height = 15, seed;

    /// <summary>Grows with every change, so that the code which draws the room can follow.</summary>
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

    /// <summary>The light of its style, whose haze counts from the far edge: a deep room is as clear as a short one.</summary>
    public SceneLight? Light
    {
        get
        {
            if (Style?.Light is not { } own)
                return null;

            var farEdge = Transform.ToWorld(new Vector3(0, 0, Height)).Z;
            return own with { HazeRange = own.HazeRange + new Vector3(farEdge, farEdge, 0) };
        }
    }

    /// <summary>The middle of the way out, where the gate stands, in the room's space.</summary>
    public Vector3 Exit => new(Width / 2f, 0, Height + ExitOffset);

    /// <summary>The room with its furnished surroundings: a camera that keeps within their corners sees no bare ground.</summary>
    public override Box LocalBounds => Box.Between(new Vector3(-Aside, 0, -Before), new Vector3(Width + Aside, 4, Height + Behind));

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

    internal bool Holds(int x, int y) => x >= 0 && y >= 0 && x < Width && y < Height;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        Version++;
    }
}
