/*
 * Checks the timing and size of what enemies, saws, shooting walls and line attacks do to the
 * hero. The test class is built anew for each test, so the room and the hit list start fresh. The
 * constructor subscribes to the room's outputs, and a test then places its enemies, runs ticks and
 * compares the recorded ticks and damages. Setup has to come before Run, because the exact ticks
 * are part of what is checked.
 */
using Battle.Tests.Battles;
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

/// <summary>How enemies and traps hurt a hero who stands at (5.5, 2.5), doesn't shoot, and feels every hit in full.</summary>
public class EnemyTests
{
    readonly Room room = DamageTests.Quiet(new Room { Player = { Health = 10_000, TotalHealth = 10_000 } }.Place(BattleData.Dummy, 0.5f, 15.5f));
    /// <summary>
    /// Filled by the handler below without looking at who was hurt, so damage to enemies lands here
    /// too.
    /// </summary>
    readonly List<(int Tick, int Damage)> hits = [];

    public EnemyTests()
    {
        // With both cooldowns at zero, the gaps between hits come from the attackers and not from
        // the hero's own protection.
        room.Data.Constants.PlayerTicksBetweenDamage = 0;
        room.Data.Constants.DecDamageCooldownTicks = 0;
        room.OnOutput += output =>
        {
            if (output is DamageOutput hit)
                hits.Add((hit.Tick, hit.Damage));
        };
    }

    [Fact]
    public void Of_those_who_touch_a_hero_one_hurts_it_every_15_ticks()
    {
        room.Data.Enemies[0].Levels[0].MeleeDamage = 10;
        room.Modifiers.IncreaseEnemyDamage = 5;
        room.Modifiers.IncreaseEnemyDamagePercent = 0.5f;

        room.Place(BattleData.Dummy, 5.9f, 2.5f).Place(BattleData.Dummy, 5.1f, 2.5f).Run(40);

        // (10 + 5) * 1.5 = 22.5 arrives as 22. Two dummies touch the hero, yet there is one hit
        // per 15 ticks, and the next, at 46, lies past the run.
        Assert.Equal([(1, 22), (16, 22), (31, 22)], hits);
    }

    [Fact]
    public void A_saw_without_a_track_stands_still_and_hurts()
    {
        room.Place(BattleData.Saw, 5.5f, 2.9f).Run(40);

        Assert.Equal([(3, 10), (18, 10), (33, 10)], hits);
        Assert.Equal(new Point2F(5.5f, 2.9f), room.State.Enemies.Positions.Last().Component.Position);
    }

    [Fact]
    public void A_saw_turns_at_both_ends_of_its_track()
    {
        room.Place(BattleData.Saw, 4f, 9f, """{"Orientation":1,"From":1,"To":3}""");

        // The query has a side effect, one tick per sample, so ToArray is needed: without it every
        // later Min, Max or All would run the room again.
        var places = Enumerable.Range(0, 110).Select(_ => room.Run(1).State.Enemies.Positions.Last().Component.Position).ToArray();

        Assert.All(places, place => Assert.Equal(9f, place.Y));
        // The track is counted from the starting place: 4 - 1 = 3 and 4 + 3 = 7.
        Assert.Equal((3f, 7f), (MathF.Round(places.Min(place => place.X), 1), MathF.Round(places.Max(place => place.X), 1)));
    }

    [Fact]
    public void A_wall_shoots_after_its_delay_and_then_at_its_pace()
    {
        const string shots = """{"StartDelay":10,"Delay":20,"BulletId":4,"ShootDirections":[{"Degree":270,"Count":1,"FlightLength":5}]}""";

        room.Place(BattleData.ShootingWall, 5.5f, 5.5f, shots).Run(75);

        Assert.Equal([12, 33, 54, 75], room.Log.Where(entry => entry.Name == nameof(SpawnBulletOutput)).Select(entry => entry.Tick));
        // Four bullets but three hits, since the last one is spawned in the final tick.
        Assert.Equal([10, 10, 10], hits.Select(hit => hit.Damage));
    }

    [Theory]
    [InlineData(3, 1, new[] { 3 })] // made in tick 1: its second run
    [InlineData(7, 2, new[] { 4, 7 })]
    [InlineData(2, 0, new[] { 2, 3 })]
    public void A_line_strikes_after_each_of_its_pauses(int ticks, int pause, int[] expected)
    {
        var line = new AttackDef { BulletId = BattleData.Line, LineLength = 4f, LineWidth = 0.2f, LineTicks = ticks, LineDelayTicks = pause };
        // It starts at y 6 and is 4 long, so it ends at y 2, just past the hero. With a pause of
        // 2, runs 3 and 6 strike, which are ticks 4 and 7.
        room.State.AttackLines.CreateLine(new Point2F(5.5f, 6f), new Point2F(5.5f, 5f), ActorType.Enemy, new GenerateDamageInfo { Damage = 9 }, line);

        room.Run(ticks + 1);

        Assert.Equal(expected, hits.Select(hit => hit.Tick));
        Assert.Equal(0, room.State.AttackLines.Count);
    }

    [Fact]
    public void Who_is_out_of_reach_neither_hurts_nor_is_hit_until_it_is_back()
    {
        room.Data.Enemies.Single(enemy => enemy.Id == BattleData.Hound).Graph = GraphText.DescribeWhole("""
            away Enemies.Behaviours.IgnoreToPlayerNode 0=true
            wait Enemies.Behaviours.WaitNode
            ticks IntNode 0=35
            back Enemies.Behaviours.IgnoreToPlayerNode
            start:0 > away:0
            away:1 > wait:0
            ticks:0 > wait:2
            wait:1 > back:0
            """);
        room.Data.Constants.SwordAbilityRotationDegreePerTick = 0f;
        room.With(PlayerPassiveAbility.FireSword).Place(BattleData.Hound, 6f, 2.5f).Run(1);
        // Drops whatever was dealt in the first tick, so that the list holds what happens after
        // the hound has gone out of reach.
        hits.Clear();

        room.Run(50);

        Assert.Equal([40, 15], hits.Select(hit => hit.Damage)); // the blade, then its touch
        Assert.All(hits, hit => Assert.True(hit.Tick > 36));
    }

    [Fact]
    public void An_aim_scatters_within_its_circle_and_its_cone()
    {
        Point2F enemy = new(2f, 9f), hero = new(6f, 6f);

        var aims = Enumerable.Range(0, 500).Select(_ => EnemyHelpers.GetTargetPosition(room.State, enemy, hero, attackRadius: 20f, targetRadius: 2f)).ToArray();
        // The hero is 5 away, where a circle of 2 alone would allow about 23 degrees to either
        // side, so it is the cone that sets the limit of 10.
        var angles = aims.Select(aim => MathHelpers.Rad2Deg(MathHelpers.GetAngleRadian(enemy, aim) - MathHelpers.GetAngleRadian(enemy, hero))).ToArray();

        Assert.InRange(aims.Max(aim => MathHelpers.Distance(aim, hero)), 1.9f, 2.001f);
        Assert.InRange(angles.Max(), 9f, 10.01f);
        Assert.InRange(angles.Min(), -10.01f, -9f);
    }
}
