/*
 * Checks how a component table behaves towards its hooks, its walkers and ids that have gone out
 * of use. Each test gets a new world with fifty entities and a hook that writes down what the
 * table shows during each call. The hook also adds 100 to X on each set or replace, so stored
 * values differ from those passed in.
 */
using Kalvo.Engine.ECS.Entities;

namespace Battle.Tests.Storage;

public class TableListTests
{
    readonly RecordingHook hook = new();
    readonly StorageWorld world;
    readonly ITable<Place> table;
    readonly EntityId[] ids;

    public TableListTests()
    {
        world = new StorageWorld(hook);
        table = world.Things.Places;
        // The hook goes into the world's constructor, before the table exists, so it gets its
        // table afterwards. This must precede the first write, because Note reads the table.
        hook.Table = table;
        ids = world.Create(50);
    }

    [Fact]
    public void Hooks_see_each_stage_of_a_change_and_may_alter_what_is_stored()
    {
        table[ids[3]] = new Place(1, 0);
        table[ids[3]] = new Place(2, 0);
        table.Delete(ids[3]);
        table.Delete(ids[3]);

        // The count is raised before BeforeSet, while the value is stored only after it: 1 comes
        // in, the slot still shows 0, then 101 is kept. Replacing sees the old 101 beside the new
        // 2 and stores 102. During BeforeDelete the id already counts as absent, though its value
        // can still be read. The second Delete finds nothing and calls no hook.
        Assert.Equal(
        [
            "BeforeSet 1, count 1, contains False, stored 0",
            "AfterSet 101, count 1, contains True, stored 101",
            "Replace 101 by 2, count 1, contains True, stored 101",
            "AfterReplace 102, count 1, contains True, stored 102",
            "BeforeDelete 102, count 1, contains False, stored 102",
            "AfterDelete, count 0, contains False, stored 0",
        ], hook.Calls);
    }

    [Fact]
    public void A_walk_yields_slots_in_order_whatever_was_deleted_before()
    {
        foreach (var slot in new[] { 5, 7 })
            table[ids[slot]] = new Place(slot, 0);
        // Deleting leaves free places behind, and reusing them must not upset the order of the
        // next walk.
        table.Delete(ids[5]);
        table.Delete(ids[7]);
        Assert.Empty(table);

        foreach (var slot in new[] { 9, 2, 40 })
            table[ids[slot]] = new Place(slot, 0);
        Assert.Equal([2, 9, 40], table.Select(item => (int)item.Id.Index));

        // The list starts with an entity that has no Place, which shows that GetEntities appends
        // and does not clear.
        var list = new EntityList([ids[0]]);
        table.GetEntities(list);
        Assert.Equal([ids[0], ids[2], ids[9], ids[40]], list);

        hook.Calls.Clear();
        table.DeleteAll();
        // Three components with two calls each, BeforeDelete and AfterDelete, make six.
        Assert.Equal(6, hook.Calls.Count);
        Assert.Equal(0, table.Count);
    }

    [Fact]
    public void A_change_ends_a_walk_but_writing_in_place_does_not()
    {
        table[ids[1]] = new Place(1, 0);
        table[ids[2]] = new Place(2, 0);
        // Writing through the raw array is no change to the table, and neither is setting another
        // table's component in the loop below.
        foreach (var item in table)
            table.RawComponents[item.Id.Index].X++;
        foreach (var item in table)
            world.Things.Speeds[item.Id] = new Speed(1);

        Assert.Throws<InvalidOperationException>(() =>
        {
            foreach (var item in table)
                table.Delete(ids[2]);
        });
        Assert.Throws<InvalidOperationException>(() =>
        {
            // Creating an entity ends the walk too, although it gives the new one no Place.
            foreach (var item in table)
                world.Create(1);
        });
    }

    [Fact]
    public void A_stale_id_never_reaches_the_next_occupant()
    {
        var stale = ids[4];
        world.DeleteEntity(stale);
        // While the slot is empty, a stale id is merely not found. Once the slot has a new
        // occupant, the same TryGet throws, and only Contains still answers quietly.
        Assert.False(table.TryGet(stale, out _));

        var next = world.Create(1)[0];
        table[next] = new Place(9, 9);

        Assert.Equal(stale.Index, next.Index);
        Assert.False(table.Contains(stale));
        Assert.Throws<Exception>(() => table.TryGet(stale, out _));
        Assert.Throws<Exception>(() => table[stale]);
        Assert.Throws<Exception>(() => table.Set(stale, default));
        Assert.Throws<Exception>(() => table.Delete(EntityId.Empty));
    }

    [Fact]
    public void Tables_grow_with_their_manager()
    {
        table[ids[49]] = new Place(3, 4);
        // Fifty and 207 entities make 257, so the last index is 256, the first that an array of
        // 256 could not hold.
        var last = world.Create(207)[^1];
        table[last] = new Place(5, 6);

        Assert.Equal(256, last.Index);
        Assert.Equal(512, table.RawComponents.Length);
        // X is 103 because the hook added 100 to the 3; the value has survived the growth.
        Assert.Equal(new Place(103, 4), table[ids[49]]);
    }

    /// <summary>Notes what the table shows during each call, and adds 100 to what is stored.</summary>
    class RecordingHook : TableHook<Place>
    {
        public readonly List<string> Calls = [];
        public ITable<Place> Table = null!;

        public override void BeforeSet(ref EntityId id, ref Place component)
        {
            Note($"BeforeSet {component.X}", id);
            component.X += 100;
        }

        public override void AfterSet(ref EntityId entity, ref Place component) => Note($"AfterSet {component.X}", entity);

        public override void Replace(ref EntityId id, ref Place lastComponent, ref Place newComponent)
        {
            Note($"Replace {lastComponent.X} by {newComponent.X}", id);
            newComponent.X += 100;
        }

        public override void AfterReplace(ref EntityId entity, Place component) => Note($"AfterReplace {component.X}", entity);

        public override void BeforeDelete(ref EntityId id, ref Place component) => Note($"BeforeDelete {component.X}", id);

        public override void AfterDelete(ref EntityId entity) => Note("AfterDelete", entity);

        /// <summary>
        /// Reads the slot directly by index, since the value has to be shown even at stages where
        /// Contains is false.
        /// </summary>
        void Note(string call, EntityId id) =>
            Calls.Add($"{call}, count {Table.Count}, contains {Table.Contains(id)}, stored {Table.RawComponents[id.Index].X}");
    }
}
