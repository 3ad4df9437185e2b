using System.Globalization;
using System.Numerics;

namespace Platform.Models;

/// <summary>One line of a content file: its words, the options among them (name=value), and where it stands, for error messages.</summary>
public sealed class ScriptLine
{
    readonly List<string> words = [];
    readonly Dictionary<string, string> options = [];
    readonly string text;
    int next;

    public ScriptLine(string file, int number, string text)
    {
        this.text = text;
        File = file;
        Number = number;
        IsIndented = text.StartsWith(' ');
        var parts = text.Split('|', 2);
        Rest = parts.Length > 1 ? parts[1].Trim() : null;
        foreach (var word in parts[0].Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var equals = word.IndexOf('=');
            if (equals > 0)
                options[word[..equals]] = word[(equals + 1)..];
            else
                words.Add(word);
        }
    }

    public string File { get; }
    public int Number { get; }
    public bool IsIndented { get; }

    /// <summary>What stands behind the first "|", or null without one.</summary>
    public string? Rest { get; }

    public IReadOnlyDictionary<string, string> Options => options;
    public bool HasMore => next < words.Count;
    public string? Peek => HasMore ? words[next] : null;

    /// <summary>The lines of a text that are neither empty nor comments.</summary>
    public static List<ScriptLine> Split(string file, string text)
    {
        var lines = new List<ScriptLine>();
        var number = 0;
        foreach (var line in text.ReplaceLineEndings("\n").Split('\n'))
        {
            number++;
            if (line.AsSpan().Trim() is { Length: > 0 } content && content[0] != '#')
                lines.Add(new ScriptLine(file, number, line));
        }
        return lines;
    }

    /// <summary>A part of this line, such as what stands between two "|", as a line of its own.</summary>
    public ScriptLine Part(string text) => new(File, Number, text);

    /// <summary>A copy of the line with no word taken yet.</summary>
    public ScriptLine Anew() => Part(text);

    public ContentFault Error(string fault) => new(File, Number, fault);

    public string Word(string meaning) => HasMore ? words[next++] : throw Error($"{meaning} is missing");

    /// <summary>Takes the next word if it is the given one.</summary>
    public bool Take(string word)
    {
        if (Peek != word)
            return false;

        next++;
        return true;
    }

    /// <summary>Whether a number comes next, not a word.</summary>
    public bool HasNumber => Peek is [var first, ..] && (char.IsDigit(first) || first is '-' or '.');

    public float Float(string meaning) => ToFloat(Word(meaning));

    public Vector3 Vector(string meaning) => new(Float(meaning), Float(meaning), Float(meaning));

    /// <summary>All numbers that follow.</summary>
    public List<float> Floats()
    {
        var numbers = new List<float>();
        while (HasMore)
            numbers.Add(ToFloat(words[next++]));
        return numbers;
    }

    public float Option(string name, float missing) => options.TryGetValue(name, out var text) ? ToFloat(text) : missing;

    public string Option(string name, string missing) => options.GetValueOrDefault(name, missing);

    public Vector3 Option(string name, Vector3 missing)
    {
        if (!options.TryGetValue(name, out var text))
            return missing;

        var parts = text.Split(',');
        return parts.Length == 3
            ? new Vector3(ToFloat(parts[0]), ToFloat(parts[1]), ToFloat(parts[2]))
            : throw Error($"'{name}' needs three numbers, as in {name}=0,90,0");
    }

    /// <summary>Complains about words and options that nobody asked for, since they are misspelt most of the time.</summary>
    public void End(params ReadOnlySpan<string> knownOptions)
    {
        if (HasMore)
            throw Error($"'{Peek}' is not expected here");
        foreach (var option in options.Keys)
            if (!knownOptions.Contains(option))
                throw Error($"there is no option '{option}' here");
    }

    float ToFloat(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw Error($"'{text}' is no number");
}
