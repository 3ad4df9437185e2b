using Game.UI.Base.Controllers;
using Game.UI.Views;

namespace Benchmarks;

/// <summary>
/// Each window's first opening in a process, on a tour of the lobby and in a mission: from the beginning of the frame in which the tap or the
/// answer asks for it to the end of the first one that draws it.
/// </summary>
static class WindowOpenings
{
    const int Listed = 6, Wanted = 100;

    /// <summary>Of the frames between two openings, one in so many is drawn: what lies below a window was then drawn before the window opens.</summary>
    const int DrawnEvery = 20;

    public static void Run()
    {
        using var game = new PlayedGame(LobbyTour.Account);
        var (player, frames) = (game.Player, game.Timer.Frames);
        var history = player.Service<UIController>().History;
        Dictionary<Type, int> firstFrames = [], lastFrames = [];
        game.Timer.Draws = () =>
        {
            var opening = history.FindAll(item => (item.IsWindow || item.IsPopUp) && item.IsActive && !lastFrames.ContainsKey(item.ViewType));
            foreach (var item in opening)
            {
                firstFrames.TryAdd(item.ViewType, frames.Count);
                if (item.HaveView)
                    lastFrames[item.ViewType] = frames.Count;
            }

            return opening.Count > 0 || frames.Count % DrawnEvery == 0;
        };

        new LobbyTour(player).Run();
        player.StartMission(1, 5);
        player.FightUntil(() => player.CanTap("Pause"));
        player.Tap("Pause");
        player.Pass(1);
        player.Back();
        player.PlayMission();
        player.See<SessionResultWindow>();
        player.Pass(1);

        var times = lastFrames.Select(last => (last.Key.Name, Frames: frames[firstFrames[last.Key]..(last.Value + 1)]))
            .Select(window => (window.Name, window.Frames, Time: Milliseconds(window.Frames)))
            .OrderByDescending(window => window.Time).ToList();
        game.Print($"{times.Count} windows: the median {times[times.Count / 2].Time:0} ms, {times.Count(window => window.Time > Wanted)} over {Wanted} ms");
        foreach (var (name, taken, time) in times.Take(Listed))
            game.Print($"  {name}: {time:0} ms in {taken.Count} frames; the game's own work {taken.Sum(frame => frame.Busy):0} ms on a core");
    }

    /// <summary>A frame begins no sooner than 1/60 s after the one before.</summary>
    static double Milliseconds(List<Frame> frames) => frames.SkipLast(1).Sum(frame => Math.Max(frame.Whole, 1000 / 60.0)) + frames[^1].Whole;
}
