using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Server.OrvellId;
using Server.Storage;
using Shared.Protocol;
using Shared.Protocol.Lobby;

namespace Server.Http;

/// <summary>
/// Where every request comes in. The port is open to all programs and web pages of this machine, so only the machine's own name, JSON content and a
/// valid token lead further.
/// </summary>
sealed class RequestGate(ServerContext context)
{
    readonly CallRunner calls = new(context);
    readonly LogUploads uploads = new(context);
    volatile bool isClosed;

    /// <summary>From now on calls end without an answer, so that clients send them again. The next server then answers them.</summary>
    public void Close() => isClosed = true;

    public async Task Handle(HttpContext http)
    {
        var exchange = new Exchange(http, context);
        try
        {
            if (isClosed)
                exchange.Drop();

            context.Switches.Refresh();
            await Serve(exchange);
        }
        catch (Exception exception) when (isClosed || exception is OperationCanceledException)
        {
            http.Abort();
        }
        catch (SqliteException exception) when (ServerException.FindStorageFault(exception, context.DataFolder) is { } trouble)
        {
            // Without an answer the client keeps the call until it can be saved.
            if (context.Trouble != trouble)
                context.Log($"{exchange.Path} can't be saved: {exception.Message}");
            context.Trouble = trouble;
            http.Abort();
        }
        catch (Exception exception)
        {
            context.Log($"{exchange.Path} failed: {exception}");
            if (!http.Response.HasStarted)
                http.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    Task Serve(Exchange exchange)
    {
        if (!exchange.HasLocalHost || exchange.IsPartOfForeignPage)
            return exchange.Send(Answer.Empty(StatusCodes.Status403Forbidden));
        if (exchange.IsGet && FolderProof.Answer(context.Secrets, context.Address, exchange.Path) is { } proof)
            return exchange.Send(Answer.Text(proof));
        if (exchange.IsGet && Downloads.Find(context.Files, exchange.Path) is { } file)
            return exchange.Send(exchange.ApplyFault() ?? file);
        if (exchange.IsPost && exchange.Path == LocalHost.LogUploadPath)
            return uploads.Serve(exchange);

        var route = Routes.All.GetValueOrDefault(exchange.Path);
        var isKnown = route is not null || exchange.Path == LocalHost.RemoteConfigsPath || AccountService.Knows(exchange.Path);
        if (!exchange.IsPost || !isKnown)
            return exchange.Send(Answer.Empty(StatusCodes.Status404NotFound));
        if (!exchange.IsJson)
            return exchange.Send(Answer.Empty(StatusCodes.Status415UnsupportedMediaType));

        // A client that starts asks for a sign of life and for its other services first, and would take a refusal for a lost connection.
        if (context.Switches.UntilMaintenance <= TimeSpan.Zero && route != null && route.Request != typeof(PingRequest))
            return exchange.Send(Answer.Empty(StatusCodes.Status503ServiceUnavailable));

        return exchange.ApplyFault() is { } instead ? exchange.Send(instead) : Run(exchange, route);
    }

    async Task Run(Exchange exchange, Route? route)
    {
        var body = await exchange.ReadBody(route?.LongestBody);
        await exchange.Send(route switch
        {
            OpenRoute open => calls.Run(open, exchange.CallId, body),
            PlayerRoute own when FindCaller(exchange) is { } account => calls.Run(own, account, exchange.CallId, body),
            PlayerRoute => Answer.Empty(StatusCodes.Status401Unauthorized),
            _ when exchange.Path == LocalHost.RemoteConfigsPath => RemoteConfigService.Run(context.Switches.Current.AbTest, body),
            _ => AccountService.Run(context, exchange.Path, body),
        });
    }

    ObjectId? FindCaller(Exchange exchange) => exchange.Token is { } token ? context.Database.FindToken(token, context.Now) : null;
}
