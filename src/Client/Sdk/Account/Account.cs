namespace PellucorSDK;

/// <summary>An account as its file keeps it.</summary>
public sealed class InternalAccount
{
    public long id;
    public string token = "";
    public bool isRegistered;
    public string? email;
    public List<UserApplicationData>? applications;
    public List<UserServiceData>? links;
    public int cacheVersion;
}

/// <summary>A sign-in service that is linked to an account.</summary>
public sealed record UserServiceData(string? id, string? type, string? userName, string? internalId);

/// <summary>An account of the maker's: a guest at first, registered once the player has signed in.</summary>
public sealed class Account(InternalAccount internalAccount, bool isCached)
{
    public InternalAccount InternalAccount => internalAccount;
    public long Id => internalAccount.id;
    public string Token => internalAccount.token;
    public bool IsRegistered => internalAccount.isRegistered;

    /// <summary>It was read from the file, not sent by the service.</summary>
    public bool IsCached => isCached;

    public bool IsAnyFacebookLinked => IsAnyAccountLinked(OrvellIdConstants.SERVICE_TYPE_FACEBOOK);
    public bool IsAnyGooglePlayLinked => IsAnyAccountLinked(OrvellIdConstants.SERVICE_TYPE_GOOGLE_PLAY);

    public bool IsFacebookLinked(string? facebookId) => IsServiceLinked(OrvellIdConstants.SERVICE_TYPE_FACEBOOK, facebookId);
    public bool IsGooglePlayLinked(string? googlePlayId) => IsServiceLinked(OrvellIdConstants.SERVICE_TYPE_GOOGLE_PLAY, googlePlayId);
    public bool IsAnyAccountLinked(string serviceType) => internalAccount.links?.Exists(link => link.type == serviceType) == true;

    public bool IsServiceLinked(string? serviceType, string? internalId) =>
        internalAccount.links?.Exists(link => link.type == serviceType && link.internalId == internalId) == true;

    /// <summary>Replaces a link of the same type and id; an outside account that is linked already changes nothing.</summary>
    public void AddSerice(UserServiceData service)
    {
        if (IsServiceLinked(service.type, service.internalId))
            return;

        var links = internalAccount.links ??= [];
        links.RemoveAll(link => link.type == service.type && link.id == service.id);
        links.Add(service);
    }

    public override string ToString() => $"{Id}";
}
