using System.Numerics;
using System.Runtime.CompilerServices;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI;

/// <summary>
/// A reward, a new level, a result: a dark shade, rays, a banner, and things that arrive one after the other. A tap hurries them; the
/// next one goes on.
/// </summary>
public sealed class MomentFrame : Component, IUpdate
{
    const float Pause = 0.28f;

    readonly Queue<(Transform Part, AudioId Sound)> waiting = new();
    float openedTime, nextTime;
    AnimatorCompleteSignalProvider? opening;

    /// <summary>A column below the banner, into which the content goes.</summary>
    public required UiRect Body { get; init; }

    /// <summary>Above the banner, in the middle of the rays: room for a picture, 400 square.</summary>
    public required UiRect Emblem { get; init; }

    public required Label Title { get; init; }
    public required Rays Rays { get; init; }

    /// <summary>Whether all parts have arrived.</summary>
    public bool IsComplete => waiting.Count == 0;

    internal Action? OnContinue { get; init; }
    internal SceneObject Hint { get; init; } = null!;

    /// <summary>Hides a part until those before it have come. In <c>Build</c> or later, for example in the setup of a list's cell.</summary>
    public T Arrive<T>(T part, AudioId sound = AudioId.RewardItem) where T : Component
    {
        part.Transform.LocalScale = Vector3.Zero;
        waiting.Enqueue((part.Transform, sound));
        return part;
    }

    /// <summary>Moves the banner, with the emblem above it and the body below, for a moment that needs more room.</summary>
    public MomentFrame WithBannerAt(float top, float emblemSize)
    {
        var middle = top + 20 - emblemSize / 2;
        Rays.CentreAt(540, middle + 40, 1700);
        Emblem.CentreAt(540, middle, emblemSize);
        Title.Rect.Parent!.Place(110, top, 860, 150);
        Body.Place(34, top + 170, 1012, 1720 - top);
        Body.Object.Get<VerticalGroup>()!.Spacing = 30;
        return this;
    }

    /// <summary>Nothing arrives for some seconds, in which the view plays something of its own.</summary>
    public void Delay(float seconds) => nextTime = Clock.RealNow + seconds;

    /// <summary>Keeps the buttons that close the view without effect until all has arrived.</summary>
    /// <returns>Fires at that moment.</returns>
    public ISignalSubsribe BlockClosing(Lifetime lifetime)
    {
        opening = Object.Add<AnimatorCompleteSignalProvider>();
        opening.Initialize(lifetime);
        var block = Object.Add(new UIBlockCloseSignalsComponent { UiCloseSignals = Object.Get<UICloseSignalsComponent>()! });
        block.Init(lifetime, opening);
        return block.OnCompleted;
    }

    public void Update()
    {
        Hint.Active = IsComplete && OnContinue != null;
        if (IsComplete && opening != null)
        {
            opening.OnAnimationCompleted();
            opening = null;
        }

        if (Clock.RealNow < nextTime || !waiting.TryDequeue(out var next))
            return;

        if (next.Part.Live()?.PopUp() is not { Object.ActiveInScene: true })
            return;

        UiSound.Play(next.Sound);
        nextTime = Clock.RealNow + Pause;
    }

    protected override void OnWake()
    {
        openedTime = Clock.RealNow;
        Hint.Active = false;
    }

    internal void OnTap()
    {
        // The second half of a double click on what has opened it.
        if (Clock.RealNow < openedTime + Buttons.DoubleClickSeconds)
            return;

        if (IsComplete)
            OnContinue?.Invoke();
        while (waiting.TryDequeue(out var next))
            next.Part.Live()?.PopUp();
    }
}

public static class MomentFrames
{
    /// <param name="onContinue">For the tap that goes on, usually <c>CloseSelf</c>; none when the moment has buttons for that.</param>
    /// <param name="sound">Comes with the banner.</param>
    public static MomentFrame AddMoment(
        this UiRect root, Func<string?> title, Action? onContinue, EButtonColor banner = EButtonColor.Gold, AudioId sound = AudioId.RewardGold,
        [CallerArgumentExpression(nameof(title))] string code = "")
    {
        root.AddShade(0.9f);
        var stage = root.AddStage("Moment");
        stage.AddPicture("effect/glow").Tinted(Colour.Parse("#9B4BF0B0")).CentreAt(540, 560, 1900);
        var rays = stage.AddRays(banner.Light()).CentreAt(540, 540, 1500);
        var emblem = stage.AddPart("Emblem").CentreAt(540, 500, 400);
        var caption = stage.AddBanner(banner.Material(), "").Bind(title, code);
        var moment = root.Object.Add(new MomentFrame
        {
            Emblem = emblem,
            Rays = rays,
            Title = caption,
            Body = stage.AddColumn(40).Place(48, 880, 984, 820),
            Hint = root.AddText(() => ScriptLocalization.TapToContinue, Theme.Heading).AlongBottom(110, 70).Pulses().Object,
            OnContinue = onContinue,
        });
        moment.Arrive(caption.Rect.Parent!.Place(110, 680, 860, 150), sound);
        moment.Arrive(emblem, AudioId.None);
        root.Object.Add<PointerEvents>().Clicked.Wire(_ => moment.OnTap());
        root.Object.Add<EnterAnswer>();
        root.AddCloseSignals(WindowType.Popup);
        WindowMotion.Add(root.Object, null);
        return moment;
    }
}
