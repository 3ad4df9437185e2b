using Server.Http;
using Server.Players;
using Server.Storage;
using Settings.Game;
using Shared.Protocol.Identity;

namespace Server.Features;

/// <summary>How a client comes in. These calls need no token.</summary>
static class StartUp
{
    static readonly int[] RetentionDays = [1, 3, 7, 14, 30];

    public static MetadataResponse Answer(Realm realm, MetadataRequest request) => new()
    {
        ApiUrl = realm.Address,
        SettingsUrl = realm.Address + Downloads.SettingsPath,
        SettingsVersion = realm.Settings.Version,
        AssetsUrl = realm.Address + Downloads.BundlePath,
        AssetsHash = realm.BundleHash,
        UpdateRequirement = UpdateRequirement.Ok,
        ValidatedAbTestGroup = realm.Settings.AbTestGroupKeys.Exists(row => row.Key == request.AbTestId)
            ? request.AbTestId
            : realm.Settings.GetDefaultAbTestGroupKey() ?? "",
    };

    /// <summary>The same device gets the same account and the same secret each time; another answer would make the client restart for ever.</summary>
    public static RegistrationResponse Answer(Realm realm, RegistrationRequest request)
    {
        if (request.DeviceId is not { Length: >= 1 and <= 128 } device) throw new Refusal(ErrorCode.UnknownError);

        if (realm.Database.FindDevice(device) is not { } account)
        {
            var state = NewPlayer.Create(realm, realm.Database.NextNumber());
            realm.Database.Add(state, device);
            account = state.AccountId;
        }

        var player = realm.Load(account);
        return new()
        {
            AccountId = account,
            CharacterId = player.Character.Id,
            AnalyticsId = player.State.AnalyticsId,
            Secret = realm.Secrets.Of(account),
        };
    }

    /// <summary>Any device may sign in that knows the account's secret.</summary>
    public static AuthenticationResponse Answer(Realm realm, GuestAuthenticationRequest request)
    {
        if (!realm.Secrets.IsRight(request.AccountId, request.Secret) || !realm.Database.Exists(request.AccountId)) throw new Unauthorised();

        var player = realm.Load(request.AccountId);
        SignIn(player, request);
        realm.Save(player);
        return new()
        {
            AccessToken = realm.Database.AddToken(request.AccountId, realm.Now, realm.Switches.Current.TokenLifetime),
            AnalyticsId = player.State.AnalyticsId,
            CharacterId = player.Character.Id,
            AbTestGroup = request.AbTestGroup,
            AnalyticsDelta = player.Milestones,
        };
    }

    static void SignIn(Player player, AuthenticationRequest request)
    {
        var state = player.State;
        state.Language = request.Localization;
        // The client subtracts times of day, so its offset can be a whole day off.
        state.TimeZone = new TimeSpan(request.TimeZoneUtcOffset.Ticks % TimeSpan.TicksPerDay) switch
        {
            var offset when offset > TimeSpan.FromHours(14) => offset - TimeSpan.FromDays(1),
            var offset when offset < TimeSpan.FromHours(-12) => offset + TimeSpan.FromDays(1),
            var offset => offset,
        };

        state.SignIns++;
        if (state.LastSignIn.Date < player.Now.Date) state.SignInDays++;
        if (state.SignIns > 1 && player.Now - state.LastSignIn is var away && away >= TimeSpan.FromDays(7))
        {
            state.DaysAway = away.Days;
            player.Character.ReturnRewardAvailable = true;
        }

        state.LastSignIn = player.Now;
        var age = (player.Now.Date - state.Created.Date).Days;
        if (age == 0 && state.SignIns == 3) player.Reach(nameof(AnalyticsEvent.InstallDaySession3));
        if (RetentionDays.Contains(age)) player.Reach($"Retention{age}");
    }
}
