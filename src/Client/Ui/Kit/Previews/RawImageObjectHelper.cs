using System.Numerics;
using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI;

/// <summary>A part of a texture; the sides of the rectangle go from 0 to 1.</summary>
public sealed record RawImageData(Texture? Texture, Rect UVRect);

/// <summary>
/// A preview: a camera that draws something into a texture for the interface to show. All previews stand at one place far from the battle,
/// each on a layer of its own, so that no other camera sees them and they don't see each other.
/// </summary>
public class RawImageObjectHelper : ALifetimeInitializeBindableBehaviour
{
    const int LayerCount = 16;

    static readonly Vector3 backstage = new(2000, 0, 0);
    static readonly List<RawImageObjectHelper> awake = [];

    /// <summary>Unless they are given, the first ones on or below its object.</summary>
    public Camera Camera { get; set; } = null!;
    public RawObjectController? Controller { get; set; }

    /// <summary>The field of view follows the shape of the picture: one for slim pictures, one for broad ones.</summary>
    public (float Standard, float Tablet)? FieldOfView { get; init; }

    /// <summary>The things whose parts of the texture <see cref="GetRawImageData"/> tells.</summary>
    public List<UiRect> ObjectsList { get; } = [];

    public RenderTextureQualityWrapper? QualityWrapper { get; private set; }

    /// <summary>None before <c>Init</c> and after its lifetime.</summary>
    public RenderTexture? Texture => QualityWrapper?.RenderTexture.Live();

    /// <summary>In a template: a camera that looks along z from a place of the preview, with nothing behind what it sees.</summary>
    public static Camera AddCamera(SceneObject preview, Vector3 place, bool orthographic = false)
    {
        var holder = new SceneObject("Camera");
        holder.Transform.SetParent(preview.Transform, keepWorld: false);
        holder.Transform.LocalPosition = place;
        return holder.Add(new Camera { Orthographic = orthographic, FieldOfView = 40, Far = 100, Background = Colour.Clear });
    }

    /// <summary>Puts a thing into a preview, below a transform of it, where the preview's camera sees it.</summary>
    public static T Show<T>(T template, Transform parent) where T : PlatformObject
    {
        var made = Scene.Create(template, parent);
        SetLayer(parent, parent.Object.Layer);
        return made;
    }

    /// <summary>Begins to draw, as large as its own rectangle.</summary>
    public void Init(Lifetime lifetime, RenderTextureQualitySettings? settings)
    {
        var size = (Transform as UiRect)?.Size ?? new Vector2(100);
        Init(lifetime, size.X, size.Y, settings);
    }

    public void Init(Lifetime lifetime, float textureWidth, float textureHeight, RenderTextureQualitySettings? settings)
    {
        if (!SetLifetime(lifetime))
            return;

        QualityWrapper = RenderTextureQualityWrapper.Create(
            Lifetime!, (int)MathF.Round(textureWidth), (int)MathF.Round(textureHeight), settings, SetTargetTexture);
        Camera.HalfHeight = textureHeight / 2;
        SetTargetTexture(QualityWrapper.RenderTexture);
        Lifetime!.AddAction(DetachCamera);
    }

    public void SetTargetTexture(RenderTexture texture)
    {
        Camera.Target = texture;
        if (FieldOfView is var (standard, tablet))
            Camera.FieldOfView = Camera.Aspect >= SettingsHelper.TabletAspect ? tablet : standard;
        Camera.RenderNow();
    }

    /// <summary>Makes the texture anew and draws into it once.</summary>
    public void SetQualitySettings(RenderTextureQualitySettings? settings) => QualityWrapper?.ChangeQuality(settings);

    /// <summary>The part of the texture that shows one of the listed things; none for an index beyond them.</summary>
    public RawImageData? GetRawImageData(int index)
    {
        if (index < 0 || index >= ObjectsList.Count)
            return null;

        var thing = ObjectsList[index];
        var lower = Camera.ToViewport(new(thing.GetLeft(), thing.GetBottom(), thing.Position.Z)).AsVector2();
        var upper = Camera.ToViewport(new(thing.GetRight(), thing.GetTop(), thing.Position.Z)).AsVector2();
        return new(Texture, new Rect(lower, upper - lower));
    }

    protected override void OnLifetimeInitialized() { }

    protected override void OnWake()
    {
        Camera ??= Object.Get<Camera>(Find.Children)!;
        Controller ??= Object.Get<RawObjectController>(Find.Children);
        var layers = Enumerable.Range(0, LayerCount).Select(number => Scene.LayerOf($"Preview{number}"));
        var layer = layers.FirstOrDefault(layer => !awake.Exists(other => other.Object.Layer == layer), Scene.LayerOf("Preview0"));
        awake.Add(this);
        SetLayer(Transform, layer);
        Camera.Layers = 1 << layer;
        Transform.Position = backstage;
    }

    protected override void OnDestroyed()
    {
        awake.Remove(this);
        base.OnDestroyed();
    }

    /// <summary>A camera without a texture would draw into the window.</summary>
    void DetachCamera()
    {
        Camera.Enabled = false;
        Camera.Reset();
        Camera.Target = null;
    }

    static void SetLayer(Transform top, int layer)
    {
        top.Object.Layer = layer;
        foreach (var child in top.Children)
            SetLayer(child, layer);
    }
}
