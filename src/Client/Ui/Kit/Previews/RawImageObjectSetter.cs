using Game.UI.Presets;
using Platform;

namespace Game.UI;

/// <summary>Shows a preview of its own in the raw image beside it, in a texture of that image's size.</summary>
public sealed class RawImageObjectSetter : ALifetimeInitializeBindableBehaviour
{
    RawImageObjectHelper? preview;
    Lifetime.Definition? textureDefinition;
    Action? onInitialize;
    Motion? fade;

    public required RawImageObjectHelper PreviewPrefab { get; init; }
    public required RawImage RawImage { get; init; }
    public RenderTextureQualitySettings? QualitySettings { get; init; }

    /// <summary>Seconds in which the image appears whenever it is switched on; 0 for at once.</summary>
    public float FadeInSeconds { get; init; }

    /// <summary>What the preview shows; none while there is no preview.</summary>
    public RawObjectController? ObjectController => preview.Live()?.Controller;

    public RenderTexture? ImageTexture { get; private set; }

    /// <summary>In a template: an image that shows the preview which the function builds.</summary>
    public static RawImageObjectSetter Add(UiRect parent, string name, Func<SceneObject> buildPreview)
    {
        var image = parent.AddPart(name).Object.Add(new RawImage { IsHitTarget = false, Enabled = false });
        var template = Templates.Local(name, buildPreview).Get<RawImageObjectHelper>()!;
        return image.Object.Add(
            new RawImageObjectSetter { PreviewPrefab = template, RawImage = image, QualitySettings = RenderTextureQualitySettings.Standard() });
    }

    /// <param name="onInitialize">Runs when the preview is there: inject and initialise <see cref="ObjectController"/> in it.</param>
    public void Init(Lifetime lifetime, Action? onInitialize)
    {
        SetLifetime(lifetime);
        this.onInitialize = onInitialize;
        if (ImageTexture != null)
            CallBack();
        else if (Object.ActiveInScene)
            SetUp();
    }

    public UIPlayerPrefabComponent? GetUIPlayerPrefabComponent() => ObjectController as UIPlayerPrefabComponent;

    public Transform? GetRawObjectTransform() => GetUIPlayerPrefabComponent()?.Root;

    protected override void OnLifetimeInitialized() => Lifetime!.AddAction(DestroyPreview);

    protected override void OnStart()
    {
        if (ImageTexture == null)
            SetUp();
    }

    protected override void OnEnabled()
    {
        preview.Live()?.Object.Active = true;
        if (FadeInSeconds <= 0)
            return;

        RawImage.Colour = RawImage.Colour with { A = 0 };
        fade = Motions.Fade(RawImage, 1, FadeInSeconds).On(MotionClock.Real);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        preview.Live()?.Object.Active = false;
        fade?.Kill();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroyPreview();
    }

    void SetUp()
    {
        preview = Scene.Create(PreviewPrefab);
        textureDefinition = Core.Lifetime.Eternal.DefineNested();
        var size = RawImage.Rect.Size;
        Show(RenderTextureQualityWrapper.Create(textureDefinition.Lifetime, (int)size.X, (int)size.Y, QualitySettings, Show).RenderTexture);
        CallBack();
        MakeBindReadyAndRebindAll();
    }

    void Show(RenderTexture texture)
    {
        preview.Live()?.SetTargetTexture(texture);
        RawImage.Texture = ImageTexture = texture;
        RawImage.Enabled = true;
    }

    void CallBack()
    {
        var waiting = onInitialize;
        onInitialize = null;
        waiting?.Invoke();
    }

    void DestroyPreview()
    {
        Scene.Destroy(preview?.Object);
        textureDefinition?.Terminate();
        ImageTexture = null;
        RawImage.Enabled = false;
    }
}
