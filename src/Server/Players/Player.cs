using Settings.Game;

namespace Server.Players;

/// <summary>The server refuses a call. Whatever the call had done until then is undone.</summary>
sealed class Refusal(ErrorCode code) : Exception(code.ToString())
{
    public ErrorCode Code { get; } = code;
}

/// <summary>The caller, for the length of one call. What a call may do stands beside this file, one subject in each.</summary>
sealed class Player
{
    public Player(Realm realm, PlayerState state)
    {
        Realm = realm;
        State = state;
        Now = realm.Now;
        Belongings = new Belongings(this);
    }

    public Realm Realm { get; }
    public GameSettings Settings => Realm.Settings;
    public PlayerState State { get; }
    public CharacterDto Character => State.Character;

    /// <summary>The same moment for the whole call.</summary>
    public DateTime Now { get; }

    /// <summary>All that can be paid, gained and lost.</summary>
    public Belongings Belongings { get; }

    /// <summary>The milestones that this call has reached.</summary>
    public List<AnalyticsEvent> NewMilestones { get; } = [];

    public AnalyticsDeltaDto Milestones => new() { Events = NewMilestones };

    /// <summary>Tells the client, at its next poll, to fetch something anew.</summary>
    public void Announce(NotifyFlags changes) => State.Changes |= changes;

    /// <summary>Everything that has happened by itself since the last call, but for the energy: that is worked out where it is read or spent.</summary>
    public void CatchUp()
    {
        this.RenewQuests();
        this.RenewOnlineRewards();
        this.TurnCalendars();
        this.EndTriggerOffers();
    }
}
