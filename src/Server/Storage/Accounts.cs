namespace Server.Storage;

/// <summary>Each account is one row, with all of its state as one text.</summary>
static class Accounts
{
    public static ObjectId? FindDevice(this Database database, string device) =>
        database.Read("SELECT id FROM accounts WHERE device = $1", device) is string id ? ObjectId.Parse(id) : null;

    public static ObjectId? FindCharacter(this Database database, ObjectId character) =>
        database.Read("SELECT id FROM accounts WHERE state ->> '$.Character.Id' = $1", character.ToString()) is string id ? ObjectId.Parse(id) : null;

    /// <summary>The number that analytics will know the next account by.</summary>
    public static long NextAccountNumber(this Database database) => (long)database.Read("SELECT coalesce(max(number), 1000) + 1 FROM accounts")!;

    public static void AddAccount(this Database database, ObjectId account, long number, string device, string state) =>
        database.Write("INSERT INTO accounts (id, number, device, state) VALUES ($1, $2, $3, $4)", account.ToString(), number, device, state);

    /// <summary>Null when there is no such account.</summary>
    public static string? ReadState(this Database database, ObjectId account) =>
        (string?)database.Read("SELECT state FROM accounts WHERE id = $1", account.ToString());

    public static void WriteState(this Database database, ObjectId account, string state) =>
        database.Write("UPDATE accounts SET state = $2 WHERE id = $1", account.ToString(), state);
}
