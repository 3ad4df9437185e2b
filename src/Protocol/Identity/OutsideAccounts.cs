namespace Shared.Protocol.Identity.Data;

public class OrvellData
{
    public ulong Id { get; set; }
    public string Token { get; set; }
}

public class GameCenterData
{
    public string UserId { get; set; }
    public string PublicKeyUrl { get; set; }
    public string Salt { get; set; }
    public string Signature { get; set; }
    public ulong Timestamp { get; set; }
}

public class GooglePlayData
{
    public string UserId { get; set; }
    public string Code { get; set; }
}

public class FacebookData
{
    public string FacebookUserId { get; set; }
    public string AccessToken { get; set; }
}
