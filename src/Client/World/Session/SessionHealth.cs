namespace Game.Worlds;

public sealed class SessionHealthModel : Controller
{
    /// <summary>The total of a session in which no stage has set the health yet.</summary>
    public const int NoTotal = -1;

    [Inject] readonly PersistenceController persistenceController = null!;

    public PersistenceValueSubscriber<int> BaseHealthPersistence { get; private set; } = null!;
    public PersistenceValueSubscriber<int> TotalHealthPersistence { get; private set; } = null!;
    public PersistenceValueSubscriber<int> HealthPersistence { get; private set; } = null!;

    public ISignalSubsribe<int> BaseHealthChanged { get; private set; } = null!;
    public ISignalSubsribe<int> TotalHealthChanged { get; private set; } = null!;
    public ISignalSubsribe<int> HealthChanged { get; private set; } = null!;

    protected override void OnPreinitialize()
    {
        var node = persistenceController[nameof(SessionHealthModel)];
        BaseHealthPersistence = new(Lifetime, node["totalHealthBase"], 0);
        TotalHealthPersistence = new(Lifetime, node["totalHealth"], NoTotal);
        HealthPersistence = new(Lifetime, node["currentHealth"], 0);
        BaseHealthChanged = BaseHealthPersistence.ToSignal(Lifetime);
        TotalHealthChanged = TotalHealthPersistence.ToSignal(Lifetime);
        HealthChanged = HealthPersistence.ToSignal(Lifetime);
    }
}

/// <summary>The hero's health, which she carries from one stage to the next.</summary>
public sealed class SessionHealthController : Controller
{
    [Inject] readonly SessionHealthModel model = null!;

    /// <summary>Her maximum in the first stage; heals and boosts are shares of it.</summary>
    public int BaseHealth => model.BaseHealthPersistence.Current;

    public int TotalHealth => model.TotalHealthPersistence.Current;

    public int Health
    {
        get => model.HealthPersistence.Current;
        set => model.HealthPersistence.Current = Math.Max(0, Math.Min(value, TotalHealth));
    }

    public bool Initialized => BaseHealth > 0;
    public bool IsAlive => Health > 0;
    public bool IsWaitingForInit => TotalHealth < 0;

    public ISignalSubsribe<int> HealthChanged => model.HealthChanged;
    public ISignalSubsribe<int> TotalHealthChanged => model.TotalHealthChanged;
    public ISignalSubsribe<int> BaseHealthChanged => model.BaseHealthChanged;

    public void Initialize(int health, int totalHealth, int baseHealth)
    {
        if (Initialized)
            throw new InvalidOperationException("Attempt to reinitialize SessionHealthController");
        model.BaseHealthPersistence.Current = baseHealth;
        SetHealth(health, totalHealth);
    }

    public void SetHealth(int health, int totalHealth)
    {
        model.TotalHealthPersistence.Current = totalHealth;
        Health = health;
    }

    public void Reset()
    {
        // The total goes first: while there is none, the hero's actor, whose room may still show, ignores all changes.
        model.TotalHealthPersistence.Current = SessionHealthModel.NoTotal;
        model.HealthPersistence.Current = 0;
        model.BaseHealthPersistence.Current = 0;
    }
}
