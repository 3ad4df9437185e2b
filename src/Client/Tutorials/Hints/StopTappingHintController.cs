using Game.Analytics;
using Game.Sessions;
using Platform;

namespace Game.Tutorials;

/// <summary>In the first battles, tells a player who clicks in order to shoot that there is no need to.</summary>
public sealed class StopTappingHintController
{
    const float TapTimeLimit = 1;
    const int TapCount = 5;

    [Inject] readonly TutorialHintController hints = null!;
    [Inject] readonly GlobalTouchController touches = null!;
    [Inject] readonly IUiControl uiControl = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    /// <summary>The times of the latest taps, in game time.</summary>
    readonly List<float> taps = [];

    /// <summary>The room, as the analytics name it.</summary>
    public string EventParams { get; private set; } = "";

    public void SetParams(bool isTutorial, int missionId, int roomId) => EventParams = $"B{(isTutorial ? "Tutorial" : "Battle")}_M{missionId}_R{roomId}";

    /// <summary>Watches the touches until the lifetime ends.</summary>
    public void Start(Lifetime lifetime)
    {
        taps.Clear();
        touches.OnDown.Subscribe(lifetime, _ => OnTap());
        hints.OnHintActivityChanged.Subscribe(lifetime, _ => taps.Clear());
        uiControl.OnOpenWindow.Subscribe(lifetime, taps.Clear);
    }

    void OnTap()
    {
        // Game time stands still behind windows and the loading screen, so taps there would never grow old.
        if (uiControl.HasOpenWindows || hints.HasActiveMessage || Clock.Scale == 0)
            return;

        taps.Add(Clock.Now);
        taps.RemoveAll(time => Clock.Now - time > TapTimeLimit);
        if (taps.Count < TapCount)
            return;

        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.dont_tap, EventParams);
        hints.ShowHintOverlay(new(ScriptLocalization.do_not_tap));
    }
}
