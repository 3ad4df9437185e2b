using Platform;
using Shared.Types;

namespace Game;

/// <summary>What the device needs to sign in again, and which outside accounts are linked. Credentials lie in the protected store.</summary>
public sealed class ServerAuthorizationModel : Controller
{
    [Inject] readonly PersistenceController persistence = null!;

    /// <summary>Empty before the first sign-in.</summary>
    public PersistenceValueSubscriber<string> AccessToken { get; private set; } = null!;

    /// <summary>Empty until this device has registered.</summary>
    public PersistenceValueSubscriber<string> Secret { get; private set; } = null!;

    public PersistenceValueSubscriber<string> GooglePlayUserId { get; private set; } = null!;
    public PersistenceValueSubscriber<string> GameCenterUserId { get; private set; } = null!;
    public PersistenceValueSubscriber<string> FacebookUserId { get; private set; } = null!;
    public PersistenceValueSubscriber<string> OrvellId { get; private set; } = null!;
    public PersistenceValueSubscriber<string> OrvellToken { get; private set; } = null!;
    public PersistenceValueSubscriber<long> UserAnalyticsId { get; private set; } = null!;
    public PersistenceValueSubscriber<ObjectId> AccountId { get; private set; } = null!;
    public PersistenceValueSubscriber<ObjectId> CharacterId { get; private set; } = null!;
    public Persistence Advertising { get; private set; } = null!;
    public PersistenceValueSubscriber<bool> OrvellIdLinkRewardSent { get; private set; } = null!;

    protected override void OnPreinitialize()
    {
        var node = persistence[nameof(ServerAuthorizationModel)];
        var vault = new Persistence(new PreferencesPersistanceProvider(Preferences.Protected))[nameof(ServerAuthorizationModel)];
        PersistenceValueSubscriber<string> Text(string key) => new(Lifetime, node[key], "");
        PersistenceValueSubscriber<ObjectId> Id(string key) =>
            new(Lifetime, node[key], ObjectId.Empty, new PersistenceValueSubscriber<ObjectId>.Converter<string>(
            id => $"\"{id}\"",
            text => ObjectId.TryParse(text.Trim('"'), out var id) ? id : ObjectId.Empty));

        AccessToken = Credential(nameof(AccessToken));
        Secret = Credential(nameof(Secret));
        OrvellToken = Credential(nameof(OrvellToken));
        GooglePlayUserId = Text(nameof(GooglePlayUserId));
        GameCenterUserId = Text(nameof(GameCenterUserId));
        FacebookUserId = Text(nameof(FacebookUserId));
        OrvellId = Text(nameof(OrvellId));
        UserAnalyticsId = new(Lifetime, node[nameof(UserAnalyticsId)], 0);
        AccountId = Id(nameof(AccountId));
        CharacterId = Id(nameof(CharacterId));
        Advertising = node["RequestAdvertisingIdentifierAsync"];
        OrvellIdLinkRewardSent = new(Lifetime, node[nameof(OrvellIdLinkRewardSent)], defaultValue: false);

        // An earlier version kept credentials with everything else.
        PersistenceValueSubscriber<string> Credential(string key)
        {
            var path = node[key].FullPath!;
            if (Preferences.Plain.Has(path))
            {
                if (!Preferences.Protected.Has(path))
                    Preferences.Protected.Set(path, Preferences.Plain.GetText(path));
                Preferences.Protected.Save();
                Preferences.Plain.Delete(path);
                Preferences.Plain.Save();
            }

            return new(Lifetime, vault[key], "");
        }
    }
}
