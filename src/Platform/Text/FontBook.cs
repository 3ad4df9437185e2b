using System.Reflection;
using System.Text;
using SkiaSharp;

namespace Platform;

public enum FontWeight { Medium, SemiBold, Bold }

/// <summary>A glyph of a shaped word. Its place counts from the word's start, for a text size of 1.</summary>
readonly record struct ShapedGlyph(Typeface Typeface, ushort Id, float X, float Y, int Character);

/// <summary>A word as its font sets it, for a text size of 1.</summary>
sealed record ShapedWord(ShapedGlyph[] Glyphs, float Width, bool IsRightToLeft);

/// <summary>
/// The fonts of the interface: Inter, and the system's own fonts for the letters that Inter lacks. Inter is read out of the
/// resource of the assembly that ships it: the length of an index, the index (version, count, then path, offset and size
/// of each file), and the files.
/// </summary>
static class FontBook
{
    const string AssemblyFile = "Avalonia.Fonts.Inter.dll";
    const string ResourceName = "!AvaloniaResources";
    const int IndexVersion = 2;
    const int MaxWords = 8000;

    static readonly Lock gate = new();
    static readonly Lazy<Typeface[]> inter = new(LoadInter);
    static readonly Dictionary<(int Letter, bool IsBold), Typeface?> others = [];
    static readonly Dictionary<string, Typeface> otherFamilies = [];
    static readonly Dictionary<(FontWeight Weight, string Word), ShapedWord> words = [];

    /// <summary>Sets a word without spaces. Words are remembered, since most texts come back.</summary>
    public static ShapedWord Shape(string word, FontWeight weight)
    {
        lock (gate)
        {
            if (words.TryGetValue((weight, word), out var known))
                return known;
            if (words.Count >= MaxWords)
                words.Clear();
            return words[(weight, word)] = new WordShaper(word, weight).Shape();
        }
    }

    /// <summary>The interface's own typeface.</summary>
    public static Typeface Inter(FontWeight weight) => inter.Value[(int)weight];

    /// <summary>The typeface for a letter: Inter, or else one of the system's; none when nothing has it. Called only while a word is shaped.</summary>
    public static Typeface? Find(Rune rune, FontWeight weight)
    {
        var face = Inter(weight);
        if (face.Has(rune.Value))
            return face;

        var key = (rune.Value, weight == FontWeight.Bold);
        if (!others.TryGetValue(key, out var other))
            others[key] = other = FindInSystem(rune.Value, key.Item2);
        return other;
    }

    static Typeface? FindInSystem(int letter, bool isBold)
    {
        var match = SystemFonts.Find(letter, isBold);
        if (match == null)
            return null;

        var family = $"{match.FamilyName} {match.FontWeight} {match.FontSlant}";
        if (!otherFamilies.TryGetValue(family, out var known) || !known.Has(letter))
            otherFamilies[family] = known = new Typeface(match);
        return known.Has(letter) ? known : null;
    }

    static Typeface[] LoadInter()
    {
        var assembly = Assembly.LoadFrom(Path.Combine(AppContext.BaseDirectory, AssemblyFile));
        using var stream = assembly.GetManifestResourceStream(ResourceName)
            ?? throw new InvalidDataException($"{AssemblyFile} holds no {ResourceName}");
        using var reader = new BinaryReader(stream);
        var files = ReadIndex(reader, out var dataStart);
        return [.. Enum.GetValues<FontWeight>().Select(weight =>
        {
            var (_, offset, size) = files.First(file => file.Path.EndsWith($"-{weight}.ttf", StringComparison.Ordinal));
            stream.Position = dataStart + offset;
            using var data = SKData.CreateCopy(reader.ReadBytes(size));
            return new Typeface(SKTypeface.FromData(data));
        })];
    }

    static List<(string Path, int Offset, int Size)> ReadIndex(BinaryReader reader, out long dataStart)
    {
        dataStart = sizeof(int) + reader.ReadInt32();
        var version = reader.ReadInt32();
        if (version != IndexVersion)
            throw new InvalidDataException($"{AssemblyFile} has an index of version {version}, not {IndexVersion}");
        var count = reader.ReadInt32();
        return [.. Enumerable.Range(0, count).Select(_ => (reader.ReadString(), reader.ReadInt32(), reader.ReadInt32()))];
    }
}
