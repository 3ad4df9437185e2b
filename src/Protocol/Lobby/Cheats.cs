/*
 * Carries the developer calls that hand out goods or shift a calendar. The calls for goods have no
 * fields, so the caller can't choose an amount, and their answers bring the change as an inventory
 * delta. The two calendar calls name their calendar and give no goods.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;

namespace Shared.Protocol.Lobby;

/// <summary>Cheats are for developers; the server grants them in development mode only.</summary>
[HttpCall(HttpService.Lobby, "/cheats/crystal")]
public class CheatCrystalRequest : IRequest<CheatCrystalResponse>;

public class CheatCrystalResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/cheats/gold")]
public class CheatGoldRequest : IRequest<CheatGoldResponse>;

public class CheatGoldResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/cheats/energy")]
public class CheatEnergyRequest : IRequest<CheatEnergyResponse>;

/// <summary>
/// Has no Energy field, unlike EnergyResponse; the current value can be asked for with
/// EnergyRequest.
/// </summary>
public class CheatEnergyResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/cheats/equipment")]
public class CheatEquipmentRequest : IRequest<CheatEquipmentResponse>;

public class CheatEquipmentResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/cheats/resource")]
public class CheatResourceRequest : IRequest<CheatResourceResponse>;

public class CheatResourceResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/cheats/levelup")]
public class CheatLevelupRequest : IRequest<CheatLevelupResponse>;

/// <summary>
/// Level-ups count only beside a delta, so this answer needs a non-null InventoryDelta even when
/// nothing but the level changes.
/// </summary>
public class CheatLevelupResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/cheats/calendar/jump")]
public class CheatJumpToCalendarOrNextDayRequest : IRequest<CheatJumpToCalendarOrNextDayResponse>
{
    public int CalendarId { get; set; }
    /// <summary>
    /// A difference in days, unlike the DayNumber of CalendarRewardClaimRequest, which names a day.
    /// </summary>
    public int DayDelta { get; set; }
}

/// <summary>
/// Empty, so the client has to ask for the calendars again to see where the jump led.
/// </summary>
public class CheatJumpToCalendarOrNextDayResponse;

[HttpCall(HttpService.Lobby, "/cheats/calendar/refresh")]
public class CheatRefreshCalendarRequest : IRequest<CheatRefreshCalendarResponse>
{
    public int CalendarId { get; set; }
}

public class CheatRefreshCalendarResponse
{
    public List<CalendarRewardDataDto> CalendarRewards { get; set; }
}
