using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;

namespace Platform;

/// <summary>What a test answers in place of a server; no answer at all is null.</summary>
public sealed record WebAnswer(int Status, byte[] Data, params (string Name, string Value)[] Headers);

/// <summary>
/// One request over HTTP. Every complete answer counts, whatever its status; without one <see cref="NetworkError"/> is set. Headers and body
/// go out exactly as given. GET follows redirects, all other methods don't.
/// </summary>
/// <remarks>Headers carry tokens. So plain http goes to this machine only, and what a server redirects to another one goes there without headers.</remarks>
public sealed class WebCall(string method, string address) : Operation
{
    const int MaxRedirects = 10;

    /// <summary>What is meant for this machine passes no proxy, which could read it.</summary>
    static readonly HttpClient local = NewClient(isLocal: true), remote = NewClient(isLocal: false);

    static int unanswered;

    /// <summary>
    /// Opens the connections to a port of this machine, so that the game can make sure who answers there. Where it gives null, the call connects in the
    /// usual way. Called on any thread.
    /// </summary>
    public static Func<int, CancellationToken, Task<Stream>?>? Connector { get; set; }

    readonly List<(string Name, string Value)> sent = [];
    readonly CancellationTokenSource stop = new();
    volatile float received;

    /// <summary>How many calls are on the network now.</summary>
    public static int Unanswered => Volatile.Read(ref unanswered);

    public string Method { get; } = method;
    public string Address { get; } = address;
    public byte[]? Body { get; set; }

    /// <summary>Seconds for the whole answer; 0 waits for ever.</summary>
    public int Timeout { get; set; }

    /// <summary>The answer goes into this file, which is written whole or not at all, and only for a status from 200 to 299.</summary>
    public string? ToFile { get; set; }

    /// <summary>0 until an answer is complete.</summary>
    public int Status { get; private set; }

    /// <summary>No complete answer came in time.</summary>
    public bool NetworkError { get; private set; }

    /// <summary>The answer's status is 400 or more.</summary>
    public bool HttpError => Status >= 400;

    /// <summary>The answer's headers, found in any letter case.</summary>
    public Dictionary<string, string> Headers { get; private set; } = new(StringComparer.OrdinalIgnoreCase);

    public byte[] Data { get; private set; } = [];

    public override float Progress => IsDone ? 1 : received;

    public void Header(string name, string value)
    {
        if (value.AsSpan().ContainsAny('\r', '\n'))
            throw new ArgumentException($"The header {name} must be one line.");

        sent.Add((name, value));
    }

    /// <summary>The answer as a picture; null when it is none.</summary>
    public Texture? Picture() => Texture.Read(Data);

    /// <summary>Sends it. The answer comes at the start of a later frame.</summary>
    public void Send()
    {
        var post = FrameLoop.Poster;
        if (FrameLoop.Options.Web is { } answer)
        {
            post(() => TakeGiven(answer));
            return;
        }

        var timesOut = Timeout > 0 && FrameLoop.Options.WebTimesOut;
        var framesLate = FrameLoop.Options.FramesToAnswer?.Invoke() ?? 0;
        Interlocked.Increment(ref unanswered);
        _ = Task.Run(async () =>
        {
            try
            {
                if (timesOut)
                    stop.CancelAfter(TimeSpan.FromSeconds(Timeout));
                var whole = await Fetch();
                PostLate(post, () => Take(whole), framesLate);
            }
            catch (Exception e)
            {
                var reason = e is OperationCanceledException ? $"No answer within {Timeout} s." : e.Message;
                PostLate(post, () => Fail(reason), framesLate);
            }

            Interlocked.Decrement(ref unanswered);
        });
    }

    public override void Stop()
    {
        stop.Cancel();
        base.Stop();
    }

    static HttpClient NewClient(bool isLocal)
    {
        var handler = new SocketsHttpHandler
        {
            AllowAutoRedirect = false,
            UseCookies = false,
            UseProxy = !isLocal,
            PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        };
        if (isLocal)
            handler.ConnectCallback = static async (target, cancellation) => await Connect(target.DnsEndPoint, cancellation);
        return new HttpClient(handler) { Timeout = System.Threading.Timeout.InfiniteTimeSpan };
    }

    static async Task<Stream> Connect(DnsEndPoint target, CancellationToken cancellation)
    {
        if (Connector?.Invoke(target.Port, cancellation) is { } connecting)
            return await connecting;

        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(target, cancellation);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    /// <summary>What is posted during a frame waits for the next one.</summary>
    static void PostLate(Action<Action> post, Action action, int frames) =>
        post(frames > 0 ? () => PostLate(post, action, frames - 1) : action);

    /// <summary>Takes what a function answers in place of the network.</summary>
    void TakeGiven(Func<WebCall, WebAnswer?> give)
    {
        if (IsDone)
            return;
        if (give(this) is not { } answer)
        {
            Fail("No answer.");
            return;
        }

        if (ToFile != null && answer.Status is >= 200 and < 300)
        {
            WholeFile.Write(ToFile, answer.Data);
            answer = answer with { Data = [] };
        }

        Take(answer);
    }

    void Take(WebAnswer answer)
    {
        if (IsDone)
            return;

        foreach (var (name, value) in answer.Headers)
            Headers[name] = value;
        Status = answer.Status;
        Data = answer.Data;
        Finish(HttpError ? $"HTTP {Status}" : null);
    }

    void Fail(string reason)
    {
        if (IsDone)
            return;

        NetworkError = true;
        Finish(reason);
    }

    async Task<WebAnswer> Fetch()
    {
        var target = new Uri(Address);
        for (var redirects = 0; ; redirects++)
        {
            if (target.Scheme != Uri.UriSchemeHttps && !(target.Scheme == Uri.UriSchemeHttp && target.IsLoopback))
                throw new HttpRequestException($"{target.GetLeftPart(UriPartial.Authority)} is not called: only https leaves this machine.");

            using var request = Request(target, withHeaders: IsOrigin(target));
            var client = target.IsLoopback ? local : remote;
            using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop.Token);
            if (Method != "GET" || (int)response.StatusCode is not (301 or 302 or 303 or 307 or 308) || response.Headers.Location is not { } next)
                return await Read(response);
            if (redirects == MaxRedirects)
                throw new HttpRequestException("The server redirects without end.");

            target = new Uri(target, next);
        }
    }

    bool IsOrigin(Uri target) =>
        Uri.Compare(target, new Uri(Address), UriComponents.SchemeAndServer, UriFormat.Unescaped, StringComparison.OrdinalIgnoreCase) == 0;

    HttpRequestMessage Request(Uri target, bool withHeaders)
    {
        var request = new HttpRequestMessage(new HttpMethod(Method), target) { Version = HttpVersion.Version11 };
        if (Body != null)
            request.Content = new ByteArrayContent(Body);
        foreach (var (name, value) in withHeaders ? sent : [])
            if (!request.Headers.TryAddWithoutValidation(name, value))
                (request.Content ??= new ByteArrayContent([])).Headers.TryAddWithoutValidation(name, value);
        return request;
    }

    async Task<WebAnswer> Read(HttpResponseMessage response)
    {
        var headers = Flat(response.Headers).Concat(Flat(response.Content.Headers)).ToArray();
        if (ToFile == null || !response.IsSuccessStatusCode)
        {
            using var memory = new MemoryStream();
            await Copy(response, memory);
            return new((int)response.StatusCode, memory.ToArray(), headers);
        }

        // Two calls may fetch the same file at once.
        var temporary = $"{ToFile}.{Guid.NewGuid():N}.part";
        try
        {
            await using (var file = File.Create(temporary))
                await Copy(response, file);
            FileRetry.Run(() => File.Move(temporary, ToFile, overwrite: true));
        }
        finally
        {
            FileRetry.Run(() => File.Delete(temporary));
        }

        return new((int)response.StatusCode, [], headers);
    }

    async Task Copy(HttpResponseMessage response, Stream into)
    {
        await using var from = await response.Content.ReadAsStreamAsync(stop.Token);
        var (buffer, total) = (new byte[64 * 1024], response.Content.Headers.ContentLength);
        while (await from.ReadAsync(buffer, stop.Token) is > 0 and var count)
        {
            await into.WriteAsync(buffer.AsMemory(0, count), stop.Token);
            if (total > 0)
                received = (float)into.Length / total.Value;
        }
    }

    static IEnumerable<(string, string)> Flat(HttpHeaders headers) =>
        headers.NonValidated.Select(header => (header.Key, string.Join(",", header.Value)));
}
