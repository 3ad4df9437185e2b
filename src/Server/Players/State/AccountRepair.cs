using Server.Storage;
using Shared.Protocol;

namespace Server.Players;

/// <summary>An account's stored state can't be read. <see cref="ServerContext.Run"/> repairs the account and tries again.</summary>
sealed class UnreadableAccountException(ObjectId account) : Exception($"The account {account} can't be read.")
{
    public ObjectId Account => account;
}

/// <summary>
/// Moves an unreadable state to the table damaged_accounts and restores that one account from the database's copy; without a readable one there, it
/// begins anew under its old ids. Its player is told either way, and all other accounts stay as they are.
/// </summary>
sealed class AccountRepair(ServerContext context, DatabaseFile file, Action<ServerReport> warn)
{
    Database Database => context.Database;

    /// <summary>Before the copy is replaced: repairs damaged states and rewrites outdated ones. Those that equal the copy were checked before.</summary>
    public void CheckAll()
    {
        var copy = file.ReadCopiedStates();
        foreach (var account in Database.ReadAll("SELECT id FROM accounts", row => row.Id(0)))
        {
            var text = Database.ReadState(account)!;
            var isCurrent = PlayerStateJson.IsCurrent(text);
            if (isCurrent && text == copy.GetValueOrDefault(account))
                continue;

            if (PlayerStateJson.Read(text, account) is not { } state)
                Repair(account, copy);
            else if (!isCurrent)
                new UnitOfWork(context, context.Now).Commit(work => Rewrite(work, state));
        }
    }

    /// <summary>False when the stored state can be read, so that there is nothing to repair.</summary>
    public bool RepairIfUnreadable(ObjectId account)
    {
        if (Database.ReadState(account) is not { } text || PlayerStateJson.Read(text, account) is not null)
            return false;

        Repair(account, file.ReadCopiedStates());
        return true;
    }

    void Repair(ObjectId account, Dictionary<ObjectId, string> copy)
    {
        var restored = copy.TryGetValue(account, out var text) ? PlayerStateJson.Read(text, account) : null;
        new UnitOfWork(context, context.Now).Commit(work =>
        {
            Database.Write("INSERT INTO damaged_accounts (account, found, state) SELECT id, $2, state FROM accounts WHERE id = $1", account, work.Now);

            // The stored answers tell of changes that the restored state may not have.
            Database.DeleteAnswers(account);
            return Rewrite(work, restored ?? NewState(account, work.Now));
        });

        context.Log($"The account {account} can't be read; its state is kept in the table damaged_accounts.");
        if (Database.IsPlayed(account))
            warn(restored is null ? new(ServerNews.PlayerLost) : new(ServerNews.PlayerRestored, restored.Character.Name, file.CopyTime));
    }

    PlayerState NewState(ObjectId account, DateTime now)
    {
        var state = NewPlayer.Create(context.Settings, Database.ReadAccountNumber(account), now);
        state.AccountId = account;
        state.Character.Id = Database.FindCharacterOf(account) ?? state.Character.Id;
        return state;
    }

    static Player Rewrite(UnitOfWork work, PlayerState state) => work.Add(state.AccountId, new Player(work, state, stored: null));
}
