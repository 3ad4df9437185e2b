using Server.Storage;

namespace Server.Players;

/// <summary>Gets players into a unit of work. None of this lets time pass for them; <see cref="Player.CatchUp"/> does.</summary>
static class PlayerLookup
{
    /// <summary>Null when there is no such character.</summary>
    public static Player? FindPlayer(this UnitOfWork work, ObjectId character) =>
        work.Database.FindAccountOf(character) is { } account ? work.FindPlayerByAccount(account) : null;

    /// <summary>Null when there is no such account.</summary>
    public static Player? FindPlayerByAccount(this UnitOfWork work, ObjectId account) => work.Find(account, () => Load(work, account));

    /// <summary>The device's player; a new device gets a new account.</summary>
    public static Player Register(this UnitOfWork work, string device)
    {
        if (work.Database.FindDevice(device) is { } account)
            return work.FindPlayerByAccount(account)!;

        var player = work.CreatePlayer(device);
        player.Welcome();
        return player;
    }

    /// <summary>A new account; without a device nobody can register as it.</summary>
    public static Player CreatePlayer(this UnitOfWork work, string? device = null)
    {
        var state = NewPlayer.Create(work.Settings, work.Database.NextAccountNumber(), work.Now);
        work.Database.AddAccount(state.AccountId, state.AnalyticsId, device);

        // Saved at once, so that it is found by its character within this unit of work.
        var player = work.Add(state.AccountId, new Player(work, state, stored: null));
        player.Save();
        return player;
    }

    static Player? Load(UnitOfWork work, ObjectId account)
    {
        if (work.Database.ReadState(account) is not { } stored)
            return null;

        var state = work.Context.RecentStates.Take(account, stored) ?? PlayerStateJson.Read(stored, account);
        return new Player(work, state ?? throw new UnreadableAccountException(account), stored);
    }
}
