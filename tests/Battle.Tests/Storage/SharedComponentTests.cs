/*
 * Checks a table that keeps at most one value per component type in a buffer of fixed size: a type
 * must be registered before its value is read, and registering fails for a type already known or
 * one that no longer fits.
 */
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Battle.Tests.Storage;

public class SharedComponentTests
{
    [Fact]
    public void Values_are_present_from_set_to_delete()
    {
        var table = new SharedComponentTable();
        table.RegisterComponent<Sleeping>();
        table.RegisterComponent<Place>();
        table.RegisterComponent<Speed>();
        Assert.False(table.Contains<Place>());

        table.SetComponent(new Speed(7));
        table.SetComponent(new Place(1, 2));
        // Place comes first although Speed was set first: the expected order is that of
        // registration. Sleeping is registered but was not set, so it is missing.
        Assert.Equal([new Place(1, 2), new Speed(7)], table.Components);

        table.Delete<Place>();
        Assert.Equal(default, table.GetComponent<Place>());
        Assert.Equal(7, table.GetComponent<Speed>().Value);
    }

    [Fact]
    public void Unknown_and_second_registrations_are_refused()
    {
        var table = new SharedComponentTable();
        Assert.Throws<Exception>(() => table.GetComponent<Place>());
        table.RegisterComponent<Place>();
        Assert.Throws<Exception>(table.RegisterComponent<Place>);
        Assert.Equal(1, table.Count);
    }

    [Fact]
    public void The_buffer_is_filled_to_its_last_byte_and_no_further()
    {
        var table = new SharedComponentTable();
        table.RegisterComponent<Block>();
        // Block alone takes the whole capacity, so even the four bytes of a Speed are too many.
        Assert.Throws<Exception>(table.RegisterComponent<Speed>);

        table = new SharedComponentTable();
        table.RegisterComponent<Speed>();
        Assert.Throws<Exception>(table.RegisterComponent<Block>);
    }

    /// <summary>
    /// The length comes from the constant, so Block still fills the buffer exactly when the
    /// capacity changes.
    /// </summary>
    [System.Runtime.CompilerServices.InlineArray(Constants.SharedComponentsBufferCapacity)]
    struct Block : IComponent
    {
        byte first;
    }
}
