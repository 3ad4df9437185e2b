using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Shared.Json;

namespace Game.Net;

public enum PacketLogIO
{
    Response = 0, Call = 1, Notify = 2,
}

public sealed record PacketLog(long Id, string Key, object? Value, object? Content, DateTime Time, PacketLogIO Io);

/// <summary>The last calls and answers, for whoever looks for a fault. Secrets are masked before they get here.</summary>
public sealed class NetLogs(int limit)
{
    readonly Lock gate = new();
    readonly Queue<PacketLog> logs = [];
    int limit = limit;

    public PacketLog[] Collection
    {
        get
        {
            lock (gate) return [.. logs];
        }
    }

    /// <summary>A lower limit takes effect with the next entry.</summary>
    public int Limit
    {
        get
        {
            lock (gate) return limit;
        }

        set
        {
            lock (gate) limit = value;
        }
    }

    public void Push(long id, string key, object? value, object? content, PacketLogIO io)
    {
        lock (gate)
        {
            logs.Enqueue(new PacketLog(id, key, value, content, DateTime.Now, io));
            while (logs.Count > limit) logs.Dequeue();
        }
    }

    public void Clear()
    {
        lock (gate) logs.Clear();
    }
}

/// <summary>Writes down every call that goes out and every answer that comes back.</summary>
public sealed class RpcLogChannel(IChannel next, NetLogs logs) : IChannel
{
    public async Task<Response> Send(Request request)
    {
        var call = Masked.Copy(request);
        logs.Push(call.RequestId, call.Uri, call, call.Content, PacketLogIO.Call);

        var response = await next.Send(request);
        var answer = Masked.Copy(response, call);
        logs.Push(answer.RequestId, $"{answer.Uri} [{answer.ResponseCode}:{(int)answer.ResponseCode}]", answer, answer.Debug(), PacketLogIO.Response);
        return response;
    }
}

/// <summary>Copies of calls and answers without what nobody may read.</summary>
static class Masked
{
    const string Mask = "***";

    static readonly HashSet<string> Secrets = new(StringComparer.OrdinalIgnoreCase) { "Secret", "AccessToken", "Token", "Code", "Signature", "Receipt" };

    public static Request Copy(Request request)
    {
        var body = Text(Encoding.UTF8.GetString((byte[])request.Content));
        var record = ProtocolJson.Read(body, request.RequestType)!;
        var copy = new Request(request.RequestId, request.Uri, request.RequestType, request.ResponseType, record, request.Response, request.Flags) { Content = Encoding.UTF8.GetBytes(body) };
        copy.Headers.ContentType = request.Headers.ContentType;
        if (request.Headers.Authorization is not null) copy.Headers.Authorization = Mask;
        return copy;
    }

    public static Response Copy(Response response, Request call) =>
        new(call, response.ResponseHeaders, Encoding.UTF8.GetBytes(Text(Encoding.UTF8.GetString(response.Data))), response.ResponseCode, response.IsNetworkError);

    /// <summary>What is no JSON stays as it is; our own server's secrets only come in JSON.</summary>
    public static string Text(string json)
    {
        try
        {
            using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
            var root = JToken.ReadFrom(reader);
            foreach (var property in root is JContainer container ? container.DescendantsAndSelf().OfType<JProperty>() : [])
                if (property.Value.Type == JTokenType.String && Secrets.Contains(property.Name))
                    property.Value = Mask;
            return root.ToString(Formatting.None);
        }
        catch (JsonException)
        {
            return json;
        }
    }
}
