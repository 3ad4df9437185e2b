/*
 * Makes GET and POST requests that share one user agent and one logger. Both are fetched when a
 * request is created, not when it is sent, so a retry of the same request object reuses them.
 */
namespace PellucorSDK;

public interface IServerRequestFactory
{
    IServerRequest<TResp> CreateGetRequest<TResp>(string url);
    IServerRequest<TResp> CreatePostRequest<TReq, TResp>(string url, TReq postData);
}

public sealed class OrvellIdServerRequestFactory : IServerRequestFactory
{
    public IServerRequest<TResp> CreateGetRequest<TResp>(string url) =>
        new ServerGetRequest<TResp>(url, OrvellIdConstants.GetUserAgentString(), SdkLog.OrvellIdDebug.Logger);

    public IServerRequest<TResp> CreatePostRequest<TReq, TResp>(string url, TReq postData) =>
        new ServerPostRequest<TReq, TResp>(url, postData, OrvellIdConstants.GetUserAgentString(), SdkLog.OrvellIdDebug.Logger);
}
