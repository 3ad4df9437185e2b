/*
 * Pins down how perks are stored and counted, since saved games depend on their names, places and
 * bits. Stored lists the known perks in order with their bits and is compared with what
 * PlayerPassiveAbilityHelper reports, so moving a perk or changing its bit fails the test. The
 * other tests cover the text and JSON forms of a set of perks, and PlayerAbilities, which counts
 * how often each perk is held.
 */
using System.Numerics;
using Kalvo.Engine.Descriptions;
using Newtonsoft.Json;
using static Kalvo.Engine.Descriptions.PlayerPassiveAbility;

namespace Battle.Tests.Data;

public class PassiveAbilityTests
{
    /// <summary>The perks after Undefined, in the order of their declaration, each with its bit.</summary>
    const string Stored = """
        AttackBoostMajor 0, AttackBoostMinor 1, AttackBoostAfterDamage 51, AttackSpeedBoostMajor 2, AttackSpeedBoostMinor 3, HpBoost 4,
        StrongHeart 5, BloodThirst 6, CriticalMinor 7, CriticalMajor 8, CriticalAfterDamage 52, Piercing 9, BouncyWall 10, Ricochet 11,
        MultiShot 12, FrontShot 13, BackShot 14, SideShot 15, FrontDiagonalShot 16, BackDiagonalShot 17, FreezeSword 18, PoisonSword 19,
        FireSword 20, LightningSword 21, FreezeCircle 22, PoisonCircle 23, FireCircle 24, LightningCircle 25, Fire 26, Lightning 27,
        Freeze 28, Poison 29, HolyTouch 33, HolyDeath 34, DeathBomb 35, Shield 36, DestroyingShoot 55, MoveThroughWalls 37,
        MoveThroughWater 38, SpeedOfTheWing 56, ImmortalStar 39, ImmortalOnStart 53, ImmortalAfterDamage 54, SlowProjectile 40,
        HeadShot 41, Dodge 42, ExtraLife 43, Wingman 44, IncreaseCoins 57, IncreaseExperience 58, SpiritAttackBoost 45,
        SpiritAttackSpeedBoost 46, SpiritFrontArrow 47, SpiritCriticalBoost 48, SpiritMultiShot 49, SpiritDiagonalFront 50
        """;

    [Fact]
    public void The_text_form_is_the_one_that_stored_lists_use()
    {
        Assert.Equal("Undefined", Undefined.ToString());
        // The names come in the order of the bits, MultiShot 12 before FrontShot 13, whichever
        // operand stands first.
        Assert.Equal("MultiShot, FrontShot", (FrontShot | MultiShot).ToString());
        Assert.Equal("CriticalBoostAfterDamage", CriticalAfterDamage.ToString());
        Assert.Equal("Kalvo.Engine.Descriptions.PlayerPassiveAbility", (MultiShot | Shield).ToString());
        Assert.Equal("1073741824", ((PlayerPassiveAbility)(1L << 30)).ToString());
    }

    [Fact]
    public void Every_perk_keeps_its_place_and_its_bit()
    {
        // Log2 turns a value with a single bit into the number of that bit. Undefined has no bit,
        // for which Log2 also gives 0, so it is skipped.
        var perks = PlayerPassiveAbilityHelper.Names.Zip(PlayerPassiveAbilityHelper.Values, (name, value) => $"{name} {BitOperations.Log2((ulong)value.Value)}")
            .Skip(1).ToList();
        var known = Stored.Split(',', StringSplitOptions.TrimEntries);
        foreach (var (place, perk) in known.Index())
            Assert.True(perk == perks.ElementAtOrDefault(place),
                $"Stored games have \"{perk}\" where now is \"{perks.ElementAtOrDefault(place)}\"; declare a new perk last.");
        // The loop has already matched the known perks, so a different count here means new ones
        // at the end, and the message gives the text to add.
        Assert.True(perks.Count == known.Length,
            $"From now on, games are stored with new perks. Add to the end of {nameof(Stored)}: {string.Join(", ", perks.Skip(known.Length))}");
    }

    [Fact]
    public void Perks_become_numbers_and_ways_to_move()
    {
        // Bit 31 alone comes out as -2147483648, with its sign carried into the upper half. No
        // perk in Stored uses the bits 30 to 32.
        Assert.Equal(int.MinValue, ((PlayerPassiveAbility)(1L << 31)).Value);
        Assert.Equal((MoveAbility)3, (MoveThroughWalls | MoveThroughWater | Dodge).ToMoveAbility());
    }

    [Fact]
    public void Abilities_are_counted_one_by_one()
    {
        var held = new PlayerAbilities();
        held.AddAbilities(FireCircle);
        held.AddAbilities(FireCircle | Shield);
        // Count takes a single perk; for a combination it gives 0, even when both parts are held.
        Assert.Equal((2, 1, 0), (held.Count(FireCircle), held.Count(Shield), held.Count(FireCircle | Shield)));

        // Dodge isn't held, and removing it changes nothing. FireCircle goes from 2 to 1 and
        // therefore stays in Abilities.
        held.RemoveAbilities(FireCircle | Dodge);
        Assert.Equal(FireCircle | Shield, held.Abilities);
        held.RemoveAbilities(FireCircle);
        held.RemoveAbilities(FireCircle);
        Assert.Equal(Shield, held.Abilities);

        // The count is a byte and stops at 255. If it wrapped around, 300 additions would leave
        // 300 - 256 = 44.
        for (var i = 0; i < 300; i++)
            held.AddAbilities(Dodge);
        Assert.Equal(255, held.Count(Dodge));

        var pairs = new List<KeyValuePair<PlayerPassiveAbility, byte>>();
        foreach (var pair in held)
            pairs.Add(pair);
        // Enumerating gives a pair for each known value, including those with a count of 0, which
        // the next line filters out.
        Assert.Equal(PlayerPassiveAbilityHelper.Values, pairs.Select(pair => pair.Key));
        Assert.Equal([(Shield, 1), (Dodge, 255)], pairs.Where(pair => pair.Value > 0).Select(pair => (pair.Key, (int)pair.Value)));
    }

    [Fact]
    public void Both_read_back_from_JSON()
    {
        // The bits are split into two halves of 32: MultiShot is bit 12, 2^12 = 4096, and Shield
        // is bit 36, so bit 4 of the second half, 2^4 = 16.
        Assert.Equal("""{"Ability0":4096,"Ability1":16}""", JsonConvert.SerializeObject(MultiShot | Shield));
        Assert.Equal(MultiShot | Shield, JsonConvert.DeserializeObject<PlayerPassiveAbility>("""{"Ability0":4096,"Ability1":16}"""));

        var held = new PlayerAbilities();
        held.AddAbilities(MultiShot | Shield);
        // Adding Shield again gives the perks different counts, 1 and 2, so the value is more than
        // a set of flags.
        held.AddAbilities(Shield);
        Assert.Equal(held, JsonConvert.DeserializeObject<PlayerAbilities>(JsonConvert.SerializeObject(held)));
    }
}
