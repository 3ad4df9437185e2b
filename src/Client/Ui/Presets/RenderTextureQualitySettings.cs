namespace Game.UI.Presets;

/// <summary>By how much a texture that a camera draws into is scaled, for what the device can do and what the player has chosen.</summary>
public sealed class RenderTextureQualitySettings
{
    public RenderTextureQualityData[] QualityDatas { get; init; } = [];

    /// <summary>Sizes are canvas units, of which a window of the usual size shows two in a pixel.</summary>
    public static RenderTextureQualitySettings Standard() => new()
    {
        QualityDatas = [.. Enum.GetValues<QualityLevel>().Select(device =>
            new RenderTextureQualityData(device, [new(QualityLevel.Low, 0.5f), new(QualityLevel.Medium, 0.6f), new(QualityLevel.High, 1)]))],
    };

    /// <summary>1 for what is not listed.</summary>
    public float GetQualityScale(QualityLevel deviceLevel, QualityLevel quality) => QualityDatas
        .FirstOrDefault(device => device.DeviceQualityLevel == deviceLevel)?.QualityData
        .FirstOrDefault(entry => entry.Quality == quality)?.Scale ?? 1;
}

public sealed record RenderTextureQualityData(QualityLevel DeviceQualityLevel, QualityScaleData[] QualityData);

public sealed record QualityScaleData(QualityLevel Quality, float Scale);
