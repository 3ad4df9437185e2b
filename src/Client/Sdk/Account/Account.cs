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

    public override string ToString() => $"{Id}";
}
