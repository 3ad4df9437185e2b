using Platform;

namespace Game.UI;

/// <summary>Turns its wheel in real time: fast at first, then ever slower. The last part is cut short, since next to nothing moves in it.</summary>
public sealed class BonusWheelRotator : Component, IUpdate
{
    // Shares of the spin's time.
    const float QuickStopFrom = 0.6f, WinSectorFrom = 0.9f;

    const float QuickStopFactor = 0.00155f;

    /// <summary>About what the slowing wheel stops short of its target.</summary>
    const float Overshoot = 2;

    float target, total, elapsed;
    Action? onWinSector, onComplete;

    public bool IsRunning { get; private set; }

    /// <summary>In degrees, counterclockwise.</summary>
    public float Angle { get; private set; }

    public void Start(float angle, float seconds, Action showWinSector, Action complete)
    {
        target = angle - Overshoot;
        total = seconds;
        elapsed = 0;
        onWinSector = showWinSector;
        onComplete = complete;
        IsRunning = true;
    }

    public void Update()
    {
        if (!IsRunning)
            return;

        var factor = elapsed / total > QuickStopFrom ? 1 - QuickStopFactor : 1;
        total *= factor;
        elapsed += Clock.RealFrameTime * factor;
        Angle = target * (1 - MathF.Pow(2, -10 * elapsed / total));
        Transform.LocalEuler = new(0, 0, Angle);
        if (elapsed / total > WinSectorFrom)
        {
            onWinSector?.Invoke();
            onWinSector = null;
        }

        if (elapsed < total)
            return;

        IsRunning = false;
        onComplete!();
    }
}
