using System.Text;
using System.Text.RegularExpressions;
using Shared.Json;

namespace Game.Net;

/// <summary>Writes down every call that goes out and every answer that comes back, as copies without their secrets.</summary>
public sealed partial class RpcLogChannel(IChannel next, NetLogs logs) : IChannel
{
    const string Mask = "***";

    public async Task<Response> Send(Request request)
    {
        var call = Masked(request);
        logs.Push(call.RequestId, call.Uri, call, () => call.Content, PacketLogIO.Call);

        var response = await next.Send(request);
        var answer = new Response(call, response.ResponseHeaders, Masked(response.Data), response.ResponseCode, response.IsNetworkError);
        logs.Push(answer.RequestId, $"{answer.Uri} [{answer.ResponseCode}:{(int)answer.ResponseCode}]", answer, answer.Debug, PacketLogIO.Response);
        return response;
    }

    /// <summary>The copy gets a pending answer of its own, since the caller's will hold all secrets of the real one.</summary>
    static Request Masked(Request request)
    {
        var sent = (byte[])request.Content;
        var body = Masked(sent);
        var record = body == sent ? request.RequestObject : ProtocolJson.Read(Encoding.UTF8.GetString(body), request.RequestType)!;
        var copy = new Request(request.RequestId, request.Uri, request.RequestType, request.ResponseType, record, new AsyncResponse<object>(), request.Flags)
        {
            Content = body,
            Headers = { ContentType = request.Headers.ContentType },
        };
        if (request.Headers.Authorization is not null)
            copy.Headers.Authorization = Mask;
        return copy;
    }

    /// <summary>The text with its secrets masked; the same array when there are none.</summary>
    static byte[] Masked(byte[] json)
    {
        var text = Encoding.UTF8.GetString(json);
        var masked = Secret().Replace(text, $"$1\"{Mask}\"");
        return masked == text ? json : Encoding.UTF8.GetBytes(masked);
    }

    /// <summary>A text under a secret key, also in JSON that breaks off inside it. The code of a refusal is a number, and stays.</summary>
    [GeneratedRegex("""("(?:Secret|AccessToken|Token|Code|Signature|Receipt|DeviceId)"\s*:\s*)"(?:[^"\\]|\\.)*"?""", RegexOptions.IgnoreCase)]
    private static partial Regex Secret();
}
