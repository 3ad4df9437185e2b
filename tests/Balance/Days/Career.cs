using ContentBuilder;
using ContentBuilder.Campaign;
using Journeys;
using Kalvo.Engine.Descriptions.Chapters;
using Server;
using Server.Tests;
using Settings.Game.Entity;
using Shared.Types.Dtos;
using Simulation;

namespace Balance.Days;

/// <param name="FirstWins">The missions that were won for the first time.</param>
/// <param name="Gear">What the player wears in the evening.</param>
/// <param name="Quests">How far they are in the evening.</param>
sealed record Day(int Number, int Battles, List<MissionNumber> FirstWins, int GearSteps, int Level, string Gear, List<QuestDto> Quests);

/// <summary>What a player had on coming to a mission.</summary>
sealed record Arrival(Hero Hero, string Gear);

/// <summary>The last mission of a chapter was won.</summary>
sealed record ChapterEnd(int Day, int Level, int BattleGold, string Gear);

/// <summary>
/// One new account on a server of its own, played until the campaign is done: one or two visits a day with six battles each, and more if the player
/// buys energy. He plays the next mission, and once a day a dungeon that he has not won yet.
/// </summary>
sealed class Career(PlayableContent content, int visits, int seed)
{
    public const int BattlesPerVisit = 6;

    /// <summary>The first day of a month and of a week, so that their quests can be fulfilled.</summary>
    static readonly DateTime begin = new(2027, 2, 1, 9, 0, 0, DateTimeKind.Utc);

    static readonly TimeSpan BetweenBattles = TimeSpan.FromSeconds(45);

    readonly SteppedClock clock = new();
    readonly Random random = new(seed);
    readonly HashSet<MissionNumber> won = [];
    Caller server = null!;
    int battleGold;

    public int Visits => visits;
    public Attention Attention { get; init; } = Attention.Average;

    /// <summary>What he spends his crystals on; null when he keeps them.</summary>
    public OfferDescriptor? Wish { get; init; }

    /// <summary>If he ends the campaign before this day, he goes on with its last mission.</summary>
    public int LeastDays { get; init; }

    public int MostDays { get; init; } = 14;

    public List<Day> Days { get; } = [];
    public Dictionary<int, ChapterEnd> ChapterEnds { get; } = [];

    /// <summary>When the campaign was done; null for never.</summary>
    public int? LastDay => ChapterEnds.GetValueOrDefault(content.BossMissions.Last().Number.Chapter)?.Day;

    /// <summary>Each battle of a mission.</summary>
    public Dictionary<MissionNumber, List<Arrival>> Tries { get; } = [];

    public Lobby Lobby { get; private set; } = null!;

    public bool HasWon(MissionNumber mission) => won.Contains(mission);

    IEnumerable<MissionPlan> Open =>
        content.Build.Campaign.Missions.Where(plan => !won.Contains(plan.Number) && (plan.After is not { } parent || won.Contains(parent)));

    MissionPlan? NextMission =>
        Open.FirstOrDefault(plan => plan.Type == MissionType.Mission)
        ?? (Days.Count < LeastDays ? content.BossMissions.Last() : null);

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
            DataFolder = Path.Combine(folder, $"account-{Guid.NewGuid()}"),
            SettingsPath = Path.Combine(folder, GameDataWriter.Settings),
            BundlePath = Path.Combine(folder, GameDataWriter.Bundle),
        });
        using var caller = await Caller.Join(gameServer.Address);
        server = caller;
        Lobby = new Lobby(server, content.Build.Settings.Document, content) { Wish = Wish };
        await Lobby.FollowTutorials();
        while (NextMission != null && Days.Count < Math.Max(MostDays, LeastDays))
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

            // The tutorial leads straight into the first mission.
            if (tried.Count + Days.Count > 0)
                await Lobby.MakeTheRounds(online);
            for (var battle = 0; NextMission is { } next && (battle < BattlesPerVisit || (Lobby.HasBoughtBattles && clock.Now < nextVisit)); battle++)
            {
                tried.Add(Open.Except(tried).FirstOrDefault(plan => plan.Type == MissionType.Dungeon) ?? next);
                online += await Fight(tried[^1]);
                if (won.Contains(tried[^1].Number))
                    firstWins.Add(tried[^1].Number);
                await Lobby.MakeTheRounds(online);
            }

            clock.Pass(Math.Max(0, (nextVisit - clock.Now).TotalSeconds));
        }

        var character = Lobby.Character;
        return new Day(Days.Count + 1, tried.Count, firstWins, Lobby.GearSteps - stepsBefore, character.Level, Lobby.Gear, character.QuestsData.Quests);
    }

    /// <summary>Gives the time that it took.</summary>
    async Task<TimeSpan> Fight(MissionPlan plan)
    {
        var hero = Lobby.HeroFor(plan.Number);
        Tries.TryAdd(plan.Number, []);
        Tries[plan.Number].Add(new Arrival(hero, Lobby.Gear));

        var run = new MissionRun(content, content.MissionOf(plan), hero, random.Next()) { Attention = Attention }.Play();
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
