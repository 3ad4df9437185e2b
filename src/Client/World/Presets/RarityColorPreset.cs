using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Presets;

/// <summary>The colours in which words stand for a rarity.</summary>
public sealed class RarityColorPreset
{
    public RarityColorItem[] Items { get; set; } = [];

    public static RarityColorPreset Standard() => new()
    {
        Items =
        [
            new(RarityKind.Common, Colour.Parse("#D3DCF0")),
            new(RarityKind.Uncommon, Colour.Parse("#86E96A")),
            new(RarityKind.Rare, Colour.Parse("#74C8FF")),
            new(RarityKind.Epic, Colour.Parse("#D595FF")),
            new(RarityKind.Legendary, Colour.Parse("#FFC961")),
            new(RarityKind.Mythic, Colour.Parse("#FF8088")),
        ],
    };

    public Colour GetRarityColor(RarityKind rarity) => Array.Find(Items, item => item.RarityKind == rarity)?.Color ?? Colour.White;

    public sealed record RarityColorItem(RarityKind RarityKind, Colour Color);
}
