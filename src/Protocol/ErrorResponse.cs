using Shared.Types.Enums;

namespace Shared.Protocol;

/// <summary>The body of a refusal, which has the status 400.</summary>
public class ErrorResponse
{
    public ErrorCode Code { get; set; }
}
