using Kalvo.Engine.Game.Nodes.Enemies.Behaviours;
using Kalvo.Engine.Game.Nodes.Enemies.States;
using Kalvo.Engine.Graphs.Nodes;
using static Kalvo.Engine.Graphs.Nodes.CompareNode;

namespace ContentBuilder.Graphs;

/// <summary>Tells from the questions before "call others" how many children a caller can have when it calls again.</summary>
static class Calls
{
    const double Any = double.PositiveInfinity;

    /// <summary>Infinite when a way leads to the call without such a question.</summary>
    public static double MostChildrenAt(GraphNode call)
    {
        var seen = new HashSet<GraphNode>();
        return Before(call);

        double Before(GraphNode node) => node.WaysIn.Select(Along).DefaultIfEmpty(Any).Max();

        double Along(Link way)
        {
            if (way.From.Is<SwitchNode>() && Allowed(way.From.Source("Value")!.From, way.Output.Name == "True") is < Any and var most)
                return most;
            if (way.From.Is<AddEnemiesNode>() && way.Output.Name != "Fail")
                return Any;
            return seen.Add(way.From) ? Before(way.From) : 0;
        }
    }

    /// <summary>The most children with which a question gets this answer.</summary>
    static double Allowed(GraphNode question, bool answer)
    {
        if (answer ? question.Is<AndNode>() : question.Is<OrNode>())
            return question.Incoming.Min(part => Allowed(part.From, answer));
        if (!question.Is<CompareNode>() || !IsChildren(question.Source("A")!.From) || question.Constant("B") is not { } bound)
            return Any;

        return (question.Field(nameof(CompareNode.Compare)), answer) switch
        {
            (CompareType.Less, true) or (CompareType.GreeterEquals, false) => Math.Ceiling(bound) - 1,
            (CompareType.LessEquals or CompareType.Equals, true) or (CompareType.Greeter or CompareType.NotEquals, false) => Math.Floor(bound),
            _ => Any,
        };

        static bool IsChildren(GraphNode value) => value.Is<IntToFloatNode>() && value.Source("Int")!.From.Is<EnemyChildrenCountNode>();
    }
}
