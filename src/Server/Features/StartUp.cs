using Server.Http;
using Server.Players;
using Server.Storage;
using Settings.Game;
using Shared.Json;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>Metadata, registration and sign-in. These calls need no token.</summary>
static class StartUp
{
    static readonly TimeSpan LongAbsence = TimeSpan.FromDays(7);

    public static PingResponse Answer(ServerContext context, PingRequest request) => new();

    public static MetadataResponse Answer(ServerContext context, MetadataRequest request) => new()
    {
        ApiUrl = context.Address,
        SettingsUrl = context.Address + Downloads.SettingsPath,
        SettingsVersion = context.Settings.Version,
        AssetsUrl = context.Address + Downloads.BundlePath,
        AssetsHash = context.Files.BundleHash,
        UpdateRequirement = UpdateRequirement.Ok,
        ValidatedAbTestGroup = context.Settings.AbTestGroupKeys.Exists(row => row.Key == request.AbTestId)
            ? request.AbTestId
            : context.Settings.GetDefaultAbTestGroupKey() ?? "",
    };

    /// <summary>The same device gets the same account and the same secret each time; another answer would make the client restart for ever.</summary>
    public static RegistrationResponse Answer(ServerContext context, RegistrationRequest request)
    {
        if (request.DeviceId is not { Length: >= 1 and <= 128 } device) throw new Refusal(ErrorCode.UnknownError);

        var account = Register(context, device);
        var state = Player.Load(context, account)!.State;
        return new() { AccountId = account, CharacterId = state.Character.Id, AnalyticsId = state.AnalyticsId, Secret = context.Secrets.Of(account) };
    }

    /// <summary>Any device may sign in that knows the account's secret. The test group goes back as it came, or the client would restart.</summary>
    public static AuthenticationResponse Answer(ServerContext context, GuestAuthenticationRequest request)
    {
        if (!context.Secrets.Verify(request.AccountId, request.Secret) || Player.Load(context, request.AccountId) is not { } player) throw new Unauthorised();

        SignIn(player, request);
        player.Save();
        return new()
        {
            AccessToken = context.Database.AddToken(request.AccountId, player.Now, context.Switches.Current.TokenLifetime),
            AnalyticsId = player.State.AnalyticsId,
            CharacterId = player.Character.Id,
            AbTestGroup = request.AbTestGroup,
            AnalyticsDelta = player.Milestones,
        };
    }

    public static ObjectId Register(ServerContext context, string device) => context.Database.FindDevice(device) ?? CreateAccount(context, device);

    static ObjectId CreateAccount(ServerContext context, string device)
    {
        var state = NewPlayer.Create(context.Settings, context.Database.NextAccountNumber(), context.Now);
        context.Database.AddAccount(state.AccountId, state.AnalyticsId, device, ProtocolJson.Write(state));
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
        state.TimeZone = NormalizeOffset(request.TimeZoneUtcOffset);
        player.ReachSignInMilestones();
    }

    /// <summary>The client subtracts times of day, so its offset can be a whole day off. Real zones lie from -12 to +14 hours.</summary>
    static TimeSpan NormalizeOffset(TimeSpan zone) => new TimeSpan(zone.Ticks % TimeSpan.TicksPerDay) switch
    {
        { TotalHours: > 14 } ahead => ahead - TimeSpan.FromDays(1),
        { TotalHours: < -12 } behind => behind + TimeSpan.FromDays(1),
        var real => real,
    };
}
