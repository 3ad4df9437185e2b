namespace Server.Storage;

/// <summary>
/// Each account is one row, with the data that belongs to it alone as one text. The id of its device is stored only as a hash, since that id yields the
/// account's secret.
/// </summary>
static class Accounts
{
    public static ObjectId? FindDevice(this Database database, string device) =>
        database.Read("SELECT id FROM accounts WHERE device = $1", Secrets.HashDevice(device)) is string id ? ObjectId.Parse(id) : null;

    /// <summary>False for a made-up player's account, which has no device.</summary>
    public static bool IsPlayed(this Database database, ObjectId account) => database.Read("SELECT device FROM accounts WHERE id = $1", account) is not null;

    /// <summary>The last account that was played on a device without being its own.</summary>
    public static ObjectId? FindOtherGame(this Database database, string device) =>
        database.Read("SELECT account FROM games_of_others WHERE device = $1", Secrets.HashDevice(device)) is string id ? ObjectId.Parse(id) : null;

    public static void NoteOtherGame(this Database database, string device, ObjectId account)
    {
        const string upsert = """
            INSERT INTO games_of_others (device, account) SELECT $1, $2 WHERE NOT EXISTS (SELECT 1 FROM accounts WHERE id = $2 AND device = $1)
            ON CONFLICT DO UPDATE SET account = $2 WHERE account != $2
            """;
        database.Write(upsert, Secrets.HashDevice(device), account);
    }

    /// <summary>The number that analytics will know the next account by.</summary>
    public static long NextAccountNumber(this Database database) => (long)database.Read("SELECT coalesce(max(number), 1000) + 1 FROM accounts")!;

    public static long ReadAccountNumber(this Database database, ObjectId account) =>
        (long)database.Read("SELECT number FROM accounts WHERE id = $1", account)!;

    /// <summary>Its state is written when its player is saved.</summary>
    public static void AddAccount(this Database database, ObjectId account, long number, string? device) =>
        database.Write("INSERT INTO accounts (id, number, device, state) VALUES ($1, $2, $3, '')", account, number, Secrets.HashDevice(device));

    /// <summary>Null when there is no such account.</summary>
    public static string? ReadState(this Database database, ObjectId account) =>
        (string?)database.Read("SELECT CAST(state AS TEXT) FROM accounts WHERE id = $1", account);

    public static void WriteState(this Database database, ObjectId account, string state) =>
        database.Write("UPDATE accounts SET state = $2 WHERE id = $1", account, state);
}
