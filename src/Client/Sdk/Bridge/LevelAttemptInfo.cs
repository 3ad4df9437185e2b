namespace PellucorSDK;

/// <summary>The SDK's ready-made event for one try at a level. Numbers that begin as the smallest one are sent only when they were set.</summary>
public sealed class LevelAttemptInfo
{
    const int Absent = int.MinValue;

    /// <summary>A date in the first three days of 1970 was never set, in any time zone.</summary>
    const int EarliestDate = 259_200;

    public int BundleVersion;
    public string? ABGroup;
    public bool IsTutorial;
    public int TypeId, LevelId, Goal1, Goal2, Goal3, Goal4, TilesRec1, TilesRec2, TilesRec3, TilesRec4, StepsLim;
    public bool Completed;
    public int AddSteps, BoostsOnLvl, BoostsBeforeLvl, UnusedSteps, GoldValue, CoinsSpent;
    public bool NewDepositor;
    public double Gross;
    public int LevelVer = Absent, Crown = Absent;
    public DateTime LevelVerDate = DateTime.UnixEpoch;
    public int CompletedType;
    public int BeforeLvlBooster1 = Absent, BeforeLvlBooster2 = Absent, BeforeLvlBooster3 = Absent, BeforeLvlBooster4 = Absent, BeforeLvlBooster5 = Absent;
    public int OnLvlBooster1 = Absent, OnLvlBooster2 = Absent, OnLvlBooster3 = Absent, OnLvlBooster4 = Absent, OnLvlBooster5 = Absent;
    public int EventAvailable1 = Absent, EventAvailable2 = Absent, EventAvailable3 = Absent, EventAvailable4 = Absent, EventAvailable5 = Absent;

    int depositorClient = Absent;

    public bool IsDepositorClient { get => depositorClient == 1; set => depositorClient = value ? 1 : 0; }
    public string? GameUserId { set => Pellucor.GameUserId = value; }
    public int LevelVerDateInUnixTime => (int)(LevelVerDate - DateTime.UnixEpoch).TotalSeconds;

    public CustomParams toCustomParams()
    {
        var all = new CustomParams();
        all.PutInt("BundleVer", BundleVersion);
        all.PutString(nameof(ABGroup), ABGroup);
        all.PutBool(nameof(IsTutorial), IsTutorial);
        all.PutInt(nameof(TypeId), TypeId);
        all.PutInt(nameof(LevelId), LevelId);
        PutNumbered("Goal", all.PutInt, Goal1, Goal2, Goal3, Goal4);
        PutNumbered("TilesRec", all.PutInt, TilesRec1, TilesRec2, TilesRec3, TilesRec4);
        all.PutInt(nameof(StepsLim), StepsLim);
        all.PutBool(nameof(Completed), Completed);
        all.PutInt(nameof(AddSteps), AddSteps);
        all.PutInt(nameof(BoostsOnLvl), BoostsOnLvl);
        all.PutInt(nameof(BoostsBeforeLvl), BoostsBeforeLvl);
        all.PutInt(nameof(UnusedSteps), UnusedSteps);
        all.PutInt(nameof(GoldValue), GoldValue);
        all.PutInt(nameof(CoinsSpent), CoinsSpent);
        all.PutBool(nameof(NewDepositor), NewDepositor);
        all.PutDouble(nameof(Gross), Gross);
        all.PutInt(nameof(CompletedType), CompletedType);
        all.PutDefault(nameof(LevelVer), LevelVer);
        if (LevelVerDateInUnixTime > EarliestDate)
            all.PutInt(nameof(LevelVerDate), LevelVerDateInUnixTime);
        all.PutDefault(nameof(Crown), Crown);
        all.PutDefault(nameof(IsDepositorClient), depositorClient);
        PutNumbered("BeforeLvlBooster", all.PutDefault, BeforeLvlBooster1, BeforeLvlBooster2, BeforeLvlBooster3, BeforeLvlBooster4, BeforeLvlBooster5);
        PutNumbered("OnLvlBooster", all.PutDefault, OnLvlBooster1, OnLvlBooster2, OnLvlBooster3, OnLvlBooster4, OnLvlBooster5);
        PutNumbered("EventAvailable", all.PutDefault, EventAvailable1, EventAvailable2, EventAvailable3, EventAvailable4, EventAvailable5);
        return all;
    }

    static void PutNumbered(string key, Action<string, int> put, params ReadOnlySpan<int> values)
    {
        for (var i = 0; i < values.Length; i++)
            put($"{key}{i + 1}", values[i]);
    }
}
