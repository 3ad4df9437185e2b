/*
 * Checks the path finder on small rooms, and the indexed priority queue on its own. Find fills a
 * list given by the caller and returns whether a way exists, so the tests look at both. Tiles are
 * one unit wide with centres at .5, which lets steps be compared exactly and points be cast to
 * tile indices. Truncate works on a finished list in place.
 */
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Game.PathFinders.AStarPathfinder;

namespace Battle.Tests.Rules;

public class PathTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_way_leads_around_walls_and_never_cuts_a_corner(bool diagonals)
    {
        // A wall across the room with one gap, at its right end.
        var room = new Room().Put(BattleData.Wall, [.. Enumerable.Range(0, 10).Select(x => (x, 8))]);
        var path = new List<Point2F>();
        Assert.True(room.State.PathFinder.Find(new PathSettings { MoveDiagonals = diagonals }, new Point2F(1.5f, 5.5f), new Point2F(1.5f, 11.5f), path));

        Assert.Equal(new Point2F(1.5f, 5.5f), path[0]);
        Assert.Equal(new Point2F(1.5f, 11.5f), path[^1]);
        Assert.Contains(new Point2F(10.5f, 8.5f), path);
        // Walks over neighbouring pairs. A straight step changes one coordinate by 1, a diagonal
        // one both, which makes the sum 2.
        foreach (var (a, b) in path.Zip(path.Skip(1)))
        {
            float dx = MathF.Abs(b.X - a.X), dy = MathF.Abs(b.Y - a.Y);
            Assert.True(diagonals ? dx <= 1f && dy <= 1f : dx + dy == 1f);
            if (dx + dy == 2f)
                Assert.True(room.State.PathFinder.Tiles[(int)a.X, (int)b.Y].IsWalkable(0)
                && room.State.PathFinder.Tiles[(int)b.X, (int)a.Y].IsWalkable(0));
        }
    }

    [Fact]
    public void Without_a_way_the_straight_line_comes_back_and_is_refused()
    {
        // Water fills all 11 columns, so there is no gap. The ability to pass walls does not help
        // against it.
        var room = new Room().Put(BattleData.Water, [.. Enumerable.Range(0, 11).Select(x => (x, 8))]);
        foreach (var (ability, isFound) in new[] { (MoveAbility.Undefined, false), (MoveAbility.MoveThroughWalls, false),
            (MoveAbility.MoveThroughWater, true) })
        {
            var path = new List<Point2F>();
            Assert.Equal(isFound, room.State.PathFinder.Find(new PathSettings { MoveAbility = ability }, new Point2F(1.5f, 5.5f),
                new Point2F(1.5f, 11.5f), path));
            if (!isFound)
                Assert.Equal([new Point2F(1.5f, 5.5f), new Point2F(1.5f, 11.5f)], path);
        }
    }

    [Theory]
    [InlineData(0.3f, 2.95f, 4.1f, 2.7f, 4.3f)]
    [InlineData(1f, 2.95f, 4.1f, 2.55f, 4.45f)]
    [InlineData(0.3f, -5f, 40f, 0.3f, 15.7f)]
    public void An_end_keeps_its_distance_from_the_border_of_its_tile(float radius, float x, float y, float endX, float endY)
    {
        var path = new List<Point2F>();
        Assert.True(new Room().State.PathFinder.Find(new PathSettings { Radius = radius, MoveDiagonals = true }, new Point2F(5.5f, 5.5f),
            new Point2F(x, y), path));
        Assert.Equal(endX, path[^1].X, 0.0001f);
        Assert.Equal(endY, path[^1].Y, 0.0001f);
    }

    [Fact]
    public void A_way_is_cut_to_a_length()
    {
        var finder = new Room().State.PathFinder;
        // 3 + 4 = 7 long. A limit of 10 changes nothing, while 5 leaves 2 for the second leg,
        // which then ends at (3, 2).
        List<Point2F> path = [new(0f, 0f), new(3f, 0f), new(3f, 4f)];
        finder.Truncate(default, path, 10f);
        Assert.Equal(3, path.Count);
        finder.Truncate(default, path, 5f);
        Assert.Equal([new Point2F(0f, 0f), new Point2F(3f, 0f), new Point2F(3f, 2f)], path);
        finder.Truncate(default, path, 0f);
        // Two equal points remain, so the path still has a start and an end.
        Assert.Equal([new Point2F(0f, 0f), new Point2F(0f, 0f)], path);
    }

    [Fact]
    public void A_changed_element_moves_past_its_neighbours_in_the_list()
    {
        // Neighbours in the list, not in the tree: the second copy of the lowest key ends behind the first.
        var heap = new PriorityQueueIndexed<Entry>(Comparer<Entry>.Create((a, b) => a.Key.CompareTo(b.Key)));
        var entries = new[] { 5, 7, 6, 9, 8 }.Select(key => new Entry { Key = key }).ToArray();
        foreach (var entry in entries)
            heap.Push(entry);

        entries[3].Key = 5;
        // The comparer reads the key as it is now, so a changed entry has to be reported. It
        // passes 6 and 7 and stops behind the equal 5. Swapping with tree parents would give 5, 5,
        // 6, 7, 8 instead, and a different order among equals can change which way is found.
        heap.Update(entries[3]);
        Assert.Equal([5, 5, 7, 6, 8], heap.InnerList.Select(entry => entry.Key));
        Assert.Same(entries[3], heap.InnerList[1]);
        Assert.Same(entries[0], heap.Pop());
        Assert.Equal(-1, entries[0].Index);
        Assert.Equal(0, heap.Push(new Entry { Key = 1 }));
    }

    sealed class Entry : IIndexed
    {
        public int Key;
        /// <summary>
        /// Kept by the queue: the entry's place in the list, or -1 once it has been popped.
        /// </summary>
        public int Index { get; set; }
    }
}
