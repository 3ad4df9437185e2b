using Platform;

namespace Game.UI;

/// <summary>Has the binders beside it read their values again at regular times.</summary>
public sealed class PeriodicRebinder : Component, IUpdate
{
    readonly List<ABinder> binders = [];
    float periodStart;

    public float PeriodSeconds { get; init; }

    public void Update()
    {
        if (Clock.RealNow - periodStart < PeriodSeconds) return;

        periodStart += PeriodSeconds;
        foreach (var binder in binders) binder.Live()?.SafeBind(false);
    }

    protected override void OnWake() => Object.GetAll(binders);
    protected override void OnEnabled() => periodStart = Clock.RealNow;
}

/// <summary>Watches a number of the view and has another binder read its value again when it changes.</summary>
public sealed class Int32BinderRebindBinder : AValueBinder<int>, IUpdate
{
    int last;

    public ABinder Binder { get; init; } = null!;

    public void Update() => Bind(false);

    protected override void Show(int value)
    {
        if (value == last) return;

        last = value;
        Binder.SafeBind(false);
    }
}
