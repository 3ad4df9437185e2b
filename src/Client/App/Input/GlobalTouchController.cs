using System.Numerics;
using Platform;

namespace Game;

/// <summary>A finger on the screen, or the mouse.</summary>
public readonly record struct Touch(int Id, Vector2 Position, FingerPhase Phase);

/// <summary>
/// Follows the first finger and tells when it comes down, as long as it stays, and when it leaves. When the window gains or loses
/// the focus, a finger that is held has left.
/// </summary>
public sealed class GlobalTouchController : Controller
{
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly Events events = null!;

    readonly HashSet<int> knownTouches = [];
    Touch? current;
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
        events.OnFocus.Subscribe(Lifetime, _ =>
        {
            if (current is { } touch) ProcessTouch(touch with { Phase = FingerPhase.Canceled });
        });
    }

    void OnTick()
    {
        current = Fingers.Now.Count > 0 ? new Touch(Fingers.Now[0].Id, Fingers.Now[0].Position, Fingers.Now[0].Phase) : null;
        if (current is { } touch) ProcessTouch(touch);
    }

    void ProcessTouch(Touch touch)
    {
        if (!knownTouches.Contains(touch.Id))
        {
            if (touch.Phase != FingerPhase.Began) return;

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
