using Server.Storage;

namespace Server.OrvellId;

/// <summary>A device on which a user is signed in.</summary>
/// <param name="IsUpToDate">The account has not changed since this device was last sent it.</param>
sealed record Session(long User, bool IsUpToDate);

/// <summary>Guests, registered users and their tokens, of which only hashes are stored. Guests and users draw their ids from one sequence.</summary>
readonly struct Users(Database database, DateTime now)
{
    const int MaxDeviceIdLength = 128;

    /// <summary>Counted from a token's last use.</summary>
    static readonly TimeSpan TokenLifetime = TimeSpan.FromDays(365);

    public long? FindGuest(string? token) => (long?)database.Read("SELECT id FROM guests WHERE token = $1", Secrets.Hash(token ?? ""));

    public (long Id, string Token) AddGuest(string? device)
    {
        const string insert = "INSERT INTO guests (token, device) VALUES ($1, $2) RETURNING id";
        var token = Secrets.NewToken();
        return ((long)database.Read(insert, Secrets.Hash(token), Secrets.HashDevice(device?.Length > MaxDeviceIdLength ? null : device))!, token);
    }

    public long FindOrAdd(string email)
    {
        if (database.Read("SELECT id FROM id_users WHERE email = $1", email) is long known)
            return known;

        var id = AddGuest(null).Id;
        database.Write("DELETE FROM guests WHERE id = $1", id);
        database.Write("INSERT INTO id_users (id, email) VALUES ($1, $2)", id, email);
        return id;
    }

    public string EmailOf(long user) => (string)database.Read("SELECT email FROM id_users WHERE id = $1", user)!;

    public Session? FindSession(string? token) => Find(token, isRecovery: false);
    public long? FindByRecoveryToken(string? token) => Find(token, isRecovery: true)?.User;

    public string AddToken(long user) => Add(user, isRecovery: false);

    /// <summary>Adds a token that is good for nothing but signing in again.</summary>
    public string AddRecoveryToken(long user) => Add(user, isRecovery: true);

    /// <summary>Prolongs a token, and notes that its device has the account's latest state.</summary>
    public void Renew(string token) =>
        database.Write("UPDATE id_tokens SET expires = $2, up_to_date = 1 WHERE hash = $1", Secrets.Hash(token), now + TokenLifetime);

    public void MarkChanged(long user) => database.Write("UPDATE id_tokens SET up_to_date = 0 WHERE user = $1", user);
    public void EndToken(string token) => database.Write("DELETE FROM id_tokens WHERE hash = $1", Secrets.Hash(token));
    public void EndAllTokens(long user) => database.Write("DELETE FROM id_tokens WHERE user = $1", user);

    Session? Find(string? token, bool isRecovery)
    {
        const string select = "SELECT user, up_to_date FROM id_tokens WHERE hash = $1 AND recovery = $2 AND expires > $3";
        return database.ReadAll(select, row => new Session(row.Number(0), row.Number(1) != 0), Secrets.Hash(token ?? ""), isRecovery, now).SingleOrDefault();
    }

    string Add(long user, bool isRecovery)
    {
        const string insert = "INSERT INTO id_tokens (hash, user, recovery, up_to_date, expires) VALUES ($1, $2, $3, 1, $4)";
        var token = Secrets.NewToken();
        database.Write("DELETE FROM id_tokens WHERE expires <= $1", now);
        database.Write(insert, Secrets.Hash(token), user, isRecovery, now + TokenLifetime);
        return token;
    }
}
