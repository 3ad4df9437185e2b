using System.Reflection;
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.Utils;
using Xunit.Abstractions;

namespace Battle.Tests.Battles;

/// <summary>
/// Puts a hero on trial with and without each thing that it can have, and shows what that changes. Each thing must improve
/// what it is for, which the table marks with a star. To read it:
/// dotnet test tests/Battle.Tests --filter PerkReport --logger "console;verbosity=detailed"
/// </summary>
public class PerkReport(ITestOutputHelper output)
{
    static readonly Outfit Plain = new("a plain bow", _ => { });
    static readonly Outfit Accompanied = new("two pets and a buddy", room => room.WithPet().WithPet().WithBuddy());
    static readonly Outfit Sideways = new("shots to the sides", room => room.With(PlayerPassiveAbility.SideShot));
    static readonly Outfit Boomerang = new("a boomerang", room => (room.Data.Weapons[0].ReturnBullet, room.Data.Weapons[0].Piercing) = (true, 1));

    /// <summary>What a thing is for, by a part of its name; the first that fits counts. All else is for dealing damage.</summary>
    static readonly (Measure Purpose, string[] Names)[] Purposes =
    [
        (Measure.Dealt, ["FreezeCircle", "FreezeSword"]),
        (Measure.Taken, ["Freeze", "Shield", "DestroyingShoot", "Immortal", "SlowProjectile", "Dodge", "Wingman", "DecreaseDamage"]),
        (Measure.Healed, ["Heart", "BloodThirst"]),
        (Measure.Coins, ["Coins"]),
        (Measure.Experience, ["Experience"]),
        (Measure.Clearing, ["MoveThrough", "SpeedOfTheWing"]),
        (Measure.Surviving, ["ExtraLife"]),
    ];

    /// <summary>No rule reads these. The client gives the additional health, and only the weapon and the perks set the pace of shots.</summary>
    static readonly string[] NotForTheRules = ["HpBoost", "IncreaseMaxHp", "IncreaseMaxHpPercent", "IncreaseAttackSpeedPercent"];

    [Fact]
    public void Everything_that_a_hero_can_have_does_what_it_is_for()
    {
        Outfit[] things =
        [
            .. Perks(),
            .. Enum.GetValues<ArmorAbilities>().Where(trait => trait != ArmorAbilities.None).Select(Trait),
            .. Stats<WeaponLevelDescription>(room => room.Data.Weapons[0].Levels[0]),
            .. Stats<ArmorLevelDescription>(room => room.Data.Armors[0].Levels[0]),
            .. Stats<TotemLevelDescription>(room => room.Data.Totems[0].Levels[0]),
            new("Pet that shoots", room => room.WithPet()),
            new("Pet with a beam", room => room.WithPet().Data.Pets[0].Graph = Beam()),
            new("Buddy", room => room.WithBuddy()),
        ];

        List<string> faults = [];
        foreach (var group in things.GroupBy(BasisOf))
        {
            var before = new Trial(group.Key.Equip).Run();
            output.WriteLine($"{"",-46}{string.Concat(Enum.GetNames<Measure>().Select(name => $"{name,10} "))}");
            output.WriteLine($"{"A hero with " + group.Key.Name,-46}{string.Concat(before.Select(value => $"{value,10} "))}");

            foreach (var (thing, after) in group.AsParallel().AsOrdered().Select(thing => (thing, new Trial(group.Key.Equip + thing.Equip).Run())))
                if (!Report(thing, [.. after.Zip(before, (with, without) => with - without)]))
                    faults.Add(thing.Name);
        }

        Assert.True(
            faults is [],
            $"These don't do what they are for: {string.Join(", ", faults)}. For something new, say in {nameof(Purposes)} what it is for, and give its "
            + $"figures a default that shows here, or a value in {nameof(Trial)}.");
    }

    /// <summary>Writes the row of a thing; false when it doesn't do what it is for.</summary>
    bool Report(Outfit thing, int[] changes)
    {
        var purpose = Purposes.FirstOrDefault(purpose => purpose.Names.Any(thing.Name.Contains)).Purpose;
        var cells = changes.Select((change, column) => $"{change,10:+0;-0;.}{(column == (int)purpose ? '*' : ' ')}");
        output.WriteLine($"{thing.Name,-46}{string.Concat(cells)}");
        return Math.Sign(changes[(int)purpose]) == (purpose is Measure.Taken or Measure.Clearing ? -1 : 1);
    }

    /// <summary>Some things have an effect only together with another.</summary>
    static Outfit BasisOf(Outfit thing) => thing.Name switch
    {
        var name when name == "Wingman" || name.StartsWith("Spirit") => Accompanied,
        "BouncyWall" => Sideways,
        "Weapon DamageWhenBulletBackPercent" => Boomerang,
        _ => Plain,
    };

    static IEnumerable<Outfit> Perks() =>
        from perk in PlayerPassiveAbilityHelper.Names.Zip(PlayerPassiveAbilityHelper.Values)
        where perk.Second != PlayerPassiveAbility.Undefined && !NotForTheRules.Contains(perk.First)
        select new Outfit(perk.First, room => room.With(perk.Second));

    static Outfit Trait(ArmorAbilities trait) => new(trait.ToString(), room => Dress(room).Data.Armors[0].Levels[0].Abilities = trait);

    /// <summary>Every number that an item shows to its owner.</summary>
    static IEnumerable<Outfit> Stats<T>(Func<Room, T> levelOf) =>
        from field in typeof(T).GetFields()
        where field.IsDefined(typeof(StatsFieldAttribute)) && !field.FieldType.IsEnum && !NotForTheRules.Contains(field.Name)
        let value = field.FieldType == typeof(int) ? (object)30 : field.Name.EndsWith("Ticks") ? 150f : 0.5f
        select new Outfit(typeof(T).Name.Replace("LevelDescription", " ") + field.Name, room => field.SetValue(levelOf(Dress(room)), value));

    static Room Dress(Room room)
    {
        room.Player.Armors = [new Armor { Id = BattleData.Armor }];
        room.Player.Totems = [new Totem { Id = BattleData.Totem }];
        return room;
    }

    static GraphDescription Beam() => GraphText.DescribeWhole($"""
        length FloatNode 0=6
        width FloatNode 0=0.5
        ticks IntNode 0=20
        pause IntNode 0=9
        find Pets.Behaviours.FindTargetNode
        beam Pets.Behaviours.LineAttackNode! 0={BattleData.Line}
        start:0 > find:0
        find:1 > beam:0
        find:2 > find:0
        length:0 > beam:3
        width:0 > beam:4
        ticks:0 > beam:5
        pause:0 > beam:6
        beam:1 > find:0
        beam:2 > find:0
        """);

    sealed record Outfit(string Name, Action<Room> Equip);
}
