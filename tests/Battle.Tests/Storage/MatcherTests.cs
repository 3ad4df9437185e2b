/*
 * A query is described by a class: its array fields name the components an entity must have, and
 * Exclude names those it must not have. CreateMatcher turns the class into a matcher, which gives
 * the matching ids in a list and the component arrays in an instance of that class. The tests
 * check the matches, growing tables, lent lists and refused descriptions.
 */
using Kalvo.Engine.ECS.Entities;

namespace Battle.Tests.Storage;

public class MatcherTests
{
    readonly StorageWorld world = new();
    readonly EntityList found = [];

    [Fact]
    public void A_query_finds_what_has_all_and_nothing_excluded()
    {
        var ids = world.Create(5);
        world.DeleteEntity(ids[2]);
        foreach (var id in new[] { ids[0], ids[3], ids[4] })
            world.Things.Places[id] = new Place(id.Index, 0);
        world.Things.Sleepers[ids[3]] = default;

        var awake = world.Things.CreateMatcher<AwakePlaces>().GetEntities(found);

        Assert.Equal([ids[0], ids[4]], found);
        // The arrays are indexed by the slot of the entity, not by its place in the found list.
        Assert.Equal(4, awake.Places[ids[4].Index].X);

        world.Things.CreateMatcher<Everything>().GetEntities(found);
        // GetEntities adds to the list without clearing it: the 2 from before and the 4 living
        // entities make 6.
        Assert.Equal(6, found.Count);
    }

    [Fact]
    public void A_query_follows_tables_that_grow()
    {
        var matcher = world.Things.CreateMatcher<AwakePlaces>();
        // Asking once before the tables grow makes sure that the second answer cannot rest on
        // arrays taken earlier.
        matcher.GetEntities(found);
        var last = world.Create(257)[^1];
        world.Things.Places[last] = new Place(8, 0);

        Assert.Equal(8, matcher.GetEntities(found).Places[last.Index].X);
        Assert.Equal(last, Assert.Single(found));
    }

    [Fact]
    public void A_lent_answer_stays_as_it_is_until_it_is_given_back()
    {
        var ids = world.Create(2);
        var matcher = world.Things.CreateMatcher<Everything>();
        var earlier = matcher.Lend(out _);
        world.DeleteEntity(ids[0]);
        var later = matcher.Lend(out _);

        Assert.Equal(ids, earlier);
        Assert.Equal([ids[1]], later);

        world.StatePool.Return(later);
        Assert.Throws<InvalidOperationException>(() => world.StatePool.Return(later));
        // A returned answer is not handed to the next borrower of an id list here, though the
        // matcher can still lend the same result again.
        Assert.NotSame(later, world.StatePool.PopEntityIds(this, 1));
        Assert.Equal([ids[1]], matcher.Lend(out _));

        // A borrower must leave the list as it got it, since a changed one is refused on return.
        earlier.Clear();
        Assert.Throws<Exception>(() => world.StatePool.Return(earlier));
    }

    [Fact]
    public void A_walk_over_one_component_gives_copies()
    {
        var ids = world.Create(3);
        world.Things.Speeds[ids[1]] = new Speed(5);
        var seen = new List<(EntityId, int)>();
        // The increment touches only the copy, so the table still holds 5. Entities without a
        // Speed are not visited.
        world.Things.WhenAll<Speed>().ForEach((id, speed) => seen.Add((id, speed.Value++)));

        Assert.Equal([(ids[1], 5)], seen);
        Assert.Equal(5, world.Things.Speeds[ids[1]].Value);
    }

    [Fact]
    public void A_query_of_something_else_is_refused()
    {
        Assert.Contains("dot not support type: System.Int32", Assert.Throws<Exception>(world.Things.CreateMatcher<Numbers>).Message);
        Assert.Throws<Exception>(() => new ExcludeAttribute(typeof(string)));
    }

    [Exclude(typeof(Sleeping))]
    class AwakePlaces
    {
        public Place[] Places = null!;
    }

    /// <summary>
    /// Without fields or exclusions there is no condition, so each living entity matches.
    /// </summary>
    class Everything;

    class Numbers
    {
        public int[] Values = null!;
    }
}
