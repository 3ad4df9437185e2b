using System.Text.RegularExpressions;
using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using ContentBuilder.Sounds;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Platform;
using Platform.Effects;
using Platform.Models;
using Platform.Rooms;

namespace ContentBuilder.Tests;

/// <summary>Whatever the game data or the code names must be there to be seen or heard.</summary>
public sealed class NameTests : IDisposable
{
    readonly ContentFixture content = new();
    readonly SortedSet<string> missing = [];

    [Fact]
    public void Whoever_fights_flies_or_falls_has_a_figure_that_moves_as_told()
    {
        var battle = new ContentBuild(content.Folder).Battle.Battle;
        foreach (var enemy in battle.Enemies)
            Figure(enemy.View!, ["Idle", .. ClipsPlayedIn(enemy.Graph)]);
        foreach (var pet in battle.Pets)
            Figure(pet.View!, "Idle", "Attack");
        foreach (var bullet in battle.Bullets)
            if (bullet.Type == BulletType.Line)
                Effect(bullet.View!);
            else
                Figure(bullet.View!);
        foreach (var kind in (string[])["mark", "strike"])
            foreach (var mark in battle.PointAttacks)
                Effect($"{kind}-{mark.View}");
        foreach (var line in battle.TrajectoryLines)
            Effect($"line-{line.View}");
        Assert.Empty(missing);
    }

    [Fact]
    public void Every_model_effect_chapter_and_sound_that_the_code_names_is_there()
    {
        var problems = new Problems();
        var sounds = new SoundBuild(content.Folder, problems).Sounds.Select(sound => sound.Name).Append("None").ToHashSet();
        Assert.Empty(problems.Lines);
        Assert.All(ModelBook.Standard.Names, name => Assert.NotNull(ModelBook.Standard.Find(name)));

        var code = string.Concat(((string[])["src", "tests/Visual"])
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(ContentFixture.Repository, folder), "*.cs", SearchOption.AllDirectories))
            .Select(File.ReadAllText));
        Each("""(?:ModelBook\.Standard\.Find|Stage\.Add)\("([^"]+)" """, name => Figure(name));
        Each("""EffectBook\.Standard\.\w+\("([^"/]+)" """, Effect);
        Each("""RoomStyle\.Standard\["([^"]+)" """, name => Expect(RoomStyle.Standard.ContainsKey(name), $"chapter {name}"));
        Each("""enum\ AudioId \s* \{ (?: \s* (\w+) [^,}]* ,? )+""", name => Expect(sounds.Contains(name), $"sound {name}"));
        Assert.Empty(missing);

        void Each(string pattern, Action<string> check)
        {
            var names = Regex.Matches(code, pattern, RegexOptions.IgnorePatternWhitespace).SelectMany(match => match.Groups[1].Captures).ToList();
            Assert.NotEmpty(names);
            names.ForEach(name => check(name.Value));
        }
    }

    /// <summary>A template fails at a missing sprite, but one that is named for a later state would fail only when that comes.</summary>
    [Fact]
    public void Every_sprite_and_term_that_the_client_names_is_there()
    {
        var sprites = SpriteBook.Standard.Names.ToHashSet();

        // Media types look like the sprites of the account service's applications.
        var families = sprites.Where(name => name.Contains('/')).Select(name => name.Split('/')[0]).Except(["application"]).ToHashSet();
        var terms = TermReader.Standard.Terms.Keys.SelectMany(key => new[] { key, key[(key.LastIndexOf('/') + 1)..] }).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(Path.Combine(ContentFixture.Repository, "src/Client"), "*.cs", SearchOption.AllDirectories))
        {
            var code = File.ReadAllText(file);
            foreach (var name in Regex.Matches(code, @"(?<!\$)""(([a-z]+)/[\w/-]*\w)""").Where(match => families.Contains(match.Groups[2].Value)))
                Expect(sprites.Contains(name.Groups[1].Value), $"sprite {name} in {Path.GetFileName(file)}");
            foreach (var name in Regex.Matches(code, @"(?:ScriptLocalization|Terms)\.Get\(""([^""]+)""\)").Select(match => match.Groups[1].Value))
                Expect(terms.Contains(name), $"term {name} in {Path.GetFileName(file)}");
        }

        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    static IEnumerable<string> ClipsPlayedIn(GraphDescription? graph) => graph == null
        ? []
        : Behaviour.From(graph).Nodes.Where(node => node.Is<AnimationNode>()).Select(node => $"{node.Field(nameof(AnimationNode.Animation))}");

    void Figure(string name, params string[] clips)
    {
        var model = ModelBook.Standard.Find(name);
        Expect(model != null, $"figure {name}");
        foreach (var clip in clips)
            Expect(model?.Clip(clip) != null, $"clip {clip} of {name}");
    }

    void Effect(string name) => Expect(EffectBook.Standard.Has(name), $"effect {name}");

    void Expect(bool isThere, string what)
    {
        if (!isThere)
            missing.Add(what);
    }

    public void Dispose() => content.Dispose();
}
