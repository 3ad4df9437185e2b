using Game.Sessions;
using Game.Tutorials;
using Platform;

namespace Game.Worlds;

/// <summary>
/// Steers the hero by one finger: a touch stops her shooting, a drag moves her, lifting it stops her. It also decides when the
/// battle is paused, which is whenever something else is in front of it, another program's window included.
/// </summary>
public sealed class WorldInputController : Controller
{
    /// <summary>Pixels that a finger must have moved beyond before the hero does.</summary>
    const float SensitiveDelta = 10;

    [Inject] readonly WorldEngineController engine = null!;
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly IUiControl uiControl = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly ServiceSpinnerController spinner = null!;
    [Inject] readonly ServicePopupController servicePopup = null!;
    [Inject] readonly GlobalTouchController touchController = null!;
    [Inject] readonly WorldIntroController intro = null!;
    [Inject] readonly TutorialHintController hints = null!;
    [Inject] readonly Events events = null!;

    /// <summary>The finger that steers, as it came down.</summary>
    Touch? tracked;

    /// <summary>In degrees; none until the finger has moved far enough.</summary>
    float? direction;

    /// <summary>Holds the time scale while the battle is paused.</summary>
    Lifetime.Definition? pause;

    protected override void OnInitialize()
    {
        engine.OnBeforeTick.Subscribe(Lifetime, KeepMoving);
        uiControl.OnActiveWindowsChanged.Subscribe(Lifetime, _ => CheckPause());
        preloader.OnPreloaderChanged.Subscribe(Lifetime, _ => CheckPause());
        spinner.OnVisibilityChanged.Subscribe(Lifetime, CheckPause);
        servicePopup.OnVisibilityChanged.Subscribe(Lifetime, CheckPause);
        intro.OnBossIntroStateChange.Subscribe(Lifetime, _ => CheckPause());
        hints.OnTutorialPause.Subscribe(Lifetime, _ => CheckPause());
        events.OnFocus.Subscribe(Lifetime, _ => CheckPause());
        touchController.OnDown.Subscribe(Lifetime, OnDown);
        touchController.OnPressed.Subscribe(Lifetime, OnPressed);
        touchController.OnUp.Subscribe(Lifetime, _ => DropTouch());
        CheckPause();
    }

    protected override void OnDispose() => timerController.HardResetTimeScale();

    void CheckPause()
    {
        if (Lifetime.IsTerminated)
            return;

        pause?.Terminate();
        pause = null;
        var isCovered = hints.IsPause || uiControl.HasOpenWindows || preloader.IsOpen || spinner.IsVisible || servicePopup.IsVisible || !FrameLoop.HasFocus;
        if (!isCovered && !intro.IsBossIntroActive)
        {
            engine.Play();
            return;
        }

        engine.Pause();
        pause = Lifetime.DefineNested("pause");
        timerController.Scale(pause.Lifetime, isCovered ? 0 : 1);
        DropTouch();
    }

    void OnDown(Touch touch)
    {
        if (tracked != null)
            return;

        tracked = touch;
        engine.StopAttack();
    }

    void OnPressed(Touch touch)
    {
        if (pause != null || tracked is not { } start || start.Id != touch.Id)
            return;

        var drag = touch.Position - start.Position;
        if (direction == null)
        {
            if (drag.Length() <= SensitiveDelta)
                return;
            engine.StartMove();
        }

        direction = float.RadiansToDegrees(MathF.Atan2(drag.Y, drag.X));
    }

    void DropTouch()
    {
        engine.StopMove();
        tracked = null;
        direction = null;
    }

    // The engine moves a hero for one tick at a time.
    void KeepMoving()
    {
        if (direction is { } degrees)
            engine.Move(degrees);
    }
}
