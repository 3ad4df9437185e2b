namespace Server.Storage;

/// <summary>The last answer of each account, for as long as it may not have arrived.</summary>
static class KeptAnswers
{
    public static void KeepAnswer(this Database database, ObjectId account, string call, string answer) =>
        database.Write("INSERT INTO kept_answers (account, call, answer) VALUES ($1, $2, $3)", account.ToString(), call, answer);

    /// <summary>Null unless the kept answer is that to this very call.</summary>
    public static string? FindAnswer(this Database database, ObjectId account, string call) =>
        (string?)database.Read("SELECT answer FROM kept_answers WHERE account = $1 AND call = $2", account.ToString(), call);

    public static void ForgetAnswer(this Database database, ObjectId account) =>
        database.Write("DELETE FROM kept_answers WHERE account = $1", account.ToString());
}
