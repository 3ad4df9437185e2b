using Game.Analytics;
using Game.Sessions;
using Platform;
using Shared.Types.Enums;

namespace Game.UI;

/// <summary>The countdown that some players see beside the revival for a video: when it has run out, that offer is over.</summary>
public sealed class ReviveAdsComponent : ALifetimeInitializeBindableBehaviour
{
    public const int AdTimerSeconds = 10;

    [Inject] readonly ReviveAdsController countdown = null!;
    [Inject] readonly ABTestConfiguration abTests = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly Game game = null!;

    Lifetime.Definition? running;
    Label seconds = null!;

    public bool HasAdTimer => abTests[AbTestOptionalUi.HasReviveAdTimer];
    public string AdTimerText => $"{countdown.CurrentTimerValue}";
    public float AdTimerSliderValue => (float)countdown.CurrentTimerValue / AdTimerSeconds;
    public bool EnableAdButton { get; private set => Change(ref field, value); } = true;

    /// <param name="onExpired">The video can no longer be chosen.</param>
    public void Init(Lifetime lifetime, Action onExpired)
    {
        SetLifetime(lifetime);
        if (HasAdTimer)
        {
            countdown.OnChange.Subscribe(lifetime, () =>
            {
                RebindAll();
                seconds.PopUp();
            });
            countdown.OnEnd.Subscribe(lifetime, () =>
            {
                EnableAdButton = false;
                onExpired();
            });
            events.OnFocus.Subscribe(lifetime, hasFocus => SetPaused(!hasFocus));
            running = lifetime.DefineNested();
            game.StartCoroutine(countdown.StartAdTimer(AdTimerSeconds), running.Lifetime);
        }

        MakeBindReadyAndRebindAll();
    }

    public void SetPaused(bool isPaused)
    {
        if (isPaused)
            countdown.PauseTimer();
        else
            countdown.UnpauseTimer();
    }

    public void Stop() => running?.Terminate();

    protected override void Build(UiRect root)
    {
        var clock = root.AddPart("Countdown").Fill().ShowIf(() => HasAdTimer && EnableAdButton);
        clock.AddPicture("ring/track").Fill();
        var ring = clock.AddPicture("ring/progress").Fill();
        ring.FillKind = FillKind.Clock;
        ring.Bind(new ImageFillAmountBinder(), () => AdTimerSliderValue);
        clock.AddPicture("ring/face").Fill();
        seconds = clock.AddText(() => AdTimerText, Theme.Heading).Fill();
    }

    protected override void OnLifetimeInitialized() { }
}
