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

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;
        root.AddDusk();
        BuildIsland(root.AddStage("Island").Floats(0, 8, 6));
        root.AddNearClouds();
    }

    protected override void OnOpen()
    {
        var hold = Lifetime.DefineNested();
        progress.Register<MainMenu>(new ProgressProviderByTime(nameof(MainMenu), TimeSpan.FromSeconds(HoldSeconds)));
        preloader.Open(hold.Lifetime);
        timerController.Delay(hold.Lifetime, HoldSeconds, hold.Terminate);
    }

    static void BuildIsland(UiRect stage)
    {
        stage.AddProp("map/island", 540, 1600, 920);
        stage.AddProp("map/tower", 290, 1030, 210);
        stage.AddProp("map/pine", 760, 990, 170);
        stage.AddProp("map/tree", 870, 1080, 190);
        stage.AddProp("map/pine", 170, 1110, 150);
        stage.AddProp("map/pond", 760, 1230, 230);
        stage.AddProp("map/bush", 250, 1220, 120);
        stage.AddProp("map/flowers", 390, 1270, 90);
        stage.AddProp("map/shadow", 520, 1240, 200);
        stage.AddProp("hero/archer", 530, 1215, 270);
    }
}
