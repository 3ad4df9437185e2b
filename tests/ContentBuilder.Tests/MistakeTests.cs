using System.Text.RegularExpressions;

namespace ContentBuilder.Tests;

/// <summary>Spoils the game's content in each of the ways that Mistakes.txt lists.</summary>
public sealed class MistakeTests
{
    static readonly string[][] cases = ReadCases();

    public static TheoryData<int, string> Cases()
    {
        var data = new TheoryData<int, string>();
        foreach (var (index, lines) in cases.Index())
            data.Add(index, Marked(lines, '!').Single());
        return data;
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_mistake_is_answered_with_file_line_and_what_to_do(int index, string message)
    {
        using var content = new ContentFixture();
        var written = Changes(cases[index]).Select(change => Spoil(content, change)).ToList()[0];

        var problems = new ContentBuild(content.Folder).Problems.Lines.ToList();

        var answers = problems.FindAll(problem => problem.Contains(message)).ConvertAll(problem => Regex.Match(problem, @"^content/([\w./-]+):(\d+): .+; .+"));
        var places = answers.Where(answer => answer.Success).Select(answer => (File: answer.Groups[1].Value, Line: int.Parse(answer.Groups[2].Value)));
        var isNamed = Marked(cases[index], '@').SingleOrDefault() is { } text
            ? places.Any(place => File.ReadAllLines(Path.Combine(content.Folder, place.File))[place.Line - 1].Contains(text))
            : places.Contains(written);
        Assert.True(isNamed, $"After a change at {written} the builder said:\n{string.Join('\n', problems)}");
    }

    [Fact]
    public void A_level_with_more_objects_than_the_pack_holds_is_refused()
    {
        using var content = new ContentFixture();
        content.Replace("rooms/lanternwood.txt", "wave clear: m m", string.Join('\n', Enumerable.Repeat("wave clear: m m m m m m m m m m", 26)));

        Assert.Contains(new ContentBuild(content.Folder).Problems.Lines, problem => problem.Contains("a level holds 255"));
    }

    /// <summary>Gives the first line that was written.</summary>
    static (string File, int Line) Spoil(ContentFixture content, List<string> change)
    {
        var (file, text, by) = (change[0], string.Join('\n', Marked(change, '-')), string.Join('\n', Marked(change, '+')));
        return (file, text == "" ? content.Append(file, by) : content.Replace(file, text, by));
    }

    static List<List<string>> Changes(string[] lines)
    {
        var changes = new List<List<string>>();
        foreach (var line in lines)
        {
            if (char.IsLetter(line[0]))
                changes.Add([]);
            changes[^1].Add(line);
        }
        return changes;
    }

    static IEnumerable<string> Marked(IEnumerable<string> lines, char mark) =>
        lines.Where(line => line[0] == mark).Select(line => line[Math.Min(2, line.Length)..]);

    static string[][] ReadCases()
    {
        using var reader = new StreamReader(typeof(MistakeTests).Assembly.GetManifestResourceStream("Mistakes.txt")!);
        return [.. reader.ReadToEnd().Split("\n\n").Where(block => block[0] != '#').Select(block => block.TrimEnd().Split('\n'))];
    }
}
