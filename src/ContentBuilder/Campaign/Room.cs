using ContentBuilder.Reading;

namespace ContentBuilder.Campaign;

/// <summary>
/// A room as it is drawn: the first line is the exit's side, "@" is where the hero starts.
/// "." floor, "#" wall, "~" water, m r f h c an enemy of the role melee, ranged, flyer, heavy, caster, N the step's character;
/// every other letter is explained below the drawing.
/// </summary>
sealed class Room
{
    public const string Roles = "mrfhc";
    public const char Character = 'N';

    public required string Name { get; init; }
    public required Place Place { get; init; }
    public required string[] Rows { get; init; }
    public Dictionary<char, Legend> Legends { get; } = [];
    public List<Wave> Waves { get; } = [];
    public string? Tag { get; set; }

    public int Width => Rows[0].Length;
    public int Height => Rows.Length;

    /// <summary>What stands in a cell; rows count from the start's side upwards, as the battle does.</summary>
    public char this[int x, int y] => Rows[Height - 1 - y][x];

    public Place PlaceOf(int y) => Place with { Line = Place.Line + Height - y };

    public IEnumerable<(int X, int Y, char Letter)> Cells =>
        from y in Enumerable.Range(0, Height)
        from x in Enumerable.Range(0, Width)
        select (x, y, this[x, y]);

    public bool IsFree(int x, int y) => x >= 0 && y >= 0 && x < Width && y < Height && this[x, y] is not ('#' or '~') && !IsHazard(this[x, y]);

    public bool IsHazard(char letter) => Legends.TryGetValue(letter, out var legend) && legend.Hazard != null;
}

/// <summary>What a letter of the drawing stands for: a hazard with its settings, or an enemy that may carry something.</summary>
sealed record Legend(string Name, string? Hazard, string[] Words, Place Place);

/// <summary>Enemies that come later: when the room is empty, or after some ticks at the latest.</summary>
sealed record Wave(int? Ticks, string[] Letters, Place Place);
