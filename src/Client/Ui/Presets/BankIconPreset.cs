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
        BankIconType.Energy or BankIconType.EnergyBank => "currency/energy",
        >= BankIconType.EnergyPack1 and <= BankIconType.EnergyPack3 => $"pack/energy-{kind - BankIconType.EnergyPack1 + 1}",
        BankIconType.Gold => "currency/gold",
        BankIconType.GoldBank => "currency/gold-bag",
        >= BankIconType.GoldPack1 and <= BankIconType.GoldPack3 => $"pack/gold-{kind - BankIconType.GoldPack1 + 1}",
        BankIconType.Crystal or BankIconType.CrystalBlackEdge => "currency/crystal",
        BankIconType.CrystalBank => "currency/crystal-pile",
        >= BankIconType.CrystalPack1 and <= BankIconType.CrystalPack6 => $"pack/crystal-{kind - BankIconType.CrystalPack1 + 1}",
        BankIconType.Experience => "currency/experience",
        BankIconType.Ad => "currency/advert",
        BankIconType.Material => "item/scroll/ruby",
        BankIconType.BundleItems => "loot/equipment",
        >= BankIconType.BundleWeapon and <= BankIconType.BundlePet => $"loot/{kind.ToString()["Bundle".Length..].ToLowerInvariant()}",
        >= BankIconType.CommonKey and <= BankIconType.MythicKey => $"key/{kind.ToString()[..^"Key".Length].ToLowerInvariant()}",
        _ => null,
    };
}
