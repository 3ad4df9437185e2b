using Server.Players;
using Shared.Protocol.Clans;

namespace Server.Features.Clans;

/// <summary>Looking at clans from outside. Those that would take the player come first, and among them those whose members are most like the player.</summary>
static class ClanSearch
{
    public static ClanDetailsResponse Answer(Player player, ClanDetailsRequest request) =>
        new() { Clan = player.Work.FindClan(request.ClanId)?.ToDto() ?? throw new Refusal(ErrorCode.ClanNotFound) };

    public static ClanSearchByTextV2Response Answer(Player player, ClanSearchByTextV2Request request)
    {
        var constants = player.Settings.Constants;
        var limit = string.IsNullOrWhiteSpace(request.Text) ? constants.ClanSampleLimit : constants.ClanSearchLimit;
        return new() { Clans = Find(player, request.Text, limit, _ => true) };
    }

    public static ClanSearchByAdvancedV2Response Answer(Player player, ClanSearchByAdvancedV2Request request) => new()
    {
        Clans = Find(player, request.Text, player.Settings.Constants.ClanSearchLimit, clan =>
            (request.Country == Country.Any || clan.State.Country == request.Country)
            && clan.Power >= (request.Power ?? 0)
            && clan.Members.Count >= (request.MinMembersCount ?? 0)
            && (request.MaxMembersCount is null or <= 0 || clan.Members.Count <= request.MaxMembersCount)
            && (!request.OnlyAvailableForJoin || clan.FindObstacle(player) is null)),
    };

    public static MaxClanPowerResponse Answer(Player player, MaxClanPowerRequest request)
    {
        MadeUpClans.Populate(player);
        return new() { Power = player.Work.AllClans().Select(clan => clan.Power).Append(1).Max() };
    }

    static List<ClanInfoDto> Find(Player player, string? text, int limit, Func<Clan, bool> fits)
    {
        MadeUpClans.Populate(player);
        var key = ClanLookup.NameKey((text ?? "").Trim());
        var found = player.Work.AllClans()
            .Where(clan => ClanLookup.NameKey(clan.State.Name).Contains(key, StringComparison.Ordinal) || clan.State.Tag == key.TrimStart('#'))
            .Where(fits)
            .OrderBy(clan => (clan.FindObstacle(player) is not null, Math.Abs(clan.Power / clan.Members.Count - player.Character.Power)));
        return [.. found.Take(limit).Select(clan => clan.ToInfo())];
    }
}
