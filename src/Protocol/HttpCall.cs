namespace Shared.Protocol;

public interface IBaseRequest;

/// <summary>Ties a request to the record that answers it.</summary>
public interface IRequest<TResponse> : IBaseRequest;

public enum HttpMethod
{
    Post = 0,
}

public enum HttpService
{
    Identity = 0, Lobby = 1, Clans = 2, Chat = 3, Notify = 4,
}

public enum HttpVersion
{
    V1 = 0, V2 = 1, V3 = 2, V4 = 3, V5 = 4,
}

/// <summary>The address of a request: the client sends the request there, and the server finds the handler by it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class HttpCallAttribute(HttpService service, string path, HttpVersion version = HttpVersion.V1) : Attribute
{
    public HttpMethod Method => HttpMethod.Post;
    public HttpService Service { get; } = service;
    public HttpVersion Version { get; } = version;
    public string Path { get; } = path;

    /// <summary>What follows the server's base address, such as /lobby/api/v1/character/profile.</summary>
    public string Address => $"/{Service}/api/{Version}{Path}".ToLowerInvariant();
}
