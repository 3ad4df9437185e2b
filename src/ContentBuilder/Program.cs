using System.Diagnostics;
using ContentBuilder;
using ContentBuilder.Bundles;
using ContentBuilder.Checks;
using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using ContentBuilder.Sounds;

const string Usage = """
    build CONTENT OUTPUT   makes the files that the game ships
    show CONTENT NAME      prints the stored behaviour of an enemy, a pet or the companion as steps
    words                  lists the steps and values that behaviours are written with
    names CONTENT CODE     finds what the game's code asks for by a name that the content writes differently
    missions CONTENT       prints what the average hero brings to each mission
    """;

var clock = Stopwatch.StartNew();
return args switch
{
    ["build", var content, var output] => With(content, build => Build(build, content, output)),
    ["show", var content, var name] => With(content, build => Show(build, name)),
    ["names", var content, var code] => CheckNames(content, code),
    ["missions", var content] => With(content, ShowHeroes),
    ["words"] => Print([.. Vocabularies.Enemy.Describe("Enemies"), .. Vocabularies.Pet.Describe("Pets"), .. Vocabularies.Buddy.Describe("The companion")]),
    _ => Fail([Usage]),
};

static int With(string content, Func<ContentBuild, int> work)
{
    if (!Directory.Exists(content))
        return Fail([$"There is no folder {content}."]);

    // What the battle's data shows is looked up among the figures and effects, so these come first.
    var looks = new Problems();
    new AppearanceChecks(content, looks).Run();
    if (looks.Any)
        return Fail(looks.Lines);

    var build = new ContentBuild(content);
    return build.Problems.Any ? Fail(build.Problems.Lines) : work(build);
}

int Build(ContentBuild build, string content, string output)
{
    GameDataWriter.Write(build, output);
    ApplicationIcons.Write(output);
    var sounds = new SoundBuild(content, build.Problems);
    var bundles = new BundleBuild(content, sounds, build.Problems);
    var made = build.Problems.Any ? 0 : sounds.Write(output);
    if (build.Problems.Any)
        return Fail(build.Problems.Lines);

    return Print([$"{build.Battle.Battle.Enemies.Length} beings, {build.Campaign.Rooms.Count} rooms, {build.Campaign.Levels.Count} levels, "
        + $"{build.Texts.Count} texts, {sounds.Sounds.Count} sounds ({made} made), {bundles.Write(output)} bundles in {clock.ElapsedMilliseconds} ms"]);
}

static int CheckNames(string content, string code)
{
    var problems = new Problems();
    new CodeNames(content, code, problems).Check();
    return problems.Any ? Fail(problems.Lines) : 0;
}

static int Show(ContentBuild build, string name)
{
    var graphs = StoredGraph.AllIn(build.Battle.Battle, build.Names).ToList();
    return graphs.Find(graph => graph.Owner == name) is { } found
        ? Print(GraphPrinter.Print(found.Graph, found.Vocabulary, build.Names))
        : Fail([$"No behaviour of \"{name}\"; {Names.Suggestion(name, graphs.Select(graph => graph.Owner))}"]);
}

static int ShowHeroes(ContentBuild build) =>
    Print(build.Campaign.Heroes.Select(hero => $"{hero.Mission}: {hero.Damage} damage a second, {hero.Health} health"));

static int Print(IEnumerable<string> lines)
{
    foreach (var line in lines)
        Console.WriteLine(line);
    return 0;
}

static int Fail(IEnumerable<string> lines)
{
    foreach (var line in lines)
        Console.Error.WriteLine(line);
    return 1;
}
