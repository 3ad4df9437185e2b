using System.Globalization;
using System.Text.RegularExpressions;

namespace Platform;

/// <summary>A stretch of text in one size and colour. Without a colour it has that of the style.</summary>
readonly record struct TextRun(string Text, float Size, Colour? Colour);

/// <summary>Reads the tags size and color, which can be nested. Other tags and broken ones stay visible.</summary>
static partial class TextMarkup
{
    [GeneratedRegex("<(?:(?<name>color|size)=(?<value>[^<>]+)|/(?<end>color|size))>")]
    private static partial Regex Tag();

    public static List<TextRun> Read(string text, float size)
    {
        var runs = new List<TextRun>();
        var sizes = new Stack<float>([size]);
        var colours = new Stack<Colour?>([null]);
        var start = 0;
        foreach (Match tag in Tag().Matches(text))
        {
            Add(tag.Index);
            start = tag.Index + tag.Length;
            var value = tag.Groups["value"].Value.Trim('"');
            if (tag.Groups["name"].Value == "color")
                colours.Push(Colour.TryParse(value, out var colour) ? colour : colours.Peek());
            else if (tag.Groups["name"].Value == "size")
                sizes.Push(float.TryParse(value, CultureInfo.InvariantCulture, out var number) && number is > 0 and < 1000 ? number : sizes.Peek());
            else if (tag.Groups["end"].Value == "color" && colours.Count > 1)
                colours.Pop();
            else if (tag.Groups["end"].Value == "size" && sizes.Count > 1)
                sizes.Pop();
        }
        Add(text.Length);
        return runs;

        void Add(int end)
        {
            if (end > start)
                runs.Add(new TextRun(text[start..end], sizes.Peek(), colours.Peek()));
        }
    }
}
