using Game.Controllers.States;
using Game.Presets;
using Game.UI;
using Platform;

namespace Game;

/// <summary>
/// The loading screen. The first time in a run it shows the start-up picture with the progress, which then goes for good; after
/// that an ability with its description. It fades in real time.
/// </summary>
public sealed class PreloaderViewComponent : APropertyBindableBehaviour
{
    [Inject] readonly IStateManager? stateManager = null;

    Lifetime.Definition lifetime = null!;
    Signal onReady = null!;
    Signal<bool> onActiveMainPreloader = null!;
    List<LoadingScreenIconData>? icons;
    LoadingScreenIconData? icon;
    Motion? fade;
    bool firstEnter = true;

    public CanvasGroup CanvasGroup { get; init; } = null!;
    public LoadingScreenIconsPreset? LoadingScreenIconsPreset { get; init; }
    public float HideTime { get; init; } = 0.35f;

    /// <summary>How long the first screens stay at least.</summary>
    public float FirstEnterDelay { get; init; } = 2;

    public MainPreloaderProgressComponent? MainPreloader { get; init; }
    public SceneObject UsualPreloader { get; init; } = null!;

    /// <summary>Whether the screen is fully shown.</summary>
    public bool IsReady { get; private set; }

    /// <summary>True when the start-up picture shows, false when it begins to hide.</summary>
    public ISignalSubsribe<bool> OnActiveMainPreloader => onActiveMainPreloader;

    [Bindable] public Sprite? IconUsualPreloader => icon?.Sprite;
    [Bindable] public string TextDefinition => icon == null ? "" : GetDefinitionAbility(icon.SkillType);

    public static string GetDefinitionAbility(Kalvo.Engine.Descriptions.PlayerPassiveAbility ability) => ScriptLocalization.Get(ability + "_Desc");

    public void SubscribeOnReady(Lifetime lifetime, Action listener) => onReady.Subscribe(lifetime, listener);

    public void Show()
    {
        fade?.Kill();
        if (MainPreloader.Live() != null)
        {
            onActiveMainPreloader.Fire(true);
            MainPreloader!.Object.Active = true;
            Object.Active = true;
            CanvasGroup.Alpha = 1;
            Ready();
            return;
        }

        icons ??= LoadingScreenIconsPreset?.GetLoadingScreenList() ?? [];
        UsualPreloader.Active = true;
        if (icons.Count > 0)
        {
            icon = icons[Random.Shared.Next(Math.Max(icons.Count - 1, 1))];
            MakeBindReadyAndRebindAll();
        }

        CanvasGroup.BlocksPointer = true;
        Object.Active = true;
        fade = Motions.Fade(CanvasGroup, 1, HideTime).On(MotionClock.Real).Completed(Ready).ToLifetime(lifetime.Lifetime, complete: true);
    }

    public void Hide()
    {
        IsReady = false;
        fade?.Kill();
        if (MainPreloader.Live() != null)
        {
            var seconds = stateManager?.State == GameState.Comics ? 0.1f : HideTime;
            fade = FadeOut(seconds, FirstEnterDelay, () => Scene.DestroyNow(MainPreloader!.Object));
            onActiveMainPreloader.Fire(false);
            return;
        }

        fade = FadeOut(HideTime, firstEnter ? FirstEnterDelay : 0, () => { });
        firstEnter = false;
    }

    protected override void OnWake()
    {
        lifetime = Lifetime.Define(Lifetime.Eternal);
        onReady = new(lifetime.Lifetime);
        onActiveMainPreloader = new(lifetime.Lifetime);
        CanvasGroup.Alpha = 0;
    }

    protected override void OnDestroyed()
    {
        lifetime.Terminate();
        base.OnDestroyed();
    }

    void Ready()
    {
        IsReady = true;
        onReady.Fire();
    }

    Motion? FadeOut(float seconds, float delay, Action completed) => Motions.Fade(CanvasGroup, 0, seconds).Delay(delay).On(MotionClock.Real).Completed(() =>
    {
        completed();
        CanvasGroup.BlocksPointer = false;
        Object.Active = false;
    }).ToLifetime(lifetime.Lifetime, complete: true);
}
