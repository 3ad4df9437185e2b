using System.Globalization;

namespace Platform;

/// <summary>Where the words of a text begin and end: letters and digits make one word, signs another, and gaps part them.</summary>
readonly struct WordPlaces(string text)
{
    enum Kind { Gap, Word, Signs }

    readonly List<(int Start, Kind Kind)> runs = RunsOf(text);

    /// <summary>The start of the next word, or the text's end.</summary>
    public int After(int caret) => runs.Find(run => run.Start > caret && run.Kind != Kind.Gap) is { Start: > 0 and var start } ? start : text.Length;

    /// <summary>The start of this word, or of the one before when the caret stands there already.</summary>
    public int Before(int caret) => runs.FindLast(run => run.Start < caret && run.Kind != Kind.Gap).Start;

    /// <summary>The word, sign or gap that holds a character, from its start to its end. At the end of a line it is the line's last one.</summary>
    public (int Start, int End) At(int character)
    {
        var run = runs.FindLastIndex(run => run.Start <= character);
        if (run > 0 && runs[run].Start == character && text[character] == '\n')
            run--;
        return run < 0 ? (0, 0) : (runs[run].Start, run + 1 < runs.Count ? runs[run + 1].Start : text.Length);
    }

    /// <summary>An accent or the rest of an emoji belongs to the letter before it.</summary>
    static List<(int, Kind)> RunsOf(string text)
    {
        List<(int, Kind Kind)> found = [];
        foreach (var start in StringInfo.ParseCombiningCharacters(text))
        {
            var letter = text[start];
            var kind = char.IsWhiteSpace(letter) ? Kind.Gap : char.IsLetterOrDigit(letter) || letter == '_' ? Kind.Word : Kind.Signs;
            if (found is [] || found[^1].Kind != kind)
                found.Add((start, kind));
        }
        return found;
    }
}
