using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using Microsoft.AspNetCore.Http;
using Server.Storage;

namespace Server.Http;

/// <summary>
/// Where every request comes in. The port is open to all programs and web pages of this machine, so only the machine's own name, JSON content and a
/// valid token lead further. Each account has one call at a time, until its answer has gone out.
/// </summary>
sealed class Door(Realm realm)
{
    public const string TimeHeader = "X-Server-Ticks-Utc";

    readonly Calls calls = new(realm);
    readonly Downloads downloads = new(realm);
    readonly AccountService accountService = new(realm);
    readonly ConcurrentDictionary<ObjectId, SemaphoreSlim> turns = [];
    volatile bool isClosed;

    /// <summary>From now on calls end without an answer, so that their clients ask again: the next server will know.</summary>
    public void Close() => isClosed = true;

    public async Task Handle(HttpContext http)
    {
        try
        {
            if (isClosed) Drop(http);
            var status = await Answer(http);
            if (!http.Response.HasStarted) http.Response.StatusCode = status;
        }
        catch (Exception exception) when (exception is OperationCanceledException or IOException and not BadHttpRequestException)
        {
            // The client has gone; what it was not told, it will ask for again.
        }
        catch (Exception) when (isClosed)
        {
            http.Abort();
        }
        catch (Exception exception) when (exception is not BadHttpRequestException)
        {
            realm.Log($"{http.Request.Path} failed: {exception}");
            if (!http.Response.HasStarted) http.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    /// <summary>The status; an answer with a body has been sent already.</summary>
    async Task<int> Answer(HttpContext http)
    {
        var (request, path) = (http.Request, http.Request.Path.Value ?? "");
        if (request.Host.Host is not ("127.0.0.1" or "localhost")) return StatusCodes.Status403Forbidden;
        if (HttpMethods.IsGet(request.Method)) return await downloads.Send(http, path);

        Routes.All.TryGetValue(path, out var route);
        if (!HttpMethods.IsPost(request.Method) || route is null && !accountService.Knows(path)) return StatusCodes.Status404NotFound;
        if (request.ContentType?.Split(';')[0].Trim().Equals("application/json", StringComparison.OrdinalIgnoreCase) != true) return StatusCodes.Status415UnsupportedMediaType;

        var fault = realm.Switches.Take(path);
        if (fault is { Kind: FaultKind.DropBefore }) Drop(http);
        if (fault is { Kind: FaultKind.Nonsense }) return await Send(http, new Answer(200, "<html>Welcome!</html>"));
        if (fault is { Kind: FaultKind.Status }) return await Send(http, fault.Code is { } code ? Http.Answer.Refused(code) : new Answer(fault.Status, ""));

        using var reader = new StreamReader(request.Body, Encoding.UTF8);
        var body = await reader.ReadToEndAsync(http.RequestAborted);
        if (route is null) return await Send(http, accountService.Act(path, body));
        if (route.ForAnyone is not null) return await Send(http, calls.Act(route, ObjectId.Empty, body), fault);

        if (FindCaller(request) is not { } account) return StatusCodes.Status401Unauthorized;

        var turn = turns.GetOrAdd(account, _ => new SemaphoreSlim(1));
        await turn.WaitAsync(http.RequestAborted);
        try
        {
            var answer = calls.Act(route, account, body);
            var status = await Send(http, answer, fault);
            if (answer.CanGetLost) calls.HasArrived(account);
            return status;
        }
        finally
        {
            turn.Release();
        }
    }

    ObjectId? FindCaller(HttpRequest request)
    {
        const string scheme = "Bearer ";
        if (request.Headers.Authorization.ToString() is not { } header || !header.StartsWith(scheme, StringComparison.Ordinal)) return null;
        lock (realm.Database.Gate) return realm.Database.FindToken(header[scheme.Length..], realm.Now);
    }

    /// <summary>Returns when the answer has gone out; throws when the client has gone before.</summary>
    async Task<int> Send(HttpContext http, Answer answer, Fault? fault = null)
    {
        if (fault is { Kind: FaultKind.DropAfter }) Drop(http);
        if (fault is { Kind: FaultKind.Delay }) await Task.Delay(fault.Delay, http.RequestAborted);

        var (response, body) = (http.Response, Encoding.UTF8.GetBytes(answer.Body));
        response.StatusCode = answer.Status;
        if (answer.Status == StatusCodes.Status200OK) response.Headers[TimeHeader] = realm.Now.Ticks.ToString(CultureInfo.InvariantCulture);
        if (body.Length == 0) return answer.Status;

        response.ContentType = "application/json";
        response.ContentLength = body.Length;
        if (fault is { Kind: FaultKind.Half })
        {
            await response.Body.WriteAsync(body.AsMemory(0, body.Length / 2), http.RequestAborted);
            await response.Body.FlushAsync(http.RequestAborted);
            Drop(http);
        }

        await response.Body.WriteAsync(body, http.RequestAborted);
        await response.CompleteAsync();
        http.RequestAborted.ThrowIfCancellationRequested();
        return answer.Status;
    }

    [DoesNotReturn]
    static void Drop(HttpContext http)
    {
        http.Abort();
        throw new OperationCanceledException();
    }
}
