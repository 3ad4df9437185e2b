using Game.Presets;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

/// <summary>How the interface tells of a rarity.</summary>
public static class Rarities
{
    static readonly RarityColorPreset colours = RarityColorPreset.Standard();

    /// <summary>Light enough for words and rays on a dark ground.</summary>
    public static Colour Colour(this RarityKind rarity) => colours.GetRarityColor(rarity);

    public static string LocalizedName(this RarityKind rarity) => rarity switch
    {
        RarityKind.Uncommon => ScriptLocalization.InventoryRarityUncommon,
        RarityKind.Rare => ScriptLocalization.InventoryRarityRare,
        RarityKind.Epic => ScriptLocalization.InventoryRarityEpic,
        RarityKind.Legendary => ScriptLocalization.InventoryRarityLegendary,
        RarityKind.Mythic => ScriptLocalization.InventoryRarityMythic,
        _ => ScriptLocalization.InventoryRarityCommon,
    };

    /// <summary>The word by which sprites of this rarity are named. Gold and crystals borrow the card of their colour.</summary>
    public static string Material(this RarityKind rarity) => rarity switch
    {
        RarityKind.Gold => "legendary",
        RarityKind.Crystal => "rare",
        RarityKind.None => "plain",
        _ => rarity.ToString().ToLowerInvariant(),
    };
}
