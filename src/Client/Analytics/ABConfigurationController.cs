using Game.Net;
using PellucorSDK;
using Platform;
using Shared.Protocol.Identity;

namespace Game.Analytics;

/// <summary>
/// Settles the player's A/B group. The remote configuration proposes a group, and the game's server confirms it before the settings are loaded.
/// At the sign-in, the server names the account's own group. If that is another one, the game starts anew with it.
/// </summary>
public sealed class ABConfigurationController : Controller
{
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly ClientVersionModel version = null!;
    [Inject] readonly GameSettingsLoader settingsLoader = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly PellucorInitializer pellucorInitializer = null!;

    PersistenceValueSubscriber<string> savedAbTestGroup = null!;
    ReadySignal ready = null!;

    public IAbConfig? Config => RemoteConfigs.GetAbConfig();

    /// <summary>The group that the remote configuration proposes; empty when it has none.</summary>
    public string PellucorId => Config is { } config ? $"{config.GetKey()}.{config.GetCharacterGroupId()}" : "";

    /// <summary>The group that the server named at the last sign-in.</summary>
    public string SavedAbTestGroup => savedAbTestGroup.Current;

    /// <summary>The group that the server is asked to confirm.</summary>
    public string AbTestGroup => string.IsNullOrWhiteSpace(SavedAbTestGroup) ? PellucorId : SavedAbTestGroup;

    /// <summary>The group of this run; none until the server has confirmed one.</summary>
    public string? ValidatedAbTestGroup { get; private set; }

    /// <summary>Runs the action when the remote configuration has answered or failed to; at once when it has.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action) => ready.ExecuteOnReady(lifetime, action);

    public string ResetSavedAbGroup() => savedAbTestGroup.Current = "";

    protected override void OnPreinitialize() => ready = new(Lifetime);

    protected override void OnInitialize()
    {
        savedAbTestGroup = new(Lifetime, persistence[nameof(ABConfigurationController)]["_savedAbTestGroupPersistence"], "");
        authorization.AccountId.SubscribeOnChange(Lifetime, _ => ResetSavedAbGroup());
        settingsLoader.OnGameSettingsSet.Subscribe(Lifetime, settings => injector.ToValue(new ABTestConfiguration(ValidatedAbTestGroup, settings)));
        WatchFirstAnswers();
        pellucorInitializer.ExecuteOnReady(Lifetime, Fetch);
    }

    protected override void OnDispose() => RemoteConfigs.FetchCompleted -= OnFetchCompleted;

    void Fetch()
    {
        RemoteConfigs.FetchCompleted += OnFetchCompleted;
        RemoteConfigs.Init(version.Version);
        Log.Write(LogType.Log, $"ABConfigurationController: (Pellucor) RemoteConfigs.Init with {version.Version}");
        RemoteConfigs.FetchConfigs(new ConfigFilters());
    }

    void OnFetchCompleted(ConfigResponse response)
    {
        RemoteConfigs.FetchCompleted -= OnFetchCompleted;
        if (response is { success: true, newAbConfig: not null })
        {
            Log.Write(LogType.Log, "ABConfigurationController: (Pellucor) RemoteConfigs.ApplyAb()");
            RemoteConfigs.ApplyAb();
            ResetSavedAbGroup();
        }

        ready.SetReady();
    }

    void WatchFirstAnswers()
    {
        var metadata = Lifetime.DefineNested("first metadata");
        rpc.SubscribeOnResponse<MetadataResponse, MetadataRequest>(metadata.Lifetime, (answer, _) =>
        {
            metadata.Terminate();
            ValidatedAbTestGroup = answer.ValidatedAbTestGroup;
        });

        var signIn = Lifetime.DefineNested("first sign-in");
        rpc.SubscribeOnResponse<AuthenticationResponse, GuestAuthenticationRequest>(signIn.Lifetime, (answer, _) => OnSignIn(answer));
        rpc.SubscribeOnResponse<AuthenticationResponse, OrvellAuthenticationRequest>(signIn.Lifetime, (answer, _) => OnSignIn(answer));

        void OnSignIn(AuthenticationResponse answer)
        {
            signIn.Terminate();
            savedAbTestGroup.Current = answer.AbTestGroup ?? "";
            if (answer.AbTestGroup != ValidatedAbTestGroup)
                game.Restart();
        }
    }
}
