using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Server.Switches;
using Shared.Protocol;

namespace Server.Http;

/// <summary>One HTTP request and its response. When the client has disconnected, members throw an <see cref="OperationCanceledException"/>.</summary>
sealed class Exchange(HttpContext http, ServerContext context)
{
    /// <summary>The web server copies what it is given into buffers that it keeps; a bundle written at once would leave megabytes of them.</summary>
    const int PieceSize = 64 << 10;

    Fault? fault;

    public string Path => http.Request.Path.Value ?? "";
    public bool IsGet => HttpMethods.IsGet(http.Request.Method);
    public bool IsPost => HttpMethods.IsPost(http.Request.Method);

    /// <summary>Guards against DNS rebinding. The header is read undecoded, since decoding may throw.</summary>
    public bool HasLocalHost => new HostString(http.Request.Headers.Host.ToString()).Host is "127.0.0.1" or "localhost";

    /// <summary>A page of another site could load a picture of ours, and so learn that the game is played here. Links to our pages still work.</summary>
    public bool IsPartOfForeignPage =>
        http.Request.Headers["Sec-Fetch-Site"].ToString() is "cross-site" or "same-site" && http.Request.Headers["Sec-Fetch-Mode"] != "navigate";

    /// <summary>Guards against cross-site requests: JSON needs a CORS preflight, which is never granted.</summary>
    public bool IsJson => string.Equals(http.Request.ContentType?.Split(';')[0].Trim(), Answer.JsonType, StringComparison.OrdinalIgnoreCase);

    public string? Token => http.Request.Headers.Authorization.ToString().Split(' ') is ["Bearer", var token] ? token : null;

    public string? CallId => http.Request.Headers[ClientHeaders.CallId];

    /// <summary>Applies the next matching fault. Returns the answer that takes the call's place, or null when the call is to act.</summary>
    public Answer? ApplyFault()
    {
        fault = context.Switches.Take(Path);
        if (fault?.Kind == FaultKind.DropBefore)
            Drop();

        return fault switch
        {
            { Kind: FaultKind.Nonsense } => Answer.Json("<html>Welcome!</html>"),
            { Kind: FaultKind.Status, Code: { } code } => Answer.Refused(code),
            { Kind: FaultKind.Status } => Answer.Empty(fault.Status),
            _ => null,
        };
    }

    /// <summary>A body that is too large or malformed reads as an empty one, which no call understands.</summary>
    public async Task<string> ReadBody(int? longest = null)
    {
        if (longest != null)
            http.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = longest;
        try
        {
            using var reader = new StreamReader(http.Request.Body, Encoding.UTF8);
            return await reader.ReadToEndAsync(http.RequestAborted);
        }
        catch (BadHttpRequestException)
        {
            return "";
        }
        catch (IOException exception)
        {
            throw new OperationCanceledException("The client has left.", exception);
        }
    }

    /// <summary>Returns when the answer has gone out.</summary>
    public async Task Send(Answer answer)
    {
        if (fault?.Kind == FaultKind.DropAfter)
            Drop();
        if (fault?.Kind == FaultKind.Delay)
            await Task.Delay(fault.Delay, http.RequestAborted);

        var response = http.Response;
        response.StatusCode = answer.Status;
        response.Headers[ServerHeaders.Time] = context.Now.Ticks.ToString(CultureInfo.InvariantCulture);
        if (context.Switches.UntilMaintenance is { Ticks: > 0 } left)
            response.Headers[ServerHeaders.Maintenance] = Math.Ceiling(left.TotalSeconds).ToString(CultureInfo.InvariantCulture);
        response.ContentLength = answer.Body.Length;
        if (answer.Body.Length > 0)
            response.ContentType = answer.ContentType;

        if (fault?.Kind == FaultKind.Half)
        {
            await response.Body.WriteAsync(answer.Body.AsMemory(0, answer.Body.Length / 2));
            Drop();
        }

        for (var sent = 0; sent < answer.Body.Length; sent += PieceSize)
            await response.Body.WriteAsync(answer.Body.AsMemory(sent, Math.Min(PieceSize, answer.Body.Length - sent)));
        await response.CompleteAsync();
    }

    /// <summary>Breaks the connection without an answer.</summary>
    [DoesNotReturn]
    public void Drop()
    {
        http.Abort();
        throw new OperationCanceledException();
    }
}
