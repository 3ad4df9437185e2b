using Game.Presets;
using Game.UI;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game;

/// <summary>What the loading screen looks like.</summary>
static class LoadingScreenTemplate
{
    const float PictureSize = 560;

    static readonly LoadingScreenIconsPreset icons = new()
    {
        Images =
        [
            new(Sprite.Of("ability/front-shot"), PlayerPassiveAbility.FrontShot),
            new(Sprite.Of("ability/ricochet"), PlayerPassiveAbility.Ricochet),
            new(Sprite.Of("ability/piercing"), PlayerPassiveAbility.Piercing),
            new(Sprite.Of("ability/multi-shot"), PlayerPassiveAbility.MultiShot),
            new(Sprite.Of("ability/diagonal-shot"), PlayerPassiveAbility.FrontDiagonalShot),
            new(Sprite.Of("ability/vampire"), PlayerPassiveAbility.BloodThirst),
            new(Sprite.Of("ability/max-health"), PlayerPassiveAbility.HpBoost),
        ],
    };

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen("Preloader", CanvasLayers.Loading);
        var usual = screen.AddPart("Usual").Fill();
        var start = screen.AddPart("Start").Fill();
        usual.Object.Active = false;

        var view = new PreloaderViewComponent
        {
            CanvasGroup = screen.Object.Get<CanvasGroup>()!,
            LoadingScreenIconsPreset = icons,
            UsualPreloader = usual.Object,
            MainPreloader = BuildStart(start),
        };
        screen.Object.Add(view);
        BuildUsual(usual, view);
        return screen.Object;
    }

    static void BuildUsual(UiRect screen, PreloaderViewComponent view)
    {
        screen.AddPart("Backdrop").Fill().Object.Add(new PaintedImage
        {
            Paint = backdrop =>
            {
                backdrop.Fill("#3A4BB4", "#2B3080", "#20235A");
                backdrop.Rays(540, 760, 1400, 20, "#FFFFFF18");
                backdrop.Glow(540, 760, 620, "#FFD75E40");
            },
        });
        var frame = screen.AddPicture("frame/round").Hang(Alignment.Centre, 0, 200, PictureSize, PictureSize).Rect;
        var picture = frame.AddPicture("ability/front-shot").Fill(90, 90, 90, 90);
        picture.KeepsAspect = true;
        picture.Object.Add(new ImageBinder { Target = view, MemberName = nameof(view.IconUsualPreloader) });

        var paper = screen.AddPicture("panel/paper").Hang(Alignment.Centre, 0, -290, 860, 190).Rect;
        paper.AddText("", Theme.Paper with { Size = 42 }, wraps: true).Fill(50, 20, 50, 20).Object
            .Add(new TextBinder { Target = view, MemberName = nameof(view.TextDefinition) });

        var waiting = screen.AddPart("Waiting").Hang(Alignment.Bottom, 0, 150, 600, 90);
        waiting.Object.Add(new HorizontalGroup { Spacing = 24, Alignment = Alignment.Centre, Stretches = false });
        waiting.AddSpinner(72).Wants(72, 72);
        waiting.AddText(ScriptLocalization.Loading, Theme.Heading);
    }

    static MainPreloaderProgressComponent BuildStart(UiRect screen)
    {
        screen.AddPart("Backdrop").Fill().Object.Add(new PaintedImage { Paint = Backdrops.Dusk });
        screen.AddText("Tolvane", Theme.Giant with { Size = 176, Outline = 12 }).Hang(Alignment.Top, 0, -170, 980, 220);
        var bar = screen.AddBar("gold").Hang(Alignment.Bottom, 0, 210, 820, 60);
        var status = screen.AddText("", Theme.Heading).Hang(Alignment.Bottom, 0, 120, 820, 70);
        return screen.Object.Add(new MainPreloaderProgressComponent { ProgressBar = bar, StatusText = status });
    }
}
