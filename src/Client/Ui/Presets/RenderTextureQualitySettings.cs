namespace Game.UI.Presets;

/// <summary>By how much a texture that a camera draws into is scaled, for what the device can do and what the player has chosen.</summary>
public sealed class RenderTextureQualitySettings
{
    public RenderTextureQualityData[] QualityDatas { get; init; } = [];

    /// <summary>1 for what is not listed.</summary>
    public float GetQualityScale(QualityLevel deviceLevel, QualityLevel quality) => QualityDatas
        .FirstOrDefault(device => device.DeviceQualityLevel == deviceLevel)?.QualityData
        .FirstOrDefault(entry => entry.Quality == quality)?.Scale ?? 1;
}

public sealed record RenderTextureQualityData(QualityLevel DeviceQualityLevel, QualityScaleData[] QualityData);

public sealed record QualityScaleData(QualityLevel Quality, float Scale);
