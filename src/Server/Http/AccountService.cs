using Newtonsoft.Json;
using Server.Storage;
using Shared.Json;
using Shared.Protocol;

namespace Server.Http;

/// <summary>The maker's account service. Every installation is a guest of it; the start of the game waits for this answer, so it never fails.</summary>
static class AccountService
{
    public const string Path = LocalHost.AccountServicePath;

    const string Init = Path + "v1/init";
    const int MaxDeviceIdLength = 128;

    static readonly string[] Applications = ["Tolvane", "Lantern Keepers", "Ember Run"];
    static readonly string[] Providers = ["facebook", "google", "googleplay", "apple", "gamecenter"];

    /// <summary>What a guest would need to become a registered user.</summary>
    static readonly string[] NotOffered = ["me", "auth", "code", "logout", "service-unlink", .. Providers, .. Providers.Select(name => $"{name}-link")];

    public static bool Knows(string path) => path == Init || NotOffered.Any(name => path == $"{Path}v1/{name}");

    public static Answer Run(Database database, string path, string body)
    {
        if (path != Init) return Answer.Json("""{"code":0,"msg":"This server knows guests only."}""", 400);

        var request = Read(body);
        var (id, token) = FindGuest(database, request.Token) ?? AddGuest(database, request.DeviceId);
        return Answer.Json(JsonConvert.SerializeObject(new
        {
            id,
            applicationId = request.ApplicationId,
            token,
            email = (string?)null,
            applications = Applications.Select((title, index) => new { id = index + 1, title, platformId = "", isRegistered = false, iconUrl = "" }),
            links = Array.Empty<object>(),
            cached = false,
            isRegistered = false,
        }));
    }

    static (long Id, string Token)? FindGuest(Database database, string? token) =>
        token is not null && database.Read("SELECT id FROM guests WHERE token = $1", Secrets.Hash(token)) is long id ? (id, token) : null;

    static (long Id, string Token) AddGuest(Database database, string? device)
    {
        var token = Secrets.NewToken();
        if (device?.Length > MaxDeviceIdLength) device = null;

        const string insert = "INSERT INTO guests (token, device) VALUES ($1, $2) RETURNING id";
        return (database.InTransaction(() => (long)database.Read(insert, Secrets.Hash(token), Secrets.HashDevice(device))!), token);
    }

    /// <summary>Anything unreadable is a first start.</summary>
    static InitRequest Read(string body)
    {
        try
        {
            return ProtocolJson.Read<InitRequest>(body) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }

    sealed record InitRequest(short ApplicationId = 0, string? DeviceId = null, string? Token = null);
}
