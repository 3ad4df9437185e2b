using System.Numerics;
using Game.UI;
using Game.UI.Base.Other;
using Platform;
using static Game.UnlockZoneType;

namespace Game;

/// <summary>Opens the developer console after a fixed sequence of taps, however slowly they come.</summary>
public sealed class ConsoleActivator : Controller
{
    /// <summary>The side of a zone's square, in pixels.</summary>
    public const float ZoneSize = 200;

    static readonly UnlockZoneType[] prodUnlockZone =
        [CenterLeft, CenterLeft, CenterLeft, TopCenter, TopCenter, TopCenter, CenterRight, CenterRight, CenterRight];
    static readonly UnlockZoneType[] devUnlockZone = [CenterLeft, TopCenter, CenterRight];

    [Inject] readonly Game game = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    UIHistoryItem? window;
    int progress;

    /// <summary>The sequence in force.</summary>
    public IReadOnlyList<UnlockZoneType> UnlockZone => game.IsDebug ? devUnlockZone : prodUnlockZone;

    public bool IsActive
    {
        get => window is { Lifetime.IsTerminated: false };
        set
        {
            if (!value)
                window?.Close();
            else if (!IsActive)
                window = uiConfig.ConsoleSettingsWindow.OpenOnce();
        }
    }

    /// <summary>A release that misses its zone begins the sequence anew, and is not tried against the first step.</summary>
    public void ProcessUnlockingProgress(Vector2 point)
    {
        if (IsActive)
            return;

        progress = IsIn(UnlockZone[progress], point) ? progress + 1 : 0;
        if (progress < UnlockZone.Count)
            return;

        ResetProgress();
        IsActive = true;
    }

    public void ResetProgress() => progress = 0;

    protected override void OnInitialize() => events.OnUpdate.Subscribe(Lifetime, () =>
    {
        if (Fingers.Now is [{ Phase: FingerPhase.Ended } finger, ..])
            ProcessUnlockingProgress(finger.Position);
    });

    static bool IsIn(UnlockZoneType zone, Vector2 point)
    {
        var away = Vector2.Abs(point - global::Game.UnlockZone.Zones[zone] * new Vector2(Screen.Width, Screen.Height));
        return zone == None || Math.Max(away.X, away.Y) < ZoneSize / 2;
    }
}
