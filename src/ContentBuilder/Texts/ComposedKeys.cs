using System.Text.RegularExpressions;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Shared.Types.Enums;

namespace ContentBuilder.Texts;

/// <summary>
/// Keys that the game puts together while it runs. A line such as "Client/Weapon{Bow|Axe}_Name" or "Errors/{ErrorCode}" stands for all of them;
/// a name in braces is an enumeration, "-" takes members out of it: "{TaskType-KilledWithAxe}".
/// </summary>
static partial class ComposedKeys
{
    static readonly Dictionary<string, Type> enumerations = new[] { typeof(KalvoDescriptions), typeof(ErrorCode) }
        .SelectMany(type => type.Assembly.GetExportedTypes())
        .Where(type => type.IsEnum)
        .GroupBy(type => type.Name)
        .ToDictionary(group => group.Key, group => group.First());

    public static void Check(List<SourceLine> lines, TextTable texts, Problems problems)
    {
        foreach (var line in lines)
            problems.Try(() =>
            {
                var missing = Expand(line.Text, line.Place).Where(key => !texts.Has(key)).ToList();
                if (missing.Count > 0)
                    throw line.Wrong($"no text for {Names.Some(missing)}; write it in content/texts");
            });
    }

    static IEnumerable<string> Expand(string pattern, Place place)
    {
        var braces = Braces().Match(pattern);
        if (!braces.Success)
            return [pattern];

        var (before, after) = (pattern[..braces.Index], pattern[(braces.Index + braces.Length)..]);
        return Choices(braces.Groups[1].Value, place).SelectMany(choice => Expand(before + choice + after, place));
    }

    static IEnumerable<string> Choices(string text, Place place)
    {
        if (text.Contains('|'))
            return text.Split('|');

        var parts = text.Split('-');
        return enumerations.TryGetValue(parts[0], out var type)
            ? Enum.GetNames(type).Except(parts.Skip(1))
            : throw new ContentException(place, $"no enumeration \"{parts[0]}\"; write one, or the choices with \"|\" between them");
    }

    [GeneratedRegex(@"\{([^}]+)\}")]
    private static partial Regex Braces();
}
