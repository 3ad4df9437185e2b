using System.Reflection;
using System.Text;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Platform;

public enum FontWeight { Medium, SemiBold, Bold }

/// <summary>A glyph of a shaped word. Its place counts from the word's start, for a text size of 1.</summary>
readonly record struct ShapedGlyph(Typeface Typeface, ushort Id, float X, float Y, int Character);

/// <summary>A word as its font sets it, for a text size of 1.</summary>
sealed record ShapedWord(ShapedGlyph[] Glyphs, float Width, bool IsRightToLeft);

/// <summary>
/// The fonts of the interface: Inter, and whatever the system has for the letters that Inter lacks. It is read out of the
/// resource of the assembly that ships it: the length of an index, the index (version, count, then path, offset and size
/// of each file), and the files.
/// </summary>
static class FontBook
{
    const string AssemblyFile = "Avalonia.Fonts.Inter.dll";
    const string ResourceName = "!AvaloniaResources";
    const int IndexVersion = 2;
    const int MaxWords = 8000;
    const float ShapingSize = 1000;

    /// <summary>Stands for a letter that no font has.</summary>
    const int Mark = '•';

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
            return words[(weight, word)] = ShapeAnew(word, weight);
        }
    }

    /// <summary>A word may need several typefaces: each stretch of letters that one of them has is shaped by itself.</summary>
    static ShapedWord ShapeAnew(string word, FontWeight weight)
    {
        var glyphs = new List<ShapedGlyph>();
        var (x, isRightToLeft) = (0f, false);
        var (start, current) = (0, (Typeface?)null);
        var at = 0;
        foreach (var rune in word.EnumerateRunes())
        {
            var joins = current != null && at > start && ContinuesLetter(rune);
            var typeface = joins ? current : Find(rune, weight);
            if (typeface != current || typeface == null)
            {
                ShapeStretch(at);
                (start, current) = (at, typeface);
                if (typeface == null)
                {
                    AddMark(rune);
                    start = at + rune.Utf16SequenceLength;
                }
            }
            at += rune.Utf16SequenceLength;
        }
        ShapeStretch(word.Length);
        return new ShapedWord([.. glyphs], x, isRightToLeft);

        void ShapeStretch(int end)
        {
            if (current == null || end <= start)
                return;
            using var buffer = new Buffer();
            buffer.AddUtf16(word.AsSpan(start, end - start));
            buffer.GuessSegmentProperties();
            isRightToLeft |= buffer.Direction == HarfBuzzSharp.Direction.RightToLeft;
            using var font = new SKFont(current.Skia, ShapingSize);
            var shape = current.Shaper.Shape(buffer, font);
            for (var i = 0; i < shape.Codepoints.Length; i++)
            {
                var place = shape.Points[i];
                glyphs.Add(new ShapedGlyph(
                    current, (ushort)shape.Codepoints[i], x + place.X / ShapingSize, place.Y / ShapingSize, start + (int)shape.Clusters[i]));
            }
            x += shape.Width / ShapingSize;
        }

        void AddMark(Rune rune)
        {
            if (Rune.GetUnicodeCategory(rune) is System.Globalization.UnicodeCategory.Format or System.Globalization.UnicodeCategory.Control
                or System.Globalization.UnicodeCategory.NonSpacingMark)
                return;
            var face = inter.Value[(int)weight];
            using var font = new SKFont(face.Skia, ShapingSize);
            var id = font.GetGlyph(Mark);
            glyphs.Add(new ShapedGlyph(face, id, x, 0, at));
            x += font.GetGlyphWidths([id])[0] / ShapingSize;
        }
    }

    /// <summary>Joiners, variation selectors, skin tones and accents belong to the letter before them.</summary>
    static bool ContinuesLetter(Rune rune) =>
        rune.Value is 0x200D or (>= 0xFE00 and <= 0xFE0F) or (>= 0x1F3FB and <= 0x1F3FF)
        || Rune.GetUnicodeCategory(rune) is System.Globalization.UnicodeCategory.NonSpacingMark;

    static Typeface? Find(Rune rune, FontWeight weight)
    {
        var face = inter.Value[(int)weight];
        if (face.Has(rune.Value))
            return face;
        var key = (rune.Value, weight == FontWeight.Bold);
        if (!others.TryGetValue(key, out var other))
            others[key] = other = FindInSystem(rune.Value, key.Item2);
        return other;
    }

    static Typeface? FindInSystem(int letter, bool isBold)
    {
        var style = isBold ? SKFontStyle.Bold : SKFontStyle.Normal;
        // Some fonts for text have emoji too, in thin lines; this name of a language asks for the coloured ones.
        string[]? languages = letter is >= 0x1F300 and < 0x1FB00 ? ["und-Zsye"] : null;
        var match = SKFontManager.Default.MatchCharacter(null, style, languages, letter);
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
