namespace Game;

/// <summary>The stored form of <see cref="CheatSettingModel"/>.</summary>
public sealed record CheatSettings(
    bool BattleCheatsEnabled = false, bool BattleCollidersEnabled = false, bool FPSEnabled = false, bool MenuCheatsEnabled = false,
    bool BattleDamageStatisticsEnabled = false);

/// <summary>The developers' switches for cheat panels and overlays. All are off at first.</summary>
public sealed class CheatSettingModel : JsonPersistence<CheatSettings>
{
    public override string PersistenceName => "CheatSettings";

    public Signal<bool> OnMenuCheatsEnabledChanged { get; private set; } = null!;
    public Signal<bool> OnFPSEnabledChanged { get; private set; } = null!;
    public Signal<bool> OnBattleCheatsEnabledChanged { get; private set; } = null!;

    /// <summary>Never fires: an actor reads the switch when it comes to life.</summary>
    public Signal<bool> OnBattleCollidersEnabledChanged { get; private set; } = null!;

    public Signal<bool> OnBattleDamageStatisticsEnabledChanged { get; private set; } = null!;

    public bool MenuCheatsEnabled
    {
        get => Settings.MenuCheatsEnabled;
        set => Store(Settings with { MenuCheatsEnabled = value }, OnMenuCheatsEnabledChanged, value);
    }

    public bool FPSEnabled
    {
        get => Settings.FPSEnabled;
        set => Store(Settings with { FPSEnabled = value }, OnFPSEnabledChanged, value);
    }

    public bool BattleCheatsEnabled
    {
        get => Settings.BattleCheatsEnabled;
        set => Store(Settings with { BattleCheatsEnabled = value }, OnBattleCheatsEnabledChanged, value);
    }

    public bool BattleCollidersEnabled
    {
        get => Settings.BattleCollidersEnabled;
        set => Value = Settings with { BattleCollidersEnabled = value };
    }

    public bool BattleDamageStatisticsEnabled
    {
        get => Settings.BattleDamageStatisticsEnabled;
        set
        {
            if (value != BattleDamageStatisticsEnabled)
                Store(Settings with { BattleDamageStatisticsEnabled = value }, OnBattleDamageStatisticsEnabledChanged, value);
        }
    }

    CheatSettings Settings => Value ?? new();

    protected override void OnPreinitialize()
    {
        base.OnPreinitialize();
        OnMenuCheatsEnabledChanged = new(Lifetime);
        OnFPSEnabledChanged = new(Lifetime);
        OnBattleCheatsEnabledChanged = new(Lifetime);
        OnBattleCollidersEnabledChanged = new(Lifetime);
        OnBattleDamageStatisticsEnabledChanged = new(Lifetime);
    }

    void Store(CheatSettings settings, Signal<bool> changed, bool value)
    {
        Value = settings;
        changed.Fire(value);
    }
}
