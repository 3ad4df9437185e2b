using Game.UI.Presets;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Game.Utils.Extensions;

public static class ChestTypeEx
{
    extension(ChestType type)
    {
        public bool IsRegular() => type == ChestType.Uncommon;
        public bool IsSpecial() => type == ChestType.Rare;

        /// <summary>The key that opens the chest.</summary>
        public LootItemType ToLootType() => type.IsRarity() ? LootItemType.CommonKey + (int)type : LootItemType.CommonKey;

        public BankIconType ToBankIconType() => type.IsRarity() ? BankIconType.CommonKey + (int)type : BankIconType.CommonKey;

        /// <summary>The word in the names of its sprites and its model.</summary>
        public string Material() => (type.IsRarity() ? type : ChestType.Common).ToString().ToLowerInvariant();

        public string GetLocalizedName() => type switch
        {
            ChestType.Common => ScriptLocalization.ShopChest1_Name,
            ChestType.Uncommon => ScriptLocalization.ShopChest2_Name,
            ChestType.Rare => ScriptLocalization.ShopChest3_Name,
            ChestType.Epic => ScriptLocalization.ShopChest4_Name,
            ChestType.Legendary => ScriptLocalization.ShopChest5_Name,
            ChestType.Mythic => ScriptLocalization.ShopChest6_Name,
            _ => "",
        };

        public string GetLocalizedDesc() => type switch
        {
            ChestType.Common => ScriptLocalization.ShopChest1_Desc,
            ChestType.Uncommon => ScriptLocalization.ShopChest2_Desc,
            ChestType.Rare => ScriptLocalization.ShopChest3_Desc,
            ChestType.Epic => ScriptLocalization.ShopChest4_Desc,
            ChestType.Legendary => ScriptLocalization.ShopChest5_Desc,
            ChestType.Mythic => ScriptLocalization.ShopChest6_Desc,
            _ => "",
        };

        /// <summary>The tutorial's chest stands outside the rarities.</summary>
        bool IsRarity() => type is >= ChestType.Common and <= ChestType.Mythic;
    }

    /// <summary>Whether an advert pays for opening this chest.</summary>
    public static bool IsAd(this ChestOfferDescriptor offer, GameSettings settings) => IsAd(offer.Id, settings);

    public static bool IsAd(int chestOfferId, GameSettings settings) =>
        settings.Ads.Exists(ad => ad.AdAction == AdAction.OpenChest && ad.OfferDescriptor == chestOfferId);
}
