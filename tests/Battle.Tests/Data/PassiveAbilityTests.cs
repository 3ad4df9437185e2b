using Kalvo.Engine.Descriptions;
using Newtonsoft.Json;
using static Kalvo.Engine.Descriptions.PlayerPassiveAbility;

namespace Battle.Tests.Data;

public class PassiveAbilityTests
{
    [Fact]
    public void The_text_form_is_the_one_that_stored_lists_use()
    {
        Assert.Equal("Undefined", Undefined.ToString());
        Assert.Equal("MultiShot, FrontShot", (FrontShot | MultiShot).ToString());
        Assert.Equal("CriticalBoostAfterDamage", CriticalAfterDamage.ToString());
        Assert.Equal("Kalvo.Engine.Descriptions.PlayerPassiveAbility", (MultiShot | Shield).ToString());
        Assert.Equal("1073741824", ((PlayerPassiveAbility)(1L << 30)).ToString());
    }

    [Fact]
    public void The_bits_and_the_order_of_the_named_values_are_fixed()
    {
        Assert.Equal(57, PlayerPassiveAbilityHelper.Values.Length);
        Assert.Equal((1L << 51, "AttackBoostAfterDamage"), (PlayerPassiveAbilityHelper.Values[3].Value, PlayerPassiveAbilityHelper.Names[3]));
        Assert.Equal((1L << 50, "SpiritDiagonalFront"), (PlayerPassiveAbilityHelper.Values[56].Value, PlayerPassiveAbilityHelper.Names[56]));
        Assert.Equal(int.MinValue, ((PlayerPassiveAbility)(1L << 31)).Value);
        Assert.Equal((MoveAbility)3, (MoveThroughWalls | MoveThroughWater | Dodge).ToMoveAbility());
    }

    [Fact]
    public void Abilities_are_counted_one_by_one()
    {
        var held = new PlayerAbilities();
        held.AddAbilities(FireCircle);
        held.AddAbilities(FireCircle | Shield);
        Assert.Equal((2, 1, 0), (held.Count(FireCircle), held.Count(Shield), held.Count(FireCircle | Shield)));

        held.RemoveAbilities(FireCircle | Dodge);
        Assert.Equal(FireCircle | Shield, held.Abilities);
        held.RemoveAbilities(FireCircle);
        held.RemoveAbilities(FireCircle);
        Assert.Equal(Shield, held.Abilities);

        for (var i = 0; i < 300; i++)
            held.AddAbilities(Dodge);
        Assert.Equal(255, held.Count(Dodge));

        var pairs = new List<KeyValuePair<PlayerPassiveAbility, byte>>();
        foreach (var pair in held)
            pairs.Add(pair);
        Assert.Equal(57, pairs.Count);
        Assert.Equal([(Shield, 1), (Dodge, 255)], pairs.Where(pair => pair.Value > 0).Select(pair => (pair.Key, (int)pair.Value)));
    }

    [Fact]
    public void Both_read_back_from_JSON()
    {
        Assert.Equal("""{"Ability0":4096,"Ability1":16}""", JsonConvert.SerializeObject(MultiShot | Shield));
        Assert.Equal(MultiShot | Shield, JsonConvert.DeserializeObject<PlayerPassiveAbility>("""{"Ability0":4096,"Ability1":16}"""));

        var held = new PlayerAbilities();
        held.AddAbilities(MultiShot | Shield);
        held.AddAbilities(Shield);
        Assert.Equal(held, JsonConvert.DeserializeObject<PlayerAbilities>(JsonConvert.SerializeObject(held)));
    }
}
