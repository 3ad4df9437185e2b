namespace PellucorSDK;

public enum LinkServiceResultType
{
    Success = 0, OrvellIdInitRequired = 1, FacebookTokenIsNotValid = 2, OrvellIdTokenExpired = 3, ServiceAlreadyLinkedToAnotherUser = 4,
    InternalServerError = 5, NetworkError = 6, ServiceNotLinkedToAnyAccount = 7, GooglePlayTokenIsNotValid = 8,
}

/// <summary>The account is there after a success only.</summary>
public sealed record LinkServiceResult(LinkServiceResultType type, Account? account)
{
    public bool IsSuccessful => type == LinkServiceResultType.Success;

    public static LinkServiceResult CreateSuccessfulResult(Account? account) => new(LinkServiceResultType.Success, account);
    public static LinkServiceResult CreateErrorResult(LinkServiceResultType type) => new(type, null);

    public static LinkServiceResult CreateErrorResult<T>(ServerResponse<T> failed) => CreateErrorResult(failed.internalClientError?.code switch
    {
        null => LinkServiceResultType.NetworkError,
        OrvellIdConstants.ERROR_FACEBOOK_TOKEN_IS_NOT_VALID => LinkServiceResultType.FacebookTokenIsNotValid,
        OrvellIdConstants.ERROR_INVALID_OR_EXPIRED_TOKEN => LinkServiceResultType.OrvellIdTokenExpired,
        OrvellIdConstants.ERROR_SERVICE_ACCOUNT_ALREADY_LINKED_TO_ANOTHER_USER => LinkServiceResultType.ServiceAlreadyLinkedToAnotherUser,
        OrvellIdConstants.ERROR_GOOGLE_TOKEN_IS_NOT_VALID => LinkServiceResultType.GooglePlayTokenIsNotValid,
        _ => LinkServiceResultType.InternalServerError,
    });
}

/// <summary>Uses a proof that the game holds already, without any window: a registered account gets it linked, a guest is signed in by it.</summary>
public abstract class LinkServicePromise(OrvellIdService service) : Promise<LinkServiceResult>
{
    protected OrvellIdServer Server => service.Server;

    public IPromise<LinkServiceResult> Send()
    {
        if (!service.IsInitialized)
            Resolve(LinkServiceResult.CreateErrorResult(LinkServiceResultType.OrvellIdInitRequired));
        else if (service.Account is { IsRegistered: true })
            GetLinkRequest().Send().Done(response => Resolve(OnLinked(response)));
        else
            GetAuthRequest().Send().Done(response => Resolve(OnSignedIn(response)));
        return this;
    }

    protected abstract IServerRequest<UserServiceData> GetLinkRequest();
    protected abstract IServerRequest<ServiceAuthResponseData> GetAuthRequest();

    LinkServiceResult OnLinked(ServerResponse<UserServiceData> response)
    {
        if (response.data is not { } link)
            return LinkServiceResult.CreateErrorResult(response);

        service.AddServiceToAccount(link);
        return LinkServiceResult.CreateSuccessfulResult(service.Account);
    }

    LinkServiceResult OnSignedIn(ServerResponse<ServiceAuthResponseData> response)
    {
        if (response.data is not { } user)
            return LinkServiceResult.CreateErrorResult(response);
        if (user.token == null)
            return LinkServiceResult.CreateErrorResult(LinkServiceResultType.ServiceNotLinkedToAnyAccount);

        service.UpdateRegisteredAccount(user);
        return LinkServiceResult.CreateSuccessfulResult(service.Account);
    }
}

public sealed class LinkFacebookPromise(OrvellIdService service, string facebookToken) : LinkServicePromise(service)
{
    protected override IServerRequest<UserServiceData> GetLinkRequest() => Server.LinkFacebook(facebookToken);
    protected override IServerRequest<ServiceAuthResponseData> GetAuthRequest() => Server.FacebookAuth(facebookToken);
}

public sealed class LinkGooglePlayPromise(OrvellIdService service, string authCode) : LinkServicePromise(service)
{
    protected override IServerRequest<UserServiceData> GetLinkRequest() => Server.LinkGooglePlay(authCode);
    protected override IServerRequest<ServiceAuthResponseData> GetAuthRequest() => Server.GooglePlayAuth(authCode);
}
