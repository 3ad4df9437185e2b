using ContentBuilder;
using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;
using Simulation;

namespace Balance;

/// <summary>The content as it was written and as the game reads it, ready to be played on all cores at once.</summary>
sealed class PlayableContent : IDisposable
{
    /// <summary>A level pack has one reader and a graph one cursor at a time, so each thread has its own.</summary>
    readonly ThreadLocal<(BundleDescription Bundle, DescriptionsProvider Descriptions)> ownData;

    readonly BundleDescription bundle;

    public PlayableContent(ContentBuild build)
    {
        Build = build;
        var bytes = GameDataWriter.BundleOf(build);
        bundle = Parser.ToBundleDescription(bytes);
        ownData = new(() =>
        {
            var own = Parser.ToBundleDescription(bytes);
            return (own, new DescriptionsProvider(own.KalvoDescriptions));
        });
    }

    public ContentBuild Build { get; }
    public KalvoDescriptions Battle => bundle.KalvoDescriptions;
    public IEnumerable<GameLevel> Levels => GameLevel.AllIn(bundle.ChaptersDescriptions);

    /// <summary>The tutorials, then missions and dungeons by their numbers.</summary>
    public IEnumerable<MissionPlan> Plans => Build.Campaign.Tutorials.Concat(Build.Campaign.Missions);

    /// <summary>The last mission of each chapter, with the chapter's boss.</summary>
    public IEnumerable<MissionPlan> BossMissions => LastMissions(1);

    /// <summary>So many missions from the end of each chapter; the last of them has the chapter's boss.</summary>
    public IEnumerable<MissionPlan> LastMissions(int count) => Build.Campaign.Missions
        .Where(plan => plan.Type == MissionType.Mission)
        .GroupBy(plan => plan.Number.Chapter)
        .SelectMany(chapter => chapter.TakeLast(count));

    public MissionDescription MissionOf(MissionPlan plan) =>
        bundle.ChaptersDescriptions.Tutorials.Concat(bundle.ChaptersDescriptions.Missions).Single(mission => NumberOf(mission) == plan.Number);

    public MissionPlan PlanOf(MissionDescription mission) => Plans.Single(plan => plan.Number == NumberOf(mission));

    /// <summary>The hero for whom a mission is made. The tutorials have none: they are played with bare hands.</summary>
    public Hero? HeroOf(MissionDescription mission) => Build.Campaign.Heroes.Find(hero => hero.Mission == NumberOf(mission));

    public string RoomOf(GameLevel level) => PlanOf(level.Mission).Steps[level.Step.Index].Rooms[level.Layout].Name;

    public string NameOf(int enemy) => Build.Names.NameOf("enemy", enemy);

    public LevelRun Start(GameLevel level, PlayerDescription player, SimulatedHero hero, int seed) =>
        new(level.Configure(ownData.Value.Bundle, ownData.Value.Descriptions, player, seed), hero);

    public void Dispose() => ownData.Dispose();

    static MissionNumber NumberOf(MissionDescription mission) => new((int)mission.ChapterId, (int)mission.MissionId);
}
