using System.Text;
using Shared.Json;
using Shared.Protocol;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>One answer on its way back.</summary>
public sealed class Response(Request request, IReadOnlyDictionary<string, string> headers, byte[] data, ResponseStatusCode code, bool isNetworkError)
{
    public Request Request { get; } = request;
    public int RequestId => Request.RequestId;
    public Type ResponseType => Request.ResponseType;
    public string Uri => Request.Uri;

    public IReadOnlyDictionary<string, string> ResponseHeaders { get; } = headers;
    public byte[] Data { get; } = data;

    /// <summary>The status of the answer; 0 when there was none.</summary>
    public ResponseStatusCode ResponseCode { get; } = code;

    public bool IsNetworkError { get; } = isNetworkError;

    /// <summary>The answer's record, once it has been read.</summary>
    public object? Content { get; set; }

    public ErrorCode Error { get; set; } = isNetworkError ? ErrorCode.UnavailableHost : ErrorCode.UnknownError;

    /// <summary>It has passed all stages in a walk of its own, so nothing may act on it a second time.</summary>
    public bool HasPassed { get; set; }

    /// <summary>The call ended without any answer.</summary>
    public bool IsFail => ResponseCode == 0 && !IsNetworkError;

    public static Response Fail(Request request) => new(request, new Dictionary<string, string>(), [], 0, isNetworkError: false);

    /// <summary>The record of a success, the code of a refusal, or the error that reading them ended with.</summary>
    public object? Debug()
    {
        try
        {
            var text = Encoding.UTF8.GetString(Data);
            return ResponseCode switch
            {
                ResponseStatusCode.Ok => ProtocolJson.Read(text, ResponseType),
                ResponseStatusCode.BadRequest => ProtocolJson.Read<ErrorResponse>(text)?.Code,
                _ => null,
            };
        }
        catch (Exception exception)
        {
            return exception;
        }
    }

    /// <summary>The code in the body of a refusal; a body that holds none counts as <see cref="ErrorCode.UnknownError"/>.</summary>
    public ErrorCode ReadRefusal() => Debug() as ErrorCode? ?? ErrorCode.UnknownError;
}
