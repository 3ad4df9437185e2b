using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Presets;

/// <summary>The illustrations of the loading screen, each with the ability that it shows.</summary>
public sealed class LoadingScreenIconsPreset
{
    public LoadingScreenIconData[] Images { get; set; } = [];

    /// <summary>Those that have a picture.</summary>
    public List<LoadingScreenIconData> GetLoadingScreenList() => [.. Images.Where(image => image.Sprite != null)];
}

public sealed record LoadingScreenIconData(Sprite? Sprite, PlayerPassiveAbility SkillType);
