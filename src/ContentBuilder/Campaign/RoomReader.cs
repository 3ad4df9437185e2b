using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;

namespace ContentBuilder.Campaign;

/// <summary>Reads a drawn room: "room NAME", the drawing, then a line for each letter and each wave.</summary>
static class RoomReader
{
    const int Lowest = 14, Highest = 18;

    static readonly char[] known = [Room.Floor, Room.Wall, Room.Water, Room.Hero, Room.Character, .. Room.Roles];

    /// <summary>Parts the lines of a file: each list begins with a room's heading.</summary>
    public static List<List<SourceLine>> Split(List<SourceLine> lines)
    {
        var rooms = new List<List<SourceLine>>();
        foreach (var line in lines)
        {
            line.ExpectNothingBelow();
            if (rooms.Count == 0 || line.Words[0] == "room")
                rooms.Add([]);
            rooms[^1].Add(line);
        }
        return rooms;
    }

    public static Room Read(List<SourceLine> lines)
    {
        var head = lines[0];
        if (head.Words is not ["room", var name])
            throw head.Wrong("this line belongs to no room; begin with \"room NAME\" and draw it below");

        var rows = lines.Skip(1).TakeWhile(line => !line.Text.Contains(' ')).ToList();
        foreach (var row in rows.Where(row => row.Text.Length != Room.Width))
            throw row.Wrong($"this row is {row.Text.Length} wide; draw {Room.Width} cells");
        if (rows.Count is < Lowest or > Highest)
            throw head.Wrong($"room \"{name}\" is {rows.Count} high; draw {Lowest} to {Highest} rows");

        var room = new Room(name, head.Place, rows);
        foreach (var line in lines.Skip(1 + rows.Count))
            ReadNote(room, line);
        CheckLetters(room);
        return room;
    }

    static void ReadNote(Room room, SourceLine line)
    {
        switch (line.Words)
        {
            case [[var letter], "=", _, ..]:
                if (known.Contains(letter) || !room.Legends.TryAdd(letter, ReadLegend(new WordReader(line, skip: 2))))
                    throw line.Wrong($"\"{letter}\" has a meaning already; take another letter");
                break;
            case ["wave", var when, ":", _, ..] when line.Words[3..].All(word => word.Length == 1):
                int? ticks = when == "clear" ? null : Values.Whole(when, line.Place);
                if (ticks < 1)
                    throw line.Wrong("a wave that comes at once; draw its enemies into the room");
                if (ticks != null && room.Waves is [.., { Ticks: null }])
                    throw line.Wrong("while the wave above is on its way the room is empty, and this one comes with it; put it first, or write \"clear\"");
                room.Waves.Add(new Wave(ticks, [.. line.Words[3..].Select(word => word[0])], line.Place));
                break;
            case ["tag", var tag]:
                room.Tag = tag;
                break;
            default:
                throw line.Wrong("this line is not understood; write \"LETTER = THING\", \"wave clear: m m\", \"wave TICKS: m f\" or \"tag NAME\"");
        }
    }

    static Legend ReadLegend(WordReader words)
    {
        var place = words.Place;
        Legend legend = words.Take("a thing") switch
        {
            "spikes" => new Spikes(place),
            "saw" => ReadSaw(words),
            "spears" => ReadSpears(words),
            "turret" => ReadTurret(words),
            var name => new NamedEnemy(place, name, words.Takes("carries") ? words.Take("an item") : null, words.Takes("in", "water")),
        };
        return words.AtEnd ? legend : throw words.Wrong($"\"{words.Peek}\" is not understood here; {FormOf(legend)}");
    }

    static string FormOf(Legend legend) => legend switch
    {
        Spears => "write \"spears start 0 down 60 rise 20 up 30 fall 10 hurt 30\" or some of these, in this order",
        Turret => "write \"turret start 0 every 75 at 0 180 shot stone far 30\" or some of these, in this order",
        NamedEnemy => "an enemy may have \"carries ITEM\" and \"in water\"",
        _ => "take it out",
    };

    static Saw ReadSaw(WordReader words)
    {
        var orientation = words.Takes("across") ? Orientation.Horizontal
            : words.Takes("along") ? Orientation.Vertical
            : throw words.Wrong("a saw without its way; \"saw across 0 8\" runs 8 cells to the right, \"saw along 2 3\" 2 down and 3 up");
        return new Saw(words.Place, orientation, Count(words, "the cells behind it"), Count(words, "the cells ahead of it"));
    }

    static Spears ReadSpears(WordReader words) => new(words.Place, new SpearsDescription
    {
        StartDelay = Option(words, "start", 0),
        DeactivatedTicks = Option(words, "down", 60),
        ActivateTicks = Option(words, "rise", 20),
        ActiveTicks = Option(words, "up", 30),
        DeactivateTicks = Option(words, "fall", 10),
        DamageCooldown = Option(words, "hurt", 30),
    });

    static Turret ReadTurret(WordReader words)
    {
        var (start, every) = (Option(words, "start", 0), Option(words, "every", 75));
        var degrees = new List<int>();
        if (words.Takes("at"))
            while (int.TryParse(words.Peek, out _))
                degrees.Add(words.TakeWhole("a direction") % 360);
        var bullet = words.Takes("shot") ? words.Take("a bullet") : "stone";
        return new Turret(words.Place, start, every, bullet, Option(words, "far", 30), [.. degrees]);
    }

    static int Option(WordReader words, string word, int usual) => words.Takes(word) ? Count(words, $"the value of \"{word}\"") : usual;

    static int Count(WordReader words, string wanted) =>
        words.TakeWhole(wanted) is >= 0 and var count ? count : throw words.Wrong("a number below 0; write 0 or more");

    static void CheckLetters(Room room)
    {
        foreach (var cell in room.Cells.Where(cell => !known.Contains(room[cell]) && room.LegendAt(cell) == null))
            throw new ContentException(room.PlaceOf(cell),
                $"nothing explains the \"{room[cell]}\" at {room.Show(cell)}; add \"{room[cell]} = …\" below the drawing");

        foreach (var wave in room.Waves)
            foreach (var letter in wave.Letters.Where(letter => !Room.Roles.Contains(letter) && room.Legends.GetValueOrDefault(letter) is not NamedEnemy))
                throw new ContentException(wave.Place, room.Legends.ContainsKey(letter)
                    ? "a hazard can't come in a wave, where it has no settings; draw it into the room"
                    : $"\"{letter}\" is no enemy; a wave lists roles like \"m m f\", or letters that are explained");

        var used = room.Cells.Select(cell => room[cell]).Concat(room.Waves.SelectMany(wave => wave.Letters));
        foreach (var letter in room.Legends.Keys.Except(used))
            throw new ContentException(room.Legends[letter].Place, $"there is no \"{letter}\" in the drawing; take the line out");
    }
}
