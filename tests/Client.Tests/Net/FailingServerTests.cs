/*
 * Plays a purchase against a test server that misbehaves on request, and checks what the caller,
 * the listeners and the player get to see. The constructor signs in before each case; a test then
 * typically sets a fault with Disturb, sends with Ask or Send, and checks with AssertPurchases how
 * many purchases took place. Ask gives the finished answer, while Send returns one that may still
 * be unresolved and is awaited with Wait. Faults are written as fragments of JSON, hence the raw
 * strings.
 */
using Game;
using Game.Net;
using Platform;
using Shared.Protocol.Lobby;

namespace Client.Tests.Net;

/// <summary>Whatever the server does, nothing is lost and nothing is granted twice.</summary>
public class FailingServerTests : NetworkTest
{
    public FailingServerTests() => SignIn();

    /// <summary>
    /// 418 has no name in the enum, so its number is printed in both places: [418:418]. 504 is the
    /// one case here that also reports ServerNotReachable, followed by Ok.
    /// </summary>
    [Theory]
    [InlineData(503, "[ServiceUnavailable:503]", false)]
    [InlineData(500, "[InternalServerError:500]", false)]
    [InlineData(418, "[418:418]", false)]
    [InlineData(504, "[GatewayTimeout:504]", true)]
    public void An_error_status_is_a_result_and_only_504_tells_of_an_unreachable_server(int status, string logged, bool isUnreachable)
    {
        var (states, errors) = (new List<NetworkState>(), new List<UiErrorInfo>());
        Rpc.OnNetworkStateChanged.Subscribe(Program.Lifetime, states.Add);
        Rpc.UIEvents.OnError.Subscribe(Program.Lifetime, errors.Add);
        Disturb($""" "Status":{status} """);

        var answer = Ask(Purchase);
        Assert.Equal(((ResponseStatusCode)status, ErrorCode.UnknownError, false, null), (answer.Status, answer.Error, answer.IsNetworkError, answer.Result));
        Assert.Contains(Rpc.Logs.Collection, entry => entry.Key == $"/lobby/api/v1/market/offer/purchase {logged}");
        Assert.Equal([new(answer.Status, answer.Error, typeof(MarketOfferPurchaseResponse))], errors);

        AssertPurchases(0);
        Assert.Equal(isUnreachable ? [NetworkState.ServerNotReachable, NetworkState.Ok] : [], states);
    }

    /// <summary>
    /// 999 is given as a cast number and must arrive unchanged; a bare status 400 brings no code
    /// and becomes UnknownError.
    /// </summary>
    [Theory]
    [InlineData(""" "Code":127 """, ErrorCode.DeniedDueToBan)]
    [InlineData(""" "Code":999 """, (ErrorCode)999)]
    [InlineData(""" "Status":400 """, ErrorCode.UnknownError)]
    public void A_refusal_brings_its_code_to_the_caller_and_to_the_game(string fault, ErrorCode code)
    {
        ErrorCode? told = null;
        Rpc.OnErrorCode.Subscribe(Program.Lifetime, it => told = it);
        Disturb(fault);
        var answer = Ask(Purchase);
        Assert.Equal((ResponseStatusCode.BadRequest, code, code), (answer.Status, answer.Error, told));
    }

    [Fact]
    public void A_conflict_waits_for_the_player()
    {
        Disturb(""" "Status":409 """);
        // The answer comes only after the click below, so the call is sent without waiting for it.
        var conflict = Send(Purchase);
        Player.Until(() => Popup != null);
        Assert.False(conflict.Resolved);
        Popup!.OnApplyClick();
        Assert.Equal(ResponseStatusCode.Conflict, Wait(conflict).Status);
    }

    [Fact]
    public void Nonsense_is_a_failure_and_the_next_call_works()
    {
        Player.Expect("can't be read");
        Disturb(""" "Kind":"Nonsense" """);
        var answer = Ask(Purchase);
        Assert.Equal(((ResponseStatusCode)0, ErrorCode.UnknownError, false), (answer.Status, answer.Error, answer.IsNetworkError));
        Assert.Equal(1, Logged.Count(entry => entry.Type == LogType.Exception));
        // Two calls, one purchase: the call with the unreadable answer bought nothing.
        Ask(Purchase);
        AssertPurchases(1);
    }

    [Theory]
    [InlineData(""" "Kind":"Half" """)]
    [InlineData(""" "Kind":"DropAfter","Calls":2 """)]
    [InlineData(""" "Kind":"Delay","Delay":"00:10:00" """)]
    public void A_lost_or_late_answer_is_asked_for_again_behind_a_spinner(string fault)
    {
        var (spinner, shown) = (Service<ServiceSpinnerController>(), new List<bool>());
        spinner.OnVisibilityChanged.Subscribe(Program.Lifetime, () => shown.Add(spinner.IsVisible));
        Disturb(fault);

        // The caller sees one success; the repeats stay behind the spinner, which shows and hides
        // once. The single purchase shows that a repeated call isn't carried out again.
        Assert.True(Ask(Purchase).IsSuccess);
        Assert.Equal([true, false], shown);
        Assert.Null(Popup);
        AssertPurchases(1);
    }

    [Fact]
    public void With_a_dead_server_calls_wait_for_the_player()
    {
        var (states, failures) = (new List<ConnectionState>(), new List<bool>());
        Service<ConnectionStateWatcher>().OnConnectionStateChanged.Subscribe(Program.Lifetime, states.Add);
        Service<LostPackageController>().OnPacketFailure.Subscribe(Program.Lifetime, packet => failures.Add(packet.Failed));
        Server.Stop();

        var (first, second) = (Send(Purchase), Send(Purchase));
        Player.Until(() => Popup != null);
        // Leaves time for further attempts: the failures must stay at three while the popup is
        // open.
        Frames(30);
        // Across both calls, two failures are reported with Failed unset and the third with it
        // set.
        Assert.Equal([false, false, true], failures);
        Assert.Equal((false, false, NetworkState.Ok), (first.Resolved, second.Resolved, Rpc.LastNetworkState));

        Server.Start();
        Popup!.OnApplyClick();
        // One click sets both calls going again, and as separate purchases they count as 2.
        Assert.True(Wait(first).IsSuccess && Wait(second).IsSuccess);
        Assert.Equal([ConnectionState.Disconnected, ConnectionState.Connecting, ConnectionState.Connected], states);
        AssertPurchases(2);
    }

    [Fact]
    public void A_call_that_is_resent_the_moment_it_fails_goes_out_once()
    {
        var lost = Service<LostPackageController>();
        // Resends from inside the failure event, on top of the retry that lost calls get anyway;
        // the single purchase shows that the two don't add up.
        lost.OnPacketFailure.Subscribe(Program.Lifetime, _ => lost.ResendLast());
        Disturb(""" "Kind":"DropBefore","Calls":3 """);
        Ask(Purchase);
        AssertPurchases(1);
    }

    [Fact]
    public void A_listener_that_fails_does_not_stop_the_calls()
    {
        Player.Expect("A listener's fault.");
        var (lost, listening) = (Service<LostPackageController>(), Program.Lifetime.DefineNested());
        lost.OnPacketFailure.Subscribe(listening.Lifetime, _ => throw new InvalidOperationException("A listener's fault."));
        lost.OnPacketResult.Subscribe(listening.Lifetime, _ => throw new InvalidOperationException("A listener's fault."));
        Disturb(""" "Kind":"DropAfter" """);
        Ask(Purchase);
        // Ends the throwing listeners before the counts, so no later call can add to the two
        // exceptions, one from the failure and one from the result.
        listening.Terminate();

        Assert.Equal(2, Logged.Count(entry => entry.Type == LogType.Exception));
        AssertPurchases(1);
    }

    [Fact]
    public void A_probe_whose_first_attempt_fails_tells_of_the_failure_and_then_of_the_success()
    {
        var heard = new List<string>();
        Server.SetFaults(new { Path = "*/ping", Kind = "DropBefore", Calls = 2 });
        Rpc.CheckConnection(() => heard.Add("success"), () => heard.Add("failure"));
        Player.Until(() => heard.Contains("success"));
        // The fault covers two calls, but the failure is told once.
        Assert.Equal(["failure", "success"], heard);
    }
}
