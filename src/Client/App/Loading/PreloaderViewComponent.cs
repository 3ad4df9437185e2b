using Game.Controllers.States;
using Game.UI;
using Game.UI.Presets;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game;

/// <summary>
/// The loading screen. The first time in a run it shows the start-up picture with the progress, which then goes for good. After
/// that it is a short darkness, out of which an ability with its description comes when the player has to wait. It fades in real time.
/// </summary>
public sealed class PreloaderViewComponent : APropertyBindableBehaviour
{
    const float ComicsHideTime = 0.1f;

    /// <summary>The picture comes when loading takes longer than 0.6 s; the screen itself stays a quarter of a second after that.</summary>
    const float PictureDelay = 0.85f;

    [Inject] readonly IStateManager? stateManager = null;

    Lifetime.Definition lifetime = null!;
    Signal onReady = null!;
    Signal<bool> onActiveMainPreloader = null!;
    List<LoadingScreenIconData>? icons;
    LoadingScreenIconData? icon;
    CanvasGroup picture = null!;
    Motion? fade, pictureFade;
    bool firstEnter = true;

    public CanvasGroup CanvasGroup { get; init; } = null!;
    public LoadingScreenIconsPreset LoadingScreenIconsPreset { get; init; } = new();
    public float HideTime { get; init; } = 0.2f;

    /// <summary>How long the start-up picture, and the first screen after it, stay before they fade.</summary>
    public float FirstEnterDelay { get; init; } = 2;

    public MainPreloaderProgressComponent? MainPreloader { get; init; }
    public SceneObject UsualPreloader { get; init; } = null!;

    /// <summary>Whether the screen is fully shown.</summary>
    public bool IsReady { get; private set; }

    /// <summary>True when the start-up picture shows, false when it begins to hide.</summary>
    public ISignalSubsribe<bool> OnActiveMainPreloader => onActiveMainPreloader;

    public Sprite? IconUsualPreloader => icon?.Sprite;
    public string TextLoading => ScriptLocalization.Loading;
    public string TextName => icon == null ? "" : ScriptLocalization.Get(icon.SkillType + "_Name");
    public string TextDefinition => icon == null ? "" : GetDefinitionAbility(icon.SkillType);

    // Descriptions are written for dark panels; on paper their emphasis is darker.
    public static string GetDefinitionAbility(PlayerPassiveAbility ability) => ScriptLocalization.Get(ability + "_Desc").Replace("#FFD75E", "#C2571A");

    public void SubscribeOnReady(Lifetime lifetime, Action listener) => onReady.Subscribe(lifetime, listener);

    /// <summary>Calls off a fade-out, also one that has not begun: it would take the screen away from an open request.</summary>
    public void Show()
    {
        fade?.Kill();
        if (MainPreloader.Live() is { } startUp)
            ShowStartUp(startUp);
        else
            ShowUsual();
    }

    public void Hide()
    {
        IsReady = false;
        fade?.Kill();
        pictureFade?.Kill();
        if (MainPreloader.Live() != null)
        {
            FadeOut(stateManager?.State == GameState.Comics ? ComicsHideTime : HideTime, FirstEnterDelay);
            onActiveMainPreloader.Fire(false);
            return;
        }

        // A battle begins now, and must not be fought behind the picture.
        var isBattleNext = stateManager?.State.Is([GameState.PlayBase, GameState.Tutorial]) == true;
        FadeOut(HideTime, firstEnter && !isBattleNext ? FirstEnterDelay : 0);
        firstEnter = false;
    }

    protected override void Build(UiRect root) => picture = LoadingScreenTemplate.BuildUsual((UiRect)UsualPreloader.Transform, this);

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

    void ShowStartUp(MainPreloaderProgressComponent startUp)
    {
        onActiveMainPreloader.Fire(true);
        startUp.Object.Active = Object.Active = true;
        CanvasGroup.Alpha = 1;
        Shown();
    }

    void ShowUsual()
    {
        icons ??= LoadingScreenIconsPreset.GetLoadingScreenList();
        UsualPreloader.Active = true;
        if (icons.Count > 0)
        {
            // The last of several is never chosen.
            icon = icons[Random.Shared.Next(icons.Count - 1)];
            MakeBindReadyAndRebindAll();
        }

        CanvasGroup.BlocksPointer = Object.Active = true;
        Game.Audio.PlayOneShot(AudioId.Level_transition);
        fade = Fade(CanvasGroup, 1, HideTime).Completed(Shown);
        pictureFade?.Kill();
        picture.Alpha = 0;
        pictureFade = Fade(picture, 1, HideTime, delay: HideTime + PictureDelay);
    }

    void Shown()
    {
        IsReady = true;
        onReady.Fire();
    }

    void FadeOut(float seconds, float delay) => fade = Fade(CanvasGroup, 0, seconds, delay).Completed(() =>
    {
        Scene.DestroyNow(MainPreloader.Live()?.Object);
        CanvasGroup.BlocksPointer = Object.Active = false;
    });

    Motion? Fade(CanvasGroup group, float alpha, float seconds, float delay = 0) =>
        Motions.Fade(group, alpha, seconds).Delay(delay).On(MotionClock.Real).ToLifetime(lifetime.Lifetime, complete: true);
}
