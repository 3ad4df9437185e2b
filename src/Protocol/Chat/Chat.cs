using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;

namespace Shared.Protocol.Chat;

[HttpCall(HttpService.Chat, "/clan/message/list")]
public class ClanMessageListRequest : IRequest<ClanMessageListResponse>
{
    /// <summary>The newest message that the client holds.</summary>
    public DateTime LastKnownTimestamp { get; set; }
}

public class ClanMessageListResponse
{
    public List<ClanMessageDto> Messages { get; set; }

    /// <summary>Everyone whom those messages name.</summary>
    public List<ProfileDto> Profiles { get; set; }
}

[HttpCall(HttpService.Chat, "/clan/message/send")]
public class ClanMessageSendRequest : IRequest<ClanMessageSendResponse>
{
    public string Message { get; set; }
}

public class ClanMessageSendResponse;

[HttpCall(HttpService.Chat, "/general/message/list")]
public class GeneralMessageListRequest : IRequest<GeneralMessageListResponse>;

public class GeneralMessageListResponse;

[HttpCall(HttpService.Chat, "/general/message/send")]
public class GeneralMessageSendRequest : IRequest<GeneralMessageSendResponse>;

public class GeneralMessageSendResponse;
