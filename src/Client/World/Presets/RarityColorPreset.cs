using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Presets;

/// <summary>The colours in which words stand for a rarity.</summary>
public sealed class RarityColorPreset
{
    public RarityColorItem[] Items { get; set; } = [];

    public Colour GetRarityColor(RarityKind rarity) => Array.Find(Items, item => item.RarityKind == rarity)?.Color ?? Colour.White;

    public sealed record RarityColorItem(RarityKind RarityKind, Colour Color);
}
