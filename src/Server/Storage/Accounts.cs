using Server.Players;
using Shared.Json;

namespace Server.Storage;

/// <summary>Accounts, their tokens, and the last answer of each that may not have arrived.</summary>
static class Accounts
{
    public static ObjectId? FindDevice(this Database database, string device) =>
        database.Read("SELECT id FROM accounts WHERE device = $1", device) is [string id] ? ObjectId.Parse(id) : null;

    public static bool Exists(this Database database, ObjectId account) => database.Read("SELECT 1 FROM accounts WHERE id = $1", account.ToString()) is not null;

    /// <summary>The number that analytics will know the next account by.</summary>
    public static long NextNumber(this Database database) => (long)database.Read("SELECT coalesce(max(number), 1000) + 1 FROM accounts")![0]!;

    public static void Add(this Database database, PlayerState state, string device) =>
        database.Write(
            "INSERT INTO accounts (id, number, device, state) VALUES ($1, $2, $3, $4)",
            state.AccountId.ToString(), state.AnalyticsId, device, ProtocolJson.Write(state));

    /// <summary>The stored state, and the call whose answer may not have arrived with that answer.</summary>
    public static (string State, string? Call, string? Answer) Load(this Database database, ObjectId account)
    {
        var row = database.Read("SELECT state, call, answer FROM accounts WHERE id = $1", account.ToString())
            ?? throw new InvalidOperationException("A token names an account that doesn't exist.");
        return ((string)row[0]!, (string?)row[1], (string?)row[2]);
    }

    public static void Save(this Database database, ObjectId account, string state) =>
        database.Write("UPDATE accounts SET state = $2 WHERE id = $1", account.ToString(), state);

    public static void Save(this Database database, ObjectId account, string state, string? call, string? answer) =>
        database.Write("UPDATE accounts SET state = $2, call = $3, answer = $4 WHERE id = $1", account.ToString(), state, call, answer);

    public static void ForgetAnswer(this Database database, ObjectId account) =>
        database.Write("UPDATE accounts SET call = NULL, answer = NULL WHERE id = $1", account.ToString());

    /// <summary>Older tokens stay valid until they expire.</summary>
    public static string AddToken(this Database database, ObjectId account, DateTime now, TimeSpan lifetime)
    {
        var token = Secrets.NewToken();
        database.Write("DELETE FROM tokens WHERE expires < $1", now.Ticks);
        database.Write("INSERT INTO tokens (hash, account, expires) VALUES ($1, $2, $3)", Secrets.Hash(token), account.ToString(), (now + lifetime).Ticks);
        return token;
    }

    /// <summary>Null for a token that is missing, unknown or expired.</summary>
    public static ObjectId? FindToken(this Database database, string token, DateTime now) =>
        database.Read("SELECT account FROM tokens WHERE hash = $1 AND expires >= $2", Secrets.Hash(token), now.Ticks) is [string account]
            ? ObjectId.Parse(account)
            : null;
}
