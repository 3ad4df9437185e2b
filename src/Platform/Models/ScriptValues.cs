namespace Platform.Models;

/// <summary>The values in the lines of models, chapters and effects that are more than a word or a number.</summary>
static class ScriptValues
{
    public static Colour Colour(this ScriptLine line) => ToColour(line, line.Word("a colour"));

    public static Colour Colour(this ScriptLine line, string option, string missing) => ToColour(line, line.Option(option, missing));

    /// <summary>"colour=#FFFFFF>#FF8800>#FF000000": the colours that something passes through.</summary>
    public static Colour[] Colours(this ScriptLine line, string option) => [.. line.Option(option, "#FFFFFF").Split('>').Select(text => ToColour(line, text))];

    public static float AtLeast(this ScriptLine line, float least, string option, float missing) =>
        line.Option(option, missing) is var value && value >= least ? value : throw line.Error($"'{option}' is too small");

    /// <summary>Two numbers with a sign between them, as in "life=.3~.5" or "size=1>2"; a single one stands for both.</summary>
    public static (float First, float Second) Two(this ScriptLine line, string option, char between, float missing)
    {
        if (!line.Options.TryGetValue(option, out var text))
            return (missing, missing);
        return line.Part(text.Replace(between, ' ')).Floats() switch
        {
            [var both] => (both, both),
            [var first, var second] => (first, second),
            _ => throw line.Error($"'{option}' takes one number or two, as in {option}=1{between}2"),
        };
    }

    /// <summary>The next word as a member of an enumeration, written in small letters.</summary>
    public static T Choice<T>(this ScriptLine line) where T : struct, Enum
    {
        var words = Array.ConvertAll(Enum.GetNames<T>(), static name => name.ToLowerInvariant());
        var word = line.Word($"one of {string.Join(", ", words)}");
        return words.Contains(word) ? Enum.Parse<T>(word, ignoreCase: true) : throw line.Error($"'{word}' is none of {string.Join(", ", words)}");
    }

    static Colour ToColour(ScriptLine line, string text) =>
        Platform.Colour.TryParse(text, out var colour) ? colour : throw line.Error($"'{text}' is no colour");
}
