using System.Numerics;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.Worlds;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// Shows the stick under the player's finger. It only mirrors the input: a battle listens to the touches itself. A finger that stays down during a
/// pause doesn't steer the hero after it. The stick then rests, and beats until the finger comes down anew.
/// </summary>
public sealed class InputJoystickView : UIView, IUIOverlay, IUpdate
{
    const float RingSize = 240, KnobSize = 92, RestingAlpha = 0.4f, FadeSeconds = 0.15f;

    /// <summary>How long one beat takes, and by how much the ring grows in it.</summary>
    const float BeatSeconds = 0.8f, BeatGrowth = 0.16f;

    [Inject] readonly UIOpenWindowsHandler uiOpenWindowsHandler = null!;
    [Inject] readonly GlobalTouchController touchController = null!;
    [Inject] readonly TutorialHintController hints = null!;
    [Inject] readonly IWorldControl world = null!;

    Joystick joystick = null!;
    SceneObject activeMarker = null!, glow = null!;
    CanvasGroup fading = null!;

    /// <summary>The real time since which a finger has been held without moving the hero.</summary>
    float? invitesSince;

    public Joystick GetJoystick => joystick;

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;
        var stick = root.AddPart("Joystick").Fill();
        var ground = stick.AddPicture("stick/base").Anchor(Alignment.Bottom, 0, -300, RingSize, RingSize).Rect;
        glow = ground.AddPicture("stick/glow").Fill().Object;
        activeMarker = ground.AddPicture("stick/direction").Fill().Object;
        var knob = ground.AddPicture("stick/knob").Anchor(Alignment.Centre, 0, 0, KnobSize, KnobSize).Rect;
        fading = ground.Object.Add(new CanvasGroup { Alpha = RestingAlpha });
        joystick = stick.Object.Add(new FloatingJoystick { Background = ground, Handle = knob });
    }

    protected override void OnOpen()
    {
        uiOpenWindowsHandler.OnOpen.Subscribe(Lifetime, () => Show(stick: false, finger: false));
        uiOpenWindowsHandler.OnClose.Subscribe(Lifetime, () =>
        {
            if (!uiOpenWindowsHandler.HasOpenWindows)
                Show(stick: true, finger: false);
        });
        hints.OnTutorialPause.Subscribe(Lifetime, isPaused =>
        {
            if (isPaused)
                Follow(default, joystick.OnTouchUp, finger: false);
        });
        touchController.OnDown.Subscribe(Lifetime, touch => Follow(touch, joystick.OnTouchDown, finger: true));
        touchController.OnPressed.Subscribe(Lifetime, touch =>
        {
            if (world.IsMoveStarted)
                Follow(touch, joystick.OnTouchDrag, finger: true);
            else if (invitesSince == null)
                Invite(touch);
        });
        touchController.OnUp.Subscribe(Lifetime, touch => Follow(touch, joystick.OnTouchUp, finger: false));
    }

    public void Update()
    {
        var beat = invitesSince is { } since ? MathF.Pow(MathF.Sin((Clock.RealNow - since) / BeatSeconds * MathF.PI), 2) : 0;
        joystick.Background.LocalScale = new Vector3(1 + BeatGrowth * beat);
        var alpha = activeMarker.Active ? 1 : float.Lerp(RestingAlpha, 1, beat);
        fading.Alpha += Math.Clamp(alpha - fading.Alpha, -Clock.RealFrameTime / FadeSeconds, Clock.RealFrameTime / FadeSeconds);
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
        if (finger && hints.IsPause)
            return;

        invitesSince = null;
        move(touch);
        if (touch.Phase is not (FingerPhase.Moved or FingerPhase.Stationary))
            Transform.MoveLast();
        activeMarker.Active = glow.Active = finger;

        var way = joystick.InputEvent.Direction;
        activeMarker.Transform.Euler = activeMarker.Transform.Euler with { Z = float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)) };
    }

    void Invite(Touch touch)
    {
        Follow(touch, joystick.OnTouchUp, finger: false);
        invitesSince = Clock.RealNow;
    }
}
