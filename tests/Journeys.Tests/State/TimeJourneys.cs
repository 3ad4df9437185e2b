using Game.Controllers.States;
using Game.Core;
using Game.UI;
using Shared.Protocol.Lobby;

namespace Journeys.Tests.State;

public class TimeJourneys : StateJourney
{
    const string Poll = "/changes/status", OnlineState = "/reward/online/get";

    TimeSpan Period => Server.Settings.Constants.EnergyRegenPeriod;

    [Fact]
    public void Energy_comes_back_point_by_point_without_the_server_and_stops_at_the_cap()
    {
        var max = Server.Settings.Constants.EnergyMax;
        Start(Account.Ready.Energy(max - 3));
        var energy = Player.Service<UserEnergyController>();
        var seen = new List<int>();
        energy.Energy.SubscribeOnChange(Root.Context.Lifetime, value => seen.Add(value.Current));
        Assert.InRange(energy.RemainingTime, Period - TimeSpan.FromSeconds(20), Period + TimeSpan.FromSeconds(1));

        var calls = Player.CallsDuring(() => Player.Skip(Period * 5, frameSeconds: 20));

        Assert.Equal([max - 2, max - 1, max], seen);
        Assert.Equal(TimeSpan.Zero, energy.RemainingTime);
        Assert.DoesNotContain(calls, call => call.EndsWith("/character/energy"));
    }

    [Fact]
    public void Energy_that_is_spent_from_the_cap_does_not_come_back_before_a_whole_period()
    {
        var max = Server.Settings.Constants.EnergyMax;
        Start(Account.Ready.Energy(max - 1));
        Player.Skip(Period * 2.5, frameSeconds: 20);
        Assert.Equal(max, User.Energy.Current);

        Player.Await(Rpc.Request(new BattleBeginRequest { Chapter = 1, Mission = 1 }));
        Player.Pass(1);

        Assert.Equal(max - Server.Settings.Constants.EnergyForBattle, User.Energy.Current);
    }

    [Fact]
    public void After_several_periods_the_server_is_asked_once()
    {
        Start(Account.Ready.Energy(0));

        var calls = Player.CallsDuring(() =>
        {
            Player.Skip(Period * 7.5);
            Player.Pass(5);
        });

        Assert.Equal(7, User.Energy.Current);
        Assert.Single(calls, call => call.EndsWith("/character/energy"));
    }

    [Fact]
    public void Energy_comes_back_also_after_the_clock_was_put_back()
    {
        Start(Account.Ready.Energy(0));
        User.EnergyChangedTime += TimeSpan.FromHours(5).ToGameTime();

        Player.Skip(Period * 2.5, frameSeconds: 20);

        Assert.Equal(2, User.Energy.Current);
    }

    [Fact]
    public void A_client_left_alone_for_a_day_sends_its_poll_and_little_else()
    {
        Start(Account.Ready.Energy(0));

        var calls = Player.CallsDuring(() => Player.Skip(TimeSpan.FromHours(25), frameSeconds: 15));

        // Each frame counts one second online, so every reward of the day is reached; each of them and the new day ask once.
        var others = calls.Where(call => !call.EndsWith(Poll)).CountBy(call => call).ToList();
        var thresholds = OnlineTime.RewardList.DistinctBy(row => row.TimeThresholdMin).Count();
        Assert.All(others, call => Assert.True(call.Value <= Allowed(call.Key), string.Join(", ", others)));
        Assert.Contains(others, call => call.Key.EndsWith("/quests/get"));
        Assert.Equal(Player.OnServer.Inventory.Energy, User.Energy.Current);

        // Two stages of the ladder end on this day; each is noticed by its countdown, the server's flag and the timer.
        int Allowed(string call) => call.EndsWith(OnlineState) ? 2 * thresholds + 1 : call.EndsWith("/tournaments") ? 6 : 3;
    }

    [Fact]
    public void A_failing_server_is_not_asked_every_second_for_a_reached_reward_or_the_new_day()
    {
        Start();
        Server.SetFaults(new { Path = "*" + OnlineState, Status = 500, Calls = 1000 });
        Player.Expect("500", OnlineState);
        var first = OnlineTime.TargetReward!;

        var calls = Player.CallsDuring(() =>
        {
            Player.Skip(TimeSpan.FromSeconds(first.Time * 60 + 10), frameSeconds: 1);
            Assert.True(OnlineTime.HaveUnclaimedRewards);
            Player.Skip(TimeSpan.FromSeconds(OnlineTime.TimeToReset));
            Player.Pass(10);
        });

        Assert.InRange(calls.Count(call => call.EndsWith(OnlineState)), 2, 7);
        Assert.False(OnlineTime.HaveUnclaimedRewards);
        Assert.InRange(first.Time * 60 - OnlineTime.TimeToNextReward, 5, 11);
    }

    [Fact]
    public void A_reward_can_be_claimed_on_the_next_day_too_with_its_popup_still_open()
    {
        Start();
        var first = OnlineTime.TargetReward!;
        Player.Service<UIConfig>().TimeProgressPupup.Open();
        for (var day = 0; day < 2; day++)
        {
            Player.Skip(TimeSpan.FromSeconds(first.Time * 60 + 10), frameSeconds: 1);
            Player.Tap(ScriptLocalization.Button_Claim);
            Player.Until(() => OnlineTime.ClamedRewards is [_]);
            Player.Skip(TimeSpan.FromSeconds(OnlineTime.TimeToReset + 5));
            Player.Pass(5);
        }
    }

    [Fact]
    public void In_a_battle_nothing_is_asked_and_the_new_day_is_made_up_for_afterwards()
    {
        Start();
        var states = Player.Service<IStateManager>();
        states.SetState(GameState.PlayEmpty);

        var during = Player.CallsDuring(() =>
        {
            Player.Skip(TimeSpan.FromSeconds(OnlineTime.TimeToReset));
            Player.Pass(5);
        });
        Assert.DoesNotContain(during, call => call.EndsWith(Poll) || call.EndsWith(OnlineState));

        var atOnce = Player.CallsDuring(() =>
        {
            states.SetState(GameState.Menu);
            Player.Frames(2);
        });
        var later = Player.CallsDuring(() => Player.Pass(3));
        Assert.Contains(atOnce, call => call.EndsWith(Poll));
        Assert.Single(atOnce.Concat(later), call => call.EndsWith(OnlineState));
        Assert.True(OnlineTime.TimeToReset > 0);
    }

    [Fact]
    public void A_device_whose_clock_jumps_loses_no_time_online()
    {
        Start();
        Player.Skip(TimeSpan.FromSeconds(30), frameSeconds: 1);
        var left = OnlineTime.TimeToNextReward;

        // Each answer of the server corrects the clock.
        for (var frame = 0; frame < 70; frame++)
        {
            Root.ServerTimeWithOffset.Offset += TimeSpan.TicksPerDay;
            Player.Frames(1);
        }

        Player.Pass(2);
        Assert.InRange(OnlineTime.TimeToNextReward, left - 10, left);

        Player.Skip(TimeSpan.FromSeconds(OnlineTime.TimeToReset + 5));
        Player.Pass(2);
        Assert.InRange(OnlineTime.TimeToNextReward, left + 10, left + 40);
    }

    [Fact]
    public void A_clock_that_is_put_right_puts_the_ends_of_all_timers_right()
    {
        Server.Settings.Constants.NumberOfLogInsToShowSpecialOffers = 0;
        Server.Settings.Version = new Version(99, 0);
        Player.GetsOffersAtStart = true;
        Server.MoveClock(TimeSpan.FromDays(90));
        Start(Account.Ready.ChapterDone(1));
        var timers = Player.Service<TimerController>();
        Assert.Equal(["DailyQuest", "SpecialOffers", "Tournament", "TriggeredOffers"], Running().Keys.Order());

        Server.MoveClock(TimeSpan.FromDays(-90));
        Player.Pass(5);

        Assert.All(Running(), timer => Assert.InRange(timer.Value, Server.Now, Server.Now.AddDays(30)));
        Assert.InRange(OnlineTime.TimeToReset, 0, TimeSpan.FromDays(1).TotalSeconds);

        Dictionary<string, DateTime> Running() => Enum.GetValues<TimerKind>().SelectMany(timers.GetTimerInfo)
            .GroupBy(timer => $"{timer.TimerKind}").ToDictionary(kind => kind.Key, kind => kind.Max(timer => timer.FinishTime));
    }

    [Fact]
    public void The_time_online_outlasts_a_restart_and_is_never_behind_a_claimed_reward()
    {
        Start();
        Player.Skip(TimeSpan.FromSeconds(30), frameSeconds: 1);
        var left = OnlineTime.TimeToNextReward;
        Player.Kill();
        Start();
        Assert.InRange(OnlineTime.TimeToNextReward, left - 15, left);

        var third = OnlineTime.RewardInfoList[2];
        Player.Await(OnlineTime.ClaimReward(third.Descriptor.Number));
        Player.Until(() => OnlineTime.RewardInfoList[2].Claimed);
        Assert.True(OnlineTime.RewardInfoList[1].CanClaim);
    }
}
