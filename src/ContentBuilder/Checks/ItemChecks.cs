using ContentBuilder.Battle;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Checks;

/// <summary>Weapons, armours, totems and pets.</summary>
sealed class ItemChecks(ContentBuild content) : ContentChecks(content)
{
    /// <summary>A faster bullet can pass through a small monster between two ticks.</summary>
    const int FastestShot = 20;

    /// <summary>Screens show these values, but no rule of the battle reads them.</summary>
    static readonly string[] deadStats = ["IncreaseAttackSpeedPercent", "IncreaseMoreCoinsPercent"];

    public override void Run()
    {
        foreach (var slot in ItemSlot.All)
        {
            var items = slot.ItemsIn(Battle);
            if (items.All(item => item.Id == ItemSlot.BareId))
                Refuse(FileOf("battle/items.txt"), $"battles have no {slot.Word} to drop; add a kind");
            if ((slot == ItemSlot.Weapon || slot == ItemSlot.Armor) && items.All(item => item.Id != ItemSlot.BareId))
                Refuse(FileOf("battle/items.txt"), $"a hero without gear has no {slot.Word}; add \"{slot.Word} Undefined\"");
            if (items.SkipLast(1).FirstOrDefault(item => item.Id == ItemSlot.BareId) is { } bare)
                Refuse(bare, $"a wheel of fortune could offer what nobody can own; let \"{slot.Word} Undefined\" stand behind the other kinds");
            foreach (var item in items)
                CheckStats(item);
        }
        foreach (var weapon in Battle.Weapons)
            CheckWeapon(weapon, weapon.Levels[0]);
        foreach (var pet in Battle.Pets)
            CheckPet(pet, pet.Levels[0]);
    }

    void CheckStats(IEquipmentDescription item)
    {
        const string Main = "MainSpecification";
        var level = item.Levels[0];
        foreach (var stat in deadStats.Where(Has))
            Refuse(level, stat, $"{stat} has no effect; take it out");
        if (item.Id == ItemSlot.BareId)
            return;

        var main = $"{item.GetType().GetField(Main)!.GetValue(item)}";
        if (!main.Split(", ").All(stat => Has(stat) || Has(stat.Replace("IncreaseDamageTo", "IncreaseDPSTo"))))
            Refuse(item, Main, $"{Main} {main} is a value that this item lacks, so the talent does nothing for it; name one that it has");

        bool Has(string stat) => level.GetType().GetField(stat) is { } field && Convert.ToDouble(field.GetValue(level)) != 0;
    }

    void CheckWeapon(WeaponDescription weapon, WeaponLevelDescription level)
    {
        var name = weapon.Type;
        if (weapon.Ability.Front < 1)
            Refuse(weapon, nameof(weapon.Ability), $"{name} shoots nothing to the front; write Ability.Front 1");
        if (weapon.Aimed != AttackFocusType.Aimed)
            Refuse(weapon, nameof(weapon.Aimed), $"{name} shoots to the right wherever the enemy is; write Aimed");
        if (level.PerkMod <= 0)
            Refuse(level, nameof(level.PerkMod), $"{name} does no damage; write a PerkMod above 0");

        foreach (var (perk, has) in new[] { (nameof(weapon.Piercing), weapon.Piercing > 0), (nameof(weapon.Ricochet), weapon.Ricochet > 0) })
            if (has)
                Refuse(weapon, perk, $"the perk {perk} would do nothing for {name}; take it out");

        if (weapon.DelayAttackTicks < 1)
            Refuse(weapon, nameof(weapon.DelayAttackTicks), $"{name} does no damage; write DelayAttackTicks above 0");
        if (weapon.DelayFirstAttackTicks * 4 < weapon.DelayAttackTicks * 3)
            Refuse(weapon, nameof(weapon.DelayFirstAttackTicks),
                "whoever keeps tapping shoots faster than one who stands still; make the first delay at least three quarters of DelayAttackTicks");
        if (level is { IncreaseAttackSpeedAtStartForTimeTicks: > 0, IncreaseAttackSpeedAtStartForTimePercent: <= 0 })
            Refuse(level, nameof(level.IncreaseAttackSpeedAtStartForTimeTicks),
                $"{name} would shoot every tick at the start; add {nameof(level.IncreaseAttackSpeedAtStartForTimePercent)}, a factor of the delay");

        var mistake = Array.Find(Battle.Bullets, bullet => bullet.Id == level.BulletId) switch
        {
            null => "shoots nothing; add a BulletId",
            { Type: not BulletType.Target } => "loses the shots that perks add to its arrows; take a bullet of the type Target",
            { MoveDistancePerSecond: <= 0 or > FastestShot } =>
                $"shoots a bullet that stands, or passes through small monsters; give it a speed up to {FastestShot}",
            _ => null,
        };
        if (mistake != null)
            Refuse(level, nameof(level.BulletId), $"{name} {mistake}");
    }

    void CheckPet(PetDescription pet, PetLevelDescription level)
    {
        if (level.PetMod <= 0)
            Refuse(level, nameof(level.PetMod), $"{pet.Type} does no damage; write a PetMod above 0");

        new GraphChecks(Content, pet.Graph!).Run();
        foreach (var step in Content.Battle.BehaviourOf(pet.Graph!).Steps)
            foreach (var element in step.Fields.Keys.Intersect(["IsFire", "IsPoison", "IsLightning"]).Select(step.Verb!.WordFor))
                Refuse(step.Place, $"a pet's {element} does no damage and keeps the hero's own off; take it out");
    }
}
