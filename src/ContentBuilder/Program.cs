using System.Diagnostics;
using ContentBuilder;
using ContentBuilder.Graphs;
using ContentBuilder.Sounds;

// "build CONTENT OUTPUT" makes the files that the game ships, "show CONTENT ENEMY" prints a stored behaviour as steps,
// "missions CONTENT" what the average hero brings to each mission.
if (args is not (["build", _, _] or ["show", _, _] or ["missions", _]))
{
    Console.Error.WriteLine("use: build CONTENT OUTPUT, show CONTENT ENEMY, or missions CONTENT");
    return 2;
}

var clock = Stopwatch.StartNew();
var build = new ContentBuild(args[1]);
foreach (var problem in build.Problems.Lines) Console.Error.WriteLine(problem);
if (build.Problems.Any) return 1;

if (args[0] == "show")
{
    var enemy = build.Battle.Battle.Enemies.FirstOrDefault(enemy => enemy.View == args[2]);
    foreach (var line in enemy?.Graph == null ? [$"No enemy \"{args[2]}\" with a behaviour."] : GraphPrinter.Print(enemy.Graph, Vocabularies.Enemy)) Console.WriteLine(line);
    return enemy?.Graph == null ? 1 : 0;
}

if (args[0] == "missions")
{
    foreach (var hero in build.Heroes.Heroes) Console.WriteLine($"{hero.Mission}: {hero.Damage} damage a second, {hero.Health} health");
    return 0;
}

GameDataWriter.Write(build, args[2]);
var sounds = new SoundBuild(args[1], build.Problems);
var made = build.Problems.Any ? 0 : sounds.Write(args[2]);
foreach (var problem in build.Problems.Lines) Console.Error.WriteLine(problem);
if (build.Problems.Any) return 1;

Console.WriteLine($"{build.Battle.Battle.Enemies.Length} beings, {build.Rooms.Count} rooms, {build.Campaign.Levels.Count} levels, {build.Texts.Count} texts, {sounds.Sounds.Count} sounds ({made} made) in {clock.ElapsedMilliseconds} ms");
return 0;
