/*
 * Sends one HTTP call and turns its outcome into a ServerResponse. The base class owns the
 * sequence: a subclass builds the call, Send adds timeout and user agent, and the Finished handler
 * logs the call before it resolves the promise with what Read makes of it. No call or promise is
 * kept between sends, so the same request object can be sent again for a retry.
 */
using System.Text;
using Newtonsoft.Json;
using Platform;

namespace PellucorSDK;

public interface IServerRequest<TResp>
{
    /// <summary>Sends it anew each time. The promise is always resolved; a failure is in the response.</summary>
    IPromise<ServerResponse<TResp>> Send();
}

public abstract class ServerRequest<TResp>(string userAgent, ILogger? logger) : IServerRequest<TResp>
{
    const int TimeoutSeconds = 10;

    public IPromise<ServerResponse<TResp>> Send()
    {
        var call = CreateWebRequest();
        call.Timeout = TimeoutSeconds;
        call.Header("User-Agent", userAgent);

        var promise = new Promise<ServerResponse<TResp>>();
        // Attached before call.Send(), so that even a call that finishes at once resolves the
        // promise.
        call.Finished += () =>
        {
            LogWebRequest(call);
            promise.Resolve(Read(call));
        };
        call.Send();
        return promise;
    }

    protected abstract WebCall CreateWebRequest();

    static ServerResponse<TResp> Read(WebCall call)
    {
        if (call.NetworkError)
            return ServerResponse<TResp>.CreateErrorResponse();

        var body = Encoding.UTF8.GetString(call.Data);
        // A readable ErrorData keeps the server's code and message for the error window. Without
        // one, the result is the same plain error as for a lost network.
        if (call.HttpError)
            return SdkJson.TryRead<ErrorData>(body) is { } error
                ? ServerResponse<TResp>.CreateInternalErrorResponse(error)
                : ServerResponse<TResp>.CreateErrorResponse();

        // Without the catch, malformed JSON would leave the promise pending. The body "null" is
        // still a success, but with null data, so callers must check data as well as isError.
        try
        {
            return ServerResponse<TResp>.CreateSuccessfulResponse(JsonConvert.DeserializeObject<TResp>(body));
        }
        catch (JsonException)
        {
            return ServerResponse<TResp>.CreateErrorResponse();
        }
    }

    void LogWebRequest(WebCall call)
    {
        if (logger == null)
            return;

        var sent = call.Body == null ? "" : $"post data: {Loggable(call.Body)}\n";
        var text = $"url: {call.Address}\n{sent}response code: {call.Status}\nresponse: {Loggable(call.Data)}";
        if (call.NetworkError || call.HttpError)
            logger.LogError(text);
        else
            logger.LogDebug(text);

        static string Loggable(byte[] body) => SdkJson.WithoutCredentials(Encoding.UTF8.GetString(body));
    }
}

public sealed class ServerGetRequest<TResp>(string url, string userAgent, ILogger? logger) : ServerRequest<TResp>(userAgent, logger)
{
    protected override WebCall CreateWebRequest() => new("GET", url);
}

public sealed class ServerPostRequest<TReq, TResp>(string url, TReq postData, string userAgent, ILogger? logger) : ServerRequest<TResp>(userAgent, logger)
{
    protected override WebCall CreateWebRequest()
    {
        // Serialised at each send, so a retry carries the state that postData has by then.
        var call = new WebCall("POST", url) { Body = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(postData)) };
        call.Header("Content-Type", "application/json");
        return call;
    }
}
