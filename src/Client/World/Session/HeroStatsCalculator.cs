using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Game.Helpers;

namespace Game.Worlds;

/// <summary>The hero's health and attack by her talents and what she wears. The attack is only for show: a battle works out its own.</summary>
public sealed class HeroStatsCalculator : Controller
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly IItemDescriptionProvider items = null!;

    public int MaxHealth
    {
        get
        {
            var health = descriptions.Constants.PlayerHealth + talents.GetTalentValue(TalentType.MaxHp);
            var percent = talents.GetTalentPercent(TalentType.MaxHp);
            foreach (var item in equipment.GetWornItems())
            {
                var (level, main) = Describe(item);
                var isBoosted = main.HasFlag(SpecificationsType.IncreaseMaxHp);
                health += isBoosted ? (int)((MainPercent + 1) * (level.IncreaseMaxHp + MainValue)) : level.IncreaseMaxHp;
                percent += level.IncreaseMaxHpPercent;
            }

            return (int)((percent + 1) * health);
        }
    }

    public int Damage
    {
        get
        {
            var damage = descriptions.Constants.PlayerDamage;
            var weaponPercent = 0f;
            if (equipment.GetWornItems().FirstOrDefault(item => item.Type == EquipmentType.Weapon) is { } worn)
            {
                var weapon = items.GetWeapon(worn.Id)!;
                damage = descriptions.GetWeaponAttackLevel(weapon.Rarity, worn.Level - 1)!.BaseDps;
                if (weapon.MainSpecification.HasFlag(SpecificationsType.IncreaseDamage))
                    damage += MainValue;
                damage = SpecificationHelper.Calculate(weapon.MainSpecification, SpecificationsType.IncreaseDamage, damage, MainPercent);
                weaponPercent = items.GetWeaponLevel(worn.Id, worn.Level)!.IncreaseAttackDamagePercent;
            }

            // The data gives damage in a second of 30 ticks; the screens show that of a shot of 18.
            var perSecond = (talents.GetTalentPercent(TalentType.Damage) + 1 + weaponPercent) * (talents.GetTalentValue(TalentType.Damage) + damage);
            return (int)MathF.Round(perSecond / 30 * 18);
        }
    }

    int MainValue => talents.GetTalentValue(TalentType.MainSpecification);
    float MainPercent => talents.GetTalentPercent(TalentType.MainSpecification);

    (IHealthModifier Level, SpecificationsType Main) Describe(EquipmentData item) => item.Type switch
    {
        EquipmentType.Weapon => (items.GetWeaponLevel(item.Id, item.Level)!, items.GetWeapon(item.Id)!.MainSpecification),
        EquipmentType.Armor => (items.GetArmorLevel(item.Id, item.Level)!, items.GetArmor(item.Id)!.MainSpecification),
        EquipmentType.Totem => (items.GetTotemLevel(item.Id, item.Level)!, items.GetTotem(item.Id)!.MainSpecification),
        EquipmentType.Pet => (items.GetPetLevel(item.Id, item.Level)!, items.GetPet(item.Id)!.MainSpecification),
        _ => throw new ArgumentOutOfRangeException(nameof(item), item.Type, null),
    };
}
