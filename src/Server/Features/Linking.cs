using Server.OrvellId;
using Server.Players;
using Server.Storage;
using Shared.Protocol.Identity;
using Shared.Protocol.Identity.Data;
using static Shared.Protocol.Identity.SocialConnectResponse;

namespace Server.Features;

/// <summary>Links a game account to outside accounts, and hands it to a player who proves one of them.</summary>
static class Linking
{
    const string Orvell = "orvell";

    static readonly TimeSpan RewardMailLifetime = TimeSpan.FromDays(365);

    public static SocialConnectResponse Answer(Player player, GooglePlayConnectRequest request) => request.Data is { } data
        ? Connect(player, OutsideAccount.Verify(OutsideAccount.GooglePlay, data.Code, data.UserId), request)
        : throw new Refusal(ErrorCode.GooglePlayDataMissed);

    public static SocialConnectResponse Answer(Player player, FacebookConnectRequest request) => request.Data is { } data
        ? Connect(player, OutsideAccount.Verify(OutsideAccount.Facebook, data.AccessToken, data.FacebookUserId), request)
        : throw new Refusal(ErrorCode.FacebookDataMissed);

    public static SocialConnectResponse Answer(Player player, GameCenterConnectRequest request) => request.Data is { } data
        ? Connect(player, OutsideAccount.Verify(OutsideAccount.GameCenter, data.Signature, data.UserId), request)
        : throw new Refusal(ErrorCode.GameCenterDataMissed);

    /// <summary>Whether the user is registered is asked of the account service, not of the request.</summary>
    public static SocialConnectResponse Answer(Player player, OrvellConnectRequest request)
    {
        var (work, data) = (player.Work, request.Data ?? throw new Refusal(ErrorCode.OrvellDataMissed));
        if (FindUser(work, data) is not { } user)
        {
            var isGuest = new Users(work.Database, work.Now).FindGuest(data.Token) == (long)data.Id;
            return new() { Status = isGuest ? ConnectStatus.NotConnected : ConnectStatus.AuthenticationFailed };
        }

        var answer = Connect(player, Orvell, user, request);
        if (answer.Status == ConnectStatus.Connected && !player.State.HadOrvellLinkReward)
            SendReward(player);
        return answer;
    }

    public static AuthenticationResponse Answer(UnitOfWork work, OrvellAuthenticationRequest request) =>
        FindUser(work, request.Data) is { } user && work.Database.FindLinkedAccount(Orvell, user) is { } account
            && work.FindPlayerByAccount(account) is { } player
            ? StartUp.SignIn(player, request)
            : throw new Unauthorised();

    /// <summary>Tells a sign-in what its account is linked to.</summary>
    public static void AddLinks(this AuthenticationResponse answer, Player player)
    {
        string? Linked(string service) => player.Work.Database.FindOutsideId(player.State.AccountId, service);

        answer.GooglePlayUserId = Linked(OutsideAccount.GooglePlay);
        answer.GameCenterUserId = Linked(OutsideAccount.GameCenter);
        answer.FacebookUserId = Linked(OutsideAccount.Facebook);
        answer.OrvellId = Linked(Orvell);
        answer.OrvellIdLinkRewardSent = player.State.HadOrvellLinkReward |= answer.OrvellId is not null;
    }

    static string? FindUser(UnitOfWork work, OrvellData? data) =>
        data is not null && new Users(work.Database, work.Now).FindSession(data.Token)?.User == (long)data.Id ? $"{data.Id}" : null;

    static SocialConnectResponse Connect(Player player, OutsideAccount? proved, SocialConnectRequest request) => proved is null
        ? new() { Status = ConnectStatus.AuthenticationFailed }
        : Connect(player, proved.Service, proved.Id, request);

    static SocialConnectResponse Connect(Player player, string service, string outsideId, SocialConnectRequest request)
    {
        var (database, own) = (player.Work.Database, player.State.AccountId);
        var owner = database.FindLinkedAccount(service, outsideId);
        if (owner is { } other && other != own && (request.IsCheckOnly || !request.Override))
            return HandOver(player, player.Work.FindPlayerByAccount(other)!);

        if (!request.IsCheckOnly)
            database.LinkAccount(own, service, outsideId);
        return new() { Status = owner == own ? ConnectStatus.AlreadyConnected : request.IsCheckOnly ? ConnectStatus.NotConnected : ConnectStatus.Connected };
    }

    static SocialConnectResponse HandOver(Player caller, Player other)
    {
        var (work, account) = (caller.Work, other.State.AccountId);
        var profile = work.FindProfile(other.Id)!;
        profile.Gold = other.Character.Inventory.Gold;
        profile.Crystal = other.Character.Inventory.Crystal;
        return new()
        {
            Status = ConnectStatus.UsedByAnother,
            AccountId = account,
            Secret = work.Context.Secrets.Of(account),
            AnalyticsId = other.State.AnalyticsId,
            Profile = profile,
            HasOtherLink = work.Database.CountLinks(account) > 1,
            IsCallerLinked = work.Database.CountLinks(caller.State.AccountId) > 0,
        };
    }

    /// <summary>Once for each game, however often Orvell IDs change hands.</summary>
    static void SendReward(Player player)
    {
        player.State.HadOrvellLinkReward = true;
        player.Work.SendMail(player.Id, new MailDto
        {
            Type = MailType.OrvellLinkReward,
            TitleKey = "OV_Title",
            BodyKey = "OV_Linked_Desc",
            ExpiredAt = player.Now + RewardMailLifetime,
            Attachment = player.Pack(player.Draw(player.Settings.Constants.OrvellIdLinkRewardBundleId), scaleGold: true),
        });
    }
}
