/*
 * Tests what Player, Buddy, Pet and Enemy make of an attack in a room with a hero, his pet, his
 * buddy and one dummy enemy. A test sets weapon data and perks, calls an attack method directly,
 * and then inspects the bullets or lines in the state or takes the outputs from the engine's queue
 * with Next. Lines builds the attack definitions for line shots, and LineAngles reduces the lines
 * that result to directions that are easy to compare.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using static Kalvo.Engine.Descriptions.PlayerPassiveAbility;
using Buddy = Kalvo.Engine.Game.Entities.Buddy;
using Pet = Kalvo.Engine.Game.Entities.Pet;

namespace Battle.Tests.Entities;

/// <summary>The numbers of a shot. They are truncated step by step, so the order of the steps shows in them.</summary>
public class FacadeTests
{
    readonly Room room = new Room().Place(BattleData.Dummy, 5.5f, 9f);

    public FacadeTests()
    {
        room.Player.Pets = [new() { Id = BattleData.Pet }];
        // The buddy carries the hero's own weapon, so a change to Weapons[0] affects both of them.
        // An Id of -1 leaves armor and totems empty.
        room.Player.Buddies = [new() { Id = BattleData.Buddy, Weapon = room.Player.Weapon, Armor = { Id = -1 }, Totem1 = { Id = -1 }, Totem2 = { Id = -1 } }];
    }

    GameState State => room.State;

    /// <summary>
    /// The dummy is the only enemy placed, so the first one is the one meant.
    /// </summary>
    EntityId Target => State.Enemies.First();

    [Fact]
    public void A_heros_perks_change_his_shot_step_by_step()
    {
        room.Data.WeaponAttacks[0].Levels[0].BaseDps = 100;
        room.With(MultiShot, AttackBoostMajor, AttackBoostMinor, CriticalMajor, HeadShot, HeadShot, Fire, Poison, AttackSpeedBoostMinor);

        var damage = Player.GenerateDamage(State, room.Hero);

        // 66 is 100 * 20 / 30 = 66.7 without its fraction. Each later part is cut as well before
        // it is applied: 66 - 9 = 57, and 57 + 25 = 82. Cutting only at the end would give other
        // numbers.
        Assert.Equal(66, Player.DamageWithoutAbilities(State, room.Hero)); // 100 a second for 20 ticks
        Assert.Equal((57, 82), (damage.PureDamage, damage.Damage)); // less 9.9, then 25.65 more
        Assert.Equal((0.2f, 1.4f, 0.2f), (damage.CriticalChange, damage.CriticalDamagePercent, damage.HeadShootPercent));
        Assert.Equal(DamageAbility.Fire | DamageAbility.Poison, damage.Abilities);
        Assert.Equal((5, 20), (Player.WeaponFirstDelayTicksToAttack(State, room.Hero), Player.WeaponDelayTicksToAttack(State, room.Hero))); // 19 + 1.9
    }

    [Fact]
    public void A_heros_shot_adds_his_perks_to_his_weapon()
    {
        var bow = room.Data.Weapons[0];
        bow.BouncyWalls = 1;
        bow.Piercing = 2;
        bow.ReturnBullet = true;
        bow.Levels[0].DamageWhenBulletBackPercent = 0.5f;
        room.With(BouncyWall, Piercing, Ricochet, Ricochet, Ricochet, HolyTouch, BackShot, SideShot);

        // The two damages differ widely to show which one feeds the effect after a hit: 19 fits a
        // fifth of the pure 99, which is 19.8, and not a fifth of 500.
        Player.AttackEnemy(State, room.Hero, Target, new GenerateDamageInfo { Damage = 500, PureDamage = 99 });

        var bullet = State.Bullets.Bullets.First().Component;
        // One shot to the front, one back and two for SideShot, which covers both sides.
        Assert.Equal(4, State.Bullets.Count);
        // Weapon and perks add up: 1 + 1 bounces, 2 + 1 piercings, and three ricochets from perks
        // alone, of which two are left.
        Assert.Equal((2, 3, 3, 2), (bullet.BouncyWalls, bullet.Piercing, bullet.Ricochet, bullet.RicochetLeft));
        Assert.Equal(new ReturnBullet { NeedReturn = true, DamagePercent = 0.5f }, bullet.ReturnBullet);
        Assert.Equal((true, 19, 1), (bullet.AfterDeathAbility.Exist, bullet.AfterDeathAbility.Damage, bullet.AfterDeathAbility.WeaponAbility.Sides));
    }

    [Fact]
    public void A_buddy_shoots_with_its_owners_spirits_and_never_bounces()
    {
        // The weapon bounces three times, but the buddy's bullet must not. The ricochet of the
        // weapon does carry over.
        room.Data.Weapons[0].BouncyWalls = 3;
        room.Data.Weapons[0].Ricochet = 1;
        room.Data.Constants.BuddyCriticalChance = 0.9f;
        room.With(SpiritAttackBoost, SpiritMultiShot, SpiritDiagonalFront, SpiritCriticalBoost, Fire);
        var buddy = State.Buddies.Single();

        Buddy.AttackEnemy(State, buddy, Target);

        var bullet = State.Bullets.Bullets.First().Component;
        // Three bullets fly now, one ahead and two diagonal; the repeat from SpiritMultiShot waits
        // in Multishoot.
        Assert.Equal((3, 1), (State.Bullets.Count, State.Buddies.Multishoot[buddy].Count));
        // 135 * 20 / 30 = 90. Then 90 + 9 - 9.9 = 89.1 is cut to 89, so here the loss isn't cut
        // before it is subtracted, unlike in the hero's shot. The hero's Fire doesn't pass to the
        // buddy.
        Assert.Equal((90, 89), (bullet.Damage.PureDamage, bullet.Damage.Damage)); // (60 + 75) for 20 ticks; 9 more; less 9.9
        Assert.Equal((0, 1, 0), (bullet.BouncyWalls, bullet.Ricochet, bullet.RicochetLeft));
        Assert.Equal((true, DamageAbility.Undefined), (bullet.Damage.IsCritical, bullet.Damage.Abilities));
    }

    [Fact]
    public void An_enemys_lines_fan_out_one_to_a_direction()
    {
        // Counts above one matter only for the front diagonals, which fan out in steps of 22
        // degrees on both sides. Two in front, three at the sides and two behind still give one
        // line to a direction.
        var attack = Lines(new WeaponAbility { Front = 2, FrontDiagonals = 3, Sides = 3, BackDiagonals = 1, Back = 2 });

        Enemy.Attack(State, Target, room.Hero, default, isFixedPositionValid: false, attack);

        Assert.Equal([0, 22, 338, 44, 316, 66, 294, 90, 270, 135, 225, 180], LineAngles());
    }

    [Fact]
    public void A_pets_lines_run_side_by_side_and_may_be_repeated()
    {
        var pet = State.Pets.Single();

        // Here the counts do add lines: three ahead and two on each front diagonal, parallel and
        // not fanned out.
        Pet.Attack(State, pet, Target, Lines(new WeaponAbility { Front = 3, FrontDiagonals = 2, Sides = 1, BackDiagonals = 1, Back = 1, MultiShot = 2 }));

        var starts = State.AttackLines.AttackLines.Select(line => line.Component.StartPosition).ToArray();
        Assert.Equal([0, 0, 0, 45, 45, 315, 315, 90, 270, 135, 225, 180], LineAngles());
        // The outer two of the three front lines start 0.2 apart, with the middle one at the pet
        // itself. The two repeats are only queued, so they add no lines yet.
        Assert.Equal(0.2, Point2F.Distance(starts[0], starts[2]), 4);
        Assert.Equal(0, Point2F.Distance(starts[1], State.Pets.Positions[pet].Position), 4);
        Assert.Equal(2, State.Pets.Multishoot[pet].Count);
    }

    [Fact]
    public void Of_the_same_attack_only_an_enemys_bullet_returns_and_only_a_pets_has_an_element()
    {
        // Enemy and pet get the same definition, so the differences in the bullets come from the
        // attack methods: the enemy's keeps the return and the damage of 7, the pet's keeps the
        // element and has a pure damage of 0.
        var attack = new AttackDef
        {
            BulletId = BattleData.EnemyBullet, Damage = 7, DamageAbility = DamageAbility.Fire, BulletReturn = true, WeaponAbility = { Front = 1 },
        };

        Enemy.Attack(State, Target, room.Hero, default, isFixedPositionValid: false, attack);
        Pet.Attack(State, State.Pets.Single(), Target, attack);

        Assert.Equal(
            [(ActorType.Enemy, true, 7, DamageAbility.Undefined), (ActorType.Pet, false, 0, DamageAbility.Fire)],
            State.Bullets.Bullets.Select(item => item.Component)
                .Select(bullet => (bullet.AttackerActor, bullet.ReturnBullet.NeedReturn, bullet.Damage.PureDamage, bullet.Damage.Abilities)));

        // An unknown bullet id shows only when the attack is made, and the message names the id.
        attack.BulletId = 99;
        var error = Assert.Throws<InvalidOperationException>(() => Enemy.Attack(State, Target, room.Hero, default, isFixedPositionValid: false, attack));
        Assert.Equal("bullet description not found, bulletId: 99", error.Message);
    }

    [Theory]
    [InlineData(DamageAbility.Fire)]
    [InlineData(DamageAbility.Freeze)]
    [InlineData(DamageAbility.Poison)]
    [InlineData(DamageAbility.Lightning)]
    public void The_views_learn_where_a_bullet_flies_and_with_which_element(DamageAbility element)
    {
        Player.AttackEnemy(State, room.Hero, Target, new GenerateDamageInfo { Damage = 5, Abilities = element });

        // Next takes outputs in the order they were queued, so this also fixes that the spawn is
        // told before the target.
        var told = Next<SpawnBulletOutput>();
        Assert.Equal((State.Bullets.Single().Id, room.Hero, 0), (told.Id.Id, told.Attacker, told.AnalyticDamage));
        Assert.Equal((new(5.5f, 2.5f), new(5.5f, 9f)), (told.Position, told.ExactTargetPosition));
        Assert.True(told.TargetPosition.Y > 15f); // the wall behind the enemy
        Assert.Equal(
            (element == DamageAbility.Fire, element == DamageAbility.Freeze, element == DamageAbility.Poison, element == DamageAbility.Lightning),
            (told.IsFire, told.IsFreeze, told.IsPoison, told.IsLightning));
        Assert.Equal(told.ExactTargetPosition, Next<BulletTargetOutput>().To);
    }

    [Fact]
    public void A_line_is_shown_as_long_as_it_is_and_not_up_to_what_it_aims_at()
    {
        // The aim at (3, 1) gives only the direction. The end is the start plus the LineLength of
        // 5, hence (6, 1).
        var line = State.AttackLines.CreateLine(new(1f, 1f), new(3f, 1f), ActorType.Enemy, default, Lines(default) with { LineDelayTicks = 4 });

        var told = Next<LineAttackOutput>();
        Assert.Equal((line.Id, new(1f, 1f), new(6f, 1f)), (told.UniqueId.Id, told.Start, told.Target));
        Assert.Equal((0.2f, 4, BattleData.Line), (told.Width, told.Delay, told.BulletId));
    }

    [Fact]
    public void The_views_learn_the_counts_of_new_perks_and_then_their_shapes()
    {
        Player.AddAbility(State, room.Hero, FireSword | FireCircle | Shield);

        // The three perks were added in one call but are told one by one, and their shapes follow
        // only after the last count.
        Assert.Equal([FireSword, FireCircle, Shield], Enumerable.Range(0, 3).Select(_ => Next<PlayerPassiveAbilityChangedOutput>().Ability).ToArray());
        Assert.Equal((FireSword, 0f, 1.5f, 1), Shape(Next<PlayerSwordAbilityOutputChanged>()));
        Assert.Equal((FireCircle, 2f, 0.5f, 1), Shape(Next<PlayerCircleAbilityOutputChanged>()));
        Assert.Equal((Shield, 2f, 0.5f, 1), Shape(Next<PlayerShieldAbilityOutput>()));

        static (PlayerPassiveAbility, float, float, int) Shape(CircleAbilityBaseOutput told) => (told.Ability, told.Distance, told.Radius, told.Count);
    }

    /// <summary>
    /// Removes the output from the queue, so calls have to follow the order in which things were
    /// told. IsType wants the exact type, and a derived one fails.
    /// </summary>
    T Next<T>() where T : Output => Assert.IsType<T>(room.Engine.Outputs.Dequeue());

    static AttackDef Lines(WeaponAbility ability) => new() { BulletId = BattleData.Line, LineLength = 5f, LineWidth = 0.2f, WeaponAbility = ability };

    /// <summary>The direction of each line in degrees, from that of the first.</summary>
    int[] LineAngles()
    {
        // Angles are measured against the first line, since the whole fan turns with the target.
        // Adding 360 before the remainder keeps negative differences in range: -22 becomes 338.
        var angles = State.AttackLines.AttackLines
            .Select(line => MathHelpers.Rad2Deg(MathHelpers.GetAngleRadian(line.Component.StartPosition, line.Component.Target)))
            .ToArray();
        return [.. angles.Select(angle => (int)MathF.Round(angle - angles[0] + 360f) % 360)];
    }
}
