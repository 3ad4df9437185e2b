using System.Numerics;
using Game.UI;
using Game.UI.Base.Components;
using Platform;

namespace Game.Tutorials;

/// <summary>
/// The pointing hand, and the lock under it: a pane over the whole interface that takes every tap and passes on those that lie on the
/// element pointed at. The lock stays on between two pointings, but never shuts a player in: it gives way to a popup, and it opens when
/// nothing has been pointed at for long.
/// </summary>
public sealed class TutorialHandComponent : Component, IClicked, ILateUpdate
{
    public const string Path = "Prefabs/Tutorial/TutorialHandCanvas";

    /// <summary>Hints lie above the lock, so that they can be closed, and below the hand.</summary>
    public const int LockOrder = 10, HintOrder = 11, HandOrder = 12;

    /// <summary>Longer than any animation that a lesson waits for.</summary>
    public const float IdleLockSeconds = 12;

    const float FadeInSeconds = 0.3f, FadeOutSeconds = 0.1f, RippleSeconds = 0.55f, FrameMargin = 22, FrameGlow = 2, TrailWidth = 64;

    /// <summary>An element counts as a card if it is more than this many times as high as wide.</summary>
    const float CardShape = 1.5f;

    /// <summary>How far the hand reaches from its fingertip, to the right and down.</summary>
    static readonly Vector2 reach = new(190, 270);

    UIRoots roots = null!;
    Blank lockImage = null!;
    CanvasGroup visibility = null!;
    ClipPlayer player = null!;
    UiRect container = null!, frame = null!;
    Image tapEffect = null!, swipeEffect = null!;
    bool isShown, isLocked;
    float idleSeconds;

    /// <summary>The element at which the hand points.</summary>
    public Element? Target { get; private set; }

    public bool IsPlaying => player.IsPlaying();

    UiRect Rect => (UiRect)Transform;

    /// <summary>No lesson points into a popup: its message must be answered first.</summary>
    bool IsInterrupted => roots.Popups.Children.Count > 0;

    public static SceneObject Build()
    {
        var root = UiRect.New("TutorialHand").Fill().AsScreen(CanvasLayers.Interface, LockOrder);
        var shown = root.AddPart("Shown").Fill().AsScreen(CanvasLayers.Interface, HandOrder);
        var hand = new TutorialHandComponent { lockImage = root.Object.Add(new Blank { IsHitTarget = false }), visibility = shown.Object.Get<CanvasGroup>()! };
        hand.visibility.Alpha = 0;
        hand.frame = shown.AddPart("Frame");
        hand.frame.AddPicture("tutorial/frame").Fill().Pulses(0.035f);

        hand.container = shown.AddPart("Pointer").Anchor(Alignment.Centre, 0, 0, 0, 0);
        hand.swipeEffect = hand.container.AddPicture("tutorial/trail").Anchor(Alignment.Centre, 0, 0, TrailWidth, TrailWidth);
        hand.tapEffect = hand.container.AddPicture("tutorial/ripple").Anchor(Alignment.Centre, 0, 0, 220, 220);
        hand.swipeEffect.Object.Active = hand.tapEffect.Object.Active = false;

        var fingertip = hand.container.AddPart("Hand").Anchor(Alignment.Centre, 0, 0, 0, 0);
        fingertip.AddPicture("tutorial/hand").Place(-52, -26, 230, 253);
        fingertip.Object.Add<CanvasGroup>();
        hand.player = fingertip.Object.Add(new ClipPlayer { RealTime = true, Clips = HandClips.All() });
        hand.player.Event += hand.OnAnimationEvent;
        return root.Object.Add(hand).Object;
    }

    public void Init(UIRoots uiRoots) => roots = uiRoots;

    /// <summary>Taps on the element, wherever it moves, with the lock on.</summary>
    public void PlayTap(Element element)
    {
        if (element.Component == null)
            return;

        // A click is passed on only to what it hits.
        if (element.Object.Get<Graphic>() == null)
            element.Object.Add<Blank>();
        Play(HandAnimationType.Tap, element.ElementComponent.CenterPosition, loop: true, lockInput: true);
        Target = element;
        Follow(element);
    }

    /// <param name="centre">In the world.</param>
    public void Play(HandAnimationType type, Vector2 centre, bool loop, bool lockInput)
    {
        Hide();
        isShown = true;
        frame.Object.Active = false;

        // A motion that goes on from another keeps the hand in sight; elsewhere it appears anew.
        if (Vector2.Distance(container.Position.AsVector2(), centre) > 1)
            visibility.Alpha = 0;
        MoveTo(container, centre);
        container.LocalScale = Vector3.One;
        player.Play($"{type}", loop);
        SetLockImageEnable(lockInput);
    }

    /// <summary>Hides the hand, but keeps the input locked if it is.</summary>
    public void Hide()
    {
        isShown = false;
        Target = null;
        swipeEffect.Object.Active = tapEffect.Object.Active = false;
    }

    public void SetLockImageEnable(bool isOn)
    {
        isLocked = isOn;
        idleSeconds = 0;
        lockImage.IsHitTarget = isOn && !IsInterrupted;
    }

    public void OnClicked(PointerInfo pointer)
    {
        if (Target is not { Component: not null } target)
            return;

        // A tap that misses is answered by the frame, which shows where it belongs.
        if (!LiesOn(target, pointer.PressedAt) || !LiesOn(target, pointer.Position))
        {
            frame.PopUp();
        }
        else if (target.IsUsable)
        {
            // Taps on the hand are meant for what it points at, however quick they are.
            var passedOn = pointer.Copy();
            passedOn.FirstTarget = target.Object;
            passedOn.IsSurprised = false;
            Interface.Click(target.Object, passedOn);
        }
    }

    public void LateUpdate()
    {
        // One long frame, as after the window was minimised, is no long wait.
        var seconds = MathF.Min(Clock.RealFrameTime, FadeInSeconds);
        var isInterrupted = IsInterrupted;
        var isWaiting = Target == null && !isInterrupted && Interface.Enabled;
        idleSeconds = isWaiting ? idleSeconds + seconds : 0;
        if (idleSeconds > IdleLockSeconds)
            isLocked = false;

        lockImage.IsHitTarget = isLocked && !isInterrupted;

        // What it pointed at is often gone after the tap, so it leaves faster than it comes.
        var change = isShown && !isInterrupted ? seconds / FadeInSeconds : -seconds / FadeOutSeconds;
        visibility.Alpha = Math.Clamp(visibility.Alpha + change, 0, 1);
        if (Target is { Component: not null } target)
            Follow(target);
        if (swipeEffect.Object.Active)
            StretchTrail();
    }

    static bool LiesOn(Element element, Vector2 pixel)
    {
        List<SceneObject> hits = [];
        Interface.HitsAt(pixel, hits);
        return hits.Exists(hit => hit.Get<ElementComponent>(Find.Parents)?.Object == element.Object);
    }

    static void MoveTo(UiRect part, Vector2 place) => part.Position = new Vector3(place, part.Position.Z);

    /// <summary>
    /// At the lower and the right edge of the screen the hand comes from the other side. To a card it comes from above, since that has its
    /// words below its picture.
    /// </summary>
    void Follow(Element element)
    {
        var centre = element.ElementComponent.CenterPosition;
        var size = ((UiRect)element.Object.Transform).Size;
        frame.Object.Active = true;
        MoveTo(frame, centre);
        MoveTo(container, centre);

        // Around what lies at the edge of the screen the frame is narrower, so that only its glow is cut off.
        var reached = size / 2 + new Vector2(FrameMargin);
        var most = Rect.Size / 2 + new Vector2(FrameGlow);
        var from = Vector2.Max(frame.Anchored - reached, -most);
        var to = Vector2.Min(frame.Anchored + reached, most);
        frame.Anchored = (from + to) / 2;
        frame.SizeDelta = to - from;

        // Off the middle, where the element has its word or its picture.
        var isCard = size.Y > size.X * CardShape;
        var aside = size * new Vector2(0.2f, isCard ? 0.16f : 0.06f);
        var room = Rect.Size / 2 + container.Anchored * new Vector2(-1, 1) - aside;
        var side = new Vector2(room.X < reach.X ? -1 : 1, isCard || room.Y < reach.Y ? -1 : 1);
        container.LocalScale = new Vector3(side, 1);
        container.Anchored += aside * side * new Vector2(1, -1);
    }

    /// <summary>Swipes run along an axis, so the trail is the box round their start and the fingertip.</summary>
    void StretchTrail()
    {
        var fingertip = ((UiRect)player.Transform).Anchored;
        swipeEffect.Rect.Anchored = fingertip / 2;
        swipeEffect.Rect.SizeDelta = Vector2.Abs(fingertip) + new Vector2(TrailWidth);
    }

    void OnAnimationEvent(string name)
    {
        if (!isShown)
            return;

        if (name != HandClips.SwipeEndEvent)
            Ripple();
        swipeEffect.Object.Active = name == HandClips.SwipeStartEvent;
    }

    void Ripple()
    {
        tapEffect.Object.Active = true;
        Motions.Value(0f, 1f, RippleSeconds, share =>
        {
            tapEffect.Transform.LocalScale = new Vector3(new Vector2(0.2f + 0.8f * share), 1);
            tapEffect.Colour = Colour.White with { A = 1 - share * share };
        }, tapEffect).Ease(Ease.OutCubic).On(MotionClock.Real);
    }
}
