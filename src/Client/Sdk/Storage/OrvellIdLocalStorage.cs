using Game;

namespace PellucorSDK;

public sealed class OrvellIdLocalData
{
    public InternalAccount? account;
    public List<SavedEmail>? savedEmails;
    public SavedCodeRequest? codeRequest;
}

/// <summary>An account that the player can switch back to.</summary>
public sealed class SavedEmail
{
    public string? email, token;
}

/// <summary>A code that was sent by e-mail and has not been entered yet.</summary>
public sealed class SavedCodeRequest
{
    public string? requestId, email, linkType, linkToken;
}

/// <summary>The file of the account service.</summary>
public sealed class OrvellIdLocalStorage(bool isProduction)
    : EncryptedFile<OrvellIdLocalData>("orvellid", isProduction, SettingsHelper.OrvellIdPassword, "OrvellId", SdkLog.OrvellIdDebug)
{
    public Account? GetAccount() => Data.account == null ? null : new Account(Data.account, isCached: true);
    public void SaveAccount(Account account) => Store(() => Data.account = account.InternalAccount);
    public void RemoveAccount() => Store(() => Data.account = null);

    public SavedCodeRequest? GetCodeRequest() => Data.codeRequest;
    public void SaveCodeRequest(SavedCodeRequest request) => Store(() => Data.codeRequest = request);
    public void RemoveCodeRequest() => Store(() => Data.codeRequest = null);

    public int GetSavedEmailsCount() => Data.savedEmails?.Count ?? 0;
    public string? GetSavedEmail(int index) => Data.savedEmails![index].email;
    public string? GetSavedEmailToken(string email) => FindEmail(email)?.token;

    /// <summary>Remembers an address with its token. A known address keeps its place in the list.</summary>
    public void AddSavedEmail(string email, string token)
    {
        if (FindEmail(email) is not { } saved)
            Store(() => (Data.savedEmails ??= []).Add(new() { email = email, token = token }));
        else if (saved.token != token)
            Store(() => saved.token = token);
    }

    public void RemoveSavedEmail(string email)
    {
        if (Data.savedEmails?.RemoveAll(saved => saved.email == email) > 0)
            WriteLocalData();
    }

    protected override OrvellIdLocalData TakeOverPreferences() => new()
    {
        account = TakePreference<InternalAccount>("orvell_id_current_account"),
        savedEmails = TakePreference<List<SavedEmail>>("orvell_id_saved_emails"),
        codeRequest = TakePreference<SavedCodeRequest>("orvell_id_saved_code_request"),
    };

    SavedEmail? FindEmail(string email) => Data.savedEmails?.Find(saved => saved.email == email);

    void Store(Action change)
    {
        change();
        WriteLocalData();
    }
}
