using System.Numerics;
using Game.Descriptions;
using Game.UI.Base.Components;
using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Game.Worlds.Components.Enemies;
using Kalvo.Engine.Descriptions.Enemies;
using Platform;

namespace Game.Worlds;

/// <summary>
/// Introduces the bosses of a stage, one after the other, while the battle stands still: a second camera takes over the picture, flies to
/// the boss, shows it roaring on its place's backdrop, and flies back. All of it runs on real time. Level-ups that are still to be chosen come first.
/// </summary>
public sealed class WorldIntroController : Controller
{
    const float FadeSeconds = 0.3f, TurnShare = 0.6f, RoarLead = 0.2f, RiseSeconds = 0.3f;

    [Inject] readonly World world = null!;
    [Inject] readonly WorldRoots roots = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly PreloaderController preloader = null!;
    [Inject] readonly BossIntroPreset preset = null!;
    [Inject] readonly WorldExperienceDepositor experienceDepositor = null!;

    /// <summary>The bosses to introduce; the first is being introduced now.</summary>
    readonly Queue<(EnemyActor Boss, Action? OnComplete)> bosses = new();
    Signal<bool> onBossIntroStateChange = null!;

    public bool IsBossIntroActive => bosses.Count > 0;

    /// <summary>True when the first introduction begins, false when the last one has ended.</summary>
    public ISignalSubsribe<bool> OnBossIntroStateChange => onBossIntroStateChange;

    BossCameraComponent Rig => roots.BossCameraComponent;

    public static string NameOf(EnemyDescription description) =>
        ScriptLocalization.Get(string.IsNullOrEmpty(description.LocalizationKey) ? $"boss_{description.View}_name" : description.LocalizationKey);

    /// <param name="onComplete">Called when the camera begins to fly back.</param>
    public void InitBossIntro(EnemyActor boss, Action? onComplete)
    {
        bosses.Enqueue((boss, onComplete));
        if (bosses.Count > 1)
            return;

        world.StopWorld();
        Game.Context.StartCoroutine(IntroduceAll(), Lifetime);
        onBossIntroStateChange.Fire(true);
    }

    protected override void OnPreinitialize() => onBossIntroStateChange = new Signal<bool>(Lifetime);

    IEnumerator<Wait> IntroduceAll()
    {
        var (isLoading, isCovered) = (preloader.IsOpen, true);
        preloader.ExecuteOnPreloaderStateChange(isOpen: false, Lifetime, () => isCovered = false);

        // The world is still in its first tick, and its camera not yet in place.
        yield return Wait.Frame;
        var stage = Lifetime.DefineNested();
        Rig.Init(stage.Lifetime, preset.GetPrefab(world.MissionDescription.GetView()));
        if (isLoading)
            foreach (var wait in Rehearse())
                yield return wait;
        var isUnseen = isLoading && !experienceDepositor.IsChoiceDue;
        yield return Wait.While(() => isCovered || experienceDepositor.IsChoiceDue);

        // Displays that nobody has seen yet would only flash up before they fade.
        if (isUnseen)
        {
            uiRoots.CanvasGroup.Alpha = 0;
            stage.Lifetime.AddAction(() => uiRoots.CanvasGroup.Alpha = 1);
        }

        while (bosses.TryPeek(out var next))
        {
            var intro = Lifetime.DefineNested();
            if (next.Boss.Component is { } view)
            {
                foreach (var wait in Introduce(intro.Lifetime, next.Boss, view, next.OnComplete))
                    yield return wait;
            }
            else
            {
                next.OnComplete?.Invoke();
            }
            intro.Terminate();
            bosses.Dequeue();
        }

        stage.Terminate();
        world.PlayWorld();
        onBossIntroStateChange.Fire(false);
    }

    /// <summary>The backdrop's ground is painted, and its meshes made, when it is first drawn: that happens behind the loading screen.</summary>
    IEnumerable<Wait> Rehearse()
    {
        if (bosses.Peek().Boss is not { Component: { } view } boss)
            yield break;
        var rehearsal = Lifetime.DefineNested();
        TakeOver(rehearsal.Lifetime, boss, view);
        Rig.Transform.Position = view.Transform.Position;
        ShowOnBackdrop(rehearsal.Lifetime, view);
        yield return Wait.Frame;
        rehearsal.Terminate();
    }

    IEnumerable<Wait> Introduce(Lifetime intro, EnemyActor boss, LevelEnemyComponent view, Action? onComplete)
    {
        TakeOver(intro, boss, view);
        FlyToBoss(intro, view);
        yield return Wait.RealSeconds(Rig.FlyDuration - RoarLead);
        BattleSounds.Play(AudioId.Boss_intro);
        Rig.PlayIntroBeginVFX();
        yield return Wait.RealSeconds(RoarLead);

        var onStage = intro.DefineNested();
        ShowOnBackdrop(onStage.Lifetime, view);
        yield return Wait.RealSeconds(Roar(view) + Rig.IdleDuration - RiseSeconds / 2);
        MoveCamera(onStage.Lifetime, Rig.CameraPosition, Rig.CameraRotation, RiseSeconds / 2, Ease.InQuad);
        yield return Wait.RealSeconds(RiseSeconds / 2);
        onStage.Terminate();

        FlyBack(intro, view);
        onComplete?.Invoke();
        yield return Wait.RealSeconds(Rig.EndDuration);
    }

    /// <summary>The rig's camera begins with the very picture of the battle's. All that is changed here is undone with the lifetime.</summary>
    void TakeOver(Lifetime intro, EnemyActor boss, LevelEnemyComponent view)
    {
        var description = boss.EnemyDescription!;
        Rig.SetText(NameOf(description));

        var battleCamera = roots.CurrentCamera;
        Rig.Transform.Position = roots.TargetPosition;
        Rig.Camera.Transform.Position = battleCamera.Transform.Position;
        Rig.Camera.Transform.Rotation = battleCamera.Transform.Rotation;
        Rig.Camera.Layers = battleCamera.Layers & ~LayerBit(BossCameraComponent.IntroLayer) | LayerBit(BossCameraComponent.EffectLayer);
        Rig.Animator.RealTime = true;

        intro.AddBracket(Rig.PlayCameraAnimation, Rig.StopIntro);
        intro.AddBracket(() => battleCamera.Enabled = false, () => battleCamera.Enabled = true);
        intro.AddBracket(() => uiRoots.EventSystem.enabled = false, () => uiRoots.EventSystem.enabled = true);
        intro.AddBracket(() => boss.SetTargetState(false), () => boss.SetTargetState(true));
        intro.AddBracket(() => view.Animator?.RealTime = true, () => view.Animator?.RealTime = false);
        intro.AddAction(() => uiRoots.CanvasGroup.Alpha = 1);
        Run(intro, Motions.Fade(uiRoots.CanvasGroup, 0, FadeSeconds));
    }

    void FlyToBoss(Lifetime intro, LevelEnemyComponent view)
    {
        MoveCamera(intro, Rig.CameraPosition, Rig.CameraRotation, Rig.FlyDuration * TurnShare, Ease.InOutQuad);
        Run(intro, Motions.Move(Rig.Transform, view.Transform.Position, Rig.FlyDuration).Ease(Ease.InBack));
    }

    /// <summary>For the lifetime the camera sees nothing but the boss, the backdrop and the effects.</summary>
    void ShowOnBackdrop(Lifetime onStage, LevelEnemyComponent view)
    {
        var (layer, layers) = (view.Object.Layer, Rig.Camera.Layers);
        view.Object.SetLayer(BossCameraComponent.IntroLayer, recursively: true);
        Rig.Camera.Layers = LayerBit(BossCameraComponent.IntroLayer) | LayerBit(BossCameraComponent.EffectLayer);
        onStage.AddAction(() =>
        {
            view.Object.SetLayer(layer, recursively: true);
            Rig.Camera.Layers = layers;
        });

        onStage.AddBracket(Rig.PlayBack, Rig.HideBack);
        Rig.Camera.Transform.LocalPosition = view.UseBossIntroPosition ? view.BossIntroPosition : Rig.CameraPreviewPosition;
        Rig.Camera.Transform.LocalEuler = view.UseBossIntroPosition ? view.BossIntroRotation : Rig.CameraPreviewRotation;
    }

    /// <summary>Lets a boss roar, and gives the seconds that it takes.</summary>
    float Roar(LevelEnemyComponent view)
    {
        Rig.PlayCameraIntroAnimation();
        var roar = view.PlayAnimation(AnimStateEnemy.IntroBegin);
        return MathF.Max(Rig.Duration, roar == null ? 1 : roar.Length * roar.FrameRate / descriptions.Constants.TicksPerSecond);
    }

    /// <summary>It ends with the very picture of the battle's camera, so that handing back can't be seen.</summary>
    void FlyBack(Lifetime intro, LevelEnemyComponent view)
    {
        if (view.AnimatorContainsState(AnimStateEnemy.IntroEnd))
            view.PlayAnimation(AnimStateEnemy.IntroEnd);
        Rig.PlayCameraEndAnimation();
        Rig.PlayIntroEndVFX();
        uiRoots.EventSystem.enabled = true;

        var (seconds, battleCamera) = (Rig.EndDuration, roots.CurrentCamera.Transform);
        Run(intro, Motions.Fade(uiRoots.CanvasGroup, 1, seconds * 0.3f).Delay(seconds * 0.7f));
        MoveCamera(intro, battleCamera.Position - roots.TargetPosition, battleCamera.Euler, seconds, Ease.InOutQuad);
        Run(intro, Motions.Move(Rig.Transform, roots.TargetPosition, seconds).Ease(Ease.InOutQuad));
    }

    void MoveCamera(Lifetime lifetime, Vector3 position, Vector3 angles, float seconds, Ease ease)
    {
        Run(lifetime, Motions.LocalMove(Rig.Camera.Transform, position, seconds).Ease(ease));
        Run(lifetime, Motions.LocalRotate(Rig.Camera.Transform, angles, seconds).Ease(ease));
    }

    static void Run(Lifetime lifetime, Motion motion) => motion.On(MotionClock.Real).ToLifetime(lifetime, complete: true);

    static int LayerBit(string name) => 1 << Scene.LayerOf(name);
}
