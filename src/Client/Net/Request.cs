using System.Collections;
using System.Text;
using Newtonsoft.Json;
using Shared.Json;
using Shared.Protocol.Identity;
using Shared.Types.Enums;

namespace Game.Net;

[Flags]
public enum RequestFlags
{
    Default = 0,
    Once = 1,
    HeaderQueue = 2,
}

public static class RequestFlagsEx
{
    /// <summary>The call goes ahead of all that wait.</summary>
    public static bool IsFirst(this RequestFlags flags) => (flags & RequestFlags.HeaderQueue) != 0;

    public static bool IsOnce(this RequestFlags flags) => (flags & RequestFlags.Once) != 0;
}

public sealed class RequestHeaders : IEnumerable<KeyValuePair<string, string>>
{
    public const string AuthorizationName = "Authorization";

    readonly Dictionary<string, string> headers = [];
    HttpContent contentType;

    public HttpContent ContentType
    {
        get => contentType;
        set
        {
            contentType = value;
            headers["Content-Type"] = HttpHelper.GetHeaderContentType(value);
        }
    }

    public string? Authorization
    {
        get => headers.GetValueOrDefault(AuthorizationName);
        set => headers[AuthorizationName] = value!;
    }

    public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => headers.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>One call on its way out.</summary>
public sealed class Request(int id, string uri, Type requestType, Type responseType, object requestObject, AsyncResponse response, RequestFlags flags)
{
    public int RequestId { get; } = id;

    /// <summary>The address without its host.</summary>
    public string Uri { get; } = uri;

    public Type RequestType { get; } = requestType;
    public Type ResponseType { get; } = responseType;
    public object RequestObject { get; } = requestObject;

    /// <summary>The caller's pending answer.</summary>
    public AsyncResponse Response { get; } = response;

    public RequestFlags Flags { get; } = flags;
    public RequestHeaders Headers { get; } = [];

    /// <summary>At first the record, then the bytes to send.</summary>
    public object Content { get; set; } = requestObject;

    /// <summary>It is sent again after a new sign-in.</summary>
    public bool IsReplay { get; set; }

    /// <summary>A 401 leads to a new sign-in and a second try, but only once, and not for a sign-in itself.</summary>
    public bool CanSignInAgain => !IsReplay && RequestType.BaseType != typeof(AuthenticationRequest);
}

/// <summary>What the server writes into a refusal.</summary>
public sealed class ErrorResponse
{
    public ErrorCode Code { get; set; }
}

/// <summary>One answer on its way back.</summary>
public sealed class Response(Request request, IReadOnlyDictionary<string, string> headers, byte[] data, ResponseStatusCode code, bool isNetworkError)
{
    public Request Request { get; } = request;
    public int RequestId => Request.RequestId;
    public Type ResponseType => Request.ResponseType;
    public string Uri => Request.Uri;

    public IReadOnlyDictionary<string, string> ResponseHeaders { get; } = headers;
    public byte[] Data { get; } = data;

    /// <summary>0 when there was no answer.</summary>
    public ResponseStatusCode ResponseCode { get; } = code;

    public bool IsNetworkError { get; } = isNetworkError;

    /// <summary>The answer's record, once it has been read.</summary>
    public object? Content { get; set; }

    public ErrorCode Error { get; set; } = isNetworkError ? ErrorCode.UnavailableHost : ErrorCode.UnknownError;

    /// <summary>It has passed all stages in a walk of its own, so nothing may act on it a second time.</summary>
    public bool HasPassed { get; set; }

    /// <summary>The call ended without any answer.</summary>
    public bool IsFail => ResponseCode == 0 && !IsNetworkError;

    public static Response Fail(Request request) => new(request, new Dictionary<string, string>(), [], 0, false);

    /// <summary>The record of a success, the code of a refusal, or the error that reading them ended with.</summary>
    public object? Debug()
    {
        try
        {
            var text = Encoding.UTF8.GetString(Data);
            return ResponseCode switch
            {
                ResponseStatusCode.Ok => ProtocolJson.Read(text, ResponseType),
                ResponseStatusCode.BadRequest => ReadError(text),
                _ => null,
            };
        }
        catch (Exception exception)
        {
            return exception;
        }
    }

    /// <summary>The code of a refusal; a text that holds none counts as <see cref="ErrorCode.UnknownError"/>.</summary>
    public static ErrorCode ReadError(string text)
    {
        try
        {
            return ProtocolJson.Read<ErrorResponse>(text)?.Code ?? ErrorCode.UnknownError;
        }
        catch (JsonException)
        {
            return ErrorCode.UnknownError;
        }
    }
}
