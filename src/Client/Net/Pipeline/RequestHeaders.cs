using System.Collections;
using Shared.Protocol;

namespace Game.Net;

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

    /// <summary>Set once for a call, so every resend and the replay after a 401 carry the same.</summary>
    public string? CallId
    {
        get => headers.GetValueOrDefault(ClientHeaders.CallId);
        set => headers[ClientHeaders.CallId] = value!;
    }

    public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => headers.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
