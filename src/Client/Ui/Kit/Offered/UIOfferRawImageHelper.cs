using Kalvo.Engine.Descriptions;

namespace Game.UI;

/// <summary>Offered to templates: a preview that shows a ground for each rarity.</summary>
public sealed class UIOfferRawImageHelper : RawImageObjectHelper
{
    public RawImageData? WithRarity(RarityKind rarity) => GetRawImageData(Math.Max(0, (int)rarity - Enum.GetValues<RarityKind>().Min(kind => (int)kind)));
}
