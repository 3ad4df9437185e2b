using Game.Net;
using Shared.Protocol.Clans;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;

namespace Game.Social;

// Offered to authors: further questions about clans and their members.
public sealed partial class UserClanController
{
    /// <summary>Every member of the player's clan, the player too, in the clan's order.</summary>
    public IEnumerable<MemberWithAssistState> GetMemberWithAssistStates()
    {
        foreach (var member in MyClanInfo?.Members ?? [])
            yield return new(member, FindAssistState(member.Profile.CharacterId));
    }

    /// <summary>Looks in the player's clan or, for a player of another, in <see cref="OtherClanData"/>.</summary>
    /// <param name="clan">Where it has looked.</param>
    public ClanMemberDto? GetClanMember(ProfileDto profile, out ClanDto? clan)
    {
        clan = profile.Clan is { } own && IsMyClan(own.ClanId) ? MyClanInfo : OtherClanData;
        return clan?.Members.Find(member => member.Profile?.CharacterId == profile.CharacterId);
    }

    /// <summary>Of the clans that the last search has found.</summary>
    public ClanInfoDto? GetClanFromSearch(ObjectId clanId) => searchResult.Find(clan => clan.Id == clanId);

    /// <summary>The server's own choice of clans.</summary>
    public IAsyncResponse<ClanSearchByTextV2Response> DefaultSearchClanRequest() => SearchClanByTextV2("");

    /// <param name="AssistState">None while the server has not told of this member.</param>
    public sealed record MemberWithAssistState(ClanMemberDto Member, AssistState? AssistState);
}
