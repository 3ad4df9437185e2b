using System.Numerics;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI.Views;

/// <summary>Shows the stick under the player's finger. It only mirrors the input: a battle listens to the touches itself.</summary>
public sealed class InputJoystickView : UIView, IUIOverlay
{
    [Inject] readonly UIOpenWindowsHandler uiOpenWindowsHandler = null!;
    [Inject] readonly GlobalTouchController touchController = null!;
    [Inject] readonly TutorialHintController hints = null!;

    Joystick joystick = null!;
    SceneObject activeMarker = null!, glow = null!;

    public Joystick GetJoystick => joystick;

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;
        var stick = root.AddPart("Joystick").Fill();
        var ground = stick.AddPicture("stick/base").Anchor(Alignment.Bottom, 0, -300, 320, 320).Rect;
        glow = ground.AddPicture("stick/glow").Fill().Object;
        activeMarker = ground.AddPicture("stick/direction").Fill().Object;
        var knob = ground.AddPicture("stick/knob").Anchor(Alignment.Centre, 0, 0, 140, 140).Rect;
        joystick = stick.Object.Add(new FloatingJoystick { Background = ground, Handle = knob });
    }

    protected override void OnOpen()
    {
        uiOpenWindowsHandler.OnOpen.Subscribe(Lifetime, () => Show(stick: false, finger: false));
        uiOpenWindowsHandler.OnClose.Subscribe(Lifetime, () =>
        {
            if (!uiOpenWindowsHandler.HasOpenWindows) Show(stick: true, finger: false);
        });
        hints.OnTutorialPause.Subscribe(Lifetime, isPaused =>
        {
            if (isPaused) Follow(default, joystick.OnTouchUp, finger: false);
        });
        touchController.OnDown.Subscribe(Lifetime, touch => Follow(touch, joystick.OnTouchDown, finger: true));
        touchController.OnPressed.Subscribe(Lifetime, touch => Follow(touch, joystick.OnTouchDrag, finger: true));
        touchController.OnUp.Subscribe(Lifetime, touch => Follow(touch, joystick.OnTouchUp, finger: false));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        activeMarker.Active = glow.Active = false;
    }

    void Show(bool stick, bool finger)
    {
        joystick.Object.Active = stick;
        activeMarker.Active = glow.Active = finger;
    }

    void Follow(Touch touch, Action<Touch> move, bool finger)
    {
        if (finger && hints.IsPause) return;

        move(touch);
        if (touch.Phase is not (FingerPhase.Moved or FingerPhase.Stationary)) Transform.MoveLast();
        activeMarker.Active = glow.Active = finger;
        activeMarker.Transform.RotateZ(joystick.InputEvent.Direction.ToAngle360(Vector2.UnitY));
    }
}
