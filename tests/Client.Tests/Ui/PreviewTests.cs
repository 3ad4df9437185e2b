using Game.Core;
using Game.UI;
using Game.UI.Presets;
using Platform;

namespace Client.Tests.Ui;

public sealed class PreviewTests : Trial
{
    readonly Lifetime.Definition scope = Lifetime.Eternal.DefineNested();

    [Fact]
    public void A_preview_follows_the_quality_and_leaves_no_camera_behind()
    {
        var screen = UiTemplate.Screen("Screen", "Default");
        screen.Object.Active = false;
        var setter = RawImageObjectSetter.Add(screen, "Preview", BuildPreview).Place(0, 0, 400, 200);
        var calls = 0;
        setter.Init(scope.Lifetime, () => calls++);
        Assert.Equal(0, calls);

        screen.Object.Active = true;
        Frames(1);
        var first = setter.ImageTexture!;
        Screen.Quality = 0;
        Assert.Equal((1, 400, 200), (calls, first.Width, setter.ImageTexture!.Width));
        Assert.Null(first.Live());
        Assert.Same(setter.RawImage.Texture, Assert.Single(Camera.All).Target);

        scope.Terminate();
        Frames(1);
        Assert.Empty(Camera.All);
    }

    [Fact]
    public void A_shared_preview_has_its_first_size_and_draws_until_its_last_keeper_ends()
    {
        var controller = Start(new UIRenderTextureController(), new RawObjectsPreset());
        var template = Templates.Local("Flag", BuildPreview).Get<RawImageObjectHelper>();
        var (first, second) = (scope.Lifetime.DefineNested(), scope.Lifetime.DefineNested());
        var preview = controller.GetRenderTexture(first.Lifetime, template, 300.5f, 200.5f)!;
        Assert.Same(preview, controller.GetRenderTexture(second.Lifetime, template, 50, 50));
        Assert.Equal((300, 200), (preview.Texture!.Width, preview.Texture.Height));

        first.Terminate();
        Assert.True(preview.Object.Active);
        second.Terminate();
        Assert.False(preview.Object.Active);
    }

    [Fact]
    public void Animations_share_one_load_and_only_free_ones_are_trimmed()
    {
        Templates.Register("Back", _ => new SceneObject("Back"));
        var preset = new SpineAnimationPrefabPreset();
        preset.Prefabs.AddRange(new(SpineAnimation.TriggeredOfferChapterBack1, "Back"), new(SpineAnimation.TriggeredOfferChapterBack2, "Back"));
        var controller = Start(new SpineAnimationController(), preset);
        var (holder, offers) = (new SceneObject("Offers").Transform, scope.Lifetime.DefineNested());
        for (var i = 0; i < 11; i++)
            controller.SetupSpineAnimation(offers.Lifetime, SpineAnimation.TriggeredOfferChapterBack1, holder);
        Frames(5);
        var lent = holder.Children.ToList();
        Assert.Equal(11, lent.Count);

        offers.Terminate();
        controller.SetupSpineAnimation(scope.Lifetime, SpineAnimation.TriggeredOfferChapterBack2, holder);
        Frames(5);
        Assert.Single(holder.Children);
        Assert.Equal(9, lent.Count(instance => instance.Live() != null));
    }

    public override void Dispose()
    {
        scope.Terminate();
        base.Dispose();
    }

    static SceneObject BuildPreview()
    {
        var preview = new SceneObject("Preview");
        RawImageObjectHelper.AddCamera(preview, new(0, 0, -5));
        return preview.Add<RawImageObjectHelper>().Object;
    }

    T Start<T>(T controller, object preset) where T : Controller
    {
        var injector = new Injector();
        injector.ToValue(typeof(Lifetime), scope.Lifetime);
        injector.ToValue(typeof(IInjector), injector);
        injector.ToValue(preset.GetType(), preset);
        injector.Inject(controller);
        Controller.Initializer.PreinitializeController(controller);
        Controller.Initializer.InitializeController(controller);
        return controller;
    }
}
