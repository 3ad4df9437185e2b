/*
 * Carries the lobby calls made around a battle: beginning and completing it, reviving in it, and
 * reading campaign progress, tutorial stage and energy. Each request names its route in HttpCall
 * and its answer in IRequest. A battle takes two calls, where the BattleId from the first answer
 * goes back in the completing request. The variants with a clan member's hero inherit the plain
 * ones and differ mainly by route. Answers that can change what the player owns derive from
 * InventoryUpdatedResponse.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Shared.Protocol.Lobby;

[HttpCall(HttpService.Lobby, "/battle/begin")]
public class BattleBeginRequest : IRequest<BattleBeginResponse>
{
    public int Chapter { get; set; }
    public int Mission { get; set; }
}

public class BattleBeginResponse : InventoryUpdatedResponse
{
    public ObjectId BattleId { get; set; }
}

/// <summary>
/// Through its base it also implements IRequest of BattleBeginResponse, so code that finds the
/// answer type by that interface meets two candidates and has to choose the derived one.
/// </summary>
[HttpCall(HttpService.Lobby, "/battle/snapshot/begin")]
public class BattleWithSnapshotBeginRequest : BattleBeginRequest, IRequest<BattleWithSnapshotBeginResponse>
{
    /// <summary>The clan member whose hero comes along.</summary>
    public ObjectId MemberId { get; set; }
}

public class BattleWithSnapshotBeginResponse : BattleBeginResponse;

/// <summary>The result of one play session.</summary>
[HttpCall(HttpService.Lobby, "/battle/complete")]
public class BattleCompleteRequest : IRequest<BattleCompleteResponse>
{
    /// <summary>
    /// Ties the result to the begun battle; it is the id that BattleBeginResponse returned.
    /// </summary>
    public ObjectId BattleId { get; set; }
    public int Chapter { get; set; }
    public int Mission { get; set; }

    /// <summary>How many levels were completed.</summary>
    public int Level { get; set; }

    public int GainedXp { get; set; }
    public int GainedGold { get; set; }
    public int GainedCrystal { get; set; }
    public WeaponType UsedWeapon { get; set; }
    public BattleStatisticsDto Statistics { get; set; }

    /// <summary>The equipment has ids that the client made; keys follow, one row for each kind.</summary>
    public List<InventoryItemDto> GainedItems { get; set; }
}

public class BattleCompleteResponse : InventoryUpdatedResponse
{
    /// <summary>The energy after the battle, not a change.</summary>
    public int Energy { get; set; }

    /// <summary>
    /// A point in time, not a duration. It belongs to Energy, so replace both together, as
    /// EnergyResponse also does.
    /// </summary>
    public DateTime EnergyRegenTimestamp { get; set; }
    /// <summary>
    /// The part of GainedXp that was not granted, as IgnoredItems is for items: with 500 gained and
    /// 120 ignored, 380 count. Gold and crystals work alike.
    /// </summary>
    public int IgnoredXp { get; set; }
    public int IgnoredGold { get; set; }
    public int IgnoredCrystal { get; set; }
    public CampaignDto Campaign { get; set; }
    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }

    /// <summary>Gained items that the server did not grant; the client gives them back.</summary>
    public List<InventoryItemDto>? IgnoredItems { get; set; }
}

/// <summary>
/// MemberId is not sent again, so only BattleId leads back to the hero that came along.
/// </summary>
[HttpCall(HttpService.Lobby, "/battle/snapshot/complete")]
public class BattleWithSnapshotCompleteRequest : BattleCompleteRequest, IRequest<BattleWithSnapshotCompleteResponse>;

public class BattleWithSnapshotCompleteResponse : BattleCompleteResponse;

[HttpCall(HttpService.Lobby, "/market/revival")]
public class RevivalRequest : IRequest<RevivalResponse>
{
    /// <summary>
    /// Sent with the place in the campaign but without a BattleId, so the request alone does not
    /// say which begun battle it belongs to.
    /// </summary>
    public int RevivalNumber { get; set; }

    /// <summary>Paid with crystals; otherwise by an advert.</summary>
    public bool RevivalForCrystal { get; set; }

    public int Chapter { get; set; }
    public int Mission { get; set; }
    public int Level { get; set; }
}

public class RevivalResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/character/campaign")]
public class CampaignRequest : IRequest<CampaignResponse>;

public class CampaignResponse
{
    public CampaignDto Campaign { get; set; }
}

/// <summary>
/// Chapter, mission and level together pick the reward, the same three values that
/// CampaignRewardDescriptor sorts by.
/// </summary>
[HttpCall(HttpService.Lobby, "/campaign/reward")]
public class CampaignRewardRequest : IRequest<CampaignRewardResponse>
{
    public int Chapter { get; set; }
    public int Mission { get; set; }
    public int Level { get; set; }
}

public class CampaignRewardResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/tutor/stage")]
public class SetTutorStageRequest : IRequest<SetTutorStageResponse>
{
    public int StageNumber { get; set; }
}

public class SetTutorStageResponse;

[HttpCall(HttpService.Lobby, "/tutor/finish")]
public class FinishTutorRequest : IRequest<FinishTutorResponse>;

public class FinishTutorResponse
{
    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }
}

[HttpCall(HttpService.Lobby, "/character/energy")]
public class EnergyRequest : IRequest<EnergyResponse>;

public class EnergyResponse
{
    public int Energy { get; set; }
    public DateTime EnergyRegenTimestamp { get; set; }
}
