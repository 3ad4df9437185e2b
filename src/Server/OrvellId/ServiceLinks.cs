using Server.Storage;

namespace Server.OrvellId;

/// <summary>A link as the client is told it.</summary>
sealed record ServiceLink(string id, string type, string userName, string internalId);

/// <summary>The outside accounts by which users sign in: one of each service for a user, and one user for each.</summary>
static class ServiceLinks
{
    /// <summary>Long enough to ask for a code more than once.</summary>
    static readonly TimeSpan OfferLifetime = TimeSpan.FromHours(1);

    public static long? FindLinkedUser(this Database database, OutsideAccount outside) =>
        (long?)database.Read("SELECT user FROM id_links WHERE service = $1 AND outside = $2", outside.Service, outside.Id);

    public static List<ServiceLink> ReadLinks(this Database database, long user) => database.ReadAll(
        "SELECT id, service, name, outside FROM id_links WHERE user = $1 ORDER BY id", row =>
            new ServiceLink(row.Text(0), row.Text(1), row.Text(2), row.Text(3)), user);

    public static void AddLink(this Database database, long user, OutsideAccount outside) =>
        database.Write("INSERT OR IGNORE INTO id_links (user, service, outside, name) VALUES ($1, $2, $3, $4)", user,
            outside.Service, outside.Id, outside.Name);

    public static void RemoveLink(this Database database, long user, string? service, string? id) =>
        database.Write("DELETE FROM id_links WHERE user = $1 AND service = $2 AND id = $3", user, service, id);

    /// <summary>Keeps a proved account that belongs to nobody, until the bearer of the returned token has signed in by a code.</summary>
    public static string AddLinkOffer(this Database database, OutsideAccount outside, DateTime now)
    {
        const string insert = "INSERT INTO id_link_offers (hash, service, outside, name, expires) VALUES ($1, $2, $3, $4, $5)";
        var token = Secrets.NewToken();
        database.Write("DELETE FROM id_link_offers WHERE expires <= $1", now);
        database.Write(insert, OfferOf(token), outside.Service, outside.Id, outside.Name, now + OfferLifetime);
        return token;
    }

    /// <summary>What is stored in place of a link token.</summary>
    public static string OfferOf(string? linkToken) => Convert.ToHexStringLower(Secrets.Hash(linkToken ?? ""));

    public static OutsideAccount? TakeLinkOffer(this Database database, string offer, DateTime now)
    {
        const string take = "DELETE FROM id_link_offers WHERE hash = $1 AND expires > $2 RETURNING service, outside, name";
        return database.ReadAll(take, row => new OutsideAccount(row.Text(0), row.Text(1), row.Text(2)), offer, now).SingleOrDefault();
    }
}
