/*
 * Plays a crowded battle twice, without and with outputs, and prints its dearest systems and its
 * garbage. CreateRoom builds the same crowd for both, Measure drives the systems one by one
 * through Cost objects, and Report turns their sums into figures per tick. The systems are run by
 * hand on the state of the room's engine, so each can be timed alone. Refill and the return of the
 * outputs to their pool lie outside the timed part.
 */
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
        Console.WriteLine("Without outputs, as a server plays it:");
        Report(Measure(CreateRoom(EngineEnvironment.Release)));
        Console.WriteLine("\nWith outputs, as the game does:");
        Report(Measure(CreateRoom(EngineEnvironment.Client)));
    }

    static Cost[] Measure(Room room)
    {
        var engineState = (EngineState)room.Engine.State;
        var (context, state) = (engineState.Context, room.State);
        var root = new EngineRootSystem();
        root.OnInitialize(context, state);

        Cost[] costs = [];
        for (var tick = 2; tick < WarmUpTicks + Ticks; tick++)
        {
            // Fresh costs at tick 1000 throw away what the warm-up gathered, while the systems
            // themselves stay the same. Ticks 1000 to 3999 are then measured, which is the 3,000
            // that the averages divide by.
            if (tick is 2 or WarmUpTicks)
                costs = [.. root.Systems.Select(system => new Cost(system))];

            engineState.SetTick(tick);
            Refill(state);
            foreach (var cost in costs)
                cost.Run(context, state, tick);
            context.Output.ReturnToPoolAll();
        }

        return costs;
    }

    static Room CreateRoom(EngineEnvironment environment)
    {
        var room = new Room { Environment = environment };
        // Health this high lets the monsters outlast thousands of ticks of battle, so the load
        // stays even; the hero gets the same below.
        foreach (var enemy in room.Data.Enemies)
            enemy.Levels[0].Health = int.MaxValue;
        room.Player.Health = room.Player.TotalHealth = int.MaxValue;
        var random = new Random(3);
        // The fixed seed gives both environments the same layout. Of the 176 cells, rows 4 to 15
        // leave 132. The shuffled order is cut into 30 walls, 30 water tiles and 40 monsters, so
        // no two of these share a cell and 32 stay free.
        var cells = Enumerable.Range(0, 11 * 16).Select(i => (X: i % 11, Y: i / 11)).Where(cell => cell.Y > 3).OrderBy(_ => random.Next()).ToArray();
        room.Put(BattleData.Wall, cells[..30]).Put(BattleData.Water, cells[30..60]);
        foreach (var (x, y) in cells[60..100])
            room.Place(BattleData.Hound, x + 0.5f, y + 0.5f);
        return room;
    }

    static void Refill(GameState state)
    {
        // Tops the bullets up to 100 before the systems run, so each tick has the same load. It
        // needs a living enemy as the attacker, since First throws when there is none.
        while (state.Bullets.Count < 100)
        {
            // 6.28 is about a full turn in radians; cosine and sine put the target one unit from
            // the start in that direction.
            var angle = state.Random.Next(6.28f);
            var start = new Point2F(1f + state.Random.Next(9f), 1f + state.Random.Next(2f));
            state.Bullets.Attack(new BulletDef
            {
                Attacker = state.Enemies.First(), AttackerActorType = ActorType.Enemy, BulletId = BattleData.EnemyBullet,
                Radius = 0.1f, DistancePerSecond = 5f,
                BouncyWalls = 1000000, Piercing = 1, StartPosition = start, ExactTargetPosition = start + new Point2F(MathF.Cos(angle), MathF.Sin(angle)),
            }, new WeaponAbility { Front = 1 }, default);
        }
    }

    static void Report(Cost[] costs)
    {
        foreach (var cost in costs.OrderByDescending(cost => cost.Microseconds).Take(6))
            Console.WriteLine($"  {cost.System.GetType().Name,-36}{cost.Microseconds,8:0.0} us");

        // Single throws unless exactly one system is the physics step, which is the unit that the
        // whole tick is expressed in.
        var physics = costs.Single(cost => cost.System is PhysicSystem);
        var whole = costs.Sum(cost => cost.Microseconds);
        // Bytes leaves out runs that added bullets, so the rules' share is the sum of all systems
        // less physics, and the bodies are summed apart.
        var (rules, bodies) = (costs.Sum(cost => cost.Bytes) - physics.Bytes, costs.Sum(cost => cost.BodyBytes));
        Console.WriteLine($"  {"Whole tick",-36}{whole,8:0.0} us = {whole / physics.Microseconds:0.00} physics steps");
        Console.WriteLine($"  Garbage of the physics library: {physics.Bytes / Ticks} bytes a step, {bodies / Ticks} for new bodies");
        Console.WriteLine($"  Garbage of the rules: {rules} bytes in all {Ticks} ticks");
    }

    /// <summary>What one system takes. The garbage of a run that makes a bullet is its body's, and is counted apart.</summary>
    sealed class Cost(ISystem system)
    {
        long time;

        public ISystem System => system;
        public double Microseconds => time * 1e6 / Stopwatch.Frequency / Ticks;
        public long Bytes { get; private set; }
        public long BodyBytes { get; private set; }

        public void Run(EngineContext context, GameState state, int tick)
        {
            var (bullets, allocated, started) = (state.Bullets.Count, GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            system.OnTick(context, state, tick);
            time += Stopwatch.GetTimestamp() - started;

            // The allocation counter belongs to the current thread, so only what the system
            // allocates on this thread is counted.
            var bytes = GC.GetAllocatedBytesForCurrentThread() - allocated;
            if (state.Bullets.Count > bullets)
                BodyBytes += bytes;
            else
                Bytes += bytes;
        }
    }
}
