using Server.Storage;
using Settings.Game;

namespace Server.Players;

/// <summary>
/// One account for the length of a unit of work; <see cref="PlayerLookup"/> hands it out. The files beside this one have the rules for it, one
/// subject in each.
/// </summary>
sealed class Player : IEntity
{
    string? stored;

    /// <param name="stored">The text that the state was read from; null when it has to be written in any case.</param>
    public Player(UnitOfWork work, PlayerState state, string? stored)
    {
        Work = work;
        State = state;
        this.stored = stored;
        Inventory = new PlayerInventory(this);
    }

    /// <summary>The way to other players, flags, mail and the database.</summary>
    public UnitOfWork Work { get; }

    public PlayerState State { get; }
    public CharacterDto Character => State.Character;

    /// <summary>The character's id, by which other players know this one; the account's id is private.</summary>
    public ObjectId Id => Character.Id;

    public GameSettings Settings => Work.Settings;
    public DateTime Now => Work.Now;

    /// <summary>Currencies, experience, items and avatars; every payment and gain goes through it.</summary>
    public PlayerInventory Inventory { get; }

    /// <summary>The milestones that this call has reached.</summary>
    public AnalyticsDeltaDto Milestones { get; } = new() { Events = [] };

    /// <summary>Tells the client, at its next poll, to fetch something anew.</summary>
    public void Notify(NotifyFlags changes) => Work.Notify(Id, changes);

    /// <summary>
    /// The player is here, so time passes: it comes before each of the player's own calls, and never because somebody else looks. An end that lies in
    /// the past would make the client ask again and again. Energy is worked out where it is read or spent.
    /// </summary>
    public void CatchUp()
    {
        this.ReturnToLeftDay();
        this.MendNextTimes();
        this.RenewQuests();
        this.RenewOnlineRewards();
        this.AdvanceCalendars();
        this.EndTriggerOffers();
        this.RenewSpecialOffer();
        if ((Now - State.LastActivity).Duration() >= Profiles.ActivityResolution)
            State.LastActivity = Now;
    }

    public void Save()
    {
        this.ClearIdleEnergyTimestamp();
        var text = PlayerStateJson.Write(State);
        if (text == stored)
            return;

        Work.Database.WriteState(State.AccountId, text);
        this.WriteProfile();
        stored = text;
    }

    public void OnCommitted() => Work.Context.RecentStates.Keep(State, stored!);
}
