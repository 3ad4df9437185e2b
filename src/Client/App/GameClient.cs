using AsyncBundles;
using FennariSDK;
using Game.Presets;
using Game.Tutorials;
using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Components;
using Game.Worlds;
using Game.Worlds.ViewTemplates;
using PellucorSDK;
using Platform;

namespace Game;

/// <summary>The way into the game for the program: after <see cref="Register"/> the scene "Splash" can be loaded.</summary>
public static class GameClient
{
    public const string GameScene = "Game";

    // Templates that are loaded by their path and are no views. Views are listed in UIConfig alone.
    static readonly (string Path, Func<SceneObject> Build)[] templates =
    [
        (BlackScreenComponent.Path, BlackScreenComponent.Build),
        (SplashScreenComponent.Path, SplashScreenComponent.Build),
        ("Preloader", LoadingScreenTemplate.Build),
        (GameFpsController.Path, GameFpsController.Build),
        ("World", WorldRoots.Build),
        ("AdsPreloader", AdsPreloaderViewComponent.Build),
        (ServicePopupComponent.Path, UiTemplate.Build<ServicePopupComponent>),
        (PrivacyPolicyPopupComponent.Path, UiTemplate.Build<PrivacyPolicyPopupComponent>),
        (NoEnoughSpacePopupComponent.Path, UiTemplate.Build<NoEnoughSpacePopupComponent>),
        (ComicsComponent.Path, UiTemplate.Build<ComicsComponent>),
        (MiscWorldEffectsPreset.LifeBarPath, UiTemplate.Build<HealthComponent>),
        (TutorialHintPopup.Path, UiTemplate.Build<TutorialHintPopup>),
        (TutorialHandComponent.Path, TutorialHandComponent.Build),
        (ServiceSpinnerController.Path, ServiceSpinnerController.Build),
    ];

    public static IEnumerable<string> TemplatePaths => templates.Select(template => template.Path);

    /// <summary>Names the game's scenes, templates and layers. Called once, after the frame loop was started.</summary>
    /// <param name="server">The one that this program runs itself.</param>
    public static void Register(OwnServer? server = null)
    {
        OwnServer.Current = server;
        LanguageChoice.Restore();
        SdkSetup.Install();
        Fennari.InstallStandIn();
        AsyncAssets.Reset();
        CanvasLayers.Define();
        foreach (var (path, build) in templates)
            Templates.Register(path, _ => build());
        Templates.Register(IntroComic.Path, IntroComic.Build);
        WorldResources.Register();
        Scene.Register(SplashScreen.SceneName, SplashScreen.BuildScene);
        Scene.Register(GameScene, BuildGameScene);
        LossNotice.Reset();
        LossNotice.Show(Preferences.Loss);
        FrameLoop.Post(() =>
        {
            if (SettingsHelper.IsFileUnreadable)
                ServicePopupComponent.Inform(ScriptLocalization.SettingsUnreadable_Text);
        });
    }

    /// <summary>The root component comes last: everything else is awake when it starts the game.</summary>
    public static void BuildGameScene()
    {
        var root = new SceneObject(GameScene);
        var events = new SceneObject(nameof(Events));
        events.Transform.SetParent(root.Transform, keepWorld: false);
        events.Add<Events>();
        UIRoots.Create(root.Transform);
        root.Add<AudioComponent>();
        root.Add<Game>();
    }
}
