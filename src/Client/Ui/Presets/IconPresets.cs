using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Platform;

namespace Game.UI.Presets;

public sealed record EnumImage<TKind>(Sprite? Sprite, TKind Kind);

/// <summary>Sprites by the members of an enumeration; a member may have several, or none.</summary>
public abstract class IconPreset<TKind> where TKind : struct, Enum
{
    public List<EnumImage<TKind>> Images { get; init; } = [];

    public Sprite?[] GetSprite(TKind kind) => [.. Images.Where(image => image.Kind.Equals(kind)).Select(image => image.Sprite)];

    /// <summary>One entry for each member that has a sprite's name.</summary>
    protected static List<EnumImage<TKind>> Fill(Func<TKind, string?> name) =>
        [.. Enum.GetValues<TKind>().Where(kind => name(kind) != null).Select(kind => new EnumImage<TKind>(Sprite.Of(name(kind)!), kind))];

    /// <summary>The items of a type are named after their kinds; the undefined kind is any of them.</summary>
    protected static List<EnumImage<TKind>> Items(string type) =>
        Fill(kind => kind.Equals(default(TKind)) ? $"loot/{type}" : $"item/{type}/{kind.ToString().ToLowerInvariant()}");
}

public sealed class WeaponIconPreset : IconPreset<WeaponType>
{
    public static WeaponIconPreset Standard() => new() { Images = Items("weapon") };
}

public sealed class ArmorIconPreset : IconPreset<ArmorType>
{
    public static ArmorIconPreset Standard() => new() { Images = Items("armor") };
}

public sealed class TotemIconPreset : IconPreset<TotemType>
{
    public static TotemIconPreset Standard() => new() { Images = Items("totem") };
}

public sealed class PetIconPreset : IconPreset<PetType>
{
    public static PetIconPreset Standard() => new() { Images = Items("pet") };
}

public sealed class MaterialIconPreset : IconPreset<EquipmentType>
{
    public static MaterialIconPreset Standard() => new()
    {
        Images = Fill(type => type switch
        {
            EquipmentType.Weapon => "item/scroll/ruby",
            EquipmentType.Armor => "item/scroll/sapphire",
            EquipmentType.Totem => "item/scroll/emerald",
            EquipmentType.Pet => "item/scroll/amethyst",
            _ => null,
        }),
    };
}
