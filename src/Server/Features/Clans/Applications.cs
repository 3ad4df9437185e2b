using Server.Players;
using Shared.Protocol.Clans;

namespace Server.Features.Clans;

/// <summary>Asking to join. An application that is turned down stays for a while as a refusal, which bars the next one.</summary>
static class Applications
{
    public static ClanJoinResponse Answer(Player player, ClanJoinRequest request)
    {
        if (player.Work.FindClanOf(player.Id) is not null)
            throw new Refusal(ErrorCode.ClanExists);

        var clan = player.Work.FindClan(request.ClanId) ?? throw new Refusal(ErrorCode.ClanNotFound);
        if (clan.FindObstacle(player) is { } obstacle)
            throw new Refusal(obstacle);

        if (clan.State.Access == ClanAccessType.Public)
        {
            clan.Admit(player.Id);
            clan.Post(player.Id, new ClanJoinMessageDto());
            return new() { Clan = clan.ToDto() };
        }

        if (clan.OpenApplications().Exists(it => it.Character == player.Id))
            throw new Refusal(ErrorCode.ClanJoinSent);

        clan.Store(player.Id, player.Settings.Constants.ClanJoinExpiration, isRefused: false);
        clan.Post(player.Id, new ClanJoinRequestMessageDto());
        ClanLife.OnApplied(clan, player.Id);
        return new();
    }

    public static ClanJoinStatusResponse Answer(Player player, ClanJoinStatusRequest request)
    {
        var own = player.Work.ApplicationsOf(player.Id);
        return new()
        {
            Joins = [.. own.Where(it => !it.IsRefused).Select(it => new ClanJoinDto { ClanId = it.Clan, ExpireAt = it.Expires })],
            Rejects = [.. own.Where(it => it.IsRefused).Select(it => new ClanRejectDto { ClanId = it.Clan, ExpireAt = it.Expires })],
        };
    }

    /// <summary>Members of every rank may ask: a client fetches its chat only after this answer.</summary>
    public static ClanJoinListResponse Answer(Player player, ClanJoinListRequest request)
    {
        var open = player.OwnClan().OpenApplications();
        return new()
        {
            Profiles = player.Work.ReadProfilesWithClans(open.Select(it => it.Character)),
            Expirations = open.ToDictionary(it => it.Character, it => it.Expires),
        };
    }

    public static ClanJoinAcceptResponse Answer(Player player, ClanJoinAcceptRequest request)
    {
        var clan = ClanThatDecides(player, request.CharacterId);
        clan.Admit(request.CharacterId);
        clan.Post(player.Id, new ClanJoinAcceptMessageDto { MemberId = request.CharacterId });
        return new() { Clan = clan.ToDto() };
    }

    public static ClanJoinRejectResponse Answer(Player player, ClanJoinRejectRequest request)
    {
        var clan = ClanThatDecides(player, request.CharacterId);
        clan.Store(request.CharacterId, player.Settings.Constants.ClanRejectExpiration, isRefused: true);
        clan.Post(player.Id, new ClanJoinRejectMessageDto { MemberId = request.CharacterId });
        return new();
    }

    /// <summary>Why the clan can't take the player now; null when it can.</summary>
    public static ErrorCode? FindObstacle(this Clan clan, Player player)
    {
        if (clan.IsFull)
            return ErrorCode.ClanNoFreeSpace;
        if (player.Character.Power < clan.State.RequiredPower)
            return ErrorCode.NotEnoughPower;

        return player.Work.ApplicationsOf(player.Id).Exists(it => it.Clan == clan.Id && it.IsRefused) ? ErrorCode.ClanJoinRejected : null;
    }

    public static List<Application> OpenApplications(this Clan clan) => Read(clan.Work, "clan = $2 AND NOT refused", clan.Id);

    /// <summary>A character who gets into a clan loses its open applications, so these always belong to characters without a clan.</summary>
    public static void WithdrawApplications(this UnitOfWork work, ObjectId character)
    {
        const string delete = "DELETE FROM clan_applications WHERE character = $1 AND NOT refused RETURNING clan";
        foreach (var clan in work.Database.ReadAll(delete, row => row.Id(0), character))
            work.FindClan(clan)?.Notify(NotifyFlags.ClanJoinsUpdated);
    }

    static Clan ClanThatDecides(Player officer, ObjectId applicant)
    {
        var clan = officer.OwnClan();
        if (clan.Member(officer.Id).Rank == ClanMemberType.Warrior)
            throw new Refusal(ErrorCode.ClanActionDenied);

        return clan.OpenApplications().Exists(it => it.Character == applicant) ? clan : throw new Refusal(ErrorCode.ClanJoinNotFound);
    }

    static void Store(this Clan clan, ObjectId character, TimeSpan lifetime, bool isRefused)
    {
        var work = clan.Work;
        work.Database.Write("DELETE FROM clan_applications WHERE expires <= $1", work.Now);
        const string replace = "INSERT OR REPLACE INTO clan_applications (clan, character, expires, refused) VALUES ($1, $2, $3, $4)";
        work.Database.Write(replace, clan.Id, character, work.Now + lifetime, isRefused);
        clan.Notify(NotifyFlags.ClanJoinsUpdated);
    }

    static List<Application> ApplicationsOf(this UnitOfWork work, ObjectId character) => Read(work, "character = $2", character);

    static List<Application> Read(UnitOfWork work, string condition, ObjectId id) => work.Database.ReadAll(
        $"SELECT clan, character, expires, refused FROM clan_applications WHERE expires > $1 AND {condition} ORDER BY expires",
        row => new Application(row.Id(0), row.Id(1), row.Time(2), IsRefused: row.Number(3) != 0), work.Now, id);
}

sealed record Application(ObjectId Clan, ObjectId Character, DateTime Expires, bool IsRefused);
