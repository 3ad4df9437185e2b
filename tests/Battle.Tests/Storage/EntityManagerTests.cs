/*
 * These tests hold the entity store to its rules: how ids are built and compared, how slots are
 * reused, when a walk breaks off, and how managers, components and pooled lists are found. They
 * work on a StorageWorld with its Things manager, made anew for each test. An id carries a number
 * that is not given out again and a slot index that is, and much of what is checked follows from
 * that difference.
 */
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Battle.Tests.Storage;

public class EntityManagerTests
{
    readonly StorageWorld world = new();

    [Fact]
    public void An_id_is_one_word_and_compares_by_number()
    {
        var id = new EntityId(5, 2, 3);

        // The manager sits from bit 48 up, the slot index from bit 32 and the number in the low 32
        // bits. Plain equality looks at the number alone; FullEquals compares the other two as
        // well.
        Assert.Equal((3L << 48) + (2L << 32) + 5, (long)id);
        Assert.True(((EntityId)(long)id).FullEquals(id));
        Assert.Equal("[EntityId(Id:5, Index:2, ManagerId:3)]", id.ToString());
        Assert.Equal(id, new EntityId(5, 7, 0));
        Assert.False(id.FullEquals(new EntityId(5, 7, 0)));
    }

    [Fact]
    public void Slots_are_reused_last_freed_first_and_numbers_never()
    {
        var first = world.Create(3);
        world.DeleteEntity(first[0]);
        world.DeleteEntity(first[2]);
        var second = world.Create(3);

        // Slots 0 and then 2 were freed, so 2 is taken first, then 0, and then a new slot, 3.
        Assert.Equal([2, 0, 3], second.Select(id => (int)id.Index));
        Assert.Equal([4, 5, 6], second.Select(id => id.Id));
        Assert.False(world.Contains(first[0]));
        Assert.False(world.Contains(EntityId.Empty));
        // Slot 0 is in use again by entity 5, but the old id has number 1 and must not delete its
        // successor.
        Assert.Throws<Exception>(() => world.DeleteEntity(first[0]));
        // The walk follows the slots, not the age of the entities: slots 0 to 3 hold 5, 2, 4 and
        // 6.
        Assert.Equal([5, 2, 4, 6], world.Things.Select(id => id.Id));
    }

    [Fact]
    public void A_full_manager_refuses_and_stays_as_it_was()
    {
        // Slot indexes run from 0 to 32767, which makes 32768 entities.
        var all = world.Create(short.MaxValue + 1);

        Assert.Throws<IndexOutOfRangeException>(() => world.Create(1));
        Assert.Equal(32768, world.Things.Count);

        world.DeleteEntity(all[700]);
        Assert.Equal(700, world.Create(1)[0].Index);
    }

    [Fact]
    public void A_walk_ends_when_entities_change()
    {
        var ids = world.Create(3);
        // Throws accepts this exact type only. The walk must break off at its next step; a second
        // round would delete the same id again and throw a plain Exception.
        Assert.Throws<InvalidOperationException>(() =>
        {
            foreach (var id in world.Things)
                world.DeleteEntity(ids[1]);
        });
    }

    [Fact]
    public void Managers_are_registered_once_and_found_by_type()
    {
        Assert.Throws<ArgumentException>(() => world.RegisterManager(new Things(world)));
        // The lookup is by exact type, so the base type finds nothing. Neither refusal uses up a
        // number, as the first entity still gets 1.
        Assert.Throws<KeyNotFoundException>(() => world.CreateEntity<EntityManager>());
        Assert.Equal(1, world.Create(1)[0].Id);
        Assert.Same(world.Things, world.GetManagerByGeneric<Things>());
    }

    [Fact]
    public void Components_of_an_entity_come_in_table_order()
    {
        var id = world.Create(1)[0];
        // Speed is written first but comes out second, so the order of writing does not matter.
        world.Things.Speeds[id] = new Speed(4);
        world.Things.Places[id] = new Place(1, 2);
        var components = new List<IComponent>();
        world.Things.GetComponents(id, components);

        Assert.Equal([new Place(1, 2), new Speed(4)], components);
        Assert.True(world.Things.GetComponent(id, out Speed speed));
        Assert.Equal(4, speed.Value);
        Assert.False(world.Things.GetComponent(id, out Sleeping _));
    }

    [Fact]
    public void Pools_lend_what_came_back_and_refuse_a_second_return()
    {
        var pool = world.StatePool;
        var ids = pool.PopEntityIds(this, 128);
        for (var i = 0; i < 300; i++)
            ids.Add(EntityId.Empty);
        pool.Return(ids);

        Assert.Throws<InvalidOperationException>(() => pool.Return(ids));
        // The list grew from 128 by doubling to 512. It comes back empty, with its capacity kept
        // and its context replaced, even for a request of 16.
        var again = pool.PopEntityIds("other", 16);
        Assert.Same(ids, again);
        Assert.Equal((0, 512, "other"), (again.Count, again.Capacity, again.Context));

        var list = pool.PopList<int>(16);
        pool.PushList(list);
        Assert.Throws<InvalidOperationException>(() => pool.Return(list));
        Assert.True(pool.PopList<int>(64).Capacity >= 64);
    }
}
