namespace Server.Storage;

/// <summary>The answers to each account's last calls that changed something, so that a resent call gets its answer again and does not act twice.</summary>
static class CallAnswers
{
    /// <summary>A client has one call on its way at a time; the rest is room for a second game on the same account.</summary>
    public const int KeptPerAccount = 32;

    /// <summary>Null when the running call has not been answered before, or has no id.</summary>
    public static string? FindAnswer(this UnitOfWork work, ObjectId account) =>
        work.CallKey is { } call ? (string?)work.Database.Read("SELECT answer FROM call_answers WHERE account = $1 AND call = $2", account, call) : null;

    /// <summary>The answer must hold no secret or token.</summary>
    public static void StoreAnswer(this UnitOfWork work, ObjectId account, string answer)
    {
        if (work.CallKey is not { } call)
            return;

        const string dropOldest = """
            DELETE FROM call_answers WHERE id IN (SELECT id FROM call_answers WHERE account = $1 ORDER BY id DESC LIMIT -1 OFFSET $2)
            """;
        work.Database.Write(dropOldest, account, KeptPerAccount - 1);
        work.Database.Write("INSERT INTO call_answers (account, call, answer) VALUES ($1, $2, $3)", account, call, answer);
    }

    public static void DeleteAnswers(this Database database, ObjectId account) => database.Write("DELETE FROM call_answers WHERE account = $1", account);
}
