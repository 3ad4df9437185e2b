/*
 * These tests put fire, poison, lightning or frost on enemies in a quiet room and count the ticks
 * until it hurts, ends or may come again. The effects enter by different doors: a hit through
 * DamageHelpers, an input, a component written directly and FreezeHelper. Results are read from
 * the component tables of the enemies, from DamageOutput and from the lost health.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

public class StatusTests
{
    [Fact]
    public void One_burning_hit_never_hurts_twice()
    {
        var room = DamageTests.Quiet(new Room().Place(BattleData.Dummy, 5.5f, 7f));
        var enemy = room.State.Enemies.Single();
        Burn(room);
        // A hit of 100 leaves a fire of 20. The hit itself takes no health here, as the zero
        // damage below shows.
        Assert.Equal(20, room.State.Enemies.FireDamage[enemy].Damage);
        // The fire is still there after 10 runs and gone after 11, just before it would have hurt.
        room.Run(10);
        Assert.True(room.State.Enemies.FireDamage.Contains(enemy));
        room.Run(1);
        Assert.False(room.State.Enemies.FireDamage.Contains(enemy));
        Assert.Equal([0], ShootingTests.Damage(room));

        // A stream of hits keeps the fire alive: a hurt every 11 ticks.
        for (var i = 0; i < 34; i++)
        {
            Burn(room);
            room.Run(1);
        }

        // In 34 runs there is room for three hurts, at 11, 22 and 33, and 3 times 20 is 60.
        Assert.Equal([60], ShootingTests.Damage(room));
    }

    [Fact]
    public void Poison_for_the_whole_room_hurts_at_once_and_then_every_16_ticks()
    {
        var room = DamageTests.Quiet(new Room().Place(BattleData.Dummy, 5.5f, 7f));
        var hurts = new List<int>();
        room.OnOutput += output =>
        {
            if (output is DamageOutput)
                hurts.Add(output.Tick);
        };
        // The next hurt would fall on tick 67, within the 70 runs but after the 60 ticks of
        // poison, so the list ends at 51.
        room.Add(new EffectToAllEnemiesInput { Ability = DamageAbility.Poison, Ticks = 60, Damage = 2 }).Run(70);
        Assert.Equal([3, 19, 35, 51], hurts); // runs 2, 18, 34 and 50
        Assert.Equal(0, room.State.Enemies.PoisonDamage.Count);
    }

    [Fact]
    public void Lightning_reaches_all_who_stand_near()
    {
        // Struck at 0; the others at exactly 3, at 3.1, and near but not counted.
        var room = DamageTests.Quiet(new Room().Place(BattleData.Dummy, 2f, 9f).Place(BattleData.Dummy, 5f, 9f).Place(BattleData.Dummy, 2f, 12.1f)
            .Place(BattleData.Dummy, 2f, 11f));
        var enemies = room.State.Enemies.ToArray();
        // This dummy is only 2 cells away, so nothing but the mark can spare it. The reach of 3
        // includes its edge, and the struck enemy is hurt as well.
        room.State.Enemies.IgnoreToExit[enemies[3]] = default;
        room.State.Enemies.LightningDamage[enemies[0]] = new LightningDamageComponent { Damage = 7 };
        room.Run(2);
        Assert.Equal([7, 7, 0, 0], ShootingTests.Damage(room));
    }

    [Fact]
    public void A_freeze_is_not_renewed_until_its_pause_is_over()
    {
        var room = DamageTests.Quiet(new Room().Place(BattleData.Dummy, 5.5f, 7f));
        var enemy = room.State.Enemies.Single();
        FreezeHelper.FreezeEnemy(room.State, enemy);
        var frozen = new List<int>();
        for (var tick = 0; tick < 45; tick++)
        {
            if (room.State.Enemies.Freeze.Contains(enemy))
                frozen.Add(tick);
            FreezeHelper.FreezeEnemy(room.State, enemy);
            room.Run(1);
        }

        // A freeze outlasts 10 runs. The first is set before the loop and seen after 0 to 10 runs,
        // 11 times; the second is set in round 31 after the check, so it is seen from round 32 on,
        // 10 times. The calls in between change nothing.
        Assert.Equal([.. Enumerable.Range(0, 11), .. Enumerable.Range(32, 10)], frozen);
    }

    static void Burn(Room room) => DamageHelpers.DamageToEnemy(room.State, room.State.Enemies.Single(),
        new DamageInfo { PureDamage = 100, Ability = DamageAbility.Fire, Kind = DamageKind.Ranged }, room.Hero);
}
