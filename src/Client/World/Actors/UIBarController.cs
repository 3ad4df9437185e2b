using Platform;

namespace Game.Worlds;

/// <summary>Feeds the bar that shows the health of all bosses of a stage together. There is one at a time.</summary>
public sealed class UIBarController : Controller
{
    Signal<Lifetime, int> onInit = null!;
    Signal<int> onCurrentHealthChange = null!;
    Signal onDefeated = null!;
    Lifetime.Definition? locked;
    string? lockKey;

    /// <summary>The name that the bar shows: that of the stage's first boss.</summary>
    public string Title { get; set; } = "";

    /// <summary>A bar opens: how long it lasts, and its maximum.</summary>
    public ISignalSubsribe<Lifetime, int> OnInit => onInit;

    /// <summary>Fires with the change of the health.</summary>
    public ISignalSubsribe<int> OnCurrentHealthChange => onCurrentHealthChange;

    /// <summary>No health is left, and the bar has closed.</summary>
    public ISignalSubsribe OnDefeated => onDefeated;

    /// <summary>Fire it to set the health and its maximum at once.</summary>
    public Signal<int, int> OnHealthSetup { get; private set; } = null!;

    /// <summary>Opens the bar of a stage; it closes when no health is left or the lifetime ends. The same key again changes nothing.</summary>
    public void InitLock(string key, Lifetime lifetime, int maximum)
    {
        if (lockKey != null)
        {
            if (lockKey != key)
                Log.Write(LogType.Error, "Try to create boss lifebar when old still exist");
            return;
        }

        lockKey = key;
        locked = lifetime.DefineNested();
        locked.Lifetime.AddAction(ReleaseLock);
        var left = maximum;
        onCurrentHealthChange.Subscribe(locked.Lifetime, delta =>
        {
            left += delta;
            if (left > 0)
                return;

            ReleaseLock();
            onDefeated.Fire();
        });
        onInit.Fire(locked.Lifetime, maximum);
    }

    public void ChangeHealth(int delta) => onCurrentHealthChange.Fire(delta);

    public void ReleaseLock()
    {
        lockKey = null;
        locked?.Terminate();
    }

    protected override void OnPreinitialize()
    {
        onInit = new Signal<Lifetime, int>(Lifetime);
        onCurrentHealthChange = new Signal<int>(Lifetime);
        onDefeated = new Signal(Lifetime);
        OnHealthSetup = new Signal<int, int>(Lifetime);
    }
}
