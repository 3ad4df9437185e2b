namespace Shared.Protocol;

/// <summary>What the client tells beside the body of a call.</summary>
public static class ClientHeaders
{
    /// <summary>Up to 64 characters that no other call of the account has, and the same on every resend: the server acts once for each id.</summary>
    public const string CallId = "X-Call-Id";
}
