namespace Server.Switches;

/// <summary>The contents of switches.json.</summary>
sealed class SwitchSettings
{
    static readonly TimeSpan Century = TimeSpan.FromDays(36_500);

    public List<Fault> Faults { get; set; } = [];

    /// <summary>How long tokens are valid that are handed out from now on.</summary>
    public TimeSpan TokenLifetime { get; set; } = TimeSpan.FromHours(24);

    /// <summary>How far the server's clock is ahead of the machine's.</summary>
    public TimeSpan ClockOffset { get; set; }

    /// <summary>Seconds of the server's clock in one of the machine's.</summary>
    public double ClockSpeed { get; set; } = 1;

    /// <summary>Counted from the reading of the file. Until then answers announce the maintenance; afterwards the game's calls get 503.</summary>
    public TimeSpan? MaintenanceIn { get; set; }

    /// <summary>Bans every player who calls, or lifts the ban; without a value nothing changes.</summary>
    public bool? Ban { get; set; }

    /// <summary>Added to the answer of the next poll for changes.</summary>
    public NotifyFlags Flags { get; set; }

    /// <summary>So many days between two sign-ins earn the welcome-back reward.</summary>
    public int DaysAway { get; set; } = 7;

    /// <summary>Allows the cheats.</summary>
    public bool DevelopmentMode { get; set; }

    /// <summary>What a client must send with its log; without one no log is taken.</summary>
    public string? UploadToken { get; set; }

    /// <summary>What metadata answers say of every client's version.</summary>
    public UpdateRequirement UpdateRequirement { get; set; }

    /// <summary>The test that the remote configuration proposes.</summary>
    public AbTest? AbTest { get; set; }

    /// <summary>The group that sign-ins name, whichever the client began with. It counts as known: else the client would restart for ever.</summary>
    public string? AbTestGroup { get; set; }

    public LifeSettings Life { get; set; } = new();

    /// <summary>Divides the durations of the competitions. Server and clients must agree on them, so it holds from the server's next start.</summary>
    public int CompetitionSpeed { get; set; } = 1;

    /// <summary>What the server could not work with; null when all is well.</summary>
    public string? FindError()
    {
        if (TokenLifetime < TimeSpan.Zero || TokenLifetime > Century)
            return $"{nameof(TokenLifetime)} must be from zero to a hundred years.";
        if (ClockOffset < -Century || ClockOffset > Century)
            return $"{nameof(ClockOffset)} must be within a hundred years.";
        if (CompetitionSpeed is < 1 or > 3600)
            return $"{nameof(CompetitionSpeed)} must be from 1 to 3600.";
        if (ClockSpeed is not (>= 0 and <= 3600))
            return $"{nameof(ClockSpeed)} must be from 0 to 3600.";
        if (MaintenanceIn < TimeSpan.Zero || MaintenanceIn > Century)
            return $"{nameof(MaintenanceIn)} must be from zero to a hundred years.";
        if (DaysAway < 0)
            return $"{nameof(DaysAway)} can't be negative.";
        if (Life is not { Clans: >= 0 and <= 200, Pace: 0 or (>= 0.01 and <= 100) })
            return $"{nameof(Life)} has up to 200 clans and a pace from 0.01 to 100, or 0.";

        return Faults.TrueForAll(fault => fault is { Status: >= 200 and < 600, Delay: { Ticks: >= 0, Days: 0 } })
            ? null
            : $"A fault needs a {nameof(Fault.Status)} from 200 to 599 and a {nameof(Fault.Delay)} below one day.";
    }
}
