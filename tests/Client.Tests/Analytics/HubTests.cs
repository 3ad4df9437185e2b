using Game;
using Game.Analytics;
using Game.Core;
using Game.Tutorials;
using Platform;

namespace Client.Tests.Analytics;

public class HubTests : ClientTest
{
    static AnalyticsContext Hub => Service<AnalyticsContext>();

    /// <summary>
    /// The query is lazy: it reads the recorded calls when an assertion walks it. The service's
    /// name comes first in the text, so a prefix picks service and event together.
    /// </summary>
    static IEnumerable<string> Sent(string start) => Services.Calls.Select(call => $"{call.Service} {call.Text}").Where(text => text.StartsWith(start));

    [Fact]
    public void Before_the_first_sign_in_only_special_events_are_kept()
    {
        // The scene is loaded by hand, so that events can be logged before the sign-in, which the
        // test itself requests last.
        Scene.Load(GameClient.GameScene);
        Frames(1);
        Hub.LogBackEndEvent("Early", null);
        Hub.LogTutorial(TutorialStep.start_tutorial);
        Hub.LogSpecialEvent(AnalyticsEvent.Deposit1);
        Player.WaitUntilLoaded();
        Hub.LogTutorial(TutorialStep.start_tutorial);
        Player.Await(Service<ServerAuthorizationController>().GuestAuthorization());

        Assert.Empty(Sent("Pellucor Early").Concat(Sent("Pellucor Tutorial")));
        Assert.Single(Sent("AppsFlyer Deposit1"));
        // One special event reaches two services, and Facebook gets it under a name of its own.
        Assert.Single(Sent("Facebook fb_mobile_initiated_checkout"));
    }

    [Fact]
    public void Steps_go_out_once_in_a_process_and_some_events_once_for_good()
    {
        Start();
        for (var run = 0; run < 2; run++)
        {
            Hub.LogTutorial(TutorialStep.end_tutorial);
            Hub.LogEventOnce("Once", new() { ["text"] = 0.5f, ["number"] = true, ["real"] = 1 / 3.0 });
            Program.Restart();
            Pass(3);
        }

        Assert.Equal(["Pellucor Tutorial: step_id=999, step_name=end_tutorial"], Sent("Pellucor Tutorial"));
        // The parameters come out in the reverse of the order given, with true as 1 and a third
        // cut to fifteen digits.
        Assert.Equal(["Pellucor Once: real=0.333333333333333, number=1, text=0.5"], Sent("Pellucor Once"));
        Assert.Single(Sent("AppsFlyer init"));
    }

    [Fact]
    public void A_report_that_fails_keeps_nothing_from_the_game()
    {
        Start();
        Player.Expect("a report that fails");
        var (signal, heard) = (new Signal<int>(Lifetime.Eternal), 0);
        // The failing report is attached before the subscriber, so an exception that escaped it
        // would keep the 3 from being heard.
        signal.Report(Lifetime.Eternal, _ => throw new InvalidOperationException("a report that fails"));
        signal.Subscribe(Lifetime.Eternal, value => heard = value);
        signal.Fire(3);
        Assert.Equal(3, heard);
    }

    [Fact]
    public void A_payment_is_known_to_the_back_end_by_its_pack()
    {
        Start();
        Hub.LogPayment(new Purchase(new StoreProduct("store.id", "Title", "", 2m, "EUR"), "order 1", "the receipt"), 2.2, "small pack");
        // The back end gets the pack's name, AppsFlyer the shop's id for the product, and no
        // service the receipt.
        Assert.StartsWith("Pellucor purchase: 2, EUR, small pack, order 1", Assert.Single(Sent("Pellucor purchase")));
        Assert.Contains("af_content_id=store.id", Assert.Single(Sent("AppsFlyer af_purchase")));
        Assert.DoesNotContain(Services.Calls, call => call.Text.Contains("the receipt"));
    }

    [Fact]
    public void The_length_of_a_visit_is_sent_once_at_the_next_start()
    {
        // Stands for the visit before, so it must be stored before the start that reports it. The
        // fraction is dropped: 125.7 is sent as 125.
        Preferences.Plain.Set("SessionTime", 125.7f);
        Start();
        Program.Restart();
        Pass(3);
        Assert.Equal(["AppsFlyer SessionTime: time=125, af_success=true"], Sent("AppsFlyer SessionTime"));

        Player.Quit();
        Player.Start();
        Assert.Single(Sent("AppsFlyer SessionTime"));
    }

    [Fact]
    public void A_slow_shop_reports_the_lowest_threshold_that_it_is_below()
    {
        Start();
        var meter = new BankFpsMeter(() => 1, () => 2);
        // The two functions supply trigger_offer and special_offer. Injection has to come before
        // Init, which puts the meter to work.
        Program.Injector.Inject(meter);
        meter.Init(Program.Lifetime);
        // 125 frames of a twelfth of a second are a good ten seconds at 12 frames per second; 15
        // is the lowest threshold above that.
        for (var frame = 0; frame < 125; frame++)
            FrameLoop.Step(1 / 12.0);
        Assert.Equal(["Pellucor store_fps_low: trigger_offer=1, special_offer=2, fps=15"], Sent("Pellucor store_fps_low"));
    }
}
