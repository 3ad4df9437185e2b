using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Server.Http;

/// <summary>The maker's account service. Every installation is a guest of it; the start of the game waits for this answer, so it never fails.</summary>
sealed class AccountService(Realm realm)
{
    public const string Path = "/orvell/";

    static readonly string[] Applications = ["Tolvane", "Lantern Keepers", "Ember Run"];

    public bool Knows(string path) => path.StartsWith(Path + "v1/", StringComparison.Ordinal);

    public Answer Act(string path, string body)
    {
        if (path != Path + "v1/init") return new Answer(400, """{"code":1,"msg":"This sign-in is not offered here."}""");

        var request = Read(body);
        var sent = (string?)request["token"];
        var (id, token) = realm.Database.Change(() =>
        {
            if (sent is not null && realm.Database.Read("SELECT id FROM guests WHERE token = $1", Secrets.Hash(sent)) is [long known]) return (known, sent);

            var created = Secrets.NewToken();
            realm.Database.Write("INSERT INTO guests (token, device) VALUES ($1, $2)", Secrets.Hash(created), request["deviceId"]?.ToString() is { Length: <= 128 } device ? device : null);
            return ((long)realm.Database.Read("SELECT last_insert_rowid()")![0]!, created);
        });

        return new Answer(200, JsonConvert.SerializeObject(new
        {
            id,
            applicationId = request["applicationId"] ?? 1,
            token,
            email = (string?)null,
            applications = Applications.Select((title, index) => new { id = index + 1, title, platformId = "", isRegistered = false, iconUrl = "" }),
            links = Array.Empty<object>(),
            cached = false,
            isRegistered = false,
        }));
    }

    /// <summary>Only plain values count; anything unreadable is a first start.</summary>
    static JObject Read(string body)
    {
        try
        {
            var request = JObject.Parse(body);
            foreach (var odd in request.Properties().Where(property => property.Value is not JValue).ToList()) odd.Remove();
            return request;
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
