using Platform;

namespace Game;

/// <summary>
/// Follows the first finger and tells when it comes down, as long as it stays, and when it leaves. When the window gains or loses
/// the focus, a finger that is held has left.
/// </summary>
public sealed class GlobalTouchController : Controller
{
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly Events events = null!;

    readonly HashSet<int> knownTouches = [];
    readonly List<Touch> touches = [];
    Signal<Touch> onDown = null!, onUp = null!, onPressed = null!;

    public ISignalSubsribe<Touch> OnDown => onDown;
    public ISignalSubsribe<Touch> OnUp => onUp;
    public ISignalSubsribe<Touch> OnPressed => onPressed;

    protected override void OnPreinitialize()
    {
        onDown = new(Lifetime);
        onUp = new(Lifetime);
        onPressed = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        timerController.OnUpdate.Subscribe(Lifetime, OnTick);
        events.OnFocus.Subscribe(Lifetime, _ => CancelTouches());
    }

    void OnTick()
    {
        touches.Clear();
        foreach (var finger in Fingers.Now)
            touches.Add(new(finger.Id, finger.Position, finger.Phase));
        if (touches.Count > 0)
            ProcessTouch(touches[0]);
    }

    void CancelTouches()
    {
        foreach (var touch in touches)
            ProcessTouch(touch with { Phase = FingerPhase.Canceled });
    }

    void ProcessTouch(Touch touch)
    {
        if (!knownTouches.Contains(touch.Id))
        {
            if (touch.Phase != FingerPhase.Began)
                return;

            onDown.Fire(touch);
            knownTouches.Add(touch.Id);
        }
        else if (touch.Phase is FingerPhase.Moved or FingerPhase.Stationary)
        {
            onPressed.Fire(touch);
        }
        else if (touch.Phase is FingerPhase.Ended or FingerPhase.Canceled)
        {
            onUp.Fire(touch);
            knownTouches.Remove(touch.Id);
        }
    }
}
