/*
 * Each test builds a Room, places enemies or fires a bullet, runs ticks and checks hits, damage or
 * the life of bullets. Damage is followed in two ways: some tests let the hero attack by himself,
 * others send StopAttackInput and call Fire, so that only the bullet under test counts. Harden
 * gives the dummies enough health to outlast the hits, and Damage reads what each has lost.
 * Settings in room.Data and the stop input must be in place before the ticks that depend on them.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

public class ShootingTests
{
    [Fact]
    public void A_standing_hero_fires_every_delay_plus_one_ticks()
    {
        // The huge health keeps the dummy alive through all five shots; were it to die, the hero
        // would have no target and the series would end early.
        var room = new Room().Place(BattleData.Dummy, 5.5f, 6f);
        room.Data.Enemies[0].Levels[0].Health = 100000;
        room.Run(100);
        var shots = room.Log.Where(entry => entry.Name == nameof(BulletTargetOutput)).Select(entry => entry.Tick).ToArray();
        Assert.Equal([7, 28, 49, 70, 91], shots); // a first delay of 6, then 20 between shots

        // Moving ends the countdown; a hero who stands still again begins it anew.
        for (var i = 0; i < 5; i++)
            room.Add(new MoveInput { Direction = 0f }).Step();
        // With the old shots cleared, First can only find one fired after the moves. An unbroken
        // rhythm would have fired at 91 + 21 = 112, so 113 shows that the countdown started anew.
        room.Log.Clear();
        room.Run(10);
        Assert.Equal(113, room.Log.First(entry => entry.Name == nameof(BulletTargetOutput)).Tick);
    }

    [Fact]
    public void The_nearest_in_sight_is_shot_at()
    {
        // Behind the walls at 3 and 4 cells, in the open at 7.
        var room = new Room().Put(BattleData.Wall, (5, 4)).Place(BattleData.Dummy, 5.5f, 5.7f).Place(BattleData.Dummy, 5.2f, 6.5f)
            .Place(BattleData.Dummy, 0.6f, 8f);
        // Two ticks are enough to choose a target and too few for a shot, so the placed enemies
        // are still untouched. The chosen one is told by its Y, which differs for each dummy.
        room.Run(2);
        Assert.Equal(8f, room.State.Enemies.Positions[room.State.Players.Targets[room.Hero].Target].Position.Y);

        // Now nobody is in the open, so distance alone decides among the hidden. The nearer dummy
        // is placed second, which shows that the order of placing does not choose the target.
        room = new Room().Put(BattleData.Wall, (5, 4)).Place(BattleData.Dummy, 5.2f, 6.5f).Place(BattleData.Dummy, 5.5f, 5.7f);
        room.Run(2);
        Assert.Equal(5.7f, room.State.Enemies.Positions[room.State.Players.Targets[room.Hero].Target].Position.Y, 0.01f);
    }

    [Fact]
    public void Who_stand_on_the_same_spot_can_hit_each_other()
    {
        var room = new Room();
        // With hero and dummy on one point the distance is zero and gives no direction to shoot
        // in, yet the dummy must die within 90 ticks.
        room.Place(BattleData.Dummy, room.Player.X, room.Player.Y);
        Assert.True(room.RunUntil(r => r.State.Enemies.Count == 0, 90));

        room = new Room();
        // The table is indexed by enemy id less one. With contact damage ignored and the hero told
        // not to attack, the lost health has to come from the mage's own attack.
        room.Data.Enemies[BattleData.Mage - 1].IgnoreContactDamage = true;
        room.Place(BattleData.Mage, room.Player.X, room.Player.Y).Add(new StopAttackInput()).Run(30);
        Assert.Equal(90, room.Health);
    }

    [Fact]
    public void Volleys_of_a_multishot_follow_every_two_ticks()
    {
        // Three abilities add three volleys to the first, so four spawns are expected: the usual
        // first shot at 7, then 9, 11 and 13.
        var room = new Room().With(PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.MultiShot)
            .Place(BattleData.Dummy, 5.5f, 7f);
        var spawned = new List<int>();
        room.OnOutput += output =>
        {
            if (output is SpawnBulletOutput)
                spawned.Add(output.Tick);
        };
        room.Run(20);
        Assert.Equal([7, 9, 11, 13], spawned);
    }

    [Theory]
    [InlineData(0.45f)]
    [InlineData(0.8f)] // met well before the smaller shape that walls hold
    public void A_piercing_arrow_hits_everyone_once_and_is_weakened_once(float colliderSize)
    {
        // The dummies stand in one column in the line of fire. The first takes 40 and the others
        // 90 percent of it, 36; a loss at each body would leave about 32 for the third.
        var room = new Room().With(PlayerPassiveAbility.Piercing).Place(BattleData.Dummy, 5.5f, 5f).Place(BattleData.Dummy, 5.5f, 6.2f)
            .Place(BattleData.Dummy, 5.5f, 7.4f);
        Harden(room);
        room.Data.Enemies[0].ColliderSize = colliderSize;
        // Without critical hits the damage is the same in each run, so exact numbers can be
        // compared.
        room.Data.Constants.PlayerCriticalChance = 0f;
        // The hero's second shot would come at tick 28, so stopping at 26 leaves the hits of one
        // arrow only.
        room.Run(26);
        Assert.Equal([40, 36, 36], Damage(room));
    }

    [Fact]
    public void A_ricochet_jumps_to_the_nearest_other_and_never_straight_back()
    {
        // From the first dummy the second is about 2.1 away and the third about 3.4, so the second
        // is next. From there the first is nearer than the third, yet the arrow must go on to the
        // third.
        var room = new Room().With(PlayerPassiveAbility.Ricochet).Place(BattleData.Dummy, 5.5f, 5f).Place(BattleData.Dummy, 7f, 6.5f)
            .Place(BattleData.Dummy, 4f, 8f);
        Harden(room);
        room.Data.Constants.PlayerCriticalChance = 0f;
        room.Run(27);
        Assert.Equal([40, 28, 19], Damage(room)); // 70 percent with each jump, cut to whole numbers
    }

    [Fact]
    public void An_arrow_loses_a_share_with_each_wall_it_leaves()
    {
        var room = new Room();
        room.Data.Constants.PlayerAttackRadius = 20f; // counts from the last bounce
        var weakened = 0;
        // The arrow flies level to the right and comes back off the side walls. Two bounces at a
        // loss of a tenth each give 100, 90, 81.
        Fire(room, new Point2F(5.5f, 10f), new BulletDef
        {
            BouncyWalls = 2, DistancePerSecond = 10f, Damage = new GenerateDamageInfo { Damage = 100 },
            ExactTargetPosition = new Point2F(11f, 10f)
        });
        // The condition also records: it notes the damage of the living bullet at each check, so
        // the last value before the bullet vanished remains for the assertion.
        room.RunUntil(r =>
        {
            foreach (var bullet in r.State.Bullets)
                weakened = r.State.Bullets.Bullets[bullet].Damage.Damage;
            return r.State.Bullets.Count == 0;
        }, 200);
        Assert.Equal(81, weakened);
    }

    [Fact]
    public void An_arrow_hits_who_stands_where_it_bounces_to()
    {
        // Shot at somebody behind a wall, it comes straight back, past the hero.
        var room = new Room().With(PlayerPassiveAbility.BouncyWall).Put(BattleData.Wall, (5, 6)).Place(BattleData.Dummy, 5.5f, 7.5f)
            .Place(BattleData.Dummy, 5.5f, 0.5f);
        Harden(room);
        room.Data.Constants.PlayerCriticalChance = 0f;
        // The dummy placed last, behind the hero, may not be aimed at. That leaves the one behind
        // the wall as target, and the arrow can reach the other only by its bounce, with 40 cut to
        // 36.
        room.State.Enemies.IgnoreTargets[room.State.Enemies.Last()] = default;
        room.Run(26);
        Assert.Equal([0, 36], Damage(room));
    }

    [Fact]
    public void An_arrow_that_meets_nobody_goes_out_of_range()
    {
        var room = new Room();
        DeleteOutput? end = null;
        // The two flags are copied into a new object, so the check at the end does not rest on the
        // output object that was passed in. Other outputs leave the last value as it was, and if
        // no bullet is deleted it stays null and the pattern fails.
        room.OnOutput += output => end = output is DeleteOutput delete ? new DeleteOutput { RangeDisappear = delete.RangeDisappear, Hit = delete.Hit } : end;
        Fire(room, new Point2F(5.5f, 2f), new BulletDef { DistancePerSecond = 10f, ExactTargetPosition = new Point2F(5.5f, 15f) });
        Assert.True(room.RunUntil(r => r.State.Bullets.Count == 0, 30));
        Assert.True(end is { RangeDisappear: true, Hit: false });
    }

    [Fact]
    public void A_splash_bullet_bursts_at_its_mark()
    {
        // The mark at X 3.5 is half a cell from the first two dummies and 3.5 cells from the
        // third, so a burst of radius 1 reaches just two of them.
        var room = new Room().Place(BattleData.Dummy, 3f, 9f).Place(BattleData.Dummy, 4f, 9f).Place(BattleData.Dummy, 7f, 9f);
        // The hero must stop before the bullet is fired, or his arrows would add to the damage
        // that is counted.
        room.Add(new StopAttackInput()).Step();
        Fire(room, new Point2F(3.5f, 4f), new BulletDef
        {
            BulletId = BattleData.Splash, DistancePerSecond = 6f, DamageRadius = 1f, ExactTargetPosition = new Point2F(3.5f, 9f),
            Damage = { Damage = 10 },
        });
        room.Run(40);
        Assert.Equal([10, 10, 0], Damage(room));
    }

    [Fact]
    public void A_splash_bullet_bursts_whatever_its_distance_and_speed()
    {
        // Four speeds with eleven marks from 4 to 9 give flights of 1 to 6 cells, so the mark
        // falls at many different points within a tick's travel. A burst that needed the bullet to
        // land exactly on its mark would fail for some of them.
        foreach (var speed in new[] { 3.75f, 6f, 7.5f, 15f })
            for (var mark = 4f; mark <= 9f; mark += 0.5f)
            {
                // The dummy stands a cell to the side of the mark, so its damage tells of the
                // burst and not of a direct hit.
                var room = new Room().Place(BattleData.Dummy, 4.5f, mark);
                room.Add(new StopAttackInput()).Step();
                Fire(room, new Point2F(3.5f, 3f), new BulletDef
                {
                    BulletId = BattleData.Splash, DistancePerSecond = speed, DamageRadius = 1f, ExactTargetPosition = new Point2F(3.5f, mark),
                    Damage = { Damage = 10 },
                });

                Assert.True(Damage(room.Run(60)) is [10], $"No burst at {mark} with speed {speed}");
            }
    }

    [Fact]
    public void A_wave_that_should_return_does_not_fly_for_ever()
    {
        var room = new Room().Place(BattleData.Dummy, 0.5f, 15f);
        room.Add(new StopAttackInput()).Step();
        var wave = new BulletDef
        {
            BulletId = BattleData.Wave, DistancePerSecond = 10f, ExactTargetPosition = new Point2F(11f, 8f),
            BulletReturn = { NeedReturn = true }
        };
        // The wave counts as an enemy's although Fire names the hero as its attacker. It has to be
        // gone within 100 ticks even though it is asked to return.
        Fire(room, new Point2F(5.5f, 8f), wave, ActorType.Enemy);

        Assert.True(room.RunUntil(r => r.State.Bullets.Count == 0, 100));
    }

    [Fact]
    public void What_a_bullet_leaves_behind_flies_back_even_when_its_shooter_is_gone()
    {
        var room = new Room().Place(BattleData.Dummy, 3.5f, 4f);
        room.Add(new StopAttackInput()).Step();
        var shooter = room.State.Enemies.Single();
        var leftBehind = new BulletAfterDeath
        {
            Exist = true, BulletId = BattleData.EnemyBullet, Damage = 7,
            WeaponAbility = new WeaponAbility { Front = 1, MultiShot = 2 }
        };
        // Attack is called directly because Fire would put the hero in as attacker and pass
        // nothing to leave behind.
        room.State.Bullets.Attack(new BulletDef
        {
            Attacker = shooter, AttackerActorType = ActorType.Enemy, BulletId = BattleData.Splash, DistancePerSecond = 6f, Radius = 0.1f,
            StartPosition = new Point2F(3.5f, 4f), ExactTargetPosition = new Point2F(3.5f, 6f), Damage = new GenerateDamageInfo { Damage = 10 },
        }, new WeaponAbility { Front = 1 }, leftBehind);
        // The shooter is marked as dying only after the attack, while its bullet is in the air, so
        // the second bullet has to find its way without a living shooter.
        room.State.Enemies.Dies[shooter] = default;

        // The run stops as soon as the second bullet appears, so its start and velocity are read
        // before it can hit or vanish. It starts at the mark, Y 6, and a negative Y velocity takes
        // it back towards 4, where the shooter stood.
        Assert.True(room.RunUntil(r => r.State.Bullets.Bullets.Any(bullet => bullet.Component.BulletId == BattleData.EnemyBullet), 30));
        var back = room.State.Bullets.Bullets.Single(bullet => bullet.Component.BulletId == BattleData.EnemyBullet).Component;
        Assert.Equal((6f, 7), (back.StartPosition.Y, back.Damage.Damage));
        Assert.True(room.State.Physics.GetBody(room.State.Bullets.Physics[room.State.Bullets.Last()].Body).LinearVelocity.Y < 0f);
    }

    [Fact]
    public void A_boomerang_comes_home_and_deals_its_share_on_the_way()
    {
        var room = new Room().Place(BattleData.Dummy, 5.5f, 6f);
        Harden(room);
        room.Add(new StopAttackInput()).Step();
        // The dummy stands on the path and is met twice: 100 on the way out and half of that on
        // the way home make 150. Piercing lets the bullet go on after the first hit.
        Fire(room, new Point2F(5.5f, 2.5f), new BulletDef
        {
            DistancePerSecond = 10f, ExactTargetPosition = new Point2F(5.5f, 15f), Damage = new GenerateDamageInfo { Damage = 100 },
            Piercing = 1, BulletReturn = new ReturnBullet { NeedReturn = true, DamagePercent = 0.5f },
        });
        Assert.True(room.RunUntil(r => r.State.Bullets.Count == 0, 90));
        room.Run(1);
        Assert.Equal([150], Damage(room));
    }

    [Fact]
    public void A_boomerang_that_turns_back_where_it_hits_has_its_holy_touch()
    {
        var room = new Room().With(PlayerPassiveAbility.HolyTouch).Place(BattleData.Dummy, 5.5f, 6f);
        Harden(room);
        // The weapon's arrows now return. It is enough that a bullet with the holy id appears at
        // some tick, so the condition is checked while the room runs.
        room.Data.Weapons[0].ReturnBullet = true;
        var holy = room.Data.Constants.HolyBulletId;
        Assert.True(room.RunUntil(r => r.State.Bullets.Bullets.Any(bullet => bullet.Component.BulletId == holy), 90));
    }

    [Fact]
    public void A_bullet_that_leaves_the_world_dies()
    {
        var room = new Room();
        Fire(room, new Point2F(5.5f, 8f), new BulletDef { DistancePerSecond = 10f, ExactTargetPosition = new Point2F(5.5f, 9f) }, ActorType.Enemy);
        var bullet = room.State.Bullets.Single();
        // The body is moved by hand far outside the room, past any wall that would have stopped
        // it, and the bullet must be removed within two ticks.
        room.State.Physics.GetBody(room.State.Bullets.Physics[bullet].Body).Position = new(50f, 8f);
        room.Run(2);
        Assert.Equal(0, room.State.Bullets.Count);
    }

    /// <summary>
    /// Fires one bullet at once, without a tick, so callers can look it up straight away. Attacker,
    /// actor type, start and radius are overwritten whatever the caller set; a BulletId of 0
    /// becomes an arrow. The hero is the attacker even when the actor is an enemy.
    /// </summary>
    static void Fire(Room room, Point2F from, BulletDef definition, ActorType actor = ActorType.Player)
    {
        definition.Attacker = room.Hero;
        definition.AttackerActorType = actor;
        if (definition.BulletId == 0)
            definition.BulletId = BattleData.Arrow;
        definition.StartPosition = from;
        definition.Radius = 0.1f;
        room.State.Bullets.Attack(definition, new WeaponAbility { Front = 1 }, default);
    }

    /// <summary>
    /// Changes only the first level of the first enemy entry, the dummy's. Callers do this before
    /// the first tick. A dummy that died would leave the manager and drop out of the array that
    /// Damage gives, so the expected numbers would no longer line up.
    /// </summary>
    internal static void Harden(Room room) => room.Data.Enemies[0].Levels[0].Health = 100000;

    /// <summary>The damage that each enemy took, in the order in which they were placed.</summary>
    internal static int[] Damage(Room room) => [.. room.State.Enemies.Select(enemy => room.State.Enemies.Healths[enemy])
        .Select(health => health.Total - health.Health)];
}
