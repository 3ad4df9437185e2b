using Game.UI;
using Platform;

namespace Game;

/// <summary>Offered to authors: the picture of the splash, standing still over a game that runs.</summary>
public sealed class SplashScreenComponent : Curtain<SplashScreenComponent>
{
    public const string Path = "SplashScreen";

    public static void Show(float time) => Show(Path, time);

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen(Path, CanvasLayers.Curtain);
        new SplashPicture(screen).Pose(SplashPicture.RestsAt);
        return screen.Object.Add<SplashScreenComponent>().Object;
    }

    /// <summary>The loading screen's song lasts a minute, so it plays only as long as that screen is up.</summary>
    protected override void OnTimeIsUp()
    {
        var preloader = Game.Context.Resolve<PreloaderController>()!;
        Game.Audio.PlayOneShot(AudioId.Loading_screen);
        preloader.ExecuteOnPreloaderStateChange(isOpen: false, Game.Context.Lifetime, Game.Audio.StopPlayOneShot);
    }
}
