using Kalvo.Engine.Descriptions;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>Offered to authors: the settings' rarity for one of the battle's data.</summary>
public sealed class RarityKindToEquipmentItemRarityConverter : IConverter<RarityKind, EquipmentItemRarity>
{
    public EquipmentItemRarity Convert(RarityKind source) =>
        source is > RarityKind.Common and <= RarityKind.Mythic ? (EquipmentItemRarity)source : EquipmentItemRarity.Common;
}
