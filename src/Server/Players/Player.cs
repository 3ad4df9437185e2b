using Server.Storage;
using Settings.Game;
using Shared.Json;

namespace Server.Players;

/// <summary>The caller, for the length of one call and its transaction. What a call may do stands beside this file, one subject in each.</summary>
sealed class Player
{
    readonly ServerContext context;
    readonly string stored;

    Player(ServerContext context, string stored)
    {
        (this.context, this.stored) = (context, stored);
        State = ProtocolJson.Read<PlayerState>(stored)!;
        Now = context.Now;
        Inventory = new PlayerInventory(this);
    }

    public GameSettings Settings => context.Settings;
    public PlayerState State { get; }
    public CharacterDto Character => State.Character;

    /// <summary>The same moment for the whole call.</summary>
    public DateTime Now { get; }

    /// <summary>Currencies, experience, items and avatars; every payment and gain goes through it.</summary>
    public PlayerInventory Inventory { get; }

    /// <summary>The milestones that this call has reached.</summary>
    public AnalyticsDeltaDto Milestones { get; } = new() { Events = [] };

    /// <summary>The player as of now; null when there is no such account.</summary>
    public static Player? Load(ServerContext context, ObjectId account)
    {
        if (context.Database.ReadState(account) is not { } stored) return null;

        var player = new Player(context, stored);
        player.CatchUp();
        return player;
    }

    /// <summary>False when there was nothing to write.</summary>
    public bool Save()
    {
        var state = ProtocolJson.Write(State);
        if (state == stored) return false;

        context.Database.WriteState(State.AccountId, state);
        return true;
    }

    /// <summary>Tells the client, at its next poll, to fetch something anew.</summary>
    public void Notify(NotifyFlags changes) => State.Changes |= changes;

    /// <summary>
    /// What has happened by itself since the last call; no timer runs for a player. An end that lies in the past would make the client ask again
    /// and again, so this comes before every answer. Energy is worked out where it is read or spent.
    /// </summary>
    void CatchUp()
    {
        this.RenewQuests();
        this.RenewOnlineRewards();
        this.AdvanceCalendars();
        this.EndTriggerOffers();
        this.RenewSpecialOffer();
    }
}
