using Server.Http;
using Server.Players;
using Server.Storage;
using Settings.Game;
using Shared.Json;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>How a client comes in. These calls need no token.</summary>
static class StartUp
{
    static readonly TimeSpan LongAbsence = TimeSpan.FromDays(7);

    public static PingResponse Answer(Realm realm, PingRequest request) => new();

    public static MetadataResponse Answer(Realm realm, MetadataRequest request) => new()
    {
        ApiUrl = realm.Address,
        SettingsUrl = realm.Address + Downloads.SettingsPath,
        SettingsVersion = realm.Settings.Version,
        AssetsUrl = realm.Address + Downloads.BundlePath,
        AssetsHash = realm.Files.BundleHash,
        UpdateRequirement = UpdateRequirement.Ok,
        ValidatedAbTestGroup = realm.Settings.AbTestGroupKeys.Exists(row => row.Key == request.AbTestId)
            ? request.AbTestId
            : realm.Settings.GetDefaultAbTestGroupKey() ?? "",
    };

    /// <summary>The same device gets the same account and the same secret each time; another answer would make the client restart for ever.</summary>
    public static RegistrationResponse Answer(Realm realm, RegistrationRequest request)
    {
        if (request.DeviceId is not { Length: >= 1 and <= 128 } device) throw new Refusal(ErrorCode.UnknownError);

        var account = realm.Database.FindDevice(device) ?? OpenAccount(realm, device);
        var state = Player.Load(realm, account)!.State;
        return new() { AccountId = account, CharacterId = state.Character.Id, AnalyticsId = state.AnalyticsId, Secret = realm.Secrets.Of(account) };
    }

    /// <summary>Any device may sign in that knows the account's secret. The test group goes back as it came, or the client would restart.</summary>
    public static AuthenticationResponse Answer(Realm realm, GuestAuthenticationRequest request)
    {
        if (!realm.Secrets.IsRight(request.AccountId, request.Secret) || Player.Load(realm, request.AccountId) is not { } player) throw new Unauthorised();

        SignIn(player, request);
        player.Save();
        return new()
        {
            AccessToken = realm.Database.AddToken(request.AccountId, player.Now, realm.Switches.Current.TokenLifetime),
            AnalyticsId = player.State.AnalyticsId,
            CharacterId = player.Character.Id,
            AbTestGroup = request.AbTestGroup,
            AnalyticsDelta = player.Milestones,
        };
    }

    static ObjectId OpenAccount(Realm realm, string device)
    {
        var state = NewPlayer.Create(realm.Settings, realm.Database.NextAccountNumber(), realm.Now);
        realm.Database.AddAccount(state.AccountId, state.AnalyticsId, device, ProtocolJson.Write(state));
        return state.AccountId;
    }

    static void SignIn(Player player, AuthenticationRequest request)
    {
        var (state, away) = (player.State, player.Now - player.State.LastSignIn);
        if (state.SignIns > 0 && away >= LongAbsence) (player.Character.ReturnRewardAvailable, state.DaysAway) = (true, away.Days);
        if (state.LastSignIn.Date < player.Now.Date) state.SignInDays++;

        state.SignIns++;
        state.LastSignIn = player.Now;
        state.Language = request.Localization;
        state.TimeZone = Reduce(request.TimeZoneUtcOffset);
        player.ReachSignInMilestones();
    }

    /// <summary>The client subtracts times of day, so its offset can be a whole day off. Real zones lie from -12 to +14 hours.</summary>
    static TimeSpan Reduce(TimeSpan zone) => new TimeSpan(zone.Ticks % TimeSpan.TicksPerDay) switch
    {
        { TotalHours: > 14 } ahead => ahead - TimeSpan.FromDays(1),
        { TotalHours: < -12 } behind => behind + TimeSpan.FromDays(1),
        var real => real,
    };
}
