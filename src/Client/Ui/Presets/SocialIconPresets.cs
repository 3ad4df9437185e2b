using Platform;
using Shared.Types.Enums;

namespace Game.UI.Presets;

public sealed class ClanLeagueIconsPreset
{
    public List<EnumImage<LeagueType>> Images { get; init; } = [];

    public static ClanLeagueIconsPreset Standard() => new()
    {
        Images = [.. Enum.GetValues<LeagueType>()
            .Select(league => new EnumImage<LeagueType>(Sprite.Of($"league/{league.ToString().ToLowerInvariant()}"), league))],
    };

    public Sprite? GetSprite(LeagueType league) => Images.Find(image => image.Kind == league)?.Sprite;
}

public sealed class CompetitionTaskIconsPreset
{
    /// <summary>For the groups without an icon of their own.</summary>
    public Sprite DefaultSprite { get; init; } = Sprite.Of("menu/quests");

    public List<SpriteInfo> Sprites { get; init; } = [];

    /// <summary>In the order of the groups, which the texts name.</summary>
    public static CompetitionTaskIconsPreset Standard()
    {
        string[] icons =
        [
            "menu/play", "cast/ouch-amethyst", "mark/skull", "result/rooms", "ability/fire", "ability/freeze", "currency/experience", "currency/gold-bag",
            "currency/crystal-pile", "talent/enhance", "fuse/anvil", "chest/rare", "menu/quests", "competition/wheel", "currency/advert", "menu/gift",
        ];
        return new() { Sprites = [.. icons.Select((icon, group) => new SpriteInfo((CompetitionTaskGroup)group, Sprite.Of(icon)))] };
    }

    public Sprite GetSprite(CompetitionTaskGroup group) => Sprites.Find(info => info.Group == group)?.Icon ?? DefaultSprite;

    public sealed record SpriteInfo(CompetitionTaskGroup Group, Sprite? Icon);
}

/// <summary>The ground of each country's badge, at the place of its value. <c>CountryBadge</c> writes the letters on it.</summary>
public sealed class RegionIconPreset
{
    public List<EnumImage<Country>> ImagesList { get; init; } = [];

    public static RegionIconPreset Standard() => new()
    {
        ImagesList = [.. Enum.GetValues<Country>().Where(country => country != Country.Any)
            .Select(country => new EnumImage<Country>(GroundOf(country), country))],
    };

    /// <summary>The country whose flag the sprite shows; of several countries with one flag, the last.</summary>
    public bool TryGetObject(Sprite sprite, out Country country)
    {
        var found = ImagesList.FindLast(image => image.Sprite == sprite);
        country = found?.Kind ?? default;
        return found != null;
    }

    /// <summary>A country's name begins with two letters for its continent.</summary>
    static Sprite GroundOf(Country country) => Sprite.Of($"{country}"[..2] switch
    {
        "EU" => "country/blue",
        "AS" => "country/red",
        "AF" => "country/gold",
        "NA" or "SA" => "country/green",
        "OC" => "country/violet",
        "AN" => "country/gray",
        _ => "country/globe",
    });
}
