using Game.Sessions;

namespace Game.Worlds;

public sealed class SessionLevelModel : WorldStatModel<int>
{
    PersistenceValueSubscriber<int> points = null!;

    public int AppliedLevel { get => Subscriber.Current; set => Subscriber.Current = value; }
    public int LevelPoints { get => points.Current; set => points.Current = value; }

    public ISignalSubsribe<int> OnLevelChanged { get; private set; } = null!;
    public ISignalSubsribe<int> OnLevelPoints { get; private set; } = null!;

    /// <summary>A session begins with one choice to make.</summary>
    public void Reset()
    {
        AppliedLevel = 0;
        LevelPoints = 1;
    }

    protected override PersistenceValueSubscriber<int> GetSubscriber() => OwnValue(0);

    protected override void OnPreinitialize()
    {
        base.OnPreinitialize();
        points = new(Lifetime, WorldPersistence["LevelPoints"], 0);
        OnLevelChanged = Subscriber.ToSignal(Lifetime);
        OnLevelPoints = points.ToSignal(Lifetime);
    }
}

/// <summary>The level-ups of a session: stages earn points, and each choice of an ability spends one.</summary>
public sealed class SessionLevelController : Controller
{
    [Inject] readonly SessionLevelModel model = null!;
    [Inject] readonly GameSessionController session = null!;

    public int AppliedLevel => model.AppliedLevel;
    public bool IsMax => AppliedLevel >= session.HighestLevel;

    /// <summary>The level-ups that stages have earned, without the gift with which a session begins.</summary>
    public int GainedLevels => model.LevelPoints - 1;

    public bool CanApplyLevelUp => AppliedLevel < model.LevelPoints;
    public ISignalSubsribe<int> OnLevelChanged => model.OnLevelChanged;

    public void ApplyLevelUp()
    {
        if (CanApplyLevelUp)
            model.AppliedLevel++;
    }

    public void AddLevelUpPoint(int count) => model.LevelPoints += count;

    public void Reset() => model.Reset();

    /// <summary>Level 1, without the gift with which a session begins.</summary>
    public void ResetForTutorial()
    {
        Reset();
        ApplyLevelUp();
    }
}
