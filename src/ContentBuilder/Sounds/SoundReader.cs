using ContentBuilder.Reading;

namespace ContentBuilder.Sounds;

/// <summary>Reads the instruments, and then each library with its sounds and songs.</summary>
sealed class SoundReader
{
    static readonly string[] matters = [.. Enum.GetNames<Matter>().Select(name => name.ToLowerInvariant())];

    readonly RecordReader records = new((_, _, _, _) => null);
    readonly Names names = new();
    readonly Problems problems;
    readonly Dictionary<string, Instrument> instruments = [];
    readonly Dictionary<string, ShortSound> sounds = [];

    public SoundReader(IEnumerable<(string Path, string Name)> files, Problems problems)
    {
        this.problems = problems;
        var lines = new List<(string File, SourceLine Line)>();
        foreach (var (path, name) in files)
            problems.Try(() => lines.AddRange(SourceLine.ReadFile(path, name).Select(line => (Path.GetFileNameWithoutExtension(path), line))));

        foreach (var (_, line) in lines)
            problems.Try(() =>
            {
                if (line.Words[0] == "instrument")
                    ReadInstrument(line);
            });
        foreach (var file in lines.GroupBy(pair => pair.File))
        {
            var library = new Library { Name = file.Key };
            foreach (var (_, line) in file)
                problems.Try(() => ReadBlock(line, library));
            if (All.Exists(sound => sound.Library == library))
                Libraries.Add(library);
        }
    }

    public List<Library> Libraries { get; } = [];
    public List<SoundHead> All { get; } = [];

    void ReadBlock(SourceLine line, Library library)
    {
        switch (line.Words[0])
        {
            case "instrument":
                break;
            case "library":
                line.ExpectNothingBelow();
                Fill(Setting.In(line, 1), library);
                break;
            case "sound":
                ReadSound(line, library);
                break;
            case "song":
                ReadSong(line, library);
                break;
            default:
                throw line.Wrong($"nothing begins with \"{line.Words[0]}\"; {Names.Suggestion(line.Words[0], ["library", "instrument", "sound", "song"])}");
        }
    }

    void ReadInstrument(SourceLine line)
    {
        if (line.Words.Length < 2)
            throw line.Wrong("an instrument needs a name");
        var instrument = new Instrument { Text = Whole(line) };
        Fill(After(line, 2), instrument);
        if (Harmony.Note(instrument.Lowest) == null)
            throw line.Wrong($"\"{instrument.Lowest}\" is no note; write one as f#4");
        foreach (var below in line.Below)
        {
            below.ExpectNothingBelow();
            var settings = Setting.In(below).ToList();
            var layer = new Layer { Matter = (Matter)Values.Member(typeof(Matter), settings[0].Name, below.Place) };
            Fill(settings.Skip(1), layer);
            instrument.Layers.Add(layer);
        }
        if (!instruments.TryAdd(line.Words[1], instrument))
            throw line.Wrong($"instrument \"{line.Words[1]}\" is there already");
    }

    void ReadSound(SourceLine line, Library library)
    {
        var (number, name) = Head(line);
        var sound = new ShortSound { Number = number, Name = name, Library = library, Place = line.Place, Text = Whole(line) };
        Fill(After(line, 3), sound);
        if (sound.Like != "")
        {
            if (!sounds.TryGetValue(sound.Like, out var other))
                throw line.Wrong($"no sound \"{sound.Like}\" above; {Names.Suggestion(sound.Like, sounds.Keys)}");
            sound.Strokes.AddRange(other.Strokes);
            sound.Text += other.Text;
        }
        foreach (var below in line.Below)
            sound.Strokes.Add(ReadStroke(below, sound));
        if (sound.Strokes.Count == 0)
            throw line.Wrong($"{name} has no layer; write one below it, as \"string g4, decay 0.3\"");

        sounds[name] = sound;
        All.Add(sound);
    }

    Stroke ReadStroke(SourceLine line, ShortSound sound)
    {
        line.ExpectNothingBelow();
        var settings = Setting.In(line).ToList();
        var word = settings[0].Name;
        var layer = instruments.TryGetValue(word, out var instrument) ? null
            : Enum.TryParse<Matter>(word, ignoreCase: true, out var matter) ? new Layer { Matter = matter }
            : throw line.Wrong($"no instrument or layer \"{word}\"; {Names.Suggestion(word, instruments.Keys.Concat(matters))}");
        double[] pitches = [.. settings[0].Words.Select(pitch => Harmony.Pitch(pitch, line.Place))];
        var stroke = new Stroke { Layers = layer != null ? [layer] : instrument!.Layers, Pitches = pitches };
        if (stroke.Pitches.Length == 0)
            stroke.Pitches = layer?.Matter == Matter.Noise ? [440] : throw line.Wrong($"{word} needs a note, as g4, or a number of Hz");
        foreach (var setting in settings.Skip(1))
        {
            var belongsToStroke = layer == null || (RecordReader.Has(typeof(Stroke), setting.Name) && !RecordReader.Has(typeof(Layer), setting.Name));
            records.Set(belongsToStroke ? stroke : layer!, setting.Name, setting.Words, setting.Place);
        }
        if (stroke.At < 0 || stroke.Every < 0)
            throw line.Wrong($"{word} is struck before the sound begins; write \"at\" and \"every\" as 0 or more");
        sound.Text += instrument?.Text;
        return stroke;
    }

    void ReadSong(SourceLine line, Library library)
    {
        var (number, name) = Head(line);
        var song = new Song { Number = number, Name = name, Library = library, Place = line.Place, Text = Whole(line) };
        Fill(After(line, 3), song);
        new SongReader(song, instruments, problems).Read(line);
        All.Add(song);
    }

    (int, string) Head(SourceLine line)
    {
        if (line.Words.Length < 3)
            throw line.Wrong("write the number and the name of the sound");
        var number = Values.Whole(line.Words[1], line.Place);
        names.Add("sound", line.Words[2], number, line.Place);
        return (number, line.Words[2]);
    }

    /// <summary>What the first line says behind its first words.</summary>
    static IEnumerable<Setting> After(SourceLine line, int words) =>
        line.Words.Length <= words ? []
        : line.Words[words] == "," ? Setting.In(line, words + 1)
        : throw line.Wrong($"a comma belongs behind \"{line.Words[words - 1]}\"");

    void Fill(IEnumerable<Setting> settings, object record)
    {
        foreach (var setting in settings)
            records.Set(record, setting.Name, setting.Words, setting.Place);
    }

    static string Whole(SourceLine line) => line.Text + "\n" + string.Concat(line.Below.Select(Whole));
}
