using Shared.Protocol.Identity;

namespace Game.Net;

/// <summary>Puts the token on each call, and keeps the one that a sign-in brings.</summary>
public sealed class AccessTokenHandler : Handler
{
    [Inject] readonly ServerAuthorizationModel model = null!;

    public override Task<Request> OnRequest(Request request)
    {
        if (model.AccessToken.Current is { Length: > 0 } token)
            request.Headers.Authorization = HttpHelper.GetHeaderAuthorization(token);
        return Task.FromResult(request);
    }

    public override Task<Response> OnReceive(Response response)
    {
        if (response.Content is AuthenticationResponse authentication)
            model.AccessToken.Current = authentication.AccessToken;
        return Task.FromResult(response);
    }
}
