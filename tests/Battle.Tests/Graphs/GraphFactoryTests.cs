/*
 * Pins down how GraphFactory turns a description into a graph: the order of nodes and connections,
 * when there is no graph at all, which damage is refused, how field texts are read and what Fix
 * mends. Most graphs are written as short texts, which Describe turns into descriptions;
 * DescribeWhole puts a start and a fail node before them. Build reports damage by an exception,
 * while ParseValue falls back to some value and Fix changes the description in place.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;
using static Battle.Tests.Graphs.GraphText;

namespace Battle.Tests.Graphs;

public class GraphFactoryTests
{
    [Fact]
    public void The_start_comes_first_the_fail_node_second_and_the_rest_by_guid()
    {
        var graph = GraphFactory.Build(Describe("""
            fail FailNode
            b FlowNode
            a FlowNode
            start StartNode
            start:0 > b:0
            start:0 > a:0
            """))!;

        Assert.Equal(["start", "fail", "a", "b"], Graph.Debugger.GetNodes(graph).Select(node => node.Guid));
        // Both connections leave the same output. The one written first wins, although its target
        // b sorts after a.
        Assert.Equal("b", Graph.Debugger.GetNodes(graph)[0].Outputs[0].Connection!.Input.Node.Guid);
    }

    [Fact]
    public void Too_little_for_a_graph_gives_none()
    {
        Assert.Null(GraphFactory.Build(null));
        Assert.Null(GraphFactory.Build(GraphFactory.CreateDescription()));
        Assert.Null(GraphFactory.Build(Describe("start StartNode\nstart:0 > start:0")));
    }

    [Theory]
    [InlineData("a FlowNode\na FlowNode\nstart:0 > a:0", "two nodes have the Guid a")]
    [InlineData("a System.IO.FileInfo\nstart:0 > a:0", "unknown type System.IO.FileInfo")]
    [InlineData("a FlowNode\nstart:0 > b:0", "names the node b, which is not there")]
    [InlineData("a FlowNode\nstart:0 > a:1", "slot 1 of FlowNode a, which is no InputSlot")]
    [InlineData("a FlowNode\nstart:-7 > a:0", "slot -7 of StartNode start, which is no OutputSlot")]
    [InlineData("a LoopNode 0=8\nstart:0 > a:0", "no loop counter 8")]
    [InlineData("a LoopNode 0=-1\nstart:0 > a:0", "no loop counter -1")]
    public void A_damaged_graph_is_refused_with_the_reason(string text, string reason) =>
        Assert.Contains(reason, Assert.Throws<InvalidOperationException>(() => GraphFactory.Build(DescribeWhole(text))).Message);

    /// <summary>
    /// Whole numbers are cut toward zero and held within the range of int, a comma counts as the
    /// decimal point, and brackets make a number negative. Names of enum members must match in
    /// case: epic is unknown and gives the lowest member, whereas a missing text gives Common.
    /// </summary>
    [Theory]
    [InlineData(" TRUE ", typeof(bool), true)]
    [InlineData("yes", typeof(bool), true)]
    [InlineData("1", typeof(bool), false)]
    [InlineData("2,7", typeof(float), 2.7f)]
    [InlineData("(1.5)", typeof(float), -1.5f)]
    [InlineData("wide", typeof(float), 0f)]
    [InlineData("-2.7", typeof(int), -2)]
    [InlineData("2,7", typeof(int), 2)]
    [InlineData("3000000000", typeof(int), int.MaxValue)]
    [InlineData(null, typeof(int), 0)]
    [InlineData("Epic", typeof(RarityKind), RarityKind.Epic)]
    [InlineData("77", typeof(RarityKind), (RarityKind)77)]
    [InlineData("epic", typeof(RarityKind), RarityKind.Crystal)] // the lowest member
    [InlineData(null, typeof(RarityKind), RarityKind.Common)]
    public void Texts_of_fields_read_as_their_kind(string? text, Type kind, object expected) => Assert.Equal(expected, GraphFactory.ParseValue(text, kind));

    [Fact]
    public void Repair_renames_what_moved_and_drops_what_is_unknown()
    {
        var description = Describe("""
            moved Kalvo.Engine.Game.Nodes.Maths.AddNode 0=1
            short Somewhere.FlowNode
            gone Somewhere.Nowhere
            gone:0 > short:0
            short:1 > moved:0
            """);
        // Describe writes no slots, so each node gets input 0 and output 1 here, the two that the
        // surviving connection uses.
        foreach (var node in description.Nodes!)
        {
            node.Inputs = [new SlotDescription()];
            node.Outputs = [new SlotDescription { Index = 1 }];
        }
        GraphFactory.Fix(description);

        Assert.Equal(
            ["Kalvo.Engine.Graphs.StartNode", "Kalvo.Engine.Graphs.FailNode", "Kalvo.Engine.Graphs.Nodes.Maths.AddNode", "Kalvo.Engine.Graphs.Nodes.FlowNode"],
            description.Nodes.Select(node => node.SerializedType));
        Assert.Empty(description.Nodes[2].Fields); // the type has no field 0
        // The connection from gone fell out together with its node; the one from short to moved
        // remains.
        Assert.Equal("short", Assert.Single(description.Connections!).OutputNodeGuid);
    }
}
