using System.Diagnostics;
using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Benchmarks;

/// <summary>
/// Reads and writes two components of all entities that have them, as a battle system does it: things swing to and fro.
/// The same over two plain arrays is the measure.
/// </summary>
static class BattleStorage
{
    const int Entities = 1_000, Rounds = 20_000;

    struct Place : IComponent
    {
        public float X, Y;
    }

    struct Speed : IComponent
    {
        public float X, Y;
    }

    sealed class Movers : EntityManager
    {
        public readonly ITable<Place> Places;
        public readonly ITable<Speed> Speeds;

        public Movers(EntityState state) : base(state)
        {
            Places = RegisterTable<Place>();
            Speeds = RegisterTable<Speed>();
        }
    }

    sealed class Filter
    {
        public Place[] Places = null!;
        public Speed[] Speeds = null!;
    }

    public static void Run()
    {
        var state = new EntityState();
        var movers = state.RegisterManager(new Movers(state));
        var places = new Place[Entities];
        var speeds = new Speed[Entities];
        for (var i = 0; i < Entities; i++)
        {
            var id = state.CreateEntity<Movers>();
            movers.Places[id] = default;
            movers.Speeds[id] = speeds[i] = new Speed { X = i * 0.001f, Y = 1f };
        }

        var matcher = movers.CreateMatcher<Filter>();
        double table = double.MaxValue, plain = double.MaxValue, searching = double.MaxValue;
        for (var attempt = 0; attempt < 20; attempt++)
        {
            table = Math.Min(table, Measure(() => MoveEntities(state, matcher)));
            plain = Math.Min(plain, Measure(() => MoveArrays(places, speeds)));
            searching = Math.Min(searching, Measure(() =>
            {
                state.DeleteEntity(state.CreateEntity<Movers>());
                MoveEntities(state, matcher);
            }));
        }

        Console.WriteLine($"entities with two components: {Entities / table:0} million a second");
        Console.WriteLine($"the same over plain arrays:   {Entities / plain:0} million a second; the entities take {table / plain:0.00} times as long");
        Console.WriteLine($"when an entity came or went, and the query must search again: {Entities / searching:0} million a second");
    }

    static void MoveEntities(EntityState state, Matcher<Filter> matcher)
    {
        var ids = matcher.Lend(out var filter);
        var (places, speeds) = (filter.Places, filter.Speeds);
        foreach (var id in ids.Items.AsSpan(0, ids.Count)) Move(ref places[id.Index], ref speeds[id.Index]);

        state.StatePool.Return(ids);
    }

    static void MoveArrays(Place[] places, Speed[] speeds)
    {
        for (var i = 0; i < places.Length; i++) Move(ref places[i], ref speeds[i]);
    }

    static void Move(ref Place place, ref Speed speed)
    {
        place.X += speed.X;
        place.Y += speed.Y;
        speed.X = -speed.X;
        speed.Y = -speed.Y;
    }

    /// <summary>Microseconds of one round.</summary>
    static double Measure(Action action)
    {
        var started = Stopwatch.GetTimestamp();
        for (var i = 0; i < Rounds; i++) action();
        return Stopwatch.GetElapsedTime(started).TotalMicroseconds / Rounds;
    }
}
