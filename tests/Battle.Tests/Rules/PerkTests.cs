/*
 * Checks the hero's passive abilities: circling orbs, walking through walls, shields, immortality,
 * healing by kills and armour that strikes nearby. Abilities are given when the room is set up, by
 * a direct call or as an input, and the tests then read the hero's components or the enemies'
 * burns. Copies of an ability are counted, and its effect lasts until the last copy is removed.
 * Times are in ticks, 30 to the second.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;

namespace Battle.Tests.Rules;

public class PerkTests
{
    [Fact]
    public void Orbs_share_out_the_circle()
    {
        var room = new Room().With(PlayerPassiveAbility.FireCircle);
        var players = room.State.Players;
        Player.AddAbility(room.State, room.Hero, PlayerPassiveAbility.FreezeCircle);
        // The kinds share half a circle: 180 / 2 = 90 degrees apart for two, 180 / 3 = 60 for
        // three.
        Assert.Equal((0f, 90f), (players.FireCircles[room.Hero].Angle, players.FreezeCircles[room.Hero].Angle));
        Player.AddAbility(room.State, room.Hero, PlayerPassiveAbility.LightningCircle);
        // Places follow a fixed order of kinds and not the order of picking up: lightning came
        // last but stands at 0.
        Assert.Equal((0f, 60f, 120f), (players.LightningCircles[room.Hero].Angle, players.FireCircles[room.Hero].Angle,
            players.FreezeCircles[room.Hero].Angle));

        var bodies = room.State.Physics.Bodies.Count();
        // Both flags go in one call. The remaining kind moves back to 0, and one physics body per
        // removed kind disappears.
        Player.RemoveAbility(room.State, room.Hero, PlayerPassiveAbility.LightningCircle | PlayerPassiveAbility.FireCircle);
        Assert.Equal(0f, players.FreezeCircles[room.Hero].Angle);
        Assert.Equal(bodies - 2, room.State.Physics.Bodies.Count());
    }

    [Fact]
    public void An_orb_hurts_once_per_touch()
    {
        var room = DamageTests.Quiet(new Room().With(PlayerPassiveAbility.PoisonCircle).Place(BattleData.Dummy, 7.5f, 2.5f));
        room.Run(10);
        // The list has a single entry although the run lasts ten ticks, so staying in touch does
        // not hurt again.
        Assert.Equal([6], ShootingTests.Damage(room)); // 15 percent of 40
        Assert.Equal(8, room.State.Enemies.PoisonDamage[room.State.Enemies.Single()].Damage);
    }

    [Fact]
    public void A_second_copy_only_counts()
    {
        var room = new Room().With(PlayerPassiveAbility.FireCircle, PlayerPassiveAbility.FireCircle);
        var players = room.State.Players;
        Assert.Equal(2, players.Abilities[room.Hero].Count(PlayerPassiveAbility.FireCircle));
        // The second copy adds no orbs. It does mean that two removals are needed before the
        // component goes.
        Assert.Equal(0, players.FireCircles[room.Hero].Additional);
        Player.RemoveAbility(room.State, room.Hero, PlayerPassiveAbility.FireCircle);
        Assert.True(players.FireCircles.Contains(room.Hero));
        Player.RemoveAbility(room.State, room.Hero, PlayerPassiveAbility.FireCircle);
        Assert.False(players.FireCircles.Contains(room.Hero));
    }

    [Fact]
    public void Who_moves_through_walls_does_so_until_the_last_copy_is_gone()
    {
        var room = new Room().With(PlayerPassiveAbility.MoveThroughWalls, PlayerPassiveAbility.MoveThroughWalls).Put(BattleData.Wall, (5, 4));
        // At 4 cells a second, 30 ticks carry the hero from y 2.5 to about 6.5, through the block
        // at y 4 to 5 and clear of it.
        for (var i = 0; i < 30; i++)
            room.Add(new MoveInput { Direction = 90f }).Step();
        Assert.True(room.State.Players.Positions[room.Hero].Position.Y > 6f);

        Player.RemoveAbility(room.State, room.Hero, PlayerPassiveAbility.MoveThroughWalls);
        // One copy is left, so the body still ignores walls.
        Assert.Equal(0, (int)(room.State.Players.Physics[room.Hero].Body.Mask & CollisionMask.WallObstacle));
        Player.RemoveAbility(room.State, room.Hero, PlayerPassiveAbility.MoveThroughWalls);
        for (var i = 0; i < 60; i++)
            room.Add(new MoveInput { Direction = 270f }).Step();
        // Walking back, the hero is now stopped by the lower edge of the block at y 5, with its
        // centre 0.4 away.
        Assert.Equal(5.4f, room.State.Players.Positions[room.Hero].Position.Y, 0.05f);
    }

    [Fact]
    public void A_shield_stops_enemy_bullets()
    {
        // The round without a shield proves that the bullet does hit, for 10 of 100. Otherwise the
        // round with it would show nothing.
        foreach (var hasShield in new[] { false, true })
        {
            var room = new Room().Place(BattleData.Dummy, 5.5f, 15f);
            if (hasShield)
                room.With(PlayerPassiveAbility.Shield);
            DamageTests.Quiet(room);
            room.State.Bullets.Attack(new()
            {
                Attacker = room.State.Enemies.Single(), AttackerActorType = ActorType.Enemy, BulletId = BattleData.EnemyBullet, Radius = 0.1f,
                DistancePerSecond = 5f,
                StartPosition = new Point2F(10f, 2.5f), ExactTargetPosition = new Point2F(0f, 2.5f), Damage = new GenerateDamageInfo { Damage = 10 },
            }, new WeaponAbility { Front = 1 }, default);
            // The bullet has 4.5 cells to go at 5 a second, about 27 ticks, so 60 leave room to
            // spare.
            room.Run(60);
            Assert.Equal(hasShield ? 100 : 90, room.Health);
        }
    }

    [Fact]
    public void The_star_starts_with_its_vulnerable_phase()
    {
        var room = new Room().With(PlayerPassiveAbility.ImmortalStar).Place(BattleData.Dummy, 5.5f, 15f);
        DamageTests.Quiet(room);
        Assert.False(room.State.Players.Immortals.Contains(room.Hero));
        // Ticks are divided as whole numbers, so up to 29 ticks beyond the full seconds do not
        // matter. The second call starts where the first one stopped, at the beginning of the
        // immortal phase.
        Assert.Equal(10, Length(false) / 30);
        Assert.Equal(2, Length(true) / 30);

        // Counts the ticks for which the state holds, starting from now. It returns only when the
        // state changes.
        int Length(bool isImmortal)
        {
            for (var i = 0; ; i++, room.Run(1))
                if (room.State.Players.Immortals.Contains(room.Hero) != isImmortal)
                    return i;
        }
    }

    [Fact]
    public void Nobody_stays_immortal_without_the_star()
    {
        var room = new Room().With(PlayerPassiveAbility.ImmortalStar).Place(BattleData.Dummy, 5.5f, 15f);
        Assert.True(DamageTests.Quiet(room).RunUntil(r => r.State.Players.Immortals.Contains(r.Hero), 400));
        Player.RemoveAbility(room.State, room.Hero, PlayerPassiveAbility.ImmortalStar);
        // No tick is run in between: the removal itself has to clear the mark, since no star is
        // left to end the phase.
        Assert.False(room.State.Players.Immortals.Contains(room.Hero));
    }

    [Fact]
    public void Immortality_at_the_start_ends_on_its_last_tick()
    {
        var room = new Room().With(PlayerPassiveAbility.ImmortalOnStart).Place(BattleData.Dummy, 5.5f, 15f);
        // The pair of checks fixes the exact end: still immortal after 58 ticks, no longer after
        // 59.
        DamageTests.Quiet(room).Run(58);
        Assert.True(room.State.Players.Immortals.Contains(room.Hero));
        room.Run(1);
        Assert.False(room.State.Players.Immortals.Contains(room.Hero));
    }

    [Fact]
    public void Immortality_after_a_hit_leaves_that_of_the_star_alone()
    {
        // The hit at about tick 170 protects until about 320, and the star from about 300 to 360.
        // At 330 the star alone is active, so the end of the other must not have cleared the
        // shared mark. At 370 both are over.
        var room = DamageTests.WithEnemy(100, PlayerPassiveAbility.ImmortalAfterDamage, PlayerPassiveAbility.ImmortalStar).Run(170);
        DamageTests.Hit(room, 10);

        // Five seconds after the hit, the star's two have just begun.
        Assert.True(room.Run(160).State.Players.Immortals.Contains(room.Hero));
        Assert.False(room.State.Players.ImmortalAfterDamage.Contains(room.Hero));
        Assert.False(room.Run(40).State.Players.Immortals.Contains(room.Hero));
    }

    [Fact]
    public void An_orbs_fire_replaces_a_burn_that_an_arrow_only_keeps_alive()
    {
        var room = DamageTests.Quiet(new Room().Place(BattleData.Dummy, 7.5f, 2.5f));
        var enemy = room.State.Enemies.Single();
        foreach (var strength in new[] { 500, 1000 })
            DamageHelpers.DamageToEnemy(room.State, enemy, new DamageInfo { PureDamage = strength, Ability = DamageAbility.Fire }, room.Hero);
        // The burn is still that of the first hit, although the second was twice as strong.
        Assert.Equal(100, room.State.Enemies.FireDamage[enemy].Damage);

        room.Add(new AddPassiveAbilityInput { Ability = PlayerPassiveAbility.FireCircle }).Run(3);

        // The orb's burn takes over even though it is far weaker, 8 against 100.
        Assert.Equal(8, room.State.Enemies.FireDamage[enemy].Damage);
    }

    [Fact]
    public void Kills_heal_the_thirsty()
    {
        var room = new Room().With(PlayerPassiveAbility.BloodThirst).Place(BattleData.Dummy, 5.5f, 5f);
        // A tenth of the full 100, not of the 50 the hero has left, which makes 60.
        room.Data.Constants.BloodThirstPercent = 0.1f;
        room.Player.Health = 50;
        Assert.True(room.RunUntil(r => r.State.Enemies.Count == 0, 200));
        Assert.Equal(60, room.Health);
    }

    [Fact]
    public void Armour_reaches_out_every_so_often()
    {
        // Fire reaches those at exactly 1.5 cells, lightning only those nearer than 1.
        var room = new Room().Place(BattleData.Dummy, 7f, 2.5f).Place(BattleData.Dummy, 5.5f, 3.5f);
        room.Player.Armors = [new Armor { Id = BattleData.Armor }];
        room.Data.Armors[0].Levels[0].Abilities = ArmorAbilities.FlameDamageNearby | ArmorAbilities.LightningDamageNearby;
        DamageTests.Quiet(room).Run(28);
        // Nothing burns after 28 ticks, and the next tick sets both dummies on fire, so the run
        // lengths fix the moment of the strike.
        Assert.Equal(0, room.State.Enemies.FireDamage.Count);
        room.Run(1);
        // The dummies stand at 1.5 and at exactly 1 cell, so both burn and lightning reaches
        // neither.
        Assert.Equal((2, 0), (room.State.Enemies.FireDamage.Count, room.State.Enemies.LightningDamage.Count));
    }
}
