using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Views;
using Game.UI.Views.Overlay;
using Platform;

namespace Game;

/// <summary>The way into the game for the program: after <see cref="Register"/> the scene "Splash" can be loaded.</summary>
public static class GameClient
{
    const float SplashSeconds = 2.4f;

    // Each template is built by the class that it shows.
    static readonly (string Path, Func<SceneObject> Build)[] templates =
    [
        ("BlackScreen", BuildBlackScreen),
        ("Preloader", LoadingScreenTemplate.Build),
        ("AdsPreloader", AdsPreloaderViewComponent.Build),
        ("Prefabs/ServicePopup", ServicePopupComponent.Build),
        ("Prefabs/ServiceSpinner", ServiceSpinnerController.Build),
        ("Prefabs/Menu/MainMenu", MainMenu.Build),
        ("Prefabs/InputJoystickView", InputJoystickView.Build),
        ("Prefabs/Overlay/BlockerTouch", BlockerTouchOverlay.Build),
        ("Prefabs/Overlay/ToastNotification", ToastNotification.Build),
        ("Prefabs/Overlay/CheckServerConnection", CheckServerConnection.Build),
    ];

    public static IEnumerable<string> TemplatePaths => templates.Select(template => template.Path);

    /// <summary>Names the game's scenes, templates and layers. Called once, after the frame loop was started.</summary>
    public static void Register()
    {
        CanvasLayers.Define();
        foreach (var (path, build) in templates) Templates.Register(path, _ => build());
        Scene.Register("Splash", BuildSplash);
        Scene.Register("Game", BuildGame);
    }

    static void BuildSplash()
    {
        var screen = UiTemplate.Screen("Splash", CanvasLayers.Interface);
        screen.Object.Get<CanvasGroup>()!.Alpha = 0;
        screen.AddPart("Ground").Fill().Object.Add(new Image { Colour = Theme.Ink });
        var archer = screen.AddPicture("hero/archer").Hang(Alignment.Centre, 0, 130, 300, 390);
        var name = screen.AddText("Tolvane", Theme.Giant with { Size = 150, Outline = 10 }).Hang(Alignment.Centre, 0, -180, 900, 200);
        var show = screen.Object.Add(new Timeline
        {
            Duration = SplashSeconds,
            Clip = Clip.Make("Splash", SplashSeconds, (_, time) =>
            {
                screen.Object.Get<CanvasGroup>()!.Alpha = Math.Clamp(Math.Min(time / 0.4f, (SplashSeconds - time) / 0.3f), 0, 1);
                archer.Transform.LocalScale = new(0.8f + 0.2f * Ease.OutBack.At(Math.Min(time / 0.7f, 1)));
                name.Transform.LocalScale = new(0.9f + 0.1f * Ease.OutCubic.At(Math.Min(time / 1.2f, 1)));
            }),
        });
        screen.Object.Add(new SplashScreen { Show = show });
    }

    /// <summary>The root component comes last: everything else is awake when it starts the game.</summary>
    static void BuildGame()
    {
        var root = new SceneObject("Game");
        var events = new SceneObject("Events");
        events.Transform.SetParent(root.Transform, false);
        events.Add<Events>();
        UIRoots.Create(root.Transform);
        root.Add<Game>();
    }

    static SceneObject BuildBlackScreen()
    {
        var screen = UiTemplate.Screen("BlackScreen", CanvasLayers.Curtain);
        screen.AddPart("Black").Fill().Object.Add(new Image { Colour = Colour.Black });
        screen.Object.Add<BlackScreenComponent>();
        return screen.Object;
    }
}
