using Game.UI.Presets;
using Platform;

namespace Game;

/// <summary>A texture for a camera whose size follows the graphics quality: it is made anew at each change, and ends with its lifetime.</summary>
public sealed class RenderTextureQualityWrapper
{
    const int MinSize = 2;

    readonly int width, height;
    readonly Action<RenderTexture>? onQualityChanged;

    RenderTextureQualityWrapper(int width, int height, RenderTextureQualitySettings? settings, Action<RenderTexture>? onQualityChanged)
    {
        (this.width, this.height) = (width, height);
        this.onQualityChanged = onQualityChanged;
        RenderTexture = Make(settings);
    }

    public RenderTexture RenderTexture { get; private set; }

    /// <param name="onQualityChanged">Gets every texture but the first.</param>
    public static RenderTextureQualityWrapper Create(
        Lifetime lifetime, int width, int height, RenderTextureQualitySettings? settings, Action<RenderTexture>? onQualityChanged)
    {
        var wrapper = new RenderTextureQualityWrapper(width, height, settings, onQualityChanged);
        lifetime.AddBracket(() => Screen.QualityChanged += Follow, () =>
        {
            Screen.QualityChanged -= Follow;
            Scene.Destroy(wrapper.RenderTexture);
        });
        return wrapper;

        void Follow() => wrapper.ChangeQuality(settings);
    }

    /// <summary>Makes the texture anew by other settings, which hold until the quality changes.</summary>
    public void ChangeQuality(RenderTextureQualitySettings? settings)
    {
        Scene.Destroy(RenderTexture);
        RenderTexture = Make(settings);
        onQualityChanged?.Invoke(RenderTexture);
    }

    RenderTexture Make(RenderTextureQualitySettings? settings)
    {
        var device = QualityController.GetMemoryLevel(Device.Kind, Device.MemoryMegabytes);
        var scale = settings?.GetQualityScale(device, (QualityLevel)Screen.Quality) ?? 1;
        return new RenderTexture(Scaled(width), Scaled(height));

        int Scaled(int size) => Math.Max(MinSize, (int)MathF.Round(size * scale));
    }
}
