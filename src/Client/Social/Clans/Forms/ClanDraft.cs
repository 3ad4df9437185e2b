using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>What the form of a clan holds until it is sent. It outlasts its view, which is destroyed while the flag editor covers it.</summary>
public sealed class ClanDraft
{
    public const int PowerStep = 50;

    public string Name { get; set; } = "";
    public string Description { get; set; } = "";
    public ClanAccessType AccessType { get; set; }
    public Country Country { get; set; } = Country.International;
    public Language Localization { get; init; } = Language.English;
    public int PowerIndex { get; set; }
    public required BadgeDto Badge { get; set; }

    public int RequiredPower => PowerIndex * PowerStep;

    public static ClanDraft Of(ClanInfoDto clan) => new()
    {
        Name = clan.Name,
        Description = clan.Description,
        AccessType = clan.AccessType,
        Country = clan.Country,
        Localization = clan.Localization,
        PowerIndex = clan.RequiredPower / PowerStep,
        Badge = clan.Badge,
    };
}
