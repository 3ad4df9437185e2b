using Shared.Protocol.Identity;

namespace Game.Net;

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
