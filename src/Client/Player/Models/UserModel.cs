using Settings.Game;
using Shared.Types.Enums;

namespace Game;

/// <summary>The player's numbers and name as the device last knew them. The server is the authority: its answers overwrite them.</summary>
public sealed class UserModel : Controller
{
    [Inject] readonly GameSettings? gameSettings = null;
    [Inject] readonly PersistenceController persistence = null!;

    PersistenceValueSubscriber<int>[] keys = null!;
    PersistenceValueSubscriber<long> energyChangedTime = null!, energyRegenTimestamp = null!;

    public PersistenceValueSubscriber<int> AccountLevel { get; private set; } = null!;

    /// <summary>All that the account has gathered, not only that of its present level.</summary>
    public PersistenceValueSubscriber<int> Experience { get; private set; } = null!;

    public PersistenceValueSubscriber<int> Revival { get; private set; } = null!;
    public PersistenceValueSubscriber<int> Energy { get; private set; } = null!;
    public PersistenceValueSubscriber<int> Gold { get; private set; } = null!;
    public PersistenceValueSubscriber<int> Crystal { get; private set; } = null!;
    public PersistenceValueSubscriber<int> CommonKey => keys[(int)ChestType.Common];
    public PersistenceValueSubscriber<int> UncommonKey => keys[(int)ChestType.Uncommon];
    public PersistenceValueSubscriber<int> RareKey => keys[(int)ChestType.Rare];
    public PersistenceValueSubscriber<int> EpicKey => keys[(int)ChestType.Epic];
    public PersistenceValueSubscriber<int> LegendaryKey => keys[(int)ChestType.Legendary];
    public PersistenceValueSubscriber<int> MythicKey => keys[(int)ChestType.Mythic];
    public PersistenceValueSubscriber<int> Power { get; private set; } = null!;

    /// <summary>Counts starts of the game, up to the number from which special offers are shown.</summary>
    public PersistenceValueSubscriber<int> NumberLogToShowSpecialOffers { get; private set; } = null!;

    public PersistenceValueSubscriber<string> Name { get; private set; } = null!;
    public PersistenceValueSubscriber<string> Tag { get; private set; } = null!;
    public PersistenceValueSubscriber<bool> CameraIsPerspective { get; private set; } = null!;

    /// <summary>The keys of the six chests, the common one first.</summary>
    public IEnumerable<PersistenceValueSubscriber<int>> Keys => keys;

    /// <summary>When the running period of energy regeneration began, as game time of the device.</summary>
    public long EnergyChangedTime
    {
        get => energyChangedTime.Current;
        set => energyChangedTime.Current = value;
    }

    /// <summary>When the server last said that the period began, in the device's time. Setting it begins the period there.</summary>
    public DateTime EnergyRegenTimestamp
    {
        get => Game.ToDate(energyRegenTimestamp.Current);
        set => EnergyChangedTime = energyRegenTimestamp.Current = value.ToGameTime();
    }

    /// <summary>The tutorial's chest has no keys of its own.</summary>
    public int GetKeys(ChestType chest) => keys.ElementAtOrDefault((int)chest)?.Current ?? 0;

    public void SetKeys(ChestType chest, int count) => keys.ElementAtOrDefault((int)chest)?.Current = count;

    protected override void OnPreinitialize()
    {
        BugsnagHelper.LeaveBreadcrumb($"_gameSettings: {gameSettings}");
        BugsnagHelper.LeaveBreadcrumb($"_gameSettings.Constants: {gameSettings?.Constants}");
        BugsnagHelper.LeaveBreadcrumb($"_persistenceController: {persistence}");
        var constants = gameSettings?.Constants ?? throw new InvalidOperationException("UserModel.OnPreinitialize _gameSettings == null, why??? Oo");
        var node = persistence[nameof(UserModel)];
        BugsnagHelper.LeaveBreadcrumb($"_userPersistence: {node}");
        var now = Game.Now.ToGameTime();

        AccountLevel = Stored(nameof(AccountLevel), 0);
        Experience = Stored(nameof(Experience), 0);
        Revival = Stored(nameof(Revival), 0);
        Energy = Stored(nameof(Energy), constants.InitialEnergy);
        Gold = Stored(nameof(Gold), constants.InitialGold);
        Crystal = Stored(nameof(Crystal), constants.InitialCrystal);
        keys = [.. Enum.GetValues<ChestType>().Where(chest => chest != ChestType.Tutor).Select(chest => Stored($"{chest}Key", 0))];
        Power = Stored(nameof(Power), 0);
        NumberLogToShowSpecialOffers = Stored(nameof(NumberLogToShowSpecialOffers), 0);
        Name = Stored(nameof(Name), "");
        Tag = Stored(nameof(Tag), "");
        energyChangedTime = Stored(nameof(EnergyChangedTime), now);
        energyRegenTimestamp = Stored(nameof(EnergyRegenTimestamp), now);
        CameraIsPerspective = Stored(nameof(CameraIsPerspective), initial: true);

        PersistenceValueSubscriber<T> Stored<T>(string key, T initial) => new(Lifetime, node[key], initial);
    }
}
