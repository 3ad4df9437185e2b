namespace Server.Features.Clans;

/// <summary>What is stored of a clan as one text. Members, applications and chat have tables of their own.</summary>
sealed class ClanState
{
    public ObjectId Id { get; set; }
    public long Number { get; set; }
    public string Tag { get; set; } = "";
    public DateTime Created { get; set; }
    public bool IsMadeUp { get; set; }

    public string Name { get; set; } = "";
    public string Description { get; set; } = "";
    public Country Country { get; set; }
    public Language Language { get; set; }
    public ClanAccessType Access { get; set; }
    public int RequiredPower { get; set; }

    /// <summary>Its cup is the server's alone: no request sets or clears it.</summary>
    public BadgeDto Badge { get; set; } = new();

    public ClanStatisticsDto Statistics { get; set; } = new();
}
