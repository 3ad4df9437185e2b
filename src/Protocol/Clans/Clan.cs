using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Shared.Protocol.Clans;

[HttpCall(HttpService.Clans, "/clan/status")]
public class ClanStatusRequest : IRequest<ClanStatusResponse>;

public class ClanStatusResponse
{
    /// <summary>Null when the player is in no clan.</summary>
    public ClanDto? Clan { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/create")]
public class ClanCreateRequest : IRequest<ClanCreateResponse>
{
    public string Name { get; set; }
    public string Description { get; set; }
    public Language Localization { get; set; }
    public Country Country { get; set; }
    public BadgeDto Badge { get; set; }
    public ClanAccessType AccessType { get; set; }
    public int RequiredPower { get; set; }
}

public class ClanCreateResponse : InventoryUpdatedResponse
{
    public ClanDto Clan { get; set; }
}

/// <summary>Changes the clan's profile. All seven values are sent each time.</summary>
[HttpCall(HttpService.Clans, "/clan/update")]
public class ClanUpdateRequest : IRequest<ClanUpdateResponse>
{
    public string Name { get; set; }
    public string Description { get; set; }
    public Language Localization { get; set; }
    public Country Country { get; set; }
    public BadgeDto Badge { get; set; }
    public ClanAccessType AccessType { get; set; }
    public int RequiredPower { get; set; }
}

public class ClanUpdateResponse
{
    public ClanDto Clan { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/power/max")]
public class MaxClanPowerRequest : IRequest<MaxClanPowerResponse>;

public class MaxClanPowerResponse
{
    public int Power { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/details")]
public class ClanDetailsRequest : IRequest<ClanDetailsResponse>
{
    public ObjectId ClanId { get; set; }
}

public class ClanDetailsResponse
{
    public ClanDto Clan { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/leave")]
public class ClanLeaveRequest : IRequest<ClanLeaveResponse>;

public class ClanLeaveResponse;

[HttpCall(HttpService.Clans, "/clan/member/promote")]
public class ClanMemberPromoteRequest : IRequest<ClanMemberPromoteResponse>
{
    public ObjectId CharacterId { get; set; }
}

public class ClanMemberPromoteResponse
{
    public ClanDto Clan { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/member/demote")]
public class ClanMemberDemoteRequest : IRequest<ClanMemberDemoteResponse>
{
    public ObjectId CharacterId { get; set; }
}

public class ClanMemberDemoteResponse
{
    public ClanDto Clan { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/member/kick")]
public class ClanMemberKickRequest : IRequest<ClanMemberKickResponse>
{
    public ObjectId CharacterId { get; set; }
}

public class ClanMemberKickResponse
{
    public ClanDto Clan { get; set; }
}

/// <summary>Which members can join a battle now.</summary>
[HttpCall(HttpService.Clans, "/clan/assist/state")]
public class ClanAssistStateRequest : IRequest<ClanAssistStateResponse>;

public class ClanAssistStateResponse
{
    public List<BattleAssistDto> BattleAssists { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/gpt/id/mapping")]
public class GptIdMappingRequest : IRequest<GptIdMappingResponse>
{
    public ObjectId ClanId { get; set; }
}

public class GptIdMappingResponse
{
    public List<GptIdMappingDto> Mapping { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/energy/state")]
public class ClanEnergyStateRequest : IRequest<ClanEnergyStateResponse>;

public class ClanEnergyStateResponse
{
    public List<EnergyNeedDto> EnergyNeeds { get; set; }
}

/// <summary>Asks the clan for energy.</summary>
[HttpCall(HttpService.Clans, "/clan/energy/need")]
public class ClanEnergyNeedRequest : IRequest<ClanEnergyNeedResponse>;

public class ClanEnergyNeedResponse;

[HttpCall(HttpService.Clans, "/clan/energy/donate")]
public class ClanEnergyDonateRequest : IRequest<ClanEnergyDonateResponse>
{
    public ObjectId RequestorId { get; set; }
}

public class ClanEnergyDonateResponse : InventoryUpdatedResponse;
