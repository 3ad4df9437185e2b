using Game.Descriptions;
using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

public enum TypeOutputPrize
{
    Gold = 0, Crystal = 1, Energy = 2, Experience = 3,
    Armor = 4, Weapon = 5, Totem = 6, Pet = 7,
    CommonKey = 8, UncommonKey = 9, RareKey = 10, EpicKey = 11, LegendaryKey = 12, MythicKey = 13,
}

/// <summary>The cell of one prize: an amount of a currency or of keys, or a piece of equipment.</summary>
public sealed class PrizeAbilityItem : OfferLootItem
{
    [Inject] readonly IconProvider iconProvider = null!;
    [Inject] readonly BankIconPreset bankIcons = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    TypeOutputPrize prize;
    int count, id;

    public override string CountText => count.ToCommaString();

    public override RarityKind Rarity => prize switch
    {
        TypeOutputPrize.Gold => RarityKind.Gold,
        TypeOutputPrize.Crystal => RarityKind.Crystal,
        >= TypeOutputPrize.CommonKey => RarityKind.Common + KeyTier,
        _ => Equipment is { } type ? descriptions.GetRarity(type, id) : RarityKind.None,
    };

    public override Sprite? Icon => prize switch
    {
        TypeOutputPrize.Gold => BankIcon(BankIconType.Gold),
        TypeOutputPrize.Crystal => BankIcon(BankIconType.CrystalBlackEdge),
        TypeOutputPrize.Energy => BankIcon(BankIconType.Energy),
        >= TypeOutputPrize.CommonKey => BankIcon(BankIconType.CommonKey + KeyTier),
        _ => Equipment is { } type ? iconProvider.GetEquipmentIcon(type, id) : null,
    };

    int KeyTier => prize - TypeOutputPrize.CommonKey;

    // The two enumerations agree in their names, not in their numbers.
    EquipmentType? Equipment => Enum.TryParse($"{prize}", out EquipmentType type) ? type : null;

    /// <param name="id">Of a piece of equipment; else 0.</param>
    public void Init(Lifetime lifetime, TypeOutputPrize prize, int count, int id)
    {
        SetLifetime(lifetime);
        this.prize = prize;
        this.count = count;
        this.id = id;
        MakeBindReadyAndRebindAll();
    }

    Sprite? BankIcon(BankIconType kind) => bankIcons.GetSprite(kind).FirstOrDefault();
}
