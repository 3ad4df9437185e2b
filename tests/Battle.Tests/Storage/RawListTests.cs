/*
 * RawList is checked for what its callers rely on: how capacity grows, that removed items leave no
 * references in the array, that changes end a running walk, and which exception names which
 * argument. The array behind the list is visible through Items and Capacity, so several tests look
 * there and not just at the contents.
 */
using System.Collections;
using Kalvo.Engine.ECS.Entities;

namespace Battle.Tests.Storage;

public class RawListTests
{
    [Fact]
    public void The_array_doubles_or_grows_to_the_request()
    {
        var list = new RawList<int>();
        var capacities = Enumerable.Range(0, 9).Select(i =>
        {
            list.Add(i);
            return list.Capacity;
        }).Distinct();
        // The query is lazy and adds the items only as it is walked here, so this must come before
        // the variable gets another list. Capacity changes at the first, fifth and ninth item.
        Assert.Equal([4, 8, 16], capacities);

        list = new RawList<int>(4);
        // Doubling 4 would give 8, which is too few, so the request itself is taken.
        list.EnsureCapacity(10);
        Assert.Equal(10, list.Capacity);
    }

    [Fact]
    public void A_list_can_be_inserted_into_itself()
    {
        var list = new RawList<string>(["a", "b", "c"]);
        // The source moves while room is made for it, so the items must still be read as they were
        // before the insertion.
        list.InsertRange(1, list);
        Assert.Equal(["a", "a", "b", "c", "b", "c"], list);
    }

    [Fact]
    public void What_leaves_the_list_is_forgotten()
    {
        var list = new RawList<string>(["a", "b", "c"]);
        Assert.True(list.Remove("a"));
        list.RemoveAt(1);
        // Items shows the whole array, spare slots included. Nulls add nothing to the joined text,
        // so a leftover "a" or "c" would show.
        Assert.Equal("b", string.Join("", list.Items));
        list.Clear();
        Assert.Null(list.Items[0]);
    }

    [Fact]
    public void Every_change_ends_a_walk_even_clearing_an_empty_list()
    {
        var list = new RawList<int>();
        var walk = list.GetEnumerator();
        list.Clear();
        Assert.Throws<InvalidOperationException>(() => walk.MoveNext());

        list.AddRange([1, 2, 3]);
        // The first call removes 1 and the walk stops before the next item, which leaves two.
        var error = Assert.Throws<InvalidOperationException>(() => list.ForEach(item => list.Remove(item)));
        Assert.Equal("InvalidOperation_EnumFailedVersion", error.Message);
        Assert.Equal(2, list.Count);
    }

    /// <summary>
    /// Each row holds a call on the list 1, 2, 3, the expected parameter name and a part of the
    /// message. Several lie just past a limit: inserting at 4 fails where 3 would append, and
    /// copying 3 items from index 1 finds only 2. An empty message matches any text, so that row
    /// tests the name alone.
    /// </summary>
    public static TheoryData<Action<RawList<int>>, string?, string> BadArguments => new()
    {
        { list => _ = list[-1], "index", "ArgumentOutOfRange_Index" },
        { list => _ = list[3], "index", "ArgumentOutOfRange_Index" },
        { list => list.Insert(4, 0), "index", "ArgumentOutOfRange_ListInsert" },
        { list => list.Capacity = 2, "value", "ArgumentOutOfRange_SmallCapacity" },
        { list => list.IndexOf(1, 4), "index", "ArgumentOutOfRange_Index" },
        { list => list.IndexOf(1, 1, 3), "count", "ArgumentOutOfRange_Count" },
        { list => list.LastIndexOf(1, -1, 1), "index", "ArgumentOutOfRange_NeedNonNegNum" },
        { list => list.LastIndexOf(1, 3, 1), "index", "ArgumentOutOfRange_BiggerThanCollection" },
        { list => list.LastIndexOf(1, 1, 3), "count", "ArgumentOutOfRange_BiggerThanCollection" },
        { list => list.CopyTo(1, new int[9], 0, 3), null, "Argument_InvalidOffLen" },
        { list => ((IList)list).Add(null), "item", "" },
        { list => ((IList)list).Add("text"), null, "Arg_WrongType" },
    };

    [Theory, MemberData(nameof(BadArguments))]
    public void Bad_arguments_are_named(Action<RawList<int>> call, string? argument, string message)
    {
        // ThrowsAny also accepts derived types such as ArgumentOutOfRangeException. A null name in
        // the row means that the exception must name no parameter.
        var error = Assert.ThrowsAny<ArgumentException>(() => call(new RawList<int>([1, 2, 3])));
        Assert.Equal(argument, error.ParamName);
        Assert.Contains(message, error.Message);
    }
}
