using ContentBuilder.Reading;

namespace ContentBuilder.Sounds;

/// <summary>
/// Reads a song: sections with a line of chords and a line for each instrument, and the order in which they are played.
/// content/sounds/README.md explains the words of a bar.
/// </summary>
sealed class SongReader(Song song, Dictionary<string, Instrument> instruments, Problems problems)
{
    const double Soft = 0.6, Usual = 0.8, Firm = 1;

    /// <summary>Between the strings of a chord that is strummed, in seconds.</summary>
    const double Strum = 0.014;

    const int Strings = 4;

    sealed class Section
    {
        public readonly List<string[]> Chords = [];
        public readonly Dictionary<string, List<(string[] Words, Place Place)>> Tracks = [];
        public Place Place;
    }

    sealed record Written(string Word, double Start, double Length, Place Place);

    readonly Dictionary<string, Section> sections = [];
    HashSet<int> key = [];

    public void Read(SourceLine head)
    {
        SourceLine? order = null;
        foreach (var line in head.Below)
        {
            if (line.Words[0] != "section")
                line.ExpectNothingBelow();
            if (line.Words[0] == "key")
                key = Harmony.Scale(line.Words[1..], line.Place);
            else if (line.Words[0] == "section" && line.Words.Length is 2 or 4)
                ReadSection(line);
            else if (line.Words[0] == "play")
                order = line;
            else
                throw line.Wrong("a song has a \"key\", sections as \"section verse\" or \"section verse like other\", "
                + "and their order as \"play verse other\"");
        }
        if (key.Count == 0)
            throw head.Wrong($"{song.Name} has no key; add \"key G major\"");
        if (order == null)
            throw head.Wrong($"{song.Name} doesn't say in which order to play its sections; add \"play …\"");
        foreach (var name in order.Words.Skip(1))
        {
            if (!sections.TryGetValue(name, out var section))
                throw order.Wrong($"no section \"{name}\"; {Names.Suggestion(name, sections.Keys)}");
            Play(section);
        }
    }

    void ReadSection(SourceLine head)
    {
        var section = new Section { Place = head.Place };
        if (head.Words.Length == 4)
        {
            if (head.Words[2] != "like" || !sections.TryGetValue(head.Words[3], out var other))
                throw head.Wrong($"no section \"{head.Words[3]}\" above; {Names.Suggestion(head.Words[3], sections.Keys)}");
            section.Chords.AddRange(other.Chords);
            foreach (var (name, bars) in other.Tracks)
                section.Tracks[name] = bars;
        }
        var begun = new HashSet<string>();
        foreach (var line in head.Below)
        {
            line.ExpectNothingBelow();
            var name = line.Words[0];
            var bars = string.Join(' ', line.Words.Skip(1)).Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
                .Select(bar => bar.Split(' ')).ToList();
            var isFirst = begun.Add(name);
            if (name == "chords")
            {
                if (isFirst)
                    section.Chords.Clear();
                section.Chords.AddRange(bars);
            }
            else if (!instruments.ContainsKey(name))
                problems.Add(line.Place, $"no instrument \"{name}\"; {Names.Suggestion(name, instruments.Keys)}");
            else
            {
                // An instrument's first line replaces the bars taken from the section behind "like"; without bars it silences the instrument.
                if (isFirst)
                    section.Tracks[name] = [];
                section.Tracks[name].AddRange(bars.Select(bar => (bar, line.Place)));
            }
        }
        if (section.Chords.Count == 0)
            throw head.Wrong("a section needs its chords");
        sections[head.Words[1]] = section;
    }

    void Play(Section section)
    {
        var chords = section.Chords.SelectMany(bar => Spread(bar, section.Place)).ToList();
        if (chords[0].Word == "-")
            throw new ContentException(section.Place, "the first chord goes on from nothing");
        for (var i = 1; i < chords.Count; i++)
            if (chords[i].Word == "-")
                chords[i] = chords[i] with { Word = chords[i - 1].Word };
        var known = chords.Select(chord => chord.Word).Distinct().ToDictionary(word => word, word => Harmony.Chord(word, section.Place));

        foreach (var (name, bars) in section.Tracks)
            if (bars.Count > 0)
                PlayTrack(section, instruments[name], bars, chords, known);
        song.Length += section.Chords.Count * song.Beats;
    }

    void PlayTrack(
        Section section, Instrument instrument, List<(string[] Words, Place Place)> bars,
        List<(string Word, double Length)> chords, Dictionary<string, Chord> known)
    {
        if (section.Chords.Count % bars.Count != 0)
            problems.Add(bars[^1].Place, $"{bars.Count} bars don't fit into the {section.Chords.Count} of the section");

        if (!song.Text.Contains(instrument.Text))
            song.Text += instrument.Text;
        foreach (var stroke in Strokes(section, bars))
            if (stroke.Word != ".")
                song.Notes.AddRange(Sound(instrument, stroke, ChordAt(chords, stroke.Start, known)));
    }

    /// <summary>The words of a line, each with the time that it and the "-" behind it take.</summary>
    List<Written> Strokes(Section section, List<(string[] Words, Place Place)> bars)
    {
        var strokes = new List<Written>();
        for (var bar = 0; bar < section.Chords.Count; bar++)
        {
            var start = (double)bar * song.Beats;
            var (words, place) = bars[bar % bars.Count];
            foreach (var (word, length) in Spread(words, place))
            {
                if (word == "-" && strokes.Count > 0)
                    strokes[^1] = strokes[^1] with { Length = strokes[^1].Length + length };
                else
                    strokes.Add(new Written(word == "-" ? "." : word, start, length, place));
                start += length;
            }
        }
        return strokes;
    }

    static Chord ChordAt(List<(string Word, double Length)> chords, double time, Dictionary<string, Chord> known)
    {
        foreach (var (word, length) in chords)
            if ((time -= length) < -0.001)
                return known[word];
        return known[chords[^1].Word];
    }

    IEnumerable<Note> Sound(Instrument instrument, Written stroke, Chord chord)
    {
        var (word, start, length, place) = stroke;
        var lowest = Harmony.Note(instrument.Lowest)!.Value;
        var force = word.EndsWith('!') || word == "X" ? Firm : word == "o" ? Soft : Usual;
        if (start % 1 < 0.001)
            force *= 1.06;
        var pitches = word is "x" or "X" or "o"
            ? Enumerable.Range(0, instrument.Drum ? 1 : Strings).Select(String).ToList()
            : word.TrimEnd('!').Split('+').Select(One).ToList();
        // The hand goes down on a firm stroke and comes back on a soft one.
        if (word == "o")
            pitches.Reverse();
        return pitches.Select((pitch, index) => new Note(instrument, song.Length + Swung(start), length, pitch, force, index * Strum));

        int String(int index) => instrument.Drum ? lowest : chord.ToneAbove(lowest, index);

        int AboveLowest(int tone) => lowest + (tone - lowest % Harmony.Octave + Harmony.Octave) % Harmony.Octave;

        int One(string tone)
        {
            if (tone is "r" or "R")
                return AboveLowest(chord.Bass) + (tone == "R" ? Harmony.Octave : 0);
            if (tone is "f")
                return AboveLowest(chord.Fifth);
            if (tone.Length == 1 && tone[0] is >= '1' and <= '9')
                return chord.ToneAbove(lowest, tone[0] - '1');
            if (Harmony.Note(tone) is not { } note)
                throw new ContentException(
                    place, $"\"{tone}\" is no note; write g4, 1 to 9 for a tone of the chord, r or f for its bass or fifth, x for all strings, - or .");

            if (!key.Contains(note % Harmony.Octave) && !chord.Tones.Contains(note % Harmony.Octave))
                problems.Add(place, $"{tone} is neither in the key nor in {chord.Name}");
            var isStressed = start % (song.Beats == 4 ? 2 : song.Beats) < 0.001;
            if (length >= (isStressed ? 1 : 2) && chord.Rubs(note))
                problems.Add(place, $"{tone} lies half a step above a tone of {chord.Name} and stays there; take another or make it short");
            return note;
        }
    }

    /// <summary>Every second eighth comes a little late.</summary>
    double Swung(double time) => Math.Abs(time % 1 - 0.5) < 0.001 ? time + song.Swing / 2 : time;

    IEnumerable<(string Word, double Length)> Spread(string[] bar, Place place)
    {
        if (48 * song.Beats / 4 % bar.Length != 0)
            throw new ContentException(place, $"{bar.Length} words don't share out a bar of {song.Beats} beats evenly: {string.Join(' ', bar)}");
        return bar.Select(word => (word, (double)song.Beats / bar.Length));
    }
}
