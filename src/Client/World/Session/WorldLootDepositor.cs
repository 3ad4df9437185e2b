using Game.Sessions;

namespace Game.Worlds;

/// <summary>
/// Keeps the loot that lies in the room until the stage is won, then lets it fly to the hero. It adds nothing up itself: the
/// counters on the screen are set to what the session's summary holds.
/// </summary>
public sealed class WorldLootDepositor : Controller
{
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionCoinController coins = null!;
    [Inject] readonly SessionCrystalController crystals = null!;

    readonly List<LootActor> loots = [];
    Signal complete = null!, onCoinsChanged = null!;

    public ISignalSubsribe Complete => complete;

    /// <summary>The coin counter is about to rise.</summary>
    public ISignalSubsribe OnCoinsChanged => onCoinsChanged;

    public bool HasUnclaimed => session.AccumulativeSummary.Gold - coins.Coins + session.AccumulativeSummary.Crystal - crystals.Crystal > 0;

    public void Add(LootActor loot) => loots.Add(loot);

    /// <summary>The counters don't wait for the flight.</summary>
    public void CollectLoots()
    {
        foreach (var loot in loots)
            loot.Collect(() => { });
        InstantApply();
        complete.Fire();
    }

    public void InstantApply()
    {
        var summary = session.AccumulativeSummary;
        loots.Clear();
        if (coins.Coins < summary.Gold)
            onCoinsChanged.Fire();
        coins.Coins = summary.Gold;
        crystals.Crystal = summary.Crystal;
    }

    protected override void OnPreinitialize()
    {
        complete = new(Lifetime);
        onCoinsChanged = new(Lifetime);
    }

    protected override void OnDispose() => InstantApply();
}
