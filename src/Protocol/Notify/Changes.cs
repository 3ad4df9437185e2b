using Shared.Types.Enums;

namespace Shared.Protocol.Notify;

/// <summary>Asks what changed since the last answer.</summary>
[HttpCall(HttpService.Notify, "/changes/status")]
public class ChangesRequest : IRequest<ChangesResponse>;

public class ChangesResponse
{
    public NotifyFlags Flags { get; set; }

    public string FlagsAsString => Flags.ToString("F");
}
