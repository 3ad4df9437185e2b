/*
 * Checks timers that end by server time, and delays that run on while the clock's scale is 0. The
 * constructor brings the game to a quiet state and then records finished timers in said; events
 * and delays write into the same list, so its order shows what came first. In counts from the
 * current server time, so it must be called after that time is set.
 */
using Game.Controllers.States;
using Game.Core;
using Platform;

namespace Client.Tests.Core;

public class TimerTests : ClientTest
{
    readonly TimerController timers;
    readonly List<string> said = [];

    public TimerTests()
    {
        Start();
        timers = Program.Resolve<TimerController>()!;

        // Every answer sets the server's time, so no call may be made from here on. The quests have left a timer.
        Service<IStateManager>().SetState(GameState.Comics);
        Frames(5);
        timers.ClearAllTimers(TimerKind.DailyQuest);
        timers.OnTimerIsOver.Subscribe(Program.Lifetime, (action, timer) => said.Add($"{action} {timer.Id}"));
    }

    static DateTime In(double seconds) => global::Game.Game.ServerTime.AddSeconds(seconds);

    [Fact]
    public void Timers_are_over_by_server_time_with_one_event_a_second_on_the_way()
    {
        // Puts server time five hours ahead of the local clock, so a timer that went by the local
        // clock would not end here.
        global::Game.Game.UpdateServerTime(Clock.Utc.AddHours(5));
        var timer = new TimerInfo(TimerKind.SpecialOffers, In(4.5), 7);
        timer.AddEvent(In(1.5), () => said.Add("b"));
        timer.AddEvent(In(1.5), () => said.Add("c"));
        timer.AddEvent(In(0.5), () => said.Add("a"));
        // Lies after the timer's end at 4.5, as the next one lies before now, so neither is heard.
        timer.AddEvent(In(5), () => said.Add("too late"));
        timer.AddEvent(In(-1), () => said.Add("too early"));
        timers.AddTimer(timer);
        timers.AddTimer(new TimerInfo(TimerKind.SpecialOffers, In(60), 8));
        timers.AddTimer(new TimerInfo(TimerKind.ChestAd, In(60)));
        timers.AddTimer(new TimerInfo(TimerKind.ChestAd, In(90)));

        Pass(0.9);
        // a was due at 0.5 but is still silent at 0.9: an event isn't called at its exact moment.
        Assert.Empty(said);
        Pass(5);
        Assert.Equal(["a", "b", "c", "Finished 7"], said);
        Assert.Equal(2, Logged.Count(entry => entry.Text.StartsWith("TimerInfo: try to add")));
        Assert.Equal(8, timers.GetTimerInfo(TimerKind.SpecialOffers).Single().Id);
        Assert.Single(timers.GetTimerInfo(TimerKind.ChestAd));
        // The ChestAd timer for 60 stayed and the one for 90 was refused: after 5.9 seconds the
        // latter would show over 80.
        Assert.Equal("55s", timers.GetTimerValueInString(TypeFormatTime.Minute, TimerKind.ChestAd, shortFormat: true));
        Assert.Null(timers.GetTimerValueInString(TypeFormatTime.Minute, TimerKind.DailyQuest));
    }

    [Fact]
    public void A_standing_game_holds_timers_but_not_delays()
    {
        var (slow, still) = (Program.Lifetime.DefineNested(), Program.Lifetime.DefineNested());
        timers.Scale(slow.Lifetime, 0.5f);
        timers.Scale(still.Lifetime, 0);
        slow.Terminate();
        // Ending the slow scale must not lift the standing one.
        Assert.Equal(0, Clock.Scale);

        timers.AddTimer(new TimerInfo(TimerKind.DailyQuest, In(1)));
        timers.Delay(Program.Lifetime, 1.5f, () => said.Add("delay"));
        var ended = Program.Lifetime.DefineNested();
        timers.Delay(ended.Lifetime, 1, () => said.Add("never"));
        timers.NextUpdate(Program.Lifetime, () => said.Add("next"));
        Frames(1);
        ended.Terminate();
        Pass(1.4);
        Assert.Equal(["next"], said);
        Pass(2);
        Assert.Equal(["next", "delay"], said);

        still.Terminate();
        Assert.Equal(1, Clock.Scale);
        Pass(1.1);
        // The timer was due after 1 second, yet it outlasted more than 3 seconds of standing still
        // and ends only once the scale is 1 again.
        Assert.Equal("Finished 0", said[^1]);
    }
}
