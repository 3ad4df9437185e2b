/*
 * Sends several calls at once and compares the paths that left with the expected order, mostly
 * after the token has run out or a sign-in was refused. The constructor signs in and clears the
 * call log, so Sent starts with the test's own calls. Moving the server's clock on by Tomorrow
 * makes the token expire without waiting.
 */
using Game.Net;
using Shared.Protocol.Lobby;

namespace Client.Tests.Net;

/// <summary>The order of calls, and what becomes of them when their token has run out.</summary>
public class SignInTests : NetworkTest
{
    const string Buy = "/market/offer/purchase", SignInPath = "/account/authenticate/guest", Energy = "/character/energy", Time = "/diagnostics/time";
    static readonly TimeSpan Tomorrow = new(1, 0, 1, 0);

    public SignInTests() => SignIn();

    [Fact]
    public void An_expired_token_is_renewed_once_while_two_calls_wait_and_all_three_succeed()
    {
        var heard = 0;
        Rpc.SubscribeOnResponse<MarketOfferPurchaseResponse, MarketOfferPurchaseRequest>(Program.Lifetime, (_, _) => heard++);
        Server.MoveClock(Tomorrow);

        var (first, second, third) = (Send(Purchase), Send(new EnergyRequest()), Send(new TimeRequest()));
        Assert.True(Wait(first).IsSuccess && Wait(second).IsSuccess && Wait(third).IsSuccess);
        // The purchase is refused, the sign-in follows, and the purchase is repeated before energy
        // and time leave for the first time. This check must come before AssertPurchases, which
        // sends a profile request of its own.
        Assert.Equal([Buy, SignInPath, Buy, Energy, Time], Sent);
        Assert.Equal((1, null), (heard, Popup));
        AssertPurchases(1);
    }

    /// <summary>
    /// The first answer is dropped, and that failure moves the clock, so the repeated purchase
    /// meets an expired token as well. Through both kinds of repetition the server must take the
    /// price once and the inventory be told once.
    /// </summary>
    [Fact]
    public void A_token_that_runs_out_between_two_attempts_grants_nothing_twice()
    {
        Service<LostPackageController>().OnPacketFailure.Subscribe(Program.Lifetime, _ => Server.MoveClock(Tomorrow));
        Disturb(""" "Kind":"DropAfter" """);

        var (purchase, behind) = (Send(Purchase), Send(new EnergyRequest()));
        Assert.True(Wait(purchase).IsSuccess && Wait(behind).IsSuccess);
        AssertPurchases(1);
    }

    /// <summary>
    /// The fault refuses two calls. The first 401 leads to a sign-in and a repeat; the second goes
    /// to the caller, and the energy call behind it still succeeds.
    /// </summary>
    [Fact]
    public void A_call_that_is_refused_again_gets_its_401_and_no_second_sign_in()
    {
        Disturb(""" "Status":401,"Calls":2 """);
        var (purchase, behind) = (Send(Purchase), Send(new EnergyRequest()));
        Assert.Equal((ResponseStatusCode.Unauthorized, ResponseStatusCode.Ok), (Wait(purchase).Status, Wait(behind).Status));
        Assert.Equal([Buy, SignInPath, Buy, Energy], Sent.Take(4));
    }

    [Fact]
    public void A_refused_sign_in_gives_each_call_its_401_and_holds_none_back()
    {
        Model.Secret.Current = "wrong";
        Server.MoveClock(Tomorrow);
        var answers = new[] { Send(new EnergyRequest()), Send(new EnergyRequest()) };
        Assert.All(answers, answer => Assert.Equal(ResponseStatusCode.Unauthorized, Wait(answer).Status));
        Assert.True(Ask(new PingRequest()).IsSuccess);
    }

    /// <summary>
    /// The listener throws while the new sign-in is being announced, just when the waiting calls
    /// are to be released. Both must still go out and succeed.
    /// </summary>
    [Fact]
    public void A_listener_that_fails_at_a_new_sign_in_keeps_no_call_back()
    {
        Authorization.OnAuthorized.Subscribe(Program.Lifetime, _ => throw new InvalidOperationException("a listener's fault"));
        Player.Expect("a listener's fault");
        Server.MoveClock(Tomorrow);

        var (first, second) = (Send(Purchase), Send(new EnergyRequest()));
        Assert.True(Wait(first).IsSuccess && Wait(second).IsSuccess);
    }

    /// <summary>
    /// The time call has already left, so the sign-in overtakes only energy and the purchase.
    /// </summary>
    [Fact]
    public void Calls_leave_in_their_order_and_a_sign_in_goes_first()
    {
        IAsyncResponse[] answers = [Send(new TimeRequest()), Send(new EnergyRequest()), Send(Purchase), Authorization.GuestAuthorization()];
        Player.Until(() => answers.All(answer => answer.Resolved));
        Assert.Equal([Time, SignInPath, Energy, Buy], Sent);
    }

    [Fact]
    public void A_run_that_ends_during_a_sign_in_calls_nobody_and_logs_no_failure()
    {
        Server.MoveClock(Tomorrow);
        Send(Purchase).Subscribe(_ => Assert.Fail("The run is over."));
        Send(Purchase).Subscribe(_ => Assert.Fail("The run is over."));
        // Ends the run only once the sign-in is in the log, so that both purchases are still
        // waiting for it.
        Player.Until(() => Sent.Contains(SignInPath));
        Program.Unload();
        Frames(30);

        // Read without running a frame: the answer must be there as soon as Send returns.
        var late = Send(new PingRequest()).Result!;
        Assert.Equal(((ResponseStatusCode)0, ErrorCode.UnknownError, false), (late.Status, late.Error, late.IsNetworkError));
    }
}
