using Game.UI;
using Game.UI.Presets;
using Platform;

namespace Game;

/// <summary>What the loading screen looks like: the start-up picture, and the one with an ability.</summary>
static class LoadingScreenTemplate
{
    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen("Preloader", CanvasLayers.Loading);
        var usual = screen.AddPart("Usual").Fill();
        usual.Object.Active = false;
        screen.Object.Add<DebugModeSwitcher>();

        screen.Attach(new PreloaderViewComponent
        {
            CanvasGroup = screen.Object.Get<CanvasGroup>()!,
            LoadingScreenIconsPreset = LoadingScreenIconsPreset.Standard(),
            UsualPreloader = usual.Object,
            FirstEnterDelay = 0,
            MainPreloader = BuildStartUp(screen.AddPart("StartUp").Fill()),
        });
        return screen.Object;
    }

    /// <summary>Builds the dark background and the picture in front of it, and returns the picture's group.</summary>
    public static CanvasGroup BuildUsual(UiRect usual, PreloaderViewComponent view)
    {
        usual.AddPart("Dark").Fill().Object.Add(new Image { Colour = Colour.Parse("#12132E") });
        var screen = usual.AddPart("Picture").Fill();
        screen.AddNight(above: 300);
        var stage = screen.AddStage("Stage");
        stage.AddPicture(() => view.IconUsualPreloader).Place(40, 170, 1000, 1000).Rect.Floats(0, 10, 4);

        var window = stage.AddWindow("").Place(72, 1270, 936, 330).Rect;
        window.AddPicture("panel/paper").Fill(36, 84, 36, 38)
            .Rect.AddText(() => view.TextDefinition, Theme.Paper with { Size = 42 }, wraps: true).Fill(48, 16, 48, 16);
        window.AddBanner("gold", "").Bind(() => view.TextName).Rect.Parent!.Place(78, -56, 780, 124);

        var waiting = screen.AddRow(24, Alignment.Centre).Anchor(Alignment.Bottom, 0, -130, 600, 96);
        Spinner.Add(waiting, 96).PreferredSize(96, 96);
        waiting.AddText(() => view.TextLoading, Theme.Heading);
        return screen.Object.Add(new CanvasGroup { Alpha = 0 });
    }

    static MainPreloaderProgressComponent BuildStartUp(UiRect screen)
    {
        screen.AddDusk();
        var (far, near) = (screen.AddStage("Far"), screen.AddStage("Near"));
        BuildKing(far.AddStage("King").Floats(0, 10, 5));
        BuildHero(near.AddStage("Hero").Floats(0, 6, 6));
        screen.AddNearClouds();
        screen.Object.Add(new PreloaderParalaxComponent { MaxOffset = new(30), ParallaxTransforms = [new(far, new(0.4f)), new(near, new(1))] });

        var logo = Logo.Add(screen.AddStage("Title"), 540, 400, 900);
        logo.Name.Object.Add(new ImageFadeInComponent { Duration = 0.3f });
        logo.Arrow.Object.Add(new ImageFadeInComponent { Delay = 0.2f, Duration = 0.2f });

        var bar = screen.AddBar("gold").Anchor(Alignment.Bottom, 0, -170, 840, 56);
        var status = screen.AddText("", Theme.Heading).Anchor(Alignment.Bottom, 0, -80, 840, 70);
        return screen.Object.Add(new MainPreloaderProgressComponent { ProgressBar = bar, StatusText = status });
    }

    static void BuildKing(UiRect stage)
    {
        stage.AddProp("map/island", 830, 1130, 440);
        stage.AddProp("map/shadow", 840, 930, 240);
        stage.AddProp("enemy/king", 840, 900, 330, turn: -4);
        stage.AddProp("cast/morel", 680, 940, 120);
        stage.AddProp("cast/slime-venom", 980, 950, 110);
        stage.AddProp("cast/bat", 560, 640, 190, turn: -12).Floats(6, 14, 1.3f);
        stage.AddProp("cast/bat", 370, 560, 120, turn: 10).Floats(4, 10, 1.1f);
    }

    static void BuildHero(UiRect stage)
    {
        stage.AddProp("map/island", 400, 1880, 900);
        stage.AddProp("map/flowers", 590, 1530, 100);
        stage.AddProp("map/shadow", 290, 1530, 330);
        stage.AddProp("cast/hero-high", 310, 1480, 520);
        stage.AddProp("map/shadow", 720, 1450, 170);
        stage.AddProp("cast/slime-amethyst", 730, 1420, 190, turn: 8).Floats(0, 8, 0.9f);
        stage.AddProp("map/bush", 70, 1540, 150);
    }
}
