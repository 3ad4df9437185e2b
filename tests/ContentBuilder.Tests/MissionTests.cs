using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions.Chapters;
using Xunit.Abstractions;

namespace ContentBuilder.Tests;

public sealed class MissionTests(ITestOutputHelper output)
{
    const int Runs = 12;

    /// <summary>The tutorial is played with bare hands, a mission with the gear that it is made for.</summary>
    [Theory]
    [InlineData(ChapterId.Tutorial, 1)]
    [InlineData(ChapterId.Tutorial, 2)]
    [InlineData(ChapterId.Chapter1, 1)]
    [InlineData(ChapterId.Chapter1, 2)]
    [InlineData(ChapterId.Chapter1, 3)]
    [InlineData(ChapterId.Chapter1, 4)]
    [InlineData(ChapterId.Chapter1, 5)]
    public void The_first_missions_are_won_from_end_to_end(ChapterId chapter, int number)
    {
        var hero = Shipped.Game.Build.Campaign.Heroes.Find(hero => hero.Mission == new MissionNumber((int)chapter, number));
        var runs = Enumerable.Range(1, Runs).AsParallel().Select(seed =>
        {
            var bundle = Shipped.Game.ReadBundle();
            var missions = bundle.ChaptersDescriptions.Missions.Concat(bundle.ChaptersDescriptions.Tutorials);
            var run = new MissionRun(bundle, missions.Single(mission => mission.ChapterId == chapter && (int)mission.MissionId == number), hero, seed);
            return (Run: run, Loss: run.Play());
        }).ToList();

        var losses = runs.Select(run => run.Loss).OfType<string>().ToList();
        Assert.True(losses.Count <= Runs / 4, string.Join('\n', losses));

        var won = runs.Where(run => run.Loss == null).Select(run => run.Run).ToList();
        var (seconds, health) = (won.Average(run => run.Ticks) / 30, won.Average(run => run.HealthLeft));
        output.WriteLine($"{chapter} {number}: {won.Count} of {Runs} won in {seconds:0} s, with {health:P0} of the health left");
        losses.ForEach(output.WriteLine);
    }
}
