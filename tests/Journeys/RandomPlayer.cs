using System.Numerics;
using Game.UI.Base.Components;
using Game.UI.Map;
using Platform;
using Server.Http;

namespace Journeys;

/// <summary>
/// Taps, drags, types and presses the back key at random. The server fails in half of the stretches between two checks, its answers are late in
/// half, and the program is killed in a third of them; after that some calls fail once. Each stretch has a frame rate of its own. The seed
/// decides what is done; the game draws its own chances, so two runs of a seed part after a while, and a
/// failure tells the last actions.
/// </summary>
public sealed class RandomPlayer(ScriptedPlayer player, int seed)
{
    const int ActionsBetweenChecks = 200, RememberedActions = 30;

    static readonly string[] texts =
        ["Fern", "Night Owls", "a", "  ", "Совёнок", "{7}", "<b>bold", "<color=red>", "'; --", "%_\\", "🦉🦉🦉", "12345678", "fern@example.org", new('W', 300)];

    static readonly Key[] editingKeys = [Key.Enter, Key.Enter, Key.Backspace, Key.Delete, Key.Left, Key.Home, Key.Tab];
    static readonly string[] faultKinds = ["Status", "Nonsense", "DropBefore", "DropAfter", "Half", "Delay"];
    static readonly int[] statuses = [500, 503, 504], pauses = [0, 0, 1, 3, 8, 15, 25, 40, 55, 70, 85], minutesAway = [0, 0, 1, 7, 45, 600, 1500];

    static readonly int[] frameRates = [15, 60, 60, 144, 165];

    readonly Random random = new(seed);
    readonly Dictionary<string, int> tapCounts = [];
    readonly Queue<string> lastActions = [];
    bool doesServerFail, isKilled;

    /// <summary>The views that were open at some time.</summary>
    public SortedSet<string> ViewsSeen { get; } = [];

    /// <summary>From time to time, and at the end, the faults stop and the player must find the lobby, with the server's balances.</summary>
    public void Play(int actions)
    {
        // The screen check would take what is typed here for the game's own texts.
        player.Expect("{7}", "WWWWW");
        var done = 0;
        try
        {
            while (done++ < actions)
            {
                if (done % ActionsBetweenChecks == 1)
                    BeginStretch();
                if (!FrameLoop.IsRunning)
                    LaunchWithFaults();
                Act();
                player.Frames(Any(pauses));
                if (done % ActionsBetweenChecks == 0 || done == actions)
                    Check();
            }
        }
        catch (JourneyException failure)
        {
            throw new JourneyException($"{failure.Message}\nSeed {seed}, up to action {done}:\n{string.Join("\n", lastActions)}");
        }
    }

    void BeginStretch()
    {
        doesServerFail = random.Next(2) == 0;
        isKilled = random.Next(3) == 0;
        player.LongestAnswer = random.Next(2) * 2;
        player.FramesPerSecond = Any(frameRates);
        lastActions.Enqueue($"{player.FramesPerSecond} frames a second, answers within {player.LongestAnswer} s");
    }

    /// <summary>Some calls fail once during this start. What the client asks for only once must come all the same.</summary>
    void LaunchWithFaults()
    {
        player.Server.SetFaults([.. Routes.All.Keys.Where(_ => random.Next(5) == 0).Select(path => new { Path = path })]);
        player.Launch();
    }

    void Act()
    {
        var views = Sight.All<UIView>().ConvertAll(view => view.GetType().Name);
        ViewsSeen.UnionWith(views);
        (int Weight, Func<string> Do)[] actions =
        [
            (560, () => Tap(times: 1)),
            (70, () => Tap(times: 2)),
            (60, ClickAnywhere),
            (50, Drag),
            (40, Wheel),
            (70, Back),
            (Interface.IsTyping ? 900 : 5, Type),
            (player.IsInGame && player.World is { Control.IsPlaying: true } ? 2500 : 0, Fight),
            (player.IsInGame && player.PointedAt != null ? 400 : 0, FollowHand),
            (20, Wait),
            (10, Minimise),
            (doesServerFail ? 100 : 0, Disturb),
            (isKilled ? 15 : 0, Kill),
        ];
        var left = random.Next(actions.Sum(action => action.Weight));
        lastActions.Enqueue($"{views.LastOrDefault()}: {actions.First(action => (left -= action.Weight) < 0).Do()}");
        if (lastActions.Count > RememberedActions)
            lastActions.Dequeue();
    }

    void Check()
    {
        player.Server.SetFaults();
        if (!FrameLoop.IsRunning)
            player.Launch();

        // A lesson is left to the random taps.
        if (player.IsInGame && player.IsInTutorial && random.Next(3) > 0)
            return;

        player.ReturnToLobby();
        player.CheckBalances();
    }

    /// <summary>Taps one of three random targets, the one tapped least so far: that leads further into the game than an even draw.</summary>
    string Tap(int times)
    {
        var targets = Sight.Targets().ConvertAll(target => (Name: Sight.PathOf(target.Thing), target.Place));
        if (Sight.All<MapMission>() is [_, ..] stones && targets.Exists(target => target.Name.EndsWith("Play button")))
            targets.Add(("a stone of the map", Host.MiddleOf(Any(stones).Object)));
        if (targets is [])
            return Wait();

        var (name, place) = Enumerable.Range(0, 3).Select(_ => Any(targets)).MinBy(target => tapCounts.GetValueOrDefault(target.Name));
        tapCounts[name] = tapCounts.GetValueOrDefault(name) + 1;
        if (times == 1)
            player.Click(place);
        else
            player.DoubleTap(place);

        return $"tap {times} x {string.Join('/', name.Split('/').TakeLast(4))}";
    }

    string ClickAnywhere()
    {
        var place = AnyPixel();
        player.Click(place);
        return $"click {place}";
    }

    string Drag()
    {
        var (from, to) = (AnyPixel(), AnyPixel());
        player.Drag(from, to);
        return $"drag {from} {to}";
    }

    string Wheel()
    {
        player.Wheel(AnyPixel(), random.Next(-6, 12));
        return "wheel";
    }

    string Back()
    {
        player.Back();
        return "back";
    }

    string Type()
    {
        var (text, key) = (Any(texts), Any(editingKeys));
        player.Host.ReportText(text);
        player.Frames();
        player.Press(key);
        return $"type {text[..Math.Min(text.Length, 20)]} {key}";
    }

    /// <summary>Random steering would never leave the first room.</summary>
    string Fight()
    {
        var end = Clock.RealNow + random.Next(1, 8);
        player.FightUntil(() => Clock.RealNow > end || !player.IsInGame || player.World is not { Control.IsPlaying: true }, answersWindows: false);
        return "fight";
    }

    string FollowHand()
    {
        player.Click(Host.MiddleOf(player.PointedAt!.Object));
        return "follow the hand";
    }

    string Wait()
    {
        player.Pass(random.NextDouble() * 2);
        return "wait";
    }

    string Minimise()
    {
        var time = TimeSpan.FromMinutes(Any(minutesAway), seconds: 2);
        player.Minimise(time);
        return $"minimise for {time}";
    }

    /// <summary>The poll for changes would use up every fault, so most of them wait for a call that acts.</summary>
    string Disturb()
    {
        string[] paths = ["*", "*", "*/battle/*", "*/inventory/*", "*/market/*", "*/talents/*", "*claim*", "*/clan*"];
        var fault = new { Path = Any(paths), Kind = Any(faultKinds), Status = Any(statuses), Delay = TimeSpan.FromSeconds(0.2), Calls = random.Next(1, 8) };
        player.Server.SetFaults(fault);
        return $"fault {fault}";
    }

    string Kill()
    {
        player.Kill();
        return "kill";
    }

    Vector2 AnyPixel() => ScriptedPlayer.Pixel(random.NextSingle(), random.NextSingle());

    T Any<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
}
