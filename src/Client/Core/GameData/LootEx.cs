using System.ComponentModel;
using Game.UI.Presets;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Roulette;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Game.Utils.ExtensionMethods
{
    public static class LootItemTypeEx
    {
        public static bool IsEquipment(this LootItemType type) => type is >= LootItemType.Equipment and <= LootItemType.EquipmentPet;
    }

    public static class RarityKindEx
    {
        public static RarityKind ToRarityKind(this EquipmentItemRarity rarity) => rarity.ToString().ToEquipmentItemRarity();

        /// <summary>The rarity of exactly that name; common when there is none.</summary>
        public static RarityKind ToEquipmentItemRarity(this string name) => Enum.IsDefined(typeof(RarityKind), name) ? name.ToEnum<RarityKind>() : default;
    }
}

namespace Game.Utils.Extensions
{
    public static class LootItemTypeEx
    {
        extension(LootItemType type)
        {
            public bool IsKey() => type is >= LootItemType.CommonKey and <= LootItemType.MythicKey;

            public RarityKind ToRarity() => type switch
            {
                LootItemType.Gold => RarityKind.Gold,
                LootItemType.Crystal => RarityKind.Crystal,
                _ when type.IsKey() => (RarityKind)(type - LootItemType.CommonKey),
                _ => RarityKind.None,
            };

            public bool CanConvertToChestType() => type.IsKey();

            /// <summary>The chest that a key opens; the common one for all else.</summary>
            public ChestType ToChestType() => type.IsKey() ? (ChestType)(type - LootItemType.CommonKey) : ChestType.Common;

            public bool CanConvertToBankIconType() => type is >= LootItemType.Energy and <= LootItemType.Xp and not LootItemType.Revival;

            public BankIconType ToBankIconType() => type switch
            {
                LootItemType.Energy => BankIconType.Energy,
                LootItemType.Gold => BankIconType.GoldBank,
                LootItemType.Crystal => BankIconType.CrystalBank,
                >= LootItemType.Equipment and <= LootItemType.EquipmentPet => BankIconType.BundleItems + (type - LootItemType.Equipment),
                >= LootItemType.Material and <= LootItemType.MaterialPet => BankIconType.Material,
                >= LootItemType.CommonKey and <= LootItemType.MythicKey => BankIconType.CommonKey + (type - LootItemType.CommonKey),
                LootItemType.SpecificItem => BankIconType.SpecificItem,
                LootItemType.Xp => BankIconType.Experience,
                _ => throw new InvalidEnumArgumentException(nameof(type), (int)type, typeof(LootItemType)),
            };
        }
    }

    public static class ResourceItemTypeEx
    {
        extension(ResourceItemType type)
        {
            public bool CanConvertToChestType() => type is >= ResourceItemType.CommonKey and <= ResourceItemType.MythicKey;
            public bool CanConvertToLootItemType() => type.CanConvertToChestType();

            /// <summary>The chest that a key opens; the common one for all else.</summary>
            public ChestType ToChestType() => type.CanConvertToChestType() ? (ChestType)(type - ResourceItemType.CommonKey) : ChestType.Common;

            public LootItemType ToLootItemType() => type.ToChestType().ToLootType();
        }
    }

    public static class RouletteKindEx
    {
        extension(RouletteItemType type)
        {
            public bool IsEquipment() => type is >= RouletteItemType.Equipment and <= RouletteItemType.EquipmentPet;

            /// <summary>The kind of a piece of equipment; armour for all else.</summary>
            public EquipmentType ToEquipmentType() => type is >= RouletteItemType.EquipmentWeapon and <= RouletteItemType.EquipmentPet
                ? EquipmentType.Weapon + (type - RouletteItemType.EquipmentWeapon)
                : EquipmentType.Armor;
        }
    }
}
