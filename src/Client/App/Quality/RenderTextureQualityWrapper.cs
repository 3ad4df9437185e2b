using Game.UI.Presets;
using Platform;

namespace Game;

/// <summary>A texture for a camera whose size follows the level of graphics: at each change it is replaced by a new one.</summary>
public sealed class RenderTextureQualityWrapper
{
    const int MinSize = 2;

    readonly int width, height;
    readonly Action<RenderTexture>? onQualityChanged;

    /// <summary>None where a preview is shown without the game.</summary>
    readonly QualityController? quality = Game.Context.Live()?.Resolve<QualityController>();

    RenderTextureQualityWrapper(int width, int height, RenderTextureQualitySettings? settings, Action<RenderTexture>? onQualityChanged)
    {
        this.width = width;
        this.height = height;
        this.onQualityChanged = onQualityChanged;
        RenderTexture = CreateTexture(settings);
    }

    public RenderTexture RenderTexture { get; private set; }

    /// <param name="onQualityChanged">Is given each later texture.</param>
    public static RenderTextureQualityWrapper Create(
        Lifetime lifetime, int width, int height, RenderTextureQualitySettings? settings, Action<RenderTexture>? onQualityChanged)
    {
        var wrapper = new RenderTextureQualityWrapper(width, height, settings, onQualityChanged);
        lifetime.AddAction(() => Scene.Destroy(wrapper.RenderTexture));
        wrapper.quality?.OnChange.Subscribe(lifetime, () => wrapper.ChangeQuality(settings));
        return wrapper;
    }

    /// <summary>Makes the texture anew by these settings; the next change of level goes by the wrapper's own again.</summary>
    public void ChangeQuality(RenderTextureQualitySettings? settings)
    {
        Scene.Destroy(RenderTexture);
        RenderTexture = CreateTexture(settings);
        onQualityChanged?.Invoke(RenderTexture);
    }

    RenderTexture CreateTexture(RenderTextureQualitySettings? settings)
    {
        var scale = settings?.GetQualityScale(quality?.DeviceLevel ?? QualityLevel.High, (QualityLevel)Screen.Quality) ?? 1;
        return new RenderTexture(Scaled(width), Scaled(height));

        int Scaled(int size) => Math.Max(MinSize, (int)MathF.Round(size * scale));
    }
}
