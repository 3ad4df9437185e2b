using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>What lies behind everything else between two battles. The loading screen waits until it is there.</summary>
public sealed class MainMenu : UIView, IUIOverlay
{
    const float HoldSeconds = 0.5f;

    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly RootPreloaderProvider progress = null!;
    [Inject] readonly TimerController timerController = null!;

    public static SceneObject Build()
    {
        var root = UiTemplate.View("MainMenu");
        root.AddPart("Backdrop").Fill().Object.Add(new PaintedImage { Paint = Backdrops.Dusk });
        root.Object.Add(new MainMenu { WindowType = WindowType.Overlay });
        return root.Object;
    }

    protected override void OnOpen()
    {
        var hold = Lifetime.DefineNested();
        progress.Register<MainMenu>(new ProgressProviderByTime(nameof(MainMenu), TimeSpan.FromSeconds(HoldSeconds)));
        preloader.Open(hold.Lifetime);
        timerController.Delay(hold.Lifetime, HoldSeconds, hold.Terminate);
    }
}
