namespace PellucorSDK;

/// <summary>The maker's accounts, as far as the game asks for them: who is signed in on this device.</summary>
public static class OrvellId
{
    public static OrvellIdService Service { get; } = new();

    /// <summary>The service has answered; before that no account counts.</summary>
    public static bool IsInitialized => Service.IsInitialized;

    public static Account? CurrentAccount => Service.Account;
}

public sealed class OrvellIdService
{
    public bool IsInitialized { get; internal set; }
    public Account? Account { get; internal set; }
}

public sealed class Account(long id, string token)
{
    public long Id => id;
    public string Token => token;
}
