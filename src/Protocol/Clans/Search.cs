using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Shared.Protocol.Clans;

[HttpCall(HttpService.Clans, "/clan/search/text")]
public class ClanSearchByTextRequest : IRequest<ClanSearchByTextResponse>
{
    public string Text { get; set; }
}

public class ClanSearchByTextResponse
{
    public List<ClanDto> Clans { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/search/text", HttpVersion.V2)]
public class ClanSearchByTextV2Request : IRequest<ClanSearchByTextV2Response>
{
    /// <summary>An empty text asks for the default list.</summary>
    public string Text { get; set; }

    public bool IsUseLogging { get; set; }
}

public class ClanSearchByTextV2Response
{
    public List<ClanInfoDto> Clans { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/search/advanced")]
public class ClanSearchByAdvancedRequest : IRequest<ClanSearchByAdvancedResponse>
{
    public string Text { get; set; }
    public Country Country { get; set; }
    public int? Power { get; set; }
    public int? Members { get; set; }
    public bool OnlyAvailableForJoin { get; set; }
}

public class ClanSearchByAdvancedResponse
{
    public List<ClanDto> Clans { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/search/advanced", HttpVersion.V2)]
public class ClanSearchByAdvancedV2Request : IRequest<ClanSearchByAdvancedV2Response>
{
    public string Text { get; set; }
    public Country Country { get; set; }
    public int? Power { get; set; }
    public int? MinMembersCount { get; set; }
    public int? MaxMembersCount { get; set; }
    public bool OnlyAvailableForJoin { get; set; }
}

public class ClanSearchByAdvancedV2Response
{
    public List<ClanInfoDto> Clans { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/sample")]
public class ClanSampleRequest : IRequest<ClanSampleResponse>
{
    public Language Localization { get; set; }
}

public class ClanSampleResponse
{
    public List<ClanDto> Clans { get; set; }
}

[HttpCall(HttpService.Clans, "/clan/sample", HttpVersion.V2)]
public class ClanSampleV2Request : IRequest<ClanSampleV2Response>
{
    public Language Localization { get; set; }
}

public class ClanSampleV2Response
{
    public List<ClanInfoDto> Clans { get; set; }
}
