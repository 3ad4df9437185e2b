using Game.UI.Presets;
using Platform;

namespace Game.UI;

/// <summary>A part of a texture; the sides of the rectangle go from 0 to 1.</summary>
public sealed record RawImageData(Texture? Texture, Rect UVRect);

/// <summary>A preview: a camera that draws something into a texture for the interface to show.</summary>
public sealed class RawImageObjectHelper : Component
{
    float width, height;

    public Camera Camera { get; init; } = null!;

    /// <summary>None before <c>Init</c> and after its lifetime.</summary>
    public RenderTexture? Texture => Camera.Target.Live();

    /// <summary>Begins to draw, as large as its own rectangle.</summary>
    public void Init(Lifetime lifetime, RenderTextureQualitySettings? settings)
    {
        var size = ((UiRect)Transform).Size;
        Init(lifetime, size.X, size.Y, settings);
    }

    public void Init(Lifetime lifetime, float textureWidth, float textureHeight, RenderTextureQualitySettings? settings)
    {
        (width, height) = (textureWidth, textureHeight);
        Camera.HalfHeight = height / 2;
        SetQualitySettings(settings);
        lifetime.DefineNested().Lifetime.AddAction(() => Scene.Destroy(Texture));
    }

    /// <summary>Makes the texture anew and draws into it once.</summary>
    public void SetQualitySettings(RenderTextureQualitySettings? settings)
    {
        var scale = settings?.GetQualityScale(QualityLevel.High, (QualityLevel)Screen.Quality) ?? 1;
        Scene.Destroy(Texture);
        Camera.Target = new RenderTexture(Pixels(width * scale), Pixels(height * scale));
        Camera.RenderNow();
    }

    static int Pixels(float size) => Math.Max(1, (int)MathF.Round(size));
}
