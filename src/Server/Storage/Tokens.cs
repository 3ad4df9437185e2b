namespace Server.Storage;

/// <summary>The accounts that are signed in. Only hashes are stored, so somebody who reads the file can't act as a player.</summary>
static class Tokens
{
    /// <summary>Older tokens stay valid until they expire.</summary>
    public static string AddToken(this Database database, ObjectId account, DateTime now, TimeSpan lifetime)
    {
        var token = Secrets.NewToken();
        database.Write("DELETE FROM tokens WHERE expires <= $1", now);
        database.Write("INSERT INTO tokens (hash, account, expires) VALUES ($1, $2, $3)", Secrets.Hash(token), account, now + lifetime);
        return token;
    }

    /// <summary>Null for a token that is unknown or expired.</summary>
    public static ObjectId? FindToken(this Database database, string token, DateTime now) =>
        database.Read("SELECT account FROM tokens WHERE hash = $1 AND expires > $2", Secrets.Hash(token), now) is string account
            ? ObjectId.Parse(account)
            : null;
}
