using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;

namespace Shared.Protocol.Clans;

[HttpCall(HttpService.Clans, "/clan/join")]
public class ClanJoinRequest : IRequest<ClanJoinResponse>
{
    public ObjectId ClanId { get; set; }
}

public class ClanJoinResponse
{
    /// <summary>Null when an application was filed instead.</summary>
    public ClanDto? Clan { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/join/status")]
public class ClanJoinStatusRequest : IRequest<ClanJoinStatusResponse>;

public class ClanJoinStatusResponse
{
    public List<ClanJoinDto> Joins { get; set; }
    public List<ClanRejectDto> Rejects { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/join/list")]
public class ClanJoinListRequest : IRequest<ClanJoinListResponse>;

public class ClanJoinListResponse
{
    public List<ProfileDto> Profiles { get; set; }

    /// <summary>When each character's application lapses.</summary>
    public Dictionary<ObjectId, DateTime> Expirations { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/join/accept")]
public class ClanJoinAcceptRequest : IRequest<ClanJoinAcceptResponse>
{
    public ObjectId CharacterId { get; set; }
}

public class ClanJoinAcceptResponse
{
    public ClanDto Clan { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/join/reject")]
public class ClanJoinRejectRequest : IRequest<ClanJoinRejectResponse>
{
    public ObjectId CharacterId { get; set; }
}

public class ClanJoinRejectResponse;
