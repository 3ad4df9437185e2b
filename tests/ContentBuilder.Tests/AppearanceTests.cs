using ContentBuilder.Checks;
using ContentBuilder.Reading;

namespace ContentBuilder.Tests;

/// <summary>What is seen and heard is checked by the build, and not only when the game first shows it.</summary>
public sealed class AppearanceTests : IDisposable
{
    readonly ContentFixture content = new();
    readonly Problems problems = new();

    [Theory]
    [InlineData("interface/icons.txt", "sprite part/arrow\n  wood ", "sprite part/arrow\n  wod ", "there is no material 'wod'")]
    [InlineData("interface/icons.txt", "| star ", "| sta ", "'sta' is no shape")]
    [InlineData("bundles/chapter-1/models/plums.txt", "mood         | 0 hurt", "mod          | 0 hurt", "there is no bone 'mod'")]
    [InlineData("effects/hits.txt", "effect/streak", "effect/steak", "there is no sprite 'effect/steak'")]
    [InlineData("bundles/chapter-1/chapters/meadow.txt", "meadow-boulder", "meadow-bolder", "there is no model 'meadow-bolder'")]
    public void A_misspelt_word_is_answered_with_file_and_line(string file, string text, string by, string fault)
    {
        var line = content.Replace(file, text, by) + text.Count('\n');

        new AppearanceChecks(content.Folder, problems).Run();

        Assert.Contains(problems.Lines, problem => problem.StartsWith($"content/{file}:{line}: {fault}; ", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("effects/hits.txt", "effect hit-wall", "effect hit-wal")]
    [InlineData("interface/interface.txt", "sprite panel/well", "sprite panel/wel")]
    [InlineData("interface/icons.txt", "sprite item/weapon/axe", "sprite item/weapon/hatchet")]
    [InlineData("sounds/Shot.txt", "sound 18 ArrowShot", "sound 18 ArrowSht")]
    public void A_name_that_the_code_writes_differently_is_refused(string file, string text, string by)
    {
        var line = content.Replace(file, text, by);

        new CodeNames(content.Folder, Path.Combine(ContentFixture.Repository, "src/Client"), problems).Check();

        Assert.StartsWith($"content/{file}:{line}: ", Assert.Single(problems.Lines));
    }

    public void Dispose() => content.Dispose();
}
