using System.Reflection;
using Shared.Protocol;

namespace Game.Net;

/// <summary>Where one call goes. Every call is a POST.</summary>
public sealed record RequestConfiguration(HttpMethod Method, HttpService Service, HttpVersion Version, string Path);

public enum HttpContent
{
    Json = 0,
}

/// <summary>The statuses that the client tells apart; 0 means that there was no answer. Any other is carried as its number.</summary>
public enum ResponseStatusCode
{
    Ok = 200,
    Redirect = 302,
    BadRequest = 400,
    Unauthorized = 401,
    Forbidden = 403,
    NotFound = 404,
    Conflict = 409,
    UnsupportedMediaType = 415,
    UpgradeRequired = 426,
    InternalServerError = 500,
    ServiceUnavailable = 503,
    GatewayTimeout = 504,
}

public sealed class HttpCallAttributeMissedException(Type type) : Exception($"{type.Name} has no address.");

public static class HttpHelper
{
    public static string GetApiPath(string host, HttpService service, HttpVersion version, string path)
    {
        if (host.EndsWith('/'))
            throw new FormatException("Host should not end with '/'");
        if (!path.StartsWith('/'))
            throw new FormatException("Path should start with '/'");

        return $"{host}/{service}/api/{version}{path}".ToLowerInvariant();
    }

    public static string GetApiPath(string host, Type requestType)
    {
        var call = GetCall(requestType);
        return GetApiPath(host, call.Service, call.Version, call.Path);
    }

    public static string GetApiPath<TRequest>(string host) where TRequest : IBaseRequest => GetApiPath(host, typeof(TRequest));

    public static HttpCallAttribute GetCall(Type requestType) =>
        requestType.GetCustomAttribute<HttpCallAttribute>() ?? throw new HttpCallAttributeMissedException(requestType);

    public static IEnumerable<HttpCallAttribute> GetAllKnownCalls() =>
        typeof(IBaseRequest).Assembly.GetTypes().Select(type => type.GetCustomAttribute<HttpCallAttribute>()).OfType<HttpCallAttribute>();

    public static string GetHeaderAuthorization(string token) => "Bearer " + token;

    public static string GetHeaderContentType(HttpContent content) =>
        content == HttpContent.Json ? "application/json" : throw new ArgumentException($"Content type {content} not supported", nameof(content));
}
