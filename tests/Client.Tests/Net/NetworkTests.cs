/*
 * Drives the client's network against a running server and checks what callers, listeners and the
 * player get when calls fail, expire or are repeated. A typical test signs in, uses Switch to give
 * the server a clock offset or faults, sends requests and then waits. Wait and Until step the
 * frame loop by hand, so requests sent one after another before the first wait are under way
 * together. Sent reads the call log, which shows the order in which calls really left.
 */
using Game.Core;
using Game.Net;
using Platform;
using Server.Tests;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;

namespace Client.Tests.Net;

public class NetworkTests : NetworkTrial
{
    static readonly MarketOfferPurchaseRequest Purchase = new() { OfferDescriptorId = SmallSettings.GoldPack };

    /// <summary>
    /// The offset of one day and one minute outlasts the token. Three calls are sent before any
    /// wait, so they meet the expired token together, yet only one guest sign-in may appear among
    /// the calls sent since.
    /// </summary>
    [Fact]
    public void An_expired_token_is_renewed_once_and_nobody_notices()
    {
        SignIn();
        var heard = 0;
        Rpc.SubscribeOnResponse<MarketOfferPurchaseResponse, MarketOfferPurchaseRequest>(Authorization.Lifetime, (_, _) => heard++);
        Switch("""{"ClockOffset":"1.00:01:00"}""");

        var before = Sent.Count();
        var first = Rpc.Rpc.Request(Purchase);
        var second = Rpc.Rpc.Request(new ProfileRequest());
        var third = Rpc.Rpc.Request(new EnergyRequest());
        Assert.True(Wait(first).IsSuccess);
        Assert.True(Wait(second).IsSuccess);
        Assert.True(Wait(third).IsSuccess);

        Assert.Single(Sent.Skip(before), path => path == "/account/authenticate/guest");
        // One inventory update, 100 gold and one heard response: the attempt that met the expired
        // token must not reach the listeners as a second purchase.
        Assert.Equal((1, 100, 1), (Updates.Calls, Updates.Gold, heard));
    }

    /// <summary>
    /// With a wrong secret the renewal itself is refused. Both waiting calls must then end with 401
    /// instead of waiting for a token that never comes, and the ping afterwards shows that the
    /// queue moves on.
    /// </summary>
    [Fact]
    public void A_refused_sign_in_gives_each_call_its_401_and_holds_none_back()
    {
        SignIn();
        Model.Secret.Current = "wrong";
        Switch("""{"ClockOffset":"1.00:01:00"}""");
        var answers = new[] { Rpc.Rpc.Request(new EnergyRequest()), Rpc.Rpc.Request(new EnergyRequest()) };
        Assert.All(answers, answer => Assert.Equal(ResponseStatusCode.Unauthorized, Wait(answer).Status));
        Assert.True(Wait(Rpc.Rpc.Request(new PingRequest())).IsSuccess);
    }

    /// <summary>
    /// An error status is an answer, so IsNetworkError stays false even for 504. Only 504 changes
    /// the network state; 500 and 503 leave it at Ok.
    /// </summary>
    [Theory]
    [InlineData(503, NetworkState.Ok)]
    [InlineData(500, NetworkState.Ok)]
    [InlineData(504, NetworkState.ServerNotReachable)]
    public void A_failing_server_is_a_result(int status, NetworkState state)
    {
        SignIn();
        Switch($$"""{"Faults":[{"Path":"*/offer/purchase","Status":{{status}}}]}""");
        var answer = Wait(Rpc.Rpc.Request(Purchase));
        Assert.Equal(((ResponseStatusCode)status, ErrorCode.UnknownError, false, null), (answer.Status, answer.Error, answer.IsNetworkError, answer.Result));
        Assert.Equal(state, Rpc.LastNetworkState);

        // The fault names no number of calls and is used up by the first purchase, so this one
        // succeeds and brings the state back to Ok.
        Assert.True(Wait(Rpc.Rpc.Request(Purchase)).IsSuccess);
        Assert.Equal(NetworkState.Ok, Rpc.LastNetworkState);
    }

    /// <summary>
    /// A fault with a code arrives as BadRequest and is also told through OnErrorCode. A 409 is
    /// different: its answer is held back until the player has clicked the popup away.
    /// </summary>
    [Fact]
    public void A_conflict_waits_for_the_player_and_a_refusal_brings_its_code()
    {
        SignIn();
        ErrorCode? told = null;
        Rpc.OnErrorCode.Subscribe(Authorization.Lifetime, code => told = code);
        Switch("""{"Faults":[{"Path":"*/offer/purchase","Code":127},{"Path":"*/energy","Status":409}]}""");
        // The pattern "is var refused" matches whatever comes; it only gives the awaited result a
        // name, so that status and error can be compared in one expression.
        Assert.Equal((ResponseStatusCode.BadRequest, ErrorCode.DeniedDueToBan), Wait(Rpc.Rpc.Request(Purchase)) is var refused ? (refused.Status, refused.Error) : default);
        Assert.Equal(ErrorCode.DeniedDueToBan, told);

        var conflict = Rpc.Rpc.Request(new EnergyRequest());
        Until(() => Popup != null);
        Assert.False(conflict.Resolved);
        Popup!.OnApplyClick();
        Assert.Equal(ResponseStatusCode.Conflict, Wait(conflict).Status);
    }

    /// <summary>
    /// An answer that cannot be read ends with status 0, and still does not count as a network
    /// error.
    /// </summary>
    [Fact]
    public void Nonsense_is_a_failure_and_the_next_call_works()
    {
        SignIn();
        Switch("""{"Faults":[{"Path":"*/offer/purchase","Kind":"Nonsense"}]}""");
        var answer = Wait(Rpc.Rpc.Request(Purchase));
        Assert.Equal(((ResponseStatusCode)0, ErrorCode.UnknownError, false), (answer.Status, answer.Error, answer.IsNetworkError));
        // RemoveAll returns how many entries it took out, so this both counts the one exception
        // and clears it from the log.
        Assert.Equal(1, Logged.RemoveAll(entry => entry.Type == LogType.Exception));
        Assert.True(Wait(Rpc.Rpc.Request(Purchase)).IsSuccess);
        Assert.Equal(100, Updates.Gold);
    }

    /// <summary>
    /// Each row is a piece of JSON that is set into the fault: half an answer, two answers dropped,
    /// or one delayed by 20 seconds. The caller must see only a success.
    /// </summary>
    [Theory]
    [InlineData("\"Kind\":\"Half\"")]
    [InlineData("\"Kind\":\"DropAfter\",\"Calls\":2")]
    [InlineData("\"Kind\":\"Delay\",\"Delay\":\"00:00:20\"")]
    public void A_lost_or_late_answer_is_asked_for_again_and_grants_once(string fault)
    {
        SignIn();
        Switch($$"""{"Faults":[{"Path":"*/offer/purchase",{{fault}}}]}""");
        Assert.True(Wait(Rpc.Rpc.Request(Purchase), 15).IsSuccess);
        Assert.Equal(100, Updates.Gold);
        // The update above is what the client heard; the profile is what the server holds. A
        // purchase granted twice would show here as 100 gold more.
        Assert.Equal(700, Wait(Rpc.Rpc.Request(new ProfileRequest())).Result!.Character.Inventory.Gold);
    }

    /// <summary>
    /// The fault hits only purchases, but the profile call sent behind stays unresolved too,
    /// because calls keep their order. Three drops use the fault up, so the attempt after the click
    /// gets through.
    /// </summary>
    [Fact]
    public void With_a_dead_server_calls_wait_for_the_player()
    {
        SignIn();
        Switch("""{"Faults":[{"Path":"*/offer/purchase","Kind":"DropBefore","Calls":3}]}""");
        var purchase = Rpc.Rpc.Request(Purchase);
        var profile = Rpc.Rpc.Request(new ProfileRequest());
        var watcher = global::Game.Game.Context.Resolve<ConnectionStateWatcher>()!;
        Until(() => Popup != null);
        Assert.Equal((false, false, ConnectionState.Disconnected), (purchase.Resolved, profile.Resolved, watcher.ConnectionState));

        Popup!.OnApplyClick();
        // No frame runs between the click and this check, so the click itself must change the
        // state.
        Assert.Equal(ConnectionState.Connecting, watcher.ConnectionState);
        Assert.True(Wait(purchase).IsSuccess);
        // The profile already contains the bought gold, which shows that it was answered after the
        // purchase.
        Assert.Equal(700, Wait(profile).Result!.Character.Inventory.Gold);
        Assert.Equal(ConnectionState.Connected, watcher.ConnectionState);
    }

    /// <summary>
    /// Builds a transport of its own on LocalRemoteChannel, which answers the metadata request
    /// itself and gives NotFound for the energy request. The channel takes the game's timers, and
    /// Wait steps the frames while the answers are pending.
    /// </summary>
    [Fact]
    public void The_start_can_be_answered_without_a_server()
    {
        var game = global::Game.Game.Context;
        var transport = Transport.Factory(game.Lifetime).Channel(lifetime => new LocalRemoteChannel(game.Resolve<TimerController>()!, lifetime, 0.1f, 0.1f))
            .Handler(pipeline => pipeline.Add(new JsonHandler())).Build();
        var rpc = new Rpc(new RemoteRequest(transport));
        Assert.Equal(UpdateRequirement.Ok, Wait(rpc.Request(new MetadataRequest())).Result!.UpdateRequirement);
        Assert.Equal(ResponseStatusCode.NotFound, Wait(rpc.Request(new EnergyRequest())).Status);
    }

    /// <summary>
    /// The sign-in is asked for last but leaves second: the time call is already on its way, while
    /// energy and statistics still wait and are overtaken.
    /// </summary>
    [Fact]
    public void Calls_arrive_in_their_order_and_a_sign_in_goes_first()
    {
        SignIn();
        var before = Sent.Count();
        var answers = new IAsyncResponse[]
        {
            Rpc.Rpc.Request(new TimeRequest()), Rpc.Rpc.Request(new EnergyRequest()), Rpc.Rpc.Request(new StatisticsRequest()), Authorization.GuestAuthorization(),
        };
        Until(() => answers.All(answer => answer.Resolved));
        Assert.Equal(["/diagnostics/time", "/account/authenticate/guest", "/character/energy", "/character/statistics"], Sent.Skip(before));
    }

    /// <summary>
    /// A call that was open when the run ended must never reach its subscriber, even though 30 more
    /// frames pass.
    /// </summary>
    [Fact]
    public void After_the_end_of_the_run_nobody_is_called()
    {
        var waiting = Rpc.Rpc.Request(new PingRequest());
        waiting.Subscribe(_ => Assert.Fail("The run is over."));
        EndRun();
        Frames(30);

        // The result is read without waiting, so a call made after the end must be resolved, with
        // status 0, by the time Request returns.
        var late = Rpc.Rpc.Request(new PingRequest());
        Assert.Equal(((ResponseStatusCode)0, ErrorCode.UnknownError, false), (late.Result!.Status, late.Result.Error, late.Result.IsNetworkError));
    }

    [Fact]
    public void The_server_sets_the_clock_and_the_log_keeps_no_secret()
    {
        SignIn();
        Switch("""{"ClockOffset":"02:00:00"}""");
        Wait(Rpc.Rpc.Request(new PingRequest()));
        // The ping brings the server's time, two hours ahead; one minute either way allows for the
        // time the test takes.
        Assert.InRange(global::Game.Game.ServerTime - DateTime.UtcNow, TimeSpan.FromMinutes(119), TimeSpan.FromMinutes(121));

        var (token, secret) = (Model.AccessToken.Current, Model.Secret.Current);
        // Bytes are turned into text first, because the serializer would write them as Base64, in
        // which a search for the token or secret finds nothing.
        var kept = Newtonsoft.Json.JsonConvert.SerializeObject(Rpc.Logs.Collection.Select(log => (log.Content as byte[] is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes) : log.Content, (log.Value as Request)?.RequestObject, (log.Value as Request)?.Headers)));
        Assert.Contains("a device", kept);
        Assert.DoesNotContain(Logged.Select(entry => entry.Text).Append(kept), text => text.Contains(token) || text.Contains(secret));
    }
}
