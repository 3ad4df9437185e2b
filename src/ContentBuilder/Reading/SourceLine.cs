using System.Text;

namespace ContentBuilder.Reading;

/// <summary>
/// A line of a content file, cut into words, with the lines that are indented below it.
/// Words are parted by blanks, a text with blanks stands in double quotes, "# " begins a comment,
/// and brackets, commas and colons at the end of a word are words of their own.
/// </summary>
public sealed class SourceLine(Place place, int indent, string text)
{
    public Place Place { get; } = place;
    public int Indent { get; } = indent;
    public string Text { get; } = text;
    public List<SourceLine> Below { get; } = [];

    public string[] Words => words ??= Split(Text, Place);
    string[]? words;

    public ContentException Wrong(string message) => new(Place, message);

    /// <summary>The words of a heading, which has as many as the form that authors are told: "wheel NUMBER NAME TYPE".</summary>
    public string[] Heading(string form) =>
        Words.Length == form.Split(' ').Length ? Words : throw Wrong($"this heading is not understood; write \"{form}\"");

    /// <summary>Lines that are indented by mistake would be lost without a word.</summary>
    public void ExpectNothingBelow()
    {
        if (Below.Count > 0)
            throw Below[0].Wrong("this line is indented further than the one above; line them up");
    }

    /// <summary>Reads a file into a tree of lines by their indentation.</summary>
    public static List<SourceLine> ReadFile(string path, string shownName) => Read(File.ReadLines(path), shownName);

    public static List<SourceLine> Read(IEnumerable<string> lines, string shownName)
    {
        var top = new List<SourceLine>();
        var open = new Stack<SourceLine>();
        var number = 0;
        foreach (var raw in lines)
        {
            number++;
            var text = WithoutComment(raw).TrimEnd();
            if (text.Length == 0)
                continue;
            if (text.Contains('\t'))
                throw new ContentException(new Place(shownName, number), "a tab; indent with blanks");

            var content = text.TrimStart();
            var line = new SourceLine(new Place(shownName, number), text.Length - content.Length, content);
            while (open.Count > 0 && open.Peek().Indent >= line.Indent)
                open.Pop();
            (open.Count == 0 ? top : open.Peek().Below).Add(line);
            open.Push(line);
        }
        return top;
    }

    /// <summary>A comment begins with "#" and a blank, at the start of the line or after a blank: walls of a room and colours are none.</summary>
    static string WithoutComment(string line)
    {
        var quoted = false;
        for (var i = 0; i < line.Length; i++)
        {
            if (line[i] == '"')
                quoted = !quoted;
            var begins = line[i] == '#' && !quoted && (i == 0 || line[i - 1] == ' ') && (i + 1 == line.Length || line[i + 1] == ' ');
            if (begins)
                return line[..i];
        }
        return line;
    }

    static string[] Split(string text, Place place)
    {
        var words = new List<string>();
        var word = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
        {
            switch (text[i])
            {
                case ' ':
                    Finish();
                    break;
                case '"':
                    var end = text.IndexOf('"', i + 1);
                    if (end < 0)
                        throw new ContentException(place, "a text without its closing quote; add it");
                    words.Add(text[(i + 1)..end]);
                    i = end;
                    break;
                case '(' or ')' or ',' or ';':
                    Finish();
                    words.Add(text[i].ToString());
                    break;
                case ':' when i + 1 == text.Length || text[i + 1] == ' ':
                    Finish();
                    words.Add(":");
                    break;
                default:
                    word.Append(text[i]);
                    break;
            }
        }
        Finish();
        return [.. words];

        void Finish()
        {
            if (word.Length == 0)
                return;

            words.Add(word.ToString());
            word.Clear();
        }
    }
}
