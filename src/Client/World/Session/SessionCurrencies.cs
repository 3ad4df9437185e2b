namespace Game.Worlds;

// The coins and crystals that a battle's display shows. They follow the session's summary, which is what is paid in the end.

public abstract class SessionCounterModel : WorldStatModel<int>
{
    public int Value { get => Subscriber.Current; set => Subscriber.Current = value; }
    public int Previous => Subscriber.Prev;
    public ISignalSubsribe<int> OnChange { get; private set; } = null!;

    protected override PersistenceValueSubscriber<int> GetSubscriber() => OwnValue(0);

    protected override void OnPreinitialize()
    {
        base.OnPreinitialize();
        OnChange = Subscriber.ToSignal(Lifetime);
    }
}

public sealed class SessionCoinModel : SessionCounterModel;

public sealed class SessionCrystalModel : SessionCounterModel;

public sealed class SessionCoinController : Controller
{
    [Inject] readonly SessionCoinModel model = null!;

    public int Coins { get => model.Value; set => model.Value = value; }
    public int PrevCoins => model.Previous;
    public ISignalSubsribe<int> OnCoinsChange => model.OnChange;

    public void Reset() => Coins = 0;
}

public sealed class SessionCrystalController : Controller
{
    [Inject] readonly SessionCrystalModel model = null!;

    public int Crystal { get => model.Value; set => model.Value = value; }
    public int PrevCrystal => model.Previous;
    public ISignalSubsribe<int> OnCrystalChange => model.OnChange;

    public void Reset() => Crystal = 0;
}
