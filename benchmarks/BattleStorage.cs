/*
 * Compares the cost of moving 1,000 entities through the entity storage with the same move over
 * two plain arrays. The constructor fills both sides with equal speeds and places at zero, and
 * makes the matcher that Query borrows its ids and component arrays from. Each benchmark ends in
 * Move, so the difference between them is the cost of finding and reaching the components.
 */
using BenchmarkDotNet.Attributes;
using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Benchmarks;

/// <summary>
/// Reads and writes two components of all entities that have them, as a battle system does it: things swing to and fro.
/// The same over two plain arrays is the measure.
/// </summary>
public class BattleStorage
{
    const int Entities = 1_000;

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

    readonly EntityState state = new();
    readonly Place[] plainPlaces = new Place[Entities];
    readonly Speed[] plainSpeeds = new Speed[Entities];
    readonly Matcher<Filter> matcher;

    public BattleStorage()
    {
        var movers = state.RegisterManager(new Movers(state));
        for (var i = 0; i < Entities; i++)
        {
            var id = state.CreateEntity<Movers>();
            movers.Places[id] = default;
            movers.Speeds[id] = plainSpeeds[i] = new Speed { X = i * 0.001f, Y = 1f };
        }

        matcher = movers.CreateMatcher<Filter>();
    }

    /// <summary>
    /// OperationsPerInvoke divides the time by 1,000, so results are per entity and not per pass.
    /// </summary>
    [Benchmark(Baseline = true, OperationsPerInvoke = Entities)]
    public void PlainArrays()
    {
        var (places, speeds) = (plainPlaces, plainSpeeds);
        for (var i = 0; i < places.Length; i++)
            Move(ref places[i], ref speeds[i]);
    }

    [Benchmark(OperationsPerInvoke = Entities)]
    public void Query()
    {
        var ids = matcher.Lend(out var filter);
        var (places, speeds) = (filter.Places, filter.Speeds);
        // The arrays are indexed by id.Index and not by the position in the list, and only the
        // first ids.Count entries of Items are part of the result.
        foreach (var id in ids.Items.AsSpan(0, ids.Count))
            Move(ref places[id.Index], ref speeds[id.Index]);

        state.StatePool.Return(ids);
    }

    /// <summary>An entity came and went, so the query must search again.</summary>
    [Benchmark(OperationsPerInvoke = Entities)]
    public void QueryAfterChange()
    {
        // The new entity gets no components and is gone before the query, so Query still moves the
        // same 1,000.
        state.DeleteEntity(state.CreateEntity<Movers>());
        Query();
    }

    /// <summary>
    /// Turning the speed round after each step keeps values bounded however often a benchmark runs:
    /// with a speed of 0.5, X goes 0, 0.5, 0.
    /// </summary>
    static void Move(ref Place place, ref Speed speed)
    {
        place.X += speed.X;
        place.Y += speed.Y;
        speed.X = -speed.X;
        speed.Y = -speed.Y;
    }
}
