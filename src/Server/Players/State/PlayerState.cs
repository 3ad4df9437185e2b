using Server.Features.Competitions;

namespace Server.Players;

/// <summary>The data that belongs to one account alone, stored as one text. The client gets the character's record as it is.</summary>
sealed class PlayerState
{
    /// <summary>It stays the first property: see <see cref="PlayerStateJson"/>.</summary>
    public int Version => PlayerStateJson.Version;

    public ObjectId AccountId { get; set; }
    public long AnalyticsId { get; set; }
    public required CharacterDto Character { get; set; }

    /// <summary>The part of the character's power that doesn't come from items and talents.</summary>
    public int BasePower { get; set; }

    /// <summary>The items and the history of a made-up player follow from it. The earliest ones have none: theirs follow from the account's number.</summary>
    public int? Seed { get; set; }

    public Language Language { get; set; }
    public TimeSpan TimeZone { get; set; }
    public string? PushToken { get; set; }
    public bool HadOrvellLinkReward { get; set; }

    /// <summary>The last chapter of the campaign when the player was thanked for finishing it; 0 before.</summary>
    public int ThankedForChapter { get; set; }

    /// <summary>The reached level whose advert chest waits; 0 for none.</summary>
    public int LevelChest { get; set; }

    /// <summary>The last ones: see <see cref="BegunBattles"/>.</summary>
    public List<BattleRecord> Battles { get; set; } = [];

    /// <summary>The highest number of a battle that is no longer among <see cref="Battles"/>.</summary>
    public int LastDroppedBattle { get; set; }

    /// <summary>By the name of the <see cref="AdAction"/>: one that an update has taken away must not make the account unreadable.</summary>
    public Dictionary<string, AdvertUse> Adverts { get; set; } = [];

    public int AdvertsWatched { get; set; }
    public HashSet<AnalyticsEvent> Milestones { get; set; } = [];

    /// <summary>How many levels each mission had at the last sign-in, such as 5 for "1/2": see <see cref="Campaign.FollowMissionLengths"/>.</summary>
    public Dictionary<string, int> MissionLengths { get; set; } = [];

    /// <summary>The experience at which the player's level began: see <see cref="Levels.FollowLevelCurve"/>.</summary>
    public int? LevelStart { get; set; }

    public Dictionary<int, CalendarRun> Calendars { get; set; } = [];
    public List<ScoreEvent> ScoreEvents { get; set; } = [];

    /// <summary>The date of the player's day: see <see cref="PlayerDays"/>.</summary>
    public DateTime Today { get; set; }

    public LeftDay? LeftDay { get; set; }

    /// <summary>When the day began in which time online is rewarded now, and when it ends.</summary>
    public DateTime OnlineRewardsBegin { get; set; }
    public DateTime OnlineRewardsEnd { get; set; }

    public DateTime Created { get; set; }
    public DateTime LastSignIn { get; set; }
    public DateTime LastActivity { get; set; }
    public int SignIns { get; set; }
    public int SignInDays { get; set; }

    /// <summary>How long the absence was that earned the last welcome.</summary>
    public int DaysAway { get; set; }

    /// <summary>How many offers in a row ended without a purchase.</summary>
    public int SkippedSpecialOffers { get; set; }

    /// <summary>What is reserved for a store purchase, by the id of its lot or trigger offer.</summary>
    public Dictionary<int, Capture> Captures { get; set; } = [];
}

sealed class BattleRecord
{
    public ObjectId Id { get; set; }

    /// <summary>Counts the player's battles; 0 for those that an earlier version began.</summary>
    public int Number { get; set; }

    public int Chapter { get; set; }
    public int Mission { get; set; }
    public bool Completed { get; set; }

    /// <summary>The hero of a clan member fights along.</summary>
    public bool WithBuddy { get; set; }

    /// <summary>The revivals that are paid already.</summary>
    public List<int> Revivals { get; set; } = [];
}

/// <summary>Goods that wait for their receipt. They outlive their offer: the receipt may come days after the payment.</summary>
sealed class Capture
{
    public int ProductDescriptorId { get; set; }
    public required LootBagDto Goods { get; set; }

    /// <summary>Tells this run of an offer from a later one with the same id.</summary>
    public DateTime OfferEnd { get; set; }
}

/// <summary>How often an advert was used on its last day.</summary>
sealed class AdvertUse
{
    public DateTime Last { get; set; }

    /// <summary>The date of the player's day that <see cref="Count"/> belongs to.</summary>
    public DateTime Day { get; set; }

    public int Count { get; set; }
}

/// <summary>When a calendar began, and when it last opened a day.</summary>
sealed class CalendarRun
{
    public DateTime FirstDay { get; set; }
    public DateTime LastDay { get; set; }
}
