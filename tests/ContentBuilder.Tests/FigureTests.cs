using Platform.Effects;
using Platform.Models;

namespace ContentBuilder.Tests;

/// <summary>What the battle's data names must be there to be seen.</summary>
public sealed class FigureTests
{
    [Fact]
    public void Whoever_fights_flies_or_falls_has_a_figure_that_moves_as_told()
    {
        using var content = new ContentFixture();
        var battle = new ContentBuild(content.Folder).Battle.Battle;
        var missing = new List<string>();
        foreach (var enemy in battle.Enemies)
            Check(enemy.View!, "Idle");
        foreach (var bullet in battle.Bullets)
            Check(bullet.View!);
        foreach (var pet in battle.Pets)
            Check(pet.View!, "Idle", "Attack");
        foreach (var mark in battle.PointAttacks)
            CheckEffect($"mark-{mark.View}");
        foreach (var line in battle.TrajectoryLines)
            CheckEffect($"line-{line.View}");

        var name = "";
        foreach (var line in Directory.EnumerateFiles(Path.Combine(content.Folder, "battle")).SelectMany(File.ReadLines))
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is ["enemy", _, var next, ..])
                name = next;
            else if (line.Trim().Split(' ') is ["play", var clip, ..])
                Check(name, clip);
        Assert.Empty(missing.Distinct());

        void Check(string figure, params string[] clips)
        {
            if (ModelBook.Standard.Find(figure) is not { } model)
                missing.Add($"figure {figure}");
            else
                missing.AddRange(clips.Where(clip => model.Clip(clip) == null).Select(clip => $"clip {clip} of {figure}"));
        }

        void CheckEffect(string effect)
        {
            if (!EffectBook.Standard.Has(effect))
                missing.Add($"effect {effect}");
        }
    }
}
