/*
 * Each test hands a bullet definition and a weapon ability to Attack and looks at the bullets that
 * come of it before any further tick. Fire builds a plain shot to the right, lets the test change
 * it, and turns the start and target of each bullet into whole degrees. Tests that need more than
 * angles read damage, speed or the waiting volleys from the room's state afterwards.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;

namespace Battle.Tests.Rules;

/// <summary>How an attack becomes bullets.</summary>
public class VolleyTests
{
    static readonly Point2F start = new(5.5f, 8f);

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so bullets of one test are not seen
    /// by another.
    /// </summary>
    readonly Room room = new();

    /// <summary>Fires from the middle of the room to the right; gives the angle of each bullet.</summary>
    int[] Fire(WeaponAbility ability, Func<BulletDef, BulletDef>? change = null)
    {
        room.Data.Constants.FrontShootDamageDecrease = 0.1f;
        var definition = new BulletDef
        {
            Attacker = room.Hero, AttackerActorType = ActorType.Player, BulletId = BattleData.Arrow, Radius = 0.1f, DistancePerSecond = 10f,
            StartPosition = start, ExactTargetPosition = start + new Point2F(2f, 0f), Damage = new GenerateDamageInfo { Damage = 99 },
        };
        // The change comes last and can replace anything set above. The angles are then read from
        // all bullets in the table, those of an earlier Fire in the same test included.
        room.State.Bullets.Attack(change?.Invoke(definition) ?? definition, ability, default);
        return [.. room.State.Bullets.Bullets.Select(bullet =>
            (int)MathF.Round(MathHelpers.Rad2Deg(MathHelpers.GetAngleRadian(bullet.Component.StartPosition, bullet.Component.TargetPosition))))];
    }

    [Fact]
    public void Bullets_fly_to_all_sides_of_the_weapon()
    {
        // Diagonals come in pairs, one to each side. Two pairs split the quarter turn into thirds,
        // 30 and 60; a single pair at the back lies halfway, at 135.
        var angles = Fire(new WeaponAbility { Front = 1, Sides = 1, Back = 1, FrontDiagonals = 2, BackDiagonals = 1 });

        // Straight back can come out as 180 or -180, which are the same direction, so both are
        // made 180.
        Assert.Equal([0, 90, -90, 180, 30, -30, 60, -60, 135, -135], angles.Select(angle => angle == -180 ? 180 : angle));
        // Distinct keeps the order of first sight, so the first bullet is a main one and others
        // that are not follow.
        Assert.Equal([true, false], room.State.Bullets.Bullets.Select(bullet => bullet.Component.Main).Distinct());
    }

    [Fact]
    public void Parallel_bullets_stand_side_by_side_and_each_costs_all_of_them_damage()
    {
        Fire(new WeaponAbility { Front = 3 });
        var bullets = room.State.Bullets.Bullets.Select(bullet => bullet.Component).ToArray();

        // The three start 0.1 apart across the line of flight, with the middle one on the true
        // start.
        Assert.Equal([8.1f, 8f, 7.9f], bullets.Select(bullet => bullet.StartPosition.Y), (a, b) => MathF.Abs(a - b) < 0.001f);
        Assert.All(bullets, bullet => Assert.Equal(80, bullet.Damage.Damage)); // 99, 89.1, 80.1
    }

    /// <summary>
    /// The five to the front and the one to the back are left out altogether; just the two custom
    /// bullets remain, both at 45 degrees.
    /// </summary>
    [Fact]
    public void A_fan_of_its_own_takes_the_place_of_the_weapons() => Assert.Equal([45, 45], Fire(new WeaponAbility { Front = 5, Back = 1 }, definition =>
    {
        definition.UseCustomDirections = true;
        definition.DirectionInDegrees = 45f;
        definition.BulletCountInCustomDirection = 2;
        return definition;
    }));

    [Fact]
    public void A_flat_shot_flies_to_the_right_wherever_its_target_is() => Assert.Equal([0], Fire(new WeaponAbility { Front = 1 }, definition =>
    {
        definition.Aimed = AttackFocusType.Flat;
        // The target lies straight up, so an aimed shot would give 90 instead of 0.
        definition.ExactTargetPosition = start + new Point2F(0f, 3f);
        return definition;
    }));

    [Fact]
    public void The_shots_that_follow_wait_on_the_shooter()
    {
        Fire(new WeaponAbility { Front = 1, MultiShot = 2 });
        var multishot = room.State.Players.MultiShot[room.Hero];

        // The first volley has left and two remain, the next in two ticks. The ability kept for
        // them has MultiShot 0, so a later volley does not queue volleys of its own.
        Assert.Equal((2, 2, 2, 0), (multishot.Count, multishot.Ticks, multishot.TotalTicks, multishot.Ability.MultiShot));
        Assert.Equal(11f, multishot.Definition.TargetPosition.X, 3); // the wall on its way
    }

    [Fact]
    public void A_cautious_hero_is_shot_at_with_slow_bullets_but_a_wave_keeps_its_pace()
    {
        // The step lets the input take effect before the shots are fired.
        room.Add(new AddPassiveAbilityInput { Ability = PlayerPassiveAbility.SlowProjectile }).Step();
        Fire(new WeaponAbility { Front = 1 }, AtHero);
        Fire(new WeaponAbility { Front = 1 }, definition => AtHero(definition) with { BulletId = BattleData.Wave });

        // The pace of 10 drops to 3. The wave is kept in a table of its own, so it is not among
        // these and is checked apart.
        Assert.All(room.State.Bullets.Bullets, bullet => Assert.Equal(3f, bullet.Component.DistancePerSecond, 3));
        Assert.Equal(10f, Assert.Single(room.State.Bullets.SinusoidBullet).Component.DistancePerSecond);

        // Turns the shot into one by an enemy without a shooter entity, with the hero as its
        // target.
        BulletDef AtHero(BulletDef definition)
        {
            definition.Attacker = EntityId.Empty;
            definition.AttackerActorType = ActorType.Enemy;
            definition.Target = room.Hero;
            return definition;
        }
    }
}
