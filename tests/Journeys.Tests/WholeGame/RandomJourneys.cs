using static Shared.Types.Enums.EquipmentItemRarity;

namespace Journeys.Tests;

/// <summary>A short run of the random player. For a long one by hand, <c>RANDOM_SEEDS=100-149</c> plays 1,000 actions with each of these seeds.</summary>
public class RandomJourneys : Journey
{
    static readonly Account rich = Account.Ready.Strong().MissionDone(2, 3).Level(12).DailyTasksDone()
        .Gold(1_000_000).Crystals(50_000).Energy(200).Keys(ResourceItemType.CommonKey, 5).Keys(ResourceItemType.EpicKey, 3)
        .Items(EquipmentItemType.Weapon, Rare, 6, level: 99).Items(EquipmentItemType.Totem, Common, 7, level: 99).Items(EquipmentItemType.Pet, Uncommon, 4);

    /// <summary>Too weak for the chapter's last mission, and without the means to get up again.</summary>
    static readonly Account poor = Account.Ready.MissionDone(1, 9).Gold(0).Crystals(0).Items(EquipmentItemType.Pet, Common, 3);

    /// <summary>What the client is meant to log when a payment or a sign-in fails, or the server misbehaves.</summary>
    internal static readonly string[] FaultMessages =
        ["Purchase fail reason", "Login filed", "OrvellId Error", "OrvellID Initialization Failed", "Unexpected character encountered while parsing value: <"];

    public static TheoryData<int, int> Runs()
    {
        var (first, last, actions) = Environment.GetEnvironmentVariable("RANDOM_SEEDS")?.Split('-') is [var from, var to]
            ? (int.Parse(from), int.Parse(to), 1000)
            : (0, 1, 150);
        TheoryData<int, int> runs = [];
        for (var seed = first; seed <= last; seed++)
            runs.Add(seed, actions);
        return runs;
    }

    [Theory]
    [MemberData(nameof(Runs))]
    public void Whatever_is_tapped_nothing_throws_every_screen_has_a_way_out_and_the_balances_are_the_servers(int seed, int actions)
    {
        Player.GetsCalendarAtStart = Player.GetsGiftsAtStart = Player.GetsOffersAtStart = Player.GetsAnnouncements = true;
        Player.Expect(FaultMessages);

        // The member of a clan comes ten minutes before all competitions begin, and so is drawn into them.
        var constants = Server.Settings.Constants;
        if (seed % 4 == 2)
            constants.CvcStartOffset = constants.PvpStartOffset = constants.LadderStartOffset = new TimeSpan(2, 9, 10, 0);
        Player.Start((seed % 4) switch { 0 => Account.New, 1 => rich, 2 => rich.InClan(ClanMemberType.Leader), _ => poor });
        var random = new RandomPlayer(Player, seed);
        random.Play(actions);
        Console.Error.WriteLine($"Seed {seed} saw {string.Join(", ", random.ViewsSeen)}");
    }
}
