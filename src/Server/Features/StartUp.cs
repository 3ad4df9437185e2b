using System.Diagnostics.CodeAnalysis;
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
    public static PingResponse Answer(UnitOfWork work, PingRequest request) => new();

    public static MetadataResponse Answer(UnitOfWork work, MetadataRequest request) => new()
    {
        ApiUrl = work.Context.Address,
        SettingsUrl = work.Context.Address + Downloads.SettingsPath,
        SettingsVersion = work.Settings.Version,
        AssetsUrl = work.Context.Address + Downloads.BundlePath,
        AssetsHash = work.Context.Files.BundleHash,
        UpdateRequirement = work.Context.Switches.Current.UpdateRequirement,
        ValidatedAbTestGroup = IsKnownGroup(work, request.AbTestId) ? request.AbTestId : work.Settings.GetDefaultAbTestGroupKey() ?? "",
    };

    /// <summary>A device gets the same account and the same secret each time; another answer would make the client restart for ever.</summary>
    public static RegistrationResponse Answer(UnitOfWork work, RegistrationRequest request)
    {
        if (!IsDevice(request.DeviceId))
            throw new Refusal(ErrorCode.UnknownError);

        var state = work.Register(request.DeviceId).State;
        return new()
        {
            AccountId = state.AccountId,
            CharacterId = state.Character.Id,
            AnalyticsId = state.AnalyticsId,
            Secret = work.Context.Secrets.Of(state.AccountId),
            OtherGame = work.Database.FindOtherGame(request.DeviceId) is { } other ? Describe(work, other) : null,
        };
    }

    /// <summary>Any device may sign in that knows the account's secret.</summary>
    public static AuthenticationResponse Answer(UnitOfWork work, GuestAuthenticationRequest request)
    {
        if (!work.Context.Secrets.Verify(request.AccountId, request.Secret) || work.FindPlayerByAccount(request.AccountId) is not { } player)
            throw new Unauthorised();

        if (IsDevice(request.DeviceId))
            work.Database.NoteOtherGame(request.DeviceId, request.AccountId);
        return SignIn(player, request);
    }

    /// <summary>For a caller that has proved who it is. A resend counts once: it gets the stored answer with a new token.</summary>
    public static AuthenticationResponse SignIn(Player player, AuthenticationRequest request)
    {
        var (work, account) = (player.Work, player.State.AccountId);
        var answer = work.FindAnswer(account) is { } known ? ProtocolJson.Read<AuthenticationResponse>(known)! : SignInOnce(player, request);
        answer.AddLinks(player);
        answer.AccessToken = work.Database.AddToken(account, work.Now, work.Context.Switches.Current.TokenLifetime);
        return answer;
    }

    static bool IsDevice([NotNullWhen(true)] string? id) => id is { Length: >= 1 and <= 128 };

    static PlayedGame? Describe(UnitOfWork work, ObjectId account) => work.FindPlayerByAccount(account) is { Character: var character }
        ? new() { AccountId = account, Secret = work.Context.Secrets.Of(account), Name = character.Name, Level = character.Level }
        : null;

    static bool IsKnownGroup(UnitOfWork work, string? group) =>
        group != null && (group == work.Context.Switches.Current.AbTestGroup || work.Settings.AbTestGroupKeys.Exists(row => row.Key == group));

    /// <summary>Unless a switch names another, the test group goes back as it came: any other makes the client restart.</summary>
    static AuthenticationResponse SignInOnce(Player player, AuthenticationRequest request)
    {
        // The player's days turn by this zone.
        player.State.TimeZone = NormalizeOffset(request.TimeZoneUtcOffset);

        // The content may have changed since the last sign-in.
        player.FollowMissionLengths();
        player.FollowLevelCurve();
        Talents.ReplaceLostRoll(player);

        player.CatchUp();
        CountSignIn(player, request);
        var answer = new AuthenticationResponse
        {
            AnalyticsId = player.State.AnalyticsId,
            CharacterId = player.Id,
            AbTestGroup = player.Work.Context.Switches.Current.AbTestGroup ?? request.AbTestGroup,
            AnalyticsDelta = player.Milestones,
        };
        player.Work.StoreAnswer(player.State.AccountId, ProtocolJson.Write(answer));
        return answer;
    }

    static void CountSignIn(Player player, AuthenticationRequest request)
    {
        var (state, away) = (player.State, player.Now - player.State.LastSignIn);
        if (state.SignIns > 0 && away.TotalDays >= player.Work.Context.Switches.Current.DaysAway)
        {
            player.Character.ReturnRewardAvailable = true;
            state.DaysAway = away.Days;
        }

        if (state.LastSignIn.Date < player.Now.Date)
            state.SignInDays++;

        state.SignIns++;
        state.LastSignIn = player.Now;
        state.Language = request.Localization;
        player.ReachSignInMilestones();
        player.AnnounceCampaignEnd();
    }

    /// <summary>
    /// The client subtracts times of day, so its offset can be a whole day off. The right one is taken from the 24 hours between Hawaii (-10) and the
    /// summer of New Zealand (+13): hardly anybody lives in the zones beyond.
    /// </summary>
    static TimeSpan NormalizeOffset(TimeSpan zone) => new TimeSpan(zone.Ticks % TimeSpan.TicksPerDay) switch
    {
        { TotalHours: >= 14 } ahead => ahead - TimeSpan.FromDays(1),
        { TotalHours: < -10 } behind => behind + TimeSpan.FromDays(1),
        var real => real,
    };
}
