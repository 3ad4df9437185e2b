namespace Server.Storage;

static class Schema
{
    /// <summary>The step that wipes what earlier ones have deleted from the file and its log. SQLite runs it only outside a transaction.</summary>
    public const string Vacuum = "VACUUM; PRAGMA wal_checkpoint(TRUNCATE);";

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

        // Call ids, hashed devices, and what other players read or write without loading the account.
        """
        DROP TABLE kept_answers;
        CREATE TABLE call_answers (id INTEGER PRIMARY KEY, account TEXT NOT NULL, call TEXT NOT NULL, answer TEXT NOT NULL, UNIQUE (account, call));
        UPDATE accounts SET device = hash_device(device);
        UPDATE guests SET device = hash_device(device);
        CREATE TABLE damaged_accounts (account TEXT NOT NULL, found INTEGER NOT NULL, state TEXT);
        CREATE TABLE profiles (character TEXT PRIMARY KEY, account TEXT NOT NULL UNIQUE, power INTEGER NOT NULL, content TEXT NOT NULL);
        CREATE TABLE mail (id TEXT PRIMARY KEY, character TEXT NOT NULL, expires INTEGER NOT NULL, content TEXT NOT NULL);
        CREATE INDEX mail_of_character ON mail (character);
        CREATE TABLE change_flags (character TEXT PRIMARY KEY, flags INTEGER NOT NULL) WITHOUT ROWID;
        INSERT OR IGNORE INTO change_flags SELECT state ->> '$.Character.Id', state ->> '$.Changes' FROM accounts WHERE json_valid(state);
        """,
        Vacuum,

        // The store purchases that were credited.
        "CREATE TABLE receipts (id TEXT PRIMARY KEY, account TEXT NOT NULL, product TEXT NOT NULL, offer INTEGER NOT NULL, credited INTEGER NOT NULL);",

        // Clans, and the made-up players who live in them.
        """
        CREATE TABLE clans (number INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT NOT NULL UNIQUE, name TEXT NOT NULL UNIQUE, content TEXT NOT NULL);
        CREATE TABLE clan_members (
            character TEXT PRIMARY KEY, clan TEXT NOT NULL, rank INTEGER NOT NULL, joined INTEGER NOT NULL, busy_until INTEGER NOT NULL, absence_check INTEGER);
        CREATE INDEX members_of_clan ON clan_members (clan);
        CREATE INDEX members_by_absence_check ON clan_members (absence_check);
        CREATE TABLE clan_applications (clan TEXT, character TEXT, expires INTEGER NOT NULL, refused INTEGER NOT NULL, PRIMARY KEY (clan, character));
        CREATE INDEX applications_of_character ON clan_applications (character);
        CREATE TABLE clan_messages (clan TEXT, created INTEGER, content TEXT NOT NULL, PRIMARY KEY (clan, created)) WITHOUT ROWID;
        CREATE TABLE energy_needs (character TEXT PRIMARY KEY, content TEXT NOT NULL);
        CREATE TABLE made_up_players (character TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE);
        CREATE TABLE clan_plans (due INTEGER NOT NULL, clan TEXT NOT NULL, deed INTEGER NOT NULL, subject TEXT NOT NULL, actor TEXT NOT NULL);
        CREATE INDEX plans_by_due ON clan_plans (due);
        """,

        // The three competitions.
        """
        CREATE TABLE competition_clocks (type INTEGER PRIMARY KEY, last_run INTEGER NOT NULL);
        CREATE TABLE tournaments (id TEXT PRIMARY KEY, type INTEGER NOT NULL, content TEXT NOT NULL);
        CREATE TABLE tournament_sides (edition TEXT, side TEXT, tournament TEXT NOT NULL, PRIMARY KEY (edition, side)) WITHOUT ROWID;
        CREATE TABLE competition_points (
            edition TEXT, character TEXT, stage INTEGER, task INTEGER, type INTEGER NOT NULL, amount INTEGER NOT NULL, points INTEGER NOT NULL,
            reached INTEGER NOT NULL, PRIMARY KEY (edition, character, stage, task)) WITHOUT ROWID;
        """,

        // The account service (id_…), and the outside accounts that lead to a game account.
        """
        CREATE TABLE id_users (id INTEGER PRIMARY KEY, email TEXT NOT NULL UNIQUE);
        CREATE TABLE id_tokens (hash BLOB PRIMARY KEY, user INTEGER NOT NULL, recovery INTEGER NOT NULL, up_to_date INTEGER NOT NULL, expires INTEGER NOT NULL);
        CREATE TABLE id_links (id INTEGER PRIMARY KEY AUTOINCREMENT, user INTEGER NOT NULL, service TEXT NOT NULL, outside TEXT NOT NULL, name TEXT NOT NULL,
            UNIQUE (service, outside), UNIQUE (user, service));
        CREATE TABLE id_link_offers (hash TEXT PRIMARY KEY, service TEXT NOT NULL, outside TEXT NOT NULL, name TEXT NOT NULL, expires INTEGER NOT NULL);
        CREATE TABLE id_codes (email TEXT PRIMARY KEY, request BLOB NOT NULL UNIQUE, code BLOB NOT NULL, link_offer TEXT NOT NULL, expires INTEGER NOT NULL);
        CREATE TABLE id_wrong_codes (email TEXT NOT NULL, time INTEGER NOT NULL);
        CREATE TABLE account_links (id INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT NOT NULL, service TEXT NOT NULL, outside TEXT NOT NULL,
            UNIQUE (service, outside));
        CREATE INDEX links_of_account ON account_links (account, service);
        """,

        // For each device, the last game that was played there and is not the device's own.
        "CREATE TABLE games_of_others (device TEXT PRIMARY KEY, account TEXT NOT NULL) WITHOUT ROWID;",

        // Shows which of two databases is the newer one.
        "CREATE TABLE transactions (count INTEGER NOT NULL); INSERT INTO transactions VALUES (0);",

        // How far a competition had come when the clock went back.
        "ALTER TABLE competition_clocks ADD COLUMN reached INTEGER NOT NULL DEFAULT 0;",
    ];
}
