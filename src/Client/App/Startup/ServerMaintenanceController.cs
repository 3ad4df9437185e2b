using Platform;

namespace Game;

/// <summary>Whether the server has announced that it will be worked on, and how long it is until then.</summary>
public sealed class ServerMaintenanceController : Controller
{
    Signal<bool>? onMaintenance;
    DateTime maintenanceTime;

    public bool IsMaintenanceEnable { get; private set; }
    public ISignalSubsribe<bool> OnMaintenance => onMaintenance!;

    /// <summary>Minutes and seconds until it begins; whole hours are left out.</summary>
    public string TimerString
    {
        get
        {
            var remaining = maintenanceTime - Clock.Utc;
            if (remaining > TimeSpan.Zero)
                return remaining.ToString(@"mm\:ss");

            SetMaintenanceState(false);
            return "00:00";
        }
    }

    /// <summary>The server's announcement; 0 seconds or less take it back.</summary>
    public void SetMaintenanceTimer(long seconds)
    {
        // The number comes from outside; the calendar must not overflow with it.
        if (seconds > 0)
            maintenanceTime = Clock.Utc.AddSeconds(Math.Min(seconds, int.MaxValue));
        SetMaintenanceState(seconds > 0);
    }

    public void SetMaintenanceState(bool enable)
    {
        if (IsMaintenanceEnable == enable)
            return;

        IsMaintenanceEnable = enable;
        onMaintenance?.Fire(enable);
    }

    protected override void OnInitialize() => onMaintenance = new(Lifetime);
}
