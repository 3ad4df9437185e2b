using ContentBuilder.Reading;

namespace ContentBuilder.Campaign;

/// <summary>Reads files of drawn rooms: "room NAME", the drawing, then a line for each letter and each wave.</summary>
static class RoomReader
{
    static readonly string[] hazards = ["saw", "spikes", "spears", "turret"];

    public static List<Room> ReadFile(string path, string shownName, Problems problems)
    {
        var rooms = new List<Room>();
        var lines = File.ReadAllLines(path);
        for (var i = 0; i < lines.Length; i++)
        {
            var place = new Place(shownName, i + 1);
            if (lines[i].Length == 0 || lines[i].StartsWith("# ")) continue;
            if (!lines[i].StartsWith("room ")) throw new ContentException(place, "expected \"room NAME\" and its drawing below");

            var name = lines[i]["room ".Length..].Trim();
            var first = i + 1;
            var end = first;
            while (end < lines.Length && lines[end].Length > 0 && !lines[end].Contains(' ')) end++;
            i = end - 1;
            var after = end;
            while (after < lines.Length && lines[after].Length > 0 && !lines[after].StartsWith("room ")) after++;
            i = after - 1;
            problems.Try(() => rooms.Add(Read(name, place, lines[first..end], lines[end..after])));
        }
        return rooms;
    }

    static Room Read(string name, Place place, string[] rows, string[] notes)
    {
        if (rows.Length == 0) throw new ContentException(place, $"room \"{name}\" has no drawing");
        var room = new Room { Name = name, Place = place, Rows = rows };
        for (var i = 0; i < rows.Length; i++)
            if (rows[i].Length != rows[0].Length)
                throw new ContentException(place with { Line = place.Line + 1 + i }, $"this row is {rows[i].Length} wide, the first one {rows[0].Length}");

        for (var i = 0; i < notes.Length; i++)
        {
            var at = place with { Line = place.Line + 1 + rows.Length + i };
            if (notes[i].StartsWith("# ")) continue;
            var words = new SourceLine(at, 0, notes[i]).Words;
            switch (words)
            {
                case [{ Length: 1 } letter, "=", var thing, ..]:
                    room.Legends[letter[0]] = new Legend(thing, hazards.Contains(thing) ? thing : null, words[3..], at);
                    break;
                case ["wave", "clear", ":", ..]:
                    room.Waves.Add(new Wave(null, words[3..], at));
                    break;
                case ["wave", var ticks, ":", ..]:
                    room.Waves.Add(new Wave(Values.Whole(ticks, at), words[3..], at));
                    break;
                case ["tag", var tag]:
                    room.Tag = tag;
                    break;
                default:
                    throw new ContentException(at, "expected \"LETTER = THING\", \"wave clear: …\", \"wave TICKS: …\" or \"tag NAME\"");
            }
        }

        foreach (var (x, y, letter) in room.Cells)
            if (!".#~@".Contains(letter) && !Room.Roles.Contains(letter) && letter != Room.Character && !room.Legends.ContainsKey(letter))
                throw new ContentException(room.PlaceOf(y), $"nothing explains the \"{letter}\" at column {x + 1}; add \"{letter} = …\" below the drawing");
        return room;
    }
}
