using Battle.Tests.Graphs;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Loots;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Battles;

/// <summary>What a trial measures. More is better, except for <see cref="Taken"/> and <see cref="Clearing"/>.</summary>
enum Measure { Dealt, Taken, Healed, Coins, Experience, Clearing, Surviving }

/// <summary>
/// Four fights that measure a hero. Each number comes from a fight in which a better hero can only get a better number: in a
/// fight that ends when it is won, a stronger hero would deal no more damage, and be healed less.
/// </summary>
sealed class Trial(Action<Room> equip)
{
    const int Seeds = 4, SiegeTicks = 900;
    const int Target = 20, Archer = 21, SlowArcher = 22;
    const float Middle = 5.5f;

    readonly int[] sums = new int[Enum.GetValues<Measure>().Length];

    /// <summary>The numbers, by <see cref="Measure"/>. Where a fight depends much on luck, the number is the mean of some seeds.</summary>
    public int[] Run()
    {
        for (var seed = 0; seed < Seeds; seed++)
        {
            HoldOut(AmongArchers(seed));
            HoldOut(AmongHounds(seed));
            Fall(AmongHounds(seed));
        }

        for (var i = 0; i < sums.Length; i++)
            sums[i] /= Seeds;
        Clear(Maze());
        return sums;
    }

    /// <summary>A hero who neither dies nor gets well stands there for a fixed time, and never runs out of enemies.</summary>
    void HoldOut(Room room)
    {
        room.Player.Health = 10_000;
        room.Player.TotalHealth = 1_000_000;
        var healths = new Dictionary<UniqueId, int>();
        room.OnOutput += output =>
        {
            switch (output)
            {
                case HealthOutput health when health.UniqueId != room.Hero:
                    sums[(int)Measure.Dealt] += healths.GetValueOrDefault(health.UniqueId, health.Total) - health.Current;
                    healths[health.UniqueId] = health.Current;
                    break;
                case DamageOutput hit: sums[(int)Measure.Taken] += hit.HealthReduced; break;
                case IncreaseHealthByHeartsOutput heal: sums[(int)Measure.Healed] += heal.RealIncreaseHealth; break;
                case BloodThirstHealthOutput heal: sums[(int)Measure.Healed] += heal.IncreaseHealth; break;
            }
        };
        equip(room);
        room.Run(SiegeTicks);
    }

    void Clear(Room room)
    {
        room.Player.Health = room.Player.TotalHealth = 10_000;
        equip(room);
        room.Play(3000);
        Assert.Equal(ExitReason.Success, room.Engine.State.ExitState);

        sums[(int)Measure.Clearing] += room.Engine.Tick;
        sums[(int)Measure.Coins] += room.State.Players.Coins[room.Hero].Coins;
        sums[(int)Measure.Experience] += room.State.Players.Experiences[room.Hero].Experience;
    }

    void Fall(Room room)
    {
        room.Player.Health = room.Player.TotalHealth = 100;
        foreach (var enemy in room.Data.Enemies)
            enemy.Levels[0].Loots = null;
        equip(room);
        sums[(int)Measure.Surviving] += room.Run(SiegeTicks).Engine.Tick;
    }

    /// <summary>Targets stand in every direction of a volley and one behind the other, and rise again. Two of them shoot.</summary>
    static Room AmongArchers(int seed)
    {
        var room = Prepare(seed).Place(Archer, Middle, Middle + 2.6f).Place(Target, Middle, Middle + 4.5f).Place(Target, Middle + 1.2f, Middle + 3.3f);
        room.Place(SlowArcher, Middle + 4f, Middle).Place(Target, Middle, Middle - 4f);
        foreach (var (x, y) in new[] { (-2f, 2f), (2f, 2f), (-2f, -2f), (2f, -2f) })
            room.Place(Target, Middle + x, Middle + y);
        return room;
    }

    /// <summary>More of them come than anybody can kill.</summary>
    static Room AmongHounds(int seed)
    {
        var room = Prepare(seed).Place(BattleData.Hound, Middle, Middle + 1.4f);
        for (var wave = 0; wave < 20; wave++)
            room.Wave(45, byTimer: true, (BattleData.Hound, 1.5f + wave % 3 * 4f, wave % 2 == 0 ? 9.5f : 1.5f));
        return room;
    }

    /// <summary>The way to the enemies and the door leads around a row of walls and a ditch.</summary>
    static Room Maze()
    {
        var room = Prepare(seed: 0).Place(BattleData.Dummy, 2.5f, 14.5f).Place(BattleData.Dummy, 8.5f, 14.5f).Place(BattleData.Dummy, 5.5f, 12.5f);
        for (var x = 0; x < 9; x++)
            room.Put(BattleData.Wall, (x, 4)).Put(BattleData.Water, (x + 2, 8));
        room.Player.Y = 1.5f;
        return room;
    }

    static Room Prepare(int seed)
    {
        var room = new Room { Seed = seed, Player = { X = Middle, Y = Middle } };
        room.Data.Enemies = [.. room.Data.Enemies, Rising(Target, graph: null), Rising(Archer, ShootEvery(60 + seed)), Rising(SlowArcher, ShootEvery(97))];
        room.Data.Pets[0].Size = 0.8f;
        foreach (var enemy in room.Data.Enemies)
        {
            var level = enemy.Levels[0];
            level.Health = 500;
            level.MeleeDamage = 40;
            level.RangedDamage = 40;
            level.Coins = 100;
            level.Experience = 100;
            level.Loots = [new LootDescription { Type = LootType.Heart, Count = 1 }];
        }

        // With their defaults, fire and poison are over before they hurt, and boosts before the next shot. The rest lifts small effects above the noise.
        var constants = room.Data.Constants;
        constants.FireTicks = 40;
        constants.PoisonTicks = 50;
        constants.AttackBoostAfterDamageTicks = 60;
        constants.IncreaseCritAfterDamageTicks = 60;
        constants.KillWhenHpLessPercentPercent = 1f;
        constants.DeathBombRadius = 2;
        constants.PlayerAttackRadius = 10f;
        constants.DeathBombDamagePercent = 1f;
        constants.HolyAbilityDamagePercent = 1f;
        constants.FreezeTicks = 25;
        room.Data.Weapons[0].Levels[0].IncreaseAttackSpeedAtStartForTimePercent = 0.5f;
        return room;
    }

    static EnemyDescription Rising(int id, GraphDescription? graph)
    {
        var enemy = BattleData.Enemy(id, EnemyType.Mage, health: 1, graph: graph);
        enemy.Kind = EnemyKind.Range | EnemyKind.Fly;
        enemy.Weight = 1000f;
        enemy.CallAfterDeath = new CallEnemyDescription { Enemies = [new CallEnemy { Id = id }] };
        return enemy;
    }

    static GraphDescription ShootEvery(int pause) => GraphText.DescribeWhole($"""
        pause IntNode 0={pause}
        find Enemies.Behaviours.FindTargetNode!
        shot Enemies.Behaviours.RangeAttackToTargetNode! 1=5 3={BattleData.EnemyBullet} 11=1
        rest Enemies.Behaviours.WaitNode
        start:0 > find:0
        find:1 > shot:0
        shot:1 > rest:0
        pause:0 > rest:2
        rest:1 > find:0
        """);
}
