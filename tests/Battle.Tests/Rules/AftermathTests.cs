using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Battle.Tests.Rules;

/// <summary>What follows from a hit or a death, beyond its damage.</summary>
public class AftermathTests
{
    readonly Room room = DamageTests.Quiet(new Room().Place(BattleData.Dummy, 5.5f, 8f).Place(BattleData.Dummy, 6.5f, 8f).Place(BattleData.Dummy, 5.5f, 11f));

    [Theory]
    [InlineData(true, 8)]
    [InlineData(false, 0)]
    public void A_death_bomb_hurts_those_around_whom_a_hero_killed(bool isByHero, int damage)
    {
        room.With(PlayerPassiveAbility.DeathBomb).WithPet();

        Kill(isByHero ? room.Hero : room.State.Pets.Single());

        Assert.Equal([damage, 0], ShootingTests.Damage(room));
    }

    [Fact]
    public void A_holy_death_sends_bullets_in_eight_directions()
    {
        room.With(PlayerPassiveAbility.HolyDeath);

        Kill(room.Hero);

        Assert.Equal(8, room.State.Bullets.Count);
        Assert.Equal([8, 8], ShootingTests.Damage(room.Run(10)));
    }

    [Fact]
    public void Bullets_that_spared_a_dead_enemy_hit_who_gets_its_bodys_index()
    {
        room.With(PlayerPassiveAbility.HolyDeath);
        var body = room.State.Enemies.Physics.First().Component.Body.Index;
        Kill(room.Hero);

        var newcomer = EnemyHelpers.CallEnemy(room.State, BattleData.Dummy, 0, new Point2F(2.5f, 8f), 0);

        Assert.Equal(body, room.State.Enemies.Physics[newcomer].Body.Index);
        Assert.Equal([8, 8, 8], ShootingTests.Damage(room.Run(10)));
    }

    [Fact]
    public void What_a_pets_bullet_leaves_behind_flies_from_its_victim_back_to_the_pet()
    {
        room.Data.Pets[0].Graph = null;
        var pet = room.WithPet().State.Pets.Single();
        Fire(pet, ActorType.Pet, BattleData.Arrow, new BulletAfterDeath { Exist = true, BulletId = BattleData.HolyBullet, Damage = 3 });

        Assert.True(room.RunUntil(r => r.State.Bullets.Bullets.Any(bullet => bullet.Component.BulletId == BattleData.HolyBullet), 30));

        var back = room.State.Bullets.Bullets.Single().Component;
        Assert.Equal((new Point2F(5.5f, 8f), room.State.Pets.Positions[pet].Position), (back.StartPosition, back.ExactTargetPosition));
    }

    [Fact]
    public void A_buddys_splash_hurts_all_in_its_area()
    {
        room.Data.Buddies[0].Graph = null;
        Fire(room.WithBuddy().State.Buddies.Single(), ActorType.Buddy, BattleData.Splash, default);

        Assert.Equal([10, 10, 0], ShootingTests.Damage(room.Run(30)));
    }

    [Fact]
    public void Items_drop_by_chance_and_only_common_ones()
    {
        room.Data.Totems = [.. room.Data.Totems, new TotemDescription { Id = 2, Type = TotemType.Owl, Rarity = RarityKind.Rare, Levels = [] }];
        room.Drops =
        [
            new DropDescription { LootType = LootType.Totem, Chance = 1f, Count = 1 },
            new DropDescription { LootType = LootType.Weapon, Chance = 0f, Count = 1 },
        ];
        foreach (var enemy in room.State.Enemies)
            room.State.Enemies.Dies[enemy] = default;

        room.Run(40);

        Assert.Equal([BattleData.Totem, BattleData.Totem, BattleData.Totem], room.State.StateData.TotemsId);
        Assert.Empty(room.State.StateData.WeaponIds);
    }

    void Kill(EntityId killer)
    {
        room.State.Enemies.Dies[room.State.Enemies.First()] = new DieComponent { Attacker = killer };
        room.Run(1);
    }

    void Fire(EntityId shooter, ActorType actor, int bullet, BulletAfterDeath leftBehind)
    {
        var shot = new BulletDef
        {
            Attacker = shooter, AttackerActorType = actor, BulletId = bullet, Radius = 0.1f, DamageRadius = 1.5f, DistancePerSecond = 10f,
            StartPosition = new Point2F(5.5f, 5f), ExactTargetPosition = new Point2F(5.5f, 8f), Damage = { Damage = 10 },
        };
        room.State.Bullets.Attack(shot, new WeaponAbility { Front = 1 }, leftBehind);
    }
}
