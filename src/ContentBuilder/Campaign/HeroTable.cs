using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Talents;

namespace ContentBuilder.Campaign;

/// <summary>
/// What an average player wears and has learnt on arriving at a mission: "1/3 bow-common:2 light-common:1 … Damage:1".
/// Damage and health follow from it by the battle's own formulas and are what missions are balanced against.
/// </summary>
sealed class HeroTable(BattleContent content)
{
    const float CriticalShare = 0.1f;
    const int PetDelay = 40;

    public List<Hero> Heroes { get; } = [];

    public Block Block => new("heroes", Read);

    void Read(SourceLine line)
    {
        foreach (var row in line.Below)
        {
            var things = row.Words.Skip(1).Select(word => word.Split(':')).Select(parts => parts.Length == 2 ? (Name: parts[0], Level: Values.Whole(parts[1], row.Place)) : throw row.Wrong("write each thing with its level, like bow-common:2")).ToList();
            Heroes.Add(Compute(MissionNumber.Read(row.Words[0], row.Place), things, row.Place));
        }
    }

    Hero Compute(MissionNumber mission, List<(string Name, int Level)> things, Place place)
    {
        var battle = content.Battle;
        var (health, flat, damage) = ((double)battle.Constants!.PlayerHealth, 0, 0.0);
        foreach (var (name, level) in things)
            if (Enum.TryParse<TalentType>(name, out var talent))
            {
                var value = battle.Talents.First(description => description.Type == talent).GetLevel(level).Value;
                if (talent == TalentType.Damage) flat += value;
                if (talent == TalentType.MaxHp) health += value;
            }
        foreach (var (name, level) in things)
        {
            if (Enum.TryParse<TalentType>(name, out _)) continue;
            if (content.Names.TryFind("weapon", name, out var id))
            {
                var weapon = battle.Weapons.First(weapon => weapon.Id == id);
                var values = weapon.Levels[level - 1];
                var hit = (int)(values.PerkMod * (content.Rarities.Value("weapon", (int)weapon.Rarity, level - 1) + flat) * weapon.DelayAttackTicks / battle.Constants.TicksPerSecond);
                damage += hit * (1 + ((CriticalShare + values.IncreaseCriticalDamageChancePercent) * (1 + values.IncreaseCriticalDamagePercent))) * battle.Constants.TicksPerSecond / (weapon.DelayAttackTicks + 1);
            }
            else if (content.Names.TryFind("pet", name, out id))
            {
                var pet = battle.Pets.First(pet => pet.Id == id);
                health += pet.Levels[level - 1].IncreaseMaxHp;
                damage += battle.PetDPS[(int)pet.Rarity].Levels[level - 1].BaseDps * (double)battle.Constants.TicksPerSecond / PetDelay;
            }
            else if (content.Names.TryFind("armor", name, out id)) health += battle.Armors.First(armor => armor.Id == id).Levels[level - 1].IncreaseMaxHp;
            else if (content.Names.TryFind("totem", name, out id)) health += battle.Totems.First(totem => totem.Id == id).Levels[level - 1].IncreaseMaxHp;
            else throw new ContentException(place, $"\"{name}\" is neither an item nor a talent");
        }
        return new Hero(mission, (int)damage, (int)health);
    }
}

/// <param name="Damage">A second, while standing and shooting.</param>
sealed record Hero(MissionNumber Mission, int Damage, int Health);
