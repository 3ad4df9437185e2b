using ContentBuilder;
using ContentBuilder.Campaign;
using Journeys;
using Kalvo.Engine.Descriptions.Chapters;
using Server;
using Server.Tests;
using Simulation;

namespace Balance.Days;

/// <param name="FirstWins">The missions that were won for the first time.</param>
/// <param name="Gear">What the player wears in the evening.</param>
sealed record Day(int Number, int Battles, List<MissionNumber> FirstWins, int GearSteps, int Level, string Gear);

/// <summary>What a player had on coming to a mission.</summary>
sealed record Arrival(Hero Hero, string Gear);

/// <summary>The last mission of a chapter was won.</summary>
sealed record ChapterEnd(int Day, int Level, int BattleGold, string Gear);

/// <summary>
/// One new account of an average player on a server of its own, played until the campaign is done: one or two visits a day with six battles each.
/// He plays the next mission, and once a day a dungeon that he has not won yet.
/// </summary>
/// <param name="leastDays">With the campaign done before, he goes on with its last mission.</param>
sealed class Career(PlayableContent content, int visits, int seed, int leastDays = 0)
{
    public const int BattlesPerVisit = 6;
    const int MostDays = 14;

    /// <summary>The first day of a month, so that its quests can be fulfilled.</summary>
    static readonly DateTime begin = new(2030, 2, 1, 9, 0, 0, DateTimeKind.Utc);

    static readonly TimeSpan BetweenBattles = TimeSpan.FromSeconds(45);

    readonly SteppedClock clock = new();
    readonly Random random = new(seed);
    readonly HashSet<MissionNumber> won = [];
    Caller server = null!;
    int battleGold;

    public int Visits => visits;
    public List<Day> Days { get; } = [];
    public Dictionary<int, ChapterEnd> ChapterEnds { get; } = [];

    /// <summary>Each battle of a mission.</summary>
    public Dictionary<MissionNumber, List<Arrival>> Tries { get; } = [];

    public Lobby Lobby { get; private set; } = null!;

    public bool HasWon(MissionNumber mission) => won.Contains(mission);

    IEnumerable<MissionPlan> Open =>
        content.Build.Campaign.Missions.Where(plan => !won.Contains(plan.Number) && (plan.After is not { } parent || won.Contains(parent)));

    MissionPlan? NextMission =>
        Open.FirstOrDefault(plan => plan.Type == MissionType.Mission)
        ?? (Days.Count < leastDays ? content.BossMissions.Last() : null);

    public static List<Career> PlayAll(PlayableContent content, IEnumerable<Career> careers)
    {
        var folder = Directory.CreateTempSubdirectory("tolvane-days-");
        try
        {
            GameDataWriter.Write(content.Build, folder.FullName);
            return Cores.Map(careers, career => career.Play(folder.FullName).GetAwaiter().GetResult());
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <param name="folder">Holds the game's built files, and takes the account.</param>
    async Task<Career> Play(string folder)
    {
        clock.Pass((begin - clock.Now).TotalSeconds);
        await using var gameServer = await GameServer.Start(new ServerOptions
        {
            Port = 0,
            Time = clock,
            DataFolder = Path.Combine(folder, $"account-{visits}-{seed}"),
            SettingsPath = Path.Combine(folder, GameDataWriter.Settings),
            BundlePath = Path.Combine(folder, GameDataWriter.Bundle),
        });
        using var caller = await Caller.Join(gameServer.Address);
        server = caller;
        Lobby = new Lobby(server, content.Build.Settings.Document, content);
        await Lobby.FollowTutorials();
        while (NextMission != null && Days.Count < Math.Max(MostDays, leastDays))
            Days.Add(await PlayDay());
        return this;
    }

    async Task<Day> PlayDay()
    {
        var stepsBefore = Lobby.GearSteps;
        var firstWins = new List<MissionNumber>();
        var tried = new List<MissionPlan>();
        var online = TimeSpan.Zero;
        for (var visit = 0; visit < visits; visit++)
        {
            var nextVisit = clock.Now + TimeSpan.FromDays(1) / visits;
            await server.SignIn();
            for (var battle = 0; battle < BattlesPerVisit && NextMission is { } next; battle++)
            {
                // The tutorial leads straight into the first mission.
                if (won.Count > 0)
                    await Lobby.MakeTheRounds(online);
                tried.Add(Open.Except(tried).FirstOrDefault(plan => plan.Type == MissionType.Dungeon) ?? next);
                online += await Fight(tried[^1]);
                if (won.Contains(tried[^1].Number))
                    firstWins.Add(tried[^1].Number);
            }

            await Lobby.MakeTheRounds(online);
            clock.Pass((nextVisit - clock.Now).TotalSeconds);
        }

        return new Day(Days.Count + 1, tried.Count, firstWins, Lobby.GearSteps - stepsBefore, Lobby.Character.Level, Lobby.Gear);
    }

    /// <summary>Gives the time that it took.</summary>
    async Task<TimeSpan> Fight(MissionPlan plan)
    {
        var hero = Lobby.HeroFor(plan.Number);
        Tries.TryAdd(plan.Number, []);
        Tries[plan.Number].Add(new Arrival(hero, Lobby.Gear));

        var run = new MissionRun(content, content.MissionOf(plan), hero, random.Next()) { Attention = Attention.Average }.Play();
        var receipt = BattleReceipt.Of(run, content.Build.Settings.Document, random);
        await server.Fight(receipt);
        battleGold += receipt.GainedGold;
        if (run.IsWon)
            won.Add(plan.Number);
        if (NextMission?.Number.Chapter != plan.Number.Chapter && plan.Type == MissionType.Mission)
            ChapterEnds[plan.Number.Chapter] = new ChapterEnd(Days.Count + 1, Lobby.Character.Level, battleGold, Lobby.Gear);

        var time = TimeSpan.FromSeconds(run.Levels.Sum(level => level.Seconds)) + BetweenBattles;
        clock.Pass(time.TotalSeconds);
        return time;
    }
}
