using Server.Players;
using Shared.Protocol.Clans;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>Competitions of a player who has none.</summary>
static class EmptySocialLists
{
    public static CvcActiveTournamentsResponse Answer(Player player, CvcActiveTournamentsRequest request) => new() { Tournaments = [] };
    public static PvpActiveTournamentsResponse Answer(Player player, PvpActiveTournamentsRequest request) => new() { Tournaments = [] };
    public static LadderActiveTournamentsResponse Answer(Player player, LadderActiveTournamentsRequest request) => new() { Tournaments = [] };
}
