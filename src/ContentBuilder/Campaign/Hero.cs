using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Campaign;

/// <summary>
/// What an average player wears and has learnt on arriving at a mission: "1/3 bow-common:2 light-common:1 … Damage:1".
/// Damage and health follow from it by the battle's formulas, and are what missions are balanced against.
/// </summary>
sealed class Hero
{
    /// <summary>The ticks from one attack of a pet to the next.</summary>
    const int PetDelay = 40;

    readonly KalvoDescriptions battle;

    public Hero(SourceLine row, BattleContent content)
    {
        battle = content.Battle;
        Mission = MissionNumber.Read(row.Words[0], row.Place);
        Place = row.Place;
        row.ExpectNothingBelow();
        foreach (var word in row.Words.Skip(1))
        {
            if (word.Split(':') is not [var name, var level])
                throw row.Wrong($"\"{word}\" lacks its level; write it like bow-common:2");
            Add(name, Values.Whole(level, Place), content.Names);
        }
        if (Items.Count(worn => worn.Item is WeaponDescription) != 1)
            throw row.Wrong("a hero holds one weapon; name exactly one");
    }

    public MissionNumber Mission { get; }
    public Place Place { get; }

    /// <summary>With levels that count from 0, as the battle takes them.</summary>
    public List<(IEquipmentDescription Item, int Level)> Items { get; } = [];

    public Dictionary<TalentType, TalentLevelDescription> Talents { get; } = [];

    public int Health =>
        battle.Constants.PlayerHealth + Learnt(TalentType.MaxHp) + Items.Sum(worn => ((IHealthModifier)worn.Item.Levels[worn.Level]).IncreaseMaxHp);

    /// <summary>A second, while standing and shooting, with the critical hits that every hero has.</summary>
    public int Damage => (int)(battle.Constants.TicksPerSecond * Items.Sum(worn => DamagePerTick(worn.Item, worn.Level)));

    int Learnt(TalentType type) => Talents.GetValueOrDefault(type)?.Value ?? 0;

    double DamagePerTick(IEquipmentDescription item, int level)
    {
        var constants = battle.Constants;
        if (item is PetDescription pet)
            return pet.Levels[level].PetMod * battle.PetDPS[(int)pet.Rarity].Levels[level].BaseDps / PetDelay;
        if (item is not WeaponDescription weapon)
            return 0;

        var strength = battle.WeaponAttacks[(int)weapon.Rarity].Levels[level].BaseDps + Learnt(TalentType.Damage);
        var hit = (int)(weapon.Levels[level].PerkMod * strength * weapon.DelayAttackTicks / constants.TicksPerSecond);
        return hit * (1 + constants.PlayerCriticalChance * constants.PlayerCriticalDamagePercent) / (weapon.DelayAttackTicks + 1);
    }

    void Add(string name, int level, Names names)
    {
        if (Array.Find(battle.Talents, talent => $"{talent.Type}" == name) is { } talent)
        {
            Talents[talent.Type] = talent.Levels[IndexIn(talent.Levels.Length)];
            return;
        }

        var (slot, id) = ItemSlot.Find(name, names, Place, Enum.GetNames<TalentType>());
        var item = slot.ItemsIn(battle).First(item => item.Id == id);
        Items.Add((item, IndexIn(item.Levels.Count)));

        int IndexIn(int count) => level >= 1 && level <= count
            ? level - 1
            : throw new ContentException(Place, $"{name} has no level {level}; take one from 1 to {count}");
    }
}
