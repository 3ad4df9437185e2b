namespace Server.Storage;

/// <summary>Which game account an outside account leads to. Several of one service may lead to the same, so that linking a second loses nothing.</summary>
static class AccountLinks
{
    public static ObjectId? FindLinkedAccount(this Database database, string service, string outsideId) =>
        database.Read("SELECT account FROM account_links WHERE service = $1 AND outside = $2", service, outsideId) is string id ? ObjectId.Parse(id) : null;

    /// <summary>The one that was linked last; null without any.</summary>
    public static string? FindOutsideId(this Database database, ObjectId account, string service) =>
        (string?)database.Read("SELECT outside FROM account_links WHERE account = $1 AND service = $2 ORDER BY id DESC", account, service);

    public static long CountLinks(this Database database, ObjectId account) =>
        (long)database.Read("SELECT count(*) FROM account_links WHERE account = $1", account)!;

    /// <summary>Takes it away from any other account.</summary>
    public static void LinkAccount(this Database database, ObjectId account, string service, string outsideId) =>
        database.Write("INSERT OR REPLACE INTO account_links (account, service, outside) VALUES ($1, $2, $3)", account, service, outsideId);
}
