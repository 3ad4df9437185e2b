using Platform;
using Settings.Game.Enums;

namespace Game.UI.Presets;

/// <summary>The icons of currencies, keys and packs. A specific item has none here: it shows its own.</summary>
public sealed class BankIconPreset : IconPreset<BankIconType>
{
    public static BankIconPreset Standard() => new() { Images = Fill(SpriteName) };

    public static string GetBankIconName(LootItemType type) => type switch
    {
        LootItemType.Equipment => nameof(BankIconType.BundleItems),
        LootItemType.EquipmentWeapon => nameof(BankIconType.BundleWeapon),
        LootItemType.EquipmentArmor => nameof(BankIconType.BundleArmor),
        LootItemType.EquipmentTotem => nameof(BankIconType.BundleTotem),
        LootItemType.EquipmentPet => nameof(BankIconType.BundlePet),
        LootItemType.Xp => nameof(BankIconType.Experience),
        _ => type.ToString(),
    };

    public Sprite?[] GetSprite(LootItemType type) => Enum.TryParse(GetBankIconName(type), out BankIconType kind) ? GetSprite(kind) : [];

    static string? SpriteName(BankIconType kind) => kind switch
    {
        BankIconType.Energy or BankIconType.EnergyBank or (>= BankIconType.EnergyPack1 and <= BankIconType.EnergyPack3) => "currency/energy",
        BankIconType.Gold => "currency/gold",
        BankIconType.GoldBank or (>= BankIconType.GoldPack1 and <= BankIconType.GoldPack3) => "currency/gold-bag",
        BankIconType.Crystal or BankIconType.CrystalBlackEdge => "currency/crystal",
        BankIconType.CrystalBank or (>= BankIconType.CrystalPack1 and <= BankIconType.CrystalPack6) => "currency/crystal-pile",
        BankIconType.Experience => "currency/experience",
        BankIconType.Ad => "currency/advert",
        BankIconType.Material => "item/scroll/ruby",
        BankIconType.BundleItems => "loot/equipment",
        >= BankIconType.BundleWeapon and <= BankIconType.BundlePet => $"loot/{kind.ToString()["Bundle".Length..].ToLowerInvariant()}",
        >= BankIconType.CommonKey and <= BankIconType.MythicKey => $"key/{kind.ToString()[..^"Key".Length].ToLowerInvariant()}",
        _ => null,
    };
}
