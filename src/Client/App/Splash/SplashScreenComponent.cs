using Game.UI;
using Platform;

namespace Game;

/// <summary>The picture of the splash, standing still over a game that runs.</summary>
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

    protected override void OnTimeIsUp() => Game.Audio.PlayOneShot(AudioId.Loading_screen);
}
