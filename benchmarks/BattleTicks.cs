using System.Diagnostics;
using Battle.Tests.Battles;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Game.Systems.Physics;

namespace Benchmarks;

/// <summary>
/// What a tick of a crowded battle costs, system by system, beside the physics step: 40 monsters on the hunt, 100 bullets that
/// bounce for ever, 60 obstacles.
/// </summary>
static class BattleTicks
{
    const int WarmUpTicks = 1000, Ticks = 3000;

    public static void Run()
    {
        var room = CreateRoom();
        var engineState = (EngineState)room.Engine.State;
        var root = new EngineRootSystem();
        root.OnInitialize(engineState.Context, room.State);

        var times = new long[root.Systems.Length];
        var bytes = new long[root.Systems.Length];
        for (var tick = 2; tick < WarmUpTicks + Ticks; tick++)
        {
            if (tick == WarmUpTicks)
            {
                Array.Clear(times);
                Array.Clear(bytes);
            }

            engineState.SetTick(tick);
            Refill(room.State);
            for (var i = 0; i < root.Systems.Length; i++)
            {
                long allocated = GC.GetAllocatedBytesForCurrentThread(), started = Stopwatch.GetTimestamp();
                root.Systems[i].OnTick(engineState.Context, room.State, tick);
                times[i] += Stopwatch.GetTimestamp() - started;
                bytes[i] += GC.GetAllocatedBytesForCurrentThread() - allocated;
            }
        }

        Report(root.Systems, times, bytes);
        Console.WriteLine($"{room.State.Enemies.Count} monsters, {room.State.Bullets.Count} bullets at the end");
    }

    static Room CreateRoom()
    {
        var room = new Room { Environment = EngineEnvironment.Release };
        foreach (var enemy in room.Data.Enemies) enemy.Levels[0].Health = int.MaxValue;
        room.Player.Health = room.Player.TotalHealth = int.MaxValue;
        var random = new Random(3);
        var cells = Enumerable.Range(0, 11 * 16).Select(i => (X: i % 11, Y: i / 11)).Where(cell => cell.Y > 3).OrderBy(_ => random.Next()).ToArray();
        room.Put(BattleData.Wall, cells[..30]).Put(BattleData.Water, cells[30..60]);
        foreach (var (x, y) in cells[60..100]) room.Place(BattleData.Hound, x + 0.5f, y + 0.5f);
        return room;
    }

    static void Refill(GameState state)
    {
        while (state.Bullets.Count < 100)
        {
            var angle = state.Random.Next(6.28f);
            var start = new Point2F(1f + state.Random.Next(9f), 1f + state.Random.Next(2f));
            state.Bullets.Attack(new BulletDef
            {
                Attacker = state.Enemies.First(), AttackerActorType = ActorType.Enemy, BulletId = BattleData.EnemyBullet, Radius = 0.1f, DistancePerSecond = 5f,
                BouncyWalls = 1000000, Piercing = 1, StartPosition = start, ExactTargetPosition = start + new Point2F(MathF.Cos(angle), MathF.Sin(angle)),
            }, new WeaponAbility { Front = 1 }, default);
        }
    }

    static void Report(ISystem[] systems, long[] times, long[] bytes)
    {
        var microseconds = times.Select(time => time * 1e6 / Stopwatch.Frequency / Ticks).ToArray();
        var physics = Array.FindIndex(systems, system => system is PhysicSystem);
        foreach (var i in Enumerable.Range(0, systems.Length).OrderByDescending(i => times[i]).Take(12))
            Console.WriteLine($"{systems[i].GetType().Name,-36}{microseconds[i],8:0.0} us{bytes[i] / Ticks,8} bytes");
        Console.WriteLine($"{"Physics step",-36}{microseconds[physics],8:0.0} us{bytes[physics] / Ticks,8} bytes");
        Console.WriteLine($"{"Whole tick",-36}{microseconds.Sum(),8:0.0} us = {microseconds.Sum() / microseconds[physics]:0.00} physics steps; rules {(bytes.Sum() - bytes[physics]) / Ticks} bytes");
    }
}
