using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Shared.Protocol.Lobby;

[HttpCall(HttpService.Lobby, "/market/ad/availability/count")]
public class AdCountAvailabilityRequest : IRequest<AdCountAvailabilityResponse>;

public class AdCountAvailabilityResponse
{
    /// <summary>How many adverts are left; an action that is missing is never available.</summary>
    public Dictionary<AdAction, int> AvailableCount { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/ad/availability/time")]
public class AdTimeAvailabilityRequest : IRequest<AdTimeAvailabilityResponse>;

public class AdTimeAvailabilityResponse
{
    /// <summary>Time until the next advert; zero is now.</summary>
    public Dictionary<AdAction, TimeSpan> AvailableAfterDelay { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/ad/availability/action")]
public class AdActionAvailabilityRequest : IRequest<AdActionAvailabilityResponse>
{
    public AdAction AdAction { get; set; }
}

public class AdActionAvailabilityResponse
{
    public int AvailableCount { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/ad/availability/offer/delta")]
public class AdOfferAvailabilityTimeDeltaRequest : IRequest<AdAvailabilityTimeDeltaResponse>
{
    public int OfferDescriptorId { get; set; }
}

[HttpCall(HttpService.Lobby, "/market/ad/availability/action/delta")]
public class AdActionAvailabilityTimeDeltaRequest : IRequest<AdAvailabilityTimeDeltaResponse>
{
    public AdAction Action { get; set; }
}

public class AdAvailabilityTimeDeltaResponse
{
    /// <summary>Time until the advert is available again; zero is now.</summary>
    public TimeSpan Delta { get; set; }
}

/// <summary>Tells that an advert was watched to its end.</summary>
[HttpCall(HttpService.Lobby, "/market/ad/apply")]
public class AdApplyRequest : IRequest<AdApplyResponse>
{
    public AdAction AdAction { get; set; }
}

public class AdApplyResponse
{
    public AnalyticsDeltaDto? AnalyticsDelta { get; set; }
}
