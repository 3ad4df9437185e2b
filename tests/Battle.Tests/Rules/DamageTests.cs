using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Battle.Tests.Rules;

public class DamageTests
{
    [Theory]
    [InlineData(NpcType.Enemy, false, 0)]
    [InlineData(NpcType.Enemy, true, 99)]
    [InlineData(NpcType.Boss, false, 99)]
    public void A_head_shot_kills_only_who_was_never_hit_from_afar(NpcType type, bool wasHit, int expected)
    {
        var room = Quiet(new Room().Place(BattleData.Dummy, 5.5f, 7f));
        room.Data.Enemies[0].NpcType = type;
        var enemy = room.State.Enemies.Single();
        room.State.Enemies.RecieveDamages[enemy] = new EnemyRecieveDamageComponent { HasDamage = wasHit };
        DamageHelpers.DamageToEnemy(room.State, enemy, new DamageInfo { Damage = 1, Ability = DamageAbility.IsHeadShot }, room.Hero);
        Assert.Equal(expected, room.State.Enemies.Healths[enemy].Health);
    }

    [Fact]
    public void Bonuses_count_for_every_class_of_an_enemy()
    {
        var room = Quiet(new Room().Place(BattleData.Dummy, 5.5f, 7f)); // melee, on the ground
        var enemy = room.State.Enemies.Single();
        DamageHelpers.DamageToEnemy(room.State, enemy,
            new DamageInfo { Damage = 10, IncreaseDamageToMelee = 3, IncreaseDamageToGround = 4, IncreaseDamageToFly = 50 }, room.Hero);
        Assert.Equal(83, room.State.Enemies.Healths[enemy].Health);
        DamageHelpers.DamageToEnemy(room.State, enemy, new DamageInfo { Damage = 1, KillWhenHpLessPercent = 0.83f }, room.Hero);
        Assert.Equal(0, room.State.Enemies.Healths[enemy].Health);
    }

    [Fact]
    public void Hits_in_quick_succession_fade()
    {
        var room = WithEnemy(health: 1000);
        room.Data.Constants.PlayerTicksBetweenDamage = 5;
        foreach (var (damage, left) in new[] { (100, 900), (50, 830), (200, 781) })
        {
            Hit(room, damage);
            Assert.Equal(left, room.Health);
            Hit(room, damage);
            Assert.Equal(left, room.Health); // the pause after a hit
            room.Run(5);
        }

        room.Run(16);
        Hit(room, 200);
        Assert.Equal(581, room.Health);
    }

    [Fact]
    public void A_last_chance_leaves_a_little_health_once()
    {
        var room = WithEnemy(health: 50);
        Hit(room, 60);
        Assert.Equal(5, room.Health);
        room.Run(30);
        Hit(room, 60);
        Assert.Equal(0, room.Health);
        Assert.True(room.State.Players.Dies.Contains(room.Hero));

        // Exactly deadly is no overkill: no chance.
        room = WithEnemy(health: 50);
        Hit(room, 50);
        Assert.Equal(0, room.Health);
    }

    [Fact]
    public void An_extra_life_is_spent()
    {
        var room = WithEnemy(health: 50, PlayerPassiveAbility.ExtraLife);
        Hit(room, 50);
        Assert.Equal(1000, room.Health);
        Assert.False(room.State.Players.Dies.Contains(room.Hero));
        Assert.Equal(0, room.State.Players.Abilities[room.Hero].Count(PlayerPassiveAbility.ExtraLife));
    }

    [Theory]
    [InlineData(DamageKind.Melee, 71)]
    [InlineData(DamageKind.Ranged, 54)]
    [InlineData(DamageKind.Undefined, 90)]
    public void Armour_cuts_each_kind_in_its_own_way(DamageKind kind, int expected)
    {
        var room = new Room().Place(BattleData.Dummy, 5.5f, 15f);
        room.Player.Armors = [new Armor { Id = BattleData.Armor }];
        room.Player.Health = room.Player.TotalHealth = 1000;
        room.Player.Talents.DecreaseContactDamage = 1;
        room.Data.Armors[0].Levels[0] = new ArmorLevelDescription
        {
            DecreaseDamagePercent = 0.1f, DecreaseDamageFromCollisionPercent = 0.2f,
            DecreaseDamageFromProjectilesPercent = 0.4f
        };
        Hit(room, 100, kind);
        Assert.Equal(expected, 1000 - room.Health);
    }

    [Fact]
    public void Once_the_room_is_peaceful_nothing_hurts()
    {
        var room = new Room();
        Hit(room, 10);
        Assert.Equal(100, room.Health);

        room = new Room();
        room.Level.Extra = new() { CanDamageOnEnemiesEmpty = true };
        Hit(room, 10);
        Assert.Equal(90, room.Health);
    }

    [Fact]
    public void An_area_attack_is_announced_shown_and_strikes()
    {
        var room = AttackGround(spawnDelay: 5, attackDelay: 10);
        room.Run(15);
        Assert.Equal(1000, room.Health);
        room.Run(1);
        Assert.Equal(990, room.Health);
        Assert.Equal(0, room.State.Damages.Count);
    }

    [Fact]
    public void Burning_ground_strikes_at_once_and_after_each_interval_of_its_time()
    {
        var room = AttackGround(duration: 100, interval: 50);
        room.Run(150);
        Assert.Equal(970, room.Health);
    }

    /// <summary>An enemy attacks the ground under a hero of 1,000 health, with a damage of 10. All times are in ticks.</summary>
    static Room AttackGround(int spawnDelay = 0, int attackDelay = 0, int duration = 0, int interval = 0)
    {
        var room = new Room().Place(BattleData.Dummy, 5.5f, 15f);
        room.Player.Health = room.Player.TotalHealth = 1000;
        room.State.Damages.GeneratePointDamage(
            new DamageInfo { Damage = 10 }, new Point2F(5.5f, 3f), ActorType.Enemy, room.State.Enemies.Single(), spawnDelay, attackDelay,
            damageRadius: 1f, duration, interval, pointAttackId: 0);
        return room;
    }

    internal static void Hit(Room room, int damage, DamageKind kind = DamageKind.Undefined) =>
        DamageHelpers.DamageToPlayer(room.State, room.Hero, new DamageInfo { Damage = damage, Kind = kind }, EntityId.Empty);

    internal static Room WithEnemy(int health, params PlayerPassiveAbility[] perks)
    {
        var room = Quiet(new Room().With(perks).Place(BattleData.Dummy, 5.5f, 15f));
        room.Player.Health = health;
        room.Player.TotalHealth = 1000;
        return room;
    }

    // The hero sees nobody that near.
    internal static Room Quiet(Room room)
    {
        room.Data.Constants.PlayerFindTargetMaxDistance = 0f;
        return room;
    }
}
