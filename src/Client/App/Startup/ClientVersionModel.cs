namespace Game;

/// <summary>The version that runs, and the one that ran last on this device.</summary>
public sealed class ClientVersionModel : Controller
{
    // The place where earlier versions of the game look for it.
    const string Owner = "ServerAuthorizationController";

    [Inject] readonly PersistenceController persistenceController = null!;

    PersistenceValueSubscriber<string> savedVersion = null!;
    Signal<string> onChanged = null!;

    public string BuildVersion { get; private set; } = "";

    /// <summary>Empty on a device on which the game has never run.</summary>
    public string SavedVersion
    {
        get => savedVersion.Current ?? BuildVersion;
        set => savedVersion.Current = value;
    }

    public string Version => SavedVersion;
    public ISignalSubsribe<string> OnChanged => onChanged;

    protected override void OnPreinitialize()
    {
        BuildVersion = SettingsHelper.GetBuildVersion();
        onChanged = new(Lifetime);
        savedVersion = new(Lifetime, persistenceController[Owner]["_savedVersion"], "");
        savedVersion.SubscribeOnChange(Lifetime, version => onChanged.Fire(version.Current));
    }
}
