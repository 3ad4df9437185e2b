using System.Numerics;
using Game.UI.Base.Controllers;
using Game.UI.Views;
using Game.Utils.Collections;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

/// <summary>Names each ability that the hero gains, one after the other. One that a window covers before it could be read comes again.</summary>
public sealed class AbilityNotification : APropertyBindableBehaviour
{
    const float AngelDelay = 1, AppearSeconds = 0.3f, ReadableAfter = 0.7f, StaySeconds = 1.6f, LeaveSeconds = 0.2f;

    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly UIOpenWindowsHandler windows = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    ConfirmedActionQueue<PlayerPassiveAbility>? queue;
    PassiveAbilityItem cell = null!;
    UiRect plate = null!;
    Lifetime lifetime = null!;
    Motion? showing;

    public void Init(Lifetime lifetime)
    {
        this.lifetime = lifetime;
        queue = new(OnNextAbility);
        windows.OnActiveWindowsChanged.Subscribe(lifetime, OnActiveWindowsChanged);
        abilities.AbilityAdded.Subscribe(lifetime, (ability, source) =>
        {
            if (source == TypePassiveAbility.Angel)
                TweenTimers.StartTimer(AngelDelay, () => queue.Enqueue(ability)).ToLifetime(lifetime);
            else if (source == TypePassiveAbility.Roulette && uiConfig.WheelInLocationWindow.View is { } wheel)
                wheel.SubscribeOnClose(() => queue.Enqueue(ability));
            else
                queue.Enqueue(ability);
        });
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new CanvasGroup { BlocksPointer = false });
        plate = root.AddPicture("hud/plate").Fill().Rect;
        cell = plate.AddPart(new PassiveAbilityItem { IsWide = true }).Fill();
        plate.Object.Active = false;
    }

    protected override void OnEnabled() => queue?.Invalidate();

    protected override void OnDisabled() => Interrupt();

    void OnNextAbility(PlayerPassiveAbility ability)
    {
        if (!ActiveAndEnabled)
        {
            Interrupt();
            return;
        }

        plate.Object.Active = true;
        plate.LocalScale = Vector3.Zero;
        cell.Init(lifetime, ability, showTooltip: true);
        showing = Motions.Sequence()
            .Then(Motions.Scale(plate, 1, AppearSeconds).Ease(Ease.OutBack))
            .Pause(ReadableAfter)
            .Call(() => queue!.ReadyToCompleteCurrent = true)
            .Pause(StaySeconds)
            .Then(Motions.Scale(plate, 0, LeaveSeconds))
            .Completed(OnShown)
            .On(MotionClock.Real).ToLifetime(lifetime);
    }

    void OnShown()
    {
        plate.Object.Active = false;
        queue!.MarkCompleted(startNext: true);
    }

    void OnActiveWindowsChanged(WindowChangeParams change)
    {
        if (change.hasOpenWindows && queue!.IsBusy)
        {
            if (windows.HasOpenWindowsOfType<PauseWindow>())
                queue.SkipAction();
            else if (!windows.HasOpenWindowsOfType<WheelInLocationWindow>())
                Interrupt();
        }

        if (!windows.HasOpenWindows)
            queue!.Invalidate();
    }

    void Interrupt()
    {
        showing?.Kill();
        plate.Live()?.Object.Active = false;
        queue?.InterruptAction();
    }
}
