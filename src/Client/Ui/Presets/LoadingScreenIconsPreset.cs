using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Presets;

/// <summary>The illustrations of the loading screen, each with the ability that it shows.</summary>
public sealed class LoadingScreenIconsPreset
{
    public LoadingScreenIconData[] Images { get; set; } = [];

    /// <summary>The game's own. The last is never chosen: new ones go before it.</summary>
    public static LoadingScreenIconsPreset Standard() => new()
    {
        Images =
        [
            new(Sprite.Of("loading/ricochet"), PlayerPassiveAbility.Ricochet),
            new(Sprite.Of("loading/piercing"), PlayerPassiveAbility.Piercing),
            new(Sprite.Of("loading/diagonal"), PlayerPassiveAbility.FrontDiagonalShot),
            new(Sprite.Of("loading/fire"), PlayerPassiveAbility.Fire),
            new(Sprite.Of("loading/freeze"), PlayerPassiveAbility.Freeze),
            new(Sprite.Of("loading/lightning"), PlayerPassiveAbility.Lightning),
            new(Sprite.Of("loading/shield"), PlayerPassiveAbility.Shield),
            new(Sprite.Of("loading/burst"), PlayerPassiveAbility.DeathBomb),
            new(Sprite.Of("loading/multi-shot"), PlayerPassiveAbility.MultiShot),
        ],
    };

    /// <summary>The entries that have a picture.</summary>
    public List<LoadingScreenIconData> GetLoadingScreenList() => [.. Images.Where(image => image.Sprite != null)];
}

public sealed record LoadingScreenIconData(Sprite? Sprite, PlayerPassiveAbility SkillType);
