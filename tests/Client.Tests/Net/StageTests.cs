/*
 * Checks how headers, hosts, listeners and logs are handled around a call. Header tests pass a
 * hand-made response straight to the handler through Receive, so the value can be anything; the
 * others send real requests to the test server. The log tests compare both the text log, Logged,
 * and the kept calls in Rpc.Logs with what may be written there.
 */
using System.Text;
using System.Text.RegularExpressions;
using Game;
using Game.Core;
using Game.Net;
using Newtonsoft.Json;
using Platform;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Notify;

namespace Client.Tests.Net;

/// <summary>What the stages take from an answer, and what they write down.</summary>
public class StageTests : NetworkTest
{
    /// <summary>
    /// The first answer announces 60 seconds, and the second decides. A missing header or 0 ends
    /// the maintenance and 600 continues it. An unreadable value is logged and leaves the earlier
    /// announcement in force; the largest long counts as unreadable too, although it is a number.
    /// </summary>
    [Theory]
    [InlineData(null, false, false)]
    [InlineData("0", false, false)]
    [InlineData("600", true, false)]
    [InlineData("soon", true, true)]
    [InlineData("9223372036854775807", true, true)]
    public void An_announced_maintenance_lasts_while_answers_repeat_it(string? seconds, bool isAnnounced, bool isUnreadable)
    {
        Player.Expect("server maintenance timer");
        Receive("X-Server-Maintenance-Timer", "60");
        Receive("X-Server-Maintenance-Timer", seconds);
        Assert.Equal(isAnnounced, Service<ServerMaintenanceController>().IsMaintenanceEnable);
        Assert.Equal(isUnreadable, Logged.Contains((LogType.Error, "could not parse server maintenance timer")));
    }

    /// <summary>
    /// The rows are no number, a negative one, and one beyond the last tick a DateTime can hold.
    /// The ping has set the clock two hours ahead before, and that time must survive the bad
    /// header.
    /// </summary>
    [Theory]
    [InlineData("noon")]
    [InlineData("-1")]
    [InlineData("9223372036854775807")]
    public void The_server_sets_the_clock_but_not_to_a_time_that_cannot_be(string ticks)
    {
        Player.Expect("server time ticks");
        Server.MoveClock(TimeSpan.FromHours(2));
        Ask(new PingRequest());
        Receive("X-Server-Ticks-Utc", ticks);
        Assert.Equal(Server.Now, global::Game.Game.ServerTime, TimeSpan.FromMinutes(1));
        Assert.Contains((LogType.Error, "could not parse server time ticks"), Logged);
    }

    /// <summary>
    /// A null in the second column means that the present host stays. An accepted address loses its
    /// closing slash. Being absolute is not enough, as the file address shows.
    /// </summary>
    [Theory]
    [InlineData("https://example.invalid/game/", "https://example.invalid/game")]
    [InlineData("file:///etc", null)]
    [InlineData("/lobby", null)]
    [InlineData(null, null)]
    public void Only_a_web_address_takes_the_place_of_the_present_one(string? host, string? taken)
    {
        var present = Rpc.CurrentHost;
        Rpc.ReplaceHost(host!);
        Assert.Equal(taken ?? present, Rpc.CurrentHost);
    }

    [Fact]
    public void Whoever_fails_over_an_answer_keeps_it_neither_from_the_others_nor_from_the_caller()
    {
        SignIn();
        Player.Expect("a report that fails");
        var heard = 0;
        // The failing listener is subscribed before the counting one, so an exception that cut the
        // round short would leave the count at 0.
        Rpc.SubscribeOnResponse<EnergyResponse, EnergyRequest>(Program.Lifetime, (_, _) => throw new InvalidOperationException("a report that fails"));
        Rpc.SubscribeOnResponse<EnergyResponse, EnergyRequest>(Program.Lifetime, (_, _) => heard++);
        Assert.True(Ask(new EnergyRequest()).IsSuccess);
        Assert.Equal(1, heard);

        // A refusal must stay a refusal, too: else a call that is repeated until the server says yes or no would never end.
        Rpc.UIEvents.OnError.Subscribe(Program.Lifetime, _ => throw new InvalidOperationException("a report that fails"));
        Disturb($""" "Code":{(int)ErrorCode.OfferIsUnavailable} """);
        var refused = Ask(Purchase);
        Assert.Equal((ResponseStatusCode.BadRequest, ErrorCode.OfferIsUnavailable), (refused.Status, refused.Error));
    }

    [Fact]
    public void What_goes_on_every_second_stays_out_of_the_log()
    {
        // Lines reads this variable when it is called, so setting it again below moves the start
        // of the window past the sign-in.
        var before = Logged.Count;
        Ask(new PingRequest());
        Ask(new PingRequest());
        Assert.Empty(Lines());

        SignIn();
        before = Logged.Count;
        // The changes request must leave no line either: the expected list holds only the rename's
        // request and response.
        Ask(new ChangesRequest());
        Ask(new RenameRequest());
        var id = Rpc.Logs.Collection[^1].Id;
        Assert.Equal(
            [
                $"Request(Id:{id}, RequestType:RenameRequest, \nHeaders:\n - Content-Type=application/json\n - X-Call-Id=RUN-{id}\n - Authorization=***\n)",
                $"Response(Id:{id}, Code:BadRequest, Error:NameOutOfSize ResponseType:RenameResponse Content:null)",
            ],
            Lines().Select(line => Regex.Replace(line, "[0-9a-f]{32}", "RUN")));
        // For a refused call the log keeps the error code as its content.
        Assert.Equal(ErrorCode.NameOutOfSize, Rpc.Logs.Collection[^1].Content);

        IEnumerable<string> Lines() =>
            Logged.Skip(before).Select(entry => entry.Text).Where(text => text.StartsWith("Request(") || text.StartsWith("Response("));
    }

    [Fact]
    public void Nothing_that_the_logs_keep_leads_to_a_secret()
    {
        // The quote is escaped inside JSON. Masking that stopped at the first quote would leave
        // the second half behind, and the search for "hush" finds either half.
        const string secret = "hush\"hush";
        // The log is kept because registration and sign-in carry the device id, the secret and the
        // token.
        SignIn(keepLog: true);
        Ask(new NotifyTokenLinkRequest { Token = secret });
        Ask(new GooglePlayConnectRequest { Data = new() { Code = secret } });
        Ask(new GameCenterConnectRequest { Data = new() { Signature = secret } });
        Ask(new RegularOfferGooglePurchaseRequest { Receipt = secret });

        // The bodies are decoded and searched on their own, since the serialized log holds byte
        // arrays as Base64, where a secret would go unseen.
        var bodies = Rpc.Logs.Collection.Select(log => Encoding.UTF8.GetString((log.Value as Response)?.Data ?? (byte[])log.Content!));
        var kept = string.Concat([JsonConvert.SerializeObject(Rpc.Logs.Collection), .. bodies, .. Logged.Select(entry => entry.Text)]);
        // The name of the device field must be found while its value must not. This proves that
        // the bodies are in the searched text, so the check below cannot pass on an empty one.
        Assert.Contains(nameof(RegistrationRequest.DeviceId), kept);
        Assert.All([Model.AccessToken.Current, Model.Secret.Current, "a device", "hush"], text => Assert.DoesNotContain(text, kept));
    }

    /// <summary>
    /// The channel answers the metadata request by itself after a short delay and gives NotFound
    /// for energy. Wait runs the client meanwhile.
    /// </summary>
    [Fact]
    public void The_start_can_be_answered_without_a_server()
    {
        var transport = Transport.Factory(Program.Lifetime)
            .Channel(lifetime => new LocalRemoteChannel(Service<TimerController>(), lifetime, delay: 0.1f, jitter: 0.1f))
            .Handler(pipeline => pipeline.Add(new JsonHandler()))
            .Build();
        var rpc = new Rpc(new RemoteRequest(transport));
        Assert.Equal(UpdateRequirement.Ok, Wait(rpc.Request(new MetadataRequest())).Result!.UpdateRequirement);
        Assert.Equal(ResponseStatusCode.NotFound, Wait(rpc.Request(new EnergyRequest())).Status);
    }

    /// <summary>
    /// Hands the handler an answer with at most one header; null stands for an answer without it.
    /// The handler must finish before it returns, so callers can check its effect at once.
    /// </summary>
    static void Receive(string header, string? value)
    {
        var call = new Request(0, "/a", typeof(PingRequest), typeof(PingResponse), new PingRequest(), new AsyncResponse<PingResponse>(), RequestFlags.Default);
        Dictionary<string, string> headers = value is null ? [] : new() { [header] = value };
        Assert.True(Service<ResponseHeadersHandler>().OnReceive(new Response(call, headers, [], ResponseStatusCode.Ok, false)).IsCompletedSuccessfully);
    }
}
