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
        if (Clock.RealNow - periodStart < PeriodSeconds)
            return;

        periodStart += PeriodSeconds;
        foreach (var binder in binders)
            binder.Live()?.SafeBind(false);
    }

    protected override void OnWake() => Object.GetAll(binders);
    protected override void OnEnabled() => periodStart = Clock.RealNow;
}
