/*
 * Tests pieces of the network layer without a server: answers, the transport's stages, addresses,
 * request routing and the call log. Small doubles take the place of the outside: Echo answers a
 * call with a failed response, Stage writes down when a call passes it, and Entry records path and
 * answer type instead of sending. Answers are resolved by hand, so the order of Subscribe, Resolve
 * and Dispose is under the test's control.
 */
using Game.Core;
using Game.Net;
using Shared.Protocol;
using Shared.Protocol.Lobby;

namespace Client.Tests.Net;

public class AnswerTests
{
    [Fact]
    public void An_answer_comes_once_to_everyone_and_a_discarded_one_never()
    {
        var heard = new List<string>();
        var answer = new AsyncResponse<PingResponse>();
        // The inner Subscribe runs while the answer is being resolved, so its handler is called at
        // once, before second.
        answer.Subscribe(_ => answer.Subscribe(_ => heard.Add("inside")));
        answer.Subscribe(_ => heard.Add("second"));
        answer.Subscribe(_ => heard.Add("taken back")).Dispose();
        answer.Resolve(ResponseStatusCode.Redirect, ErrorCode.UnknownError, null, isNetworkError: false);
        answer.Subscribe(result => heard.Add($"late {result.IsSuccess}"));
        Assert.Equal(["inside", "second", "late False"], heard);
        Assert.Throws<InvalidOperationException>(() => answer.Resolve(ResponseStatusCode.Ok, ErrorCode.UnknownError, null, isNetworkError: false));

        var discarded = new AsyncResponse<PingResponse>();
        discarded.Subscribe(_ => heard.Add("discarded"));
        discarded.Dispose();
        // After Dispose, Resolve is silently ignored: no exception, no listener called, and
        // Resolved stays false.
        discarded.Resolve(ResponseStatusCode.Ok, ErrorCode.UnknownError, null, isNetworkError: false);
        Assert.Equal((3, false), (heard.Count, discarded.Resolved));
        // The result must fit the answer's type, and a string is no PingResponse.
        Assert.Throws<InvalidCastException>(() => new AsyncResponse<PingResponse>().Resolve(ResponseStatusCode.Ok, ErrorCode.UnknownError, "text", false));
    }

    [Fact]
    public async Task Stages_see_a_call_last_to_first_and_its_answer_first_to_last()
    {
        var run = Lifetime.Define(Lifetime.Eternal);
        var seen = new List<string>();
        var breaks = false;
        var transport = Transport.Factory(run.Lifetime).Channel(_ => new Echo()).Handler(pipeline =>
        {
            pipeline.Add(new Stage("A", seen, () => breaks));
            pipeline.Add(new Stage("B", seen, () => false));
        }).Build();

        var call = new Request(0, "/a", typeof(PingRequest), typeof(PingResponse), new PingRequest(), new AsyncResponse<PingResponse>(), RequestFlags.Default);
        // Echo's failed response is still a response, so null is left to mean that the call was
        // broken off or that the transport's lifetime had ended.
        Assert.NotNull(await transport.Send(call));
        Assert.Equal(["B out", "A out", "A back", "B back"], seen);

        breaks = true;
        Assert.Null(await transport.Send(call));
        // Reset first, so the null below can come from the ended lifetime alone.
        breaks = false;
        run.Terminate();
        Assert.Null(await transport.Send(call));
    }

    [Fact]
    public void Addresses_are_lower_case_and_whole()
    {
        // An empty host yields the bare path, with MetaData put in lower case.
        Assert.Equal("/identity/api/v1/startup/metadata", HttpHelper.GetApiPath("", HttpService.Identity, HttpVersion.V1, "/startup/MetaData"));
        Assert.Equal("http://a/lobby/api/v1/diagnostics/ping", HttpHelper.GetApiPath<PingRequest>("http://a"));
        static string Fault(string host, string path) =>
            Assert.Throws<FormatException>(() => HttpHelper.GetApiPath(host, HttpService.Chat, HttpVersion.V1, path)).Message;
        Assert.Equal("Host should not end with '/'", Fault("http://a/", "/a"));
        Assert.Equal("Path should start with '/'", Fault("", "a"));
        Assert.Contains(HttpHelper.GetAllKnownCalls(), call => call.Path == "/diagnostics/ping");
    }

    [Fact]
    public void A_battle_with_a_clan_member_has_its_own_address_and_the_plain_answer()
    {
        var entry = new Entry();
        new Rpc(entry).Request(new BattleWithSnapshotBeginRequest());
        new Rpc(entry).Request(new BattleWithSnapshotCompleteRequest());
        // Entry is itself the list of recorded pairs, so it can be compared directly.
        Assert.Equal([("/battle/snapshot/begin", typeof(BattleBeginResponse)), ("/battle/snapshot/complete", typeof(BattleCompleteResponse))], entry);
    }

    [Fact]
    public void The_log_drops_the_oldest()
    {
        var logs = new NetLogs(2);
        for (var i = 0; i < 3; i++)
            logs.Push(i, "", null, null, PacketLogIO.Call);
        Assert.Equal([1, 2], logs.Collection.Select(log => log.Id));
        // A lower limit doesn't trim at once. The next Push does, taking 1, 2 and the new 3 down
        // to 3 alone.
        logs.Limit = 1;
        Assert.Equal(2, logs.Collection.Length);
        logs.Push(3, "", null, null, PacketLogIO.Call);
        Assert.Equal([3], logs.Collection.Select(log => log.Id));
    }

    sealed class Entry : List<(string Path, Type Answer)>, IRemoteRequest
    {
        public void Request(
            AsyncResponse answer, Type requestType, object request, Type responseType, RequestConfiguration configuration,
                string? callId, RequestFlags callFlags) =>
            Add((configuration.Path, responseType));
    }

    sealed class Echo : IChannel
    {
        public Task<Response> Send(Request request) => Task.FromResult(Response.Fail(request));
    }

    sealed class Stage(string name, List<string> seen, Func<bool> breaks) : Handler
    {
        public override Task<Request> OnRequest(Request request)
        {
            // The function is asked at each call, so the test can switch it between calls on the
            // same transport.
            if (breaks())
                Pipeline.Break();
            seen.Add($"{name} out");
            return base.OnRequest(request);
        }

        public override Task<Response> OnReceive(Response response)
        {
            seen.Add($"{name} back");
            return base.OnReceive(response);
        }
    }
}
