using System.Text.RegularExpressions;
using ContentBuilder.Reading;

namespace ContentBuilder.Sounds;

/// <summary>Notes are counted in semitones, 69 for the A of 440 Hz; "f#4" and "bb4" are such notes, "Am7" and "D/F#" are chords.</summary>
static partial class Harmony
{
    public const int Octave = 12;

    static readonly Dictionary<string, int[]> chords = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["9"] = [0, 4, 7, 10, 14],
        ["add9"] = [0, 4, 7, 14], ["madd9"] = [0, 3, 7, 14], ["sus2"] = [0, 2, 7], ["sus4"] = [0, 5, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8],
    };

    static readonly Dictionary<string, int[]> scales = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11], ["minor"] = [0, 2, 3, 5, 7, 8, 10], ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10], ["lydian"] = [0, 2, 4, 6, 7, 9, 11], ["phrygian"] = [0, 1, 3, 5, 7, 8, 10],
    };

    public static double Hertz(double note) => 440 * Synthesiser.Semitones(note - 69);

    /// <summary>A note, or a plain number of Hz.</summary>
    public static double Pitch(string word, Place place) => Note(word) is { } note ? Hertz(note) : Values.Number(word, place);

    public static int? Note(string word) =>
        NoteShape().Match(word) is { Success: true } match ? Class(match.Groups[1].Value) + Octave * (match.Groups[2].Value[0] - '0' + 1) : null;

    public static Chord Chord(string word, Place place)
    {
        var match = ChordShape().Match(word);
        if (!match.Success || !chords.TryGetValue(match.Groups[2].Value, out var tones))
            throw new ContentException(
                place, $"\"{word}\" is no chord; known are G and {string.Join(", ", chords.Keys.Skip(1).Select(kind => "G" + kind))}, and D/F#");
        var root = Class(match.Groups[1].Value);
        return new Chord(word, match.Groups[3].Success ? Class(match.Groups[3].Value) : root, [.. tones.Select(tone => (root + tone) % Octave)]);
    }

    /// <summary>"G major", "A dorian": the notes that belong to it.</summary>
    public static HashSet<int> Scale(string[] words, Place place)
    {
        if (words is not [var root, var kind] || Note(root + "4") == null || !scales.TryGetValue(kind, out var steps))
            throw new ContentException(place, $"a key is written as \"G major\"; known are {string.Join(", ", scales.Keys)}");
        return [.. steps.Select(step => (Class(root) + step) % Octave)];
    }

    static int Class(string name)
    {
        var natural = char.ToLowerInvariant(name[0]) switch { 'c' => 0, 'd' => 2, 'e' => 4, 'f' => 5, 'g' => 7, 'a' => 9, _ => 11 };
        return (natural + (name.Length < 2 ? 0 : name[1] == '#' ? 1 : -1) + Octave) % Octave;
    }

    [GeneratedRegex("^([a-gA-G][#b]?)([0-9])$")]
    private static partial Regex NoteShape();

    [GeneratedRegex("^([A-G][#b]?)([a-z0-9]*)(?:/([A-G][#b]?))?$")]
    private static partial Regex ChordShape();
}

/// <param name="Bass">The lowest note, without its octave, as are all of them here.</param>
sealed record Chord(string Name, int Bass, int[] Tones)
{
    public int Fifth => Tones[Math.Min(2, Tones.Length - 1)];

    /// <summary>The tones from a lowest note upwards, as the strings of an instrument would have them; 0 is the first.</summary>
    public int ToneAbove(int lowest, int index)
    {
        var note = lowest;
        for (var found = -1; ; note++)
            if (Tones.Contains(note % Harmony.Octave) && ++found == index)
                return note;
    }

    /// <summary>Half a step above a tone of the chord: together they rub.</summary>
    public bool Rubs(int note) => !Tones.Contains(note % Harmony.Octave) && Tones.Contains((note + Harmony.Octave - 1) % Harmony.Octave);
}
