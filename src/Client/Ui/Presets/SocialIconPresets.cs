using Platform;
using Shared.Types.Enums;

namespace Game.UI.Presets;

public sealed class ClanLeagueIconsPreset
{
    public List<EnumImage<LeagueType>> Images { get; init; } = [];

    public Sprite? GetSprite(LeagueType league) => Images.Find(image => image.Kind == league)?.Sprite;
}

public sealed class CompetitionTaskIconsPreset
{
    /// <summary>For the groups without an icon of their own.</summary>
    public Sprite DefaultSprite { get; init; } = Sprite.Of("menu/quests");

    public List<SpriteInfo> Sprites { get; init; } = [];

    public Sprite GetSprite(CompetitionTaskGroup group) => Sprites.Find(info => info.Group == group)?.Icon ?? DefaultSprite;

    public sealed record SpriteInfo(CompetitionTaskGroup Group, Sprite? Icon);
}

/// <summary>The flags of the countries.</summary>
public sealed class RegionIconPreset
{
    public List<EnumImage<Country>> ImagesList { get; init; } = [];

    /// <summary>Whose flag a sprite is; of several countries with one flag, the last.</summary>
    public bool TryGetObject(Sprite sprite, out Country country)
    {
        var found = ImagesList.FindLast(image => image.Sprite == sprite);
        country = found?.Kind ?? default;
        return found != null;
    }
}
