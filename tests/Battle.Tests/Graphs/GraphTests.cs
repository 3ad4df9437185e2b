/*
 * Runs small graphs on a single entity and checks where its cursor stands, how loops count, which
 * graphs are stopped with an error and what value nodes compute. A test builds a graph from text,
 * may hang a callback on a node with OnLeave, and calls Walk, which runs some ticks and returns
 * the node reached. The cursor lives in the walker's table, so it carries over from one Walk to
 * the next within a test. Nodes_compute skips the flow and asks a node for its value directly.
 */
using System.Globalization;
using Kalvo.Engine.Graphs;
using static Battle.Tests.Graphs.GraphText;

namespace Battle.Tests.Graphs;

public class GraphTests
{
    readonly Walker walker = new();

    [Fact]
    public void A_new_entity_leaves_the_start_in_its_first_tick_and_stays_where_the_flow_ends()
    {
        var graph = GraphFactory.Build(DescribeWhole("""
            a FlowNode
            b SwitchNode
            start:0 > a:0
            a:1 > b:0
            """))!;

        Assert.Equal("fail", walker.Walk(graph));
        // The nodes stand in the order start, fail, a, b, so index 3 is b. Its slot 2 leads
        // nowhere, which sends the flow to the fail node.
        Assert.Equal((3, 2), (walker.Cursor.FailFromIndex, walker.Cursor.FailSlotIndex));
        Assert.Equal("fail", walker.Walk(graph, 5));
    }

    [Theory]
    [InlineData("ToStartNode!", "start")] // back at once, the start runs in the next tick
    [InlineData("ToStartNode", "again")] // one tick on the way
    public void A_node_runs_in_the_tick_of_its_arrival_only_when_marked(string type, string place) =>
        Assert.Equal(place, walker.Walk(GraphFactory.Build(DescribeWhole($"again {type}\nstart:0 > again:0"))!));

    [Theory]
    [InlineData(3, "2 1 0")]
    [InlineData(0, "")]
    [InlineData(-4, "")]
    public void A_loop_counts_down_through_its_body(int count, string passes)
    {
        // Input 0 enters the loop, output 3 leads to the body, and the body returns by input 2 for
        // the next pass; output 1 is taken once the count from input 4 is used up. Field 0 picks
        // the counter, here Iterators[2]. A count of 3 shows the body 2, 1 and 0, while 0 and -4
        // skip it.
        var graph = GraphFactory.Build(DescribeWhole($"""
            count IntNode 0={count}
            loop LoopNode 0=2
            body FlowNode
            done ToStartNode
            start:0 > loop:0
            count:0 > loop:4
            loop:3 > body:0
            body:1 > loop:2
            loop:1 > done:0
            """))!;
        var seen = new List<int>();
        graph.OnLeave("body", _ => seen.Add(walker.Cursor.Iterators[2]));

        Assert.Equal("done", walker.Walk(graph));
        Assert.Equal(passes, string.Join(' ', seen));
        Assert.Equal(0, walker.Cursor.Iterators[2]);
    }

    [Fact]
    public void The_cursor_is_found_again_when_a_node_makes_the_tables_grow()
    {
        var graph = GraphFactory.Build(DescribeWhole("end ToStartNode\nstart:0 > end:0"))!;
        // The thousand entities are created in the middle of Execute, while the cursor is in use.
        // If the graph went on with a reference into outgrown storage, the arrival at end would be
        // missing from the table.
        graph.OnLeave("start", _ => walker.CreateOthers(1000));

        Assert.Equal("end", walker.Walk(graph));
    }

    /// <summary>
    /// The first row is a ring of flow, the second an AddNode that asks itself for a value. The
    /// third is a loop of 2000000000 passes within one tick, which would end by itself but is
    /// stopped with the same error.
    /// </summary>
    [Theory]
    [InlineData("a FlowNode | b FlowNode | start:0 > a:0 | a:1 > b:0 | b:1 > a:0")]
    [InlineData("a AddNode | b SwitchInt1Node | start:0 > b:0 | a:2 > b:5 | a:2 > a:0")]
    [InlineData("count IntNode 0=2000000000 | a LoopNode | start:0 > a:0 | count:0 > a:4 | a:3 > a:2")]
    public void What_runs_in_circles_ends_in_an_error(string text)
    {
        var graph = GraphFactory.Build(DescribeWhole(text.Replace('|', '\n')))!;
        Assert.Contains("runs in circles", Assert.Throws<InvalidOperationException>(() => walker.Walk(graph)).Message);
    }

    [Fact]
    public void Values_that_ask_for_each_other_too_often_end_in_an_error()
    {
        // Each node asks the one before twice: 40 of them would take a million million steps.
        var text = "n00 FloatNode 0=1\nend SwitchInt1Node\nstart:0 > end:0\nn39:2 > end:5\n";
        for (var i = 1; i < 40; i++)
            text += $"n{i:00} AddNode\nn{i - 1:00}:{(i == 1 ? 0 : 2)} > n{i:00}:0\nn{i - 1:00}:{(i == 1 ? 0 : 2)} > n{i:00}:1\n";

        Assert.Throws<InvalidOperationException>(() => walker.Walk(GraphFactory.Build(DescribeWhole(text))!));
    }

    /// <summary>
    /// An unconnected second input finds what the first one read, so AndNode with a single true
    /// input gives True. FloorNode cuts toward zero, RoundNode takes ties to the even number, and
    /// CompareNode treats 1 and 1.00005 as equal. NaN compared with 2 by NotEquals gives False,
    /// unlike the C# operator.
    /// </summary>
    public static TheoryData<string, string> Values => new()
    {
        { "a FloatNode 0=2.5 | x AddNode | a:0 > x:0", "5" }, // the second reading finds the first value
        { "a FloatNode 0=2.5 | x MinusNode | a:0 > x:1", "-2.5" },
        { "a FloatNode 0=2.5 | b FloatNode 0=4 | x MultiplyNode | a:0 > x:0 | b:0 > x:1", "10" },
        { "a FloatNode 0=-1.5 | x FloorNode | a:0 > x:0", "-1" },
        { "a FloatNode 0=2.5 | x RoundNode | a:0 > x:0", "2" },
        { "a FloatNode 0=3.5 | x RoundNode | a:0 > x:0", "4" },
        { "a FloatNode 0=-2.7 | x FloatToIntNode | a:0 > x:0", "-2" },
        { "a FloatNode 0=1e20 | x FloatToIntNode | a:0 > x:0", "2147483647" },
        { "a IntNode 0=7 | x IntToFloatNode | a:0 > x:0", "7" },
        { "a FloatNode 0=1 | b FloatNode 0=1.00005 | x CompareNode | a:0 > x:0 | b:0 > x:1", "True" },
        { "a FloatNode 0=1 | b FloatNode 0=1.001 | x CompareNode | a:0 > x:0 | b:0 > x:1", "False" },
        { "a FloatNode 0=1 | b FloatNode 0=2 | x CompareNode 0=Less | a:0 > x:0 | b:0 > x:1", "True" },
        { "a FloatNode 0=NaN | b FloatNode 0=2 | x CompareNode 0=NotEquals | a:0 > x:0 | b:0 > x:1", "False" },
        { "a BooleanNode 0=true | x AndNode | a:0 > x:0", "True" },
        { "a BooleanNode 0=true | b BooleanNode | x AndNode | a:0 > x:0 | b:0 > x:1", "False" },
        { "a BooleanNode 0=true | b BooleanNode | x OrNode | a:0 > x:0 | b:0 > x:1", "True" },
        { "x InvertNode", "True" },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Nodes_compute(string text, string expected)
    {
        var graph = GraphFactory.Build(DescribeWhole(text.Replace('|', '\n') + "\nend FlowNode\nstart:0 > end:0"))!;
        var node = graph.Find("x");
        var value = default(SlotValue);
        node.GetValue(node.Outputs[0], new ExecuteContext(), ref value);

        Assert.Equal(expected, value.Type switch
        {
            SlotValueType.Int => value.AsInt.ToString(),
            SlotValueType.Float => value.AsFloat.ToString(CultureInfo.InvariantCulture),
            _ => value.AsBool.ToString(),
        });
    }
}
