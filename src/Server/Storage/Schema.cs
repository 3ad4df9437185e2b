namespace Server.Storage;

static class Schema
{
    /// <summary>What brings a database from each version to the next; its version is the number of steps that it has taken. Only ever add to it.</summary>
    public static readonly string[] Steps =
    [
        """
        CREATE TABLE accounts (id TEXT PRIMARY KEY, number INTEGER UNIQUE, device TEXT UNIQUE, state TEXT NOT NULL, call TEXT, answer TEXT);
        CREATE TABLE tokens (hash BLOB PRIMARY KEY, account TEXT NOT NULL, expires INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE guests (id INTEGER PRIMARY KEY AUTOINCREMENT, token BLOB NOT NULL UNIQUE, device TEXT);
        """,

        // In a table of their own, keeping and forgetting an answer doesn't write the account's whole state again.
        """
        CREATE TABLE kept_answers (account TEXT PRIMARY KEY, call TEXT NOT NULL, answer TEXT NOT NULL);
        INSERT INTO kept_answers SELECT id, call, answer FROM accounts WHERE call IS NOT NULL AND answer IS NOT NULL;
        ALTER TABLE accounts DROP COLUMN call;
        ALTER TABLE accounts DROP COLUMN answer;
        """,
    ];
}
