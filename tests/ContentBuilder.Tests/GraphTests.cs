using System.Text;
using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;

namespace ContentBuilder.Tests;

public sealed class GraphTests
{
    readonly Names names = Shipped.Game.Build.Names;

    [Fact]
    public void Every_stored_graph_builds_and_its_printed_steps_mean_the_same() =>
        Assert.All(StoredGraph.AllIn(Shipped.Game.ReadBundle().KalvoDescriptions, names), stored => Check(stored.Graph, stored.Vocabulary));

    [Fact]
    public void Branches_loops_choices_and_computed_values_survive_printing() => Check(Read("""
        otherwise again
        again:
          if distance < 2 + random 0 3 and not (burning or frozen)
            repeat 3
              wait 2 * (children - (1 - enemies plumdrop))
              if chance 0.5, next round
              repeat 2
                find hero, else away
                turn
          else
            choose random 0 2
            case 0: wait 4
            case 1: beam beam length 9 width 0.5 for 20 after 5
            else: wait 6
          find hero within 0.5 * health
          again
        away:
          cross MoveThroughWalls+MoveThroughWater
          repeat 4: hide, wait 9, show
          again
        """.Split('\n'), Vocabularies.Enemy), Vocabularies.Enemy);

    [Fact]
    public void Steps_are_printed_in_the_words_of_their_author()
    {
        string[] steps =
        [
            "contact off",
            "place-1:",
            "  find hero else place-2",
            "  if health < 0.5 * full-health",
            "    hide",
            "    place-2",
            "  repeat 3",
            "    shoot seed speed 5.5 flat front 1 anyway",
            "  place-1",
            "place-2:",
            "  wait 15",
            "  place-1",
        ];
        Assert.Equal(steps, GraphPrinter.Print(Read(steps, Vocabularies.Enemy), Vocabularies.Enemy, names));
    }

    /// <summary>The words are a table of names, which the compiler can't compare with the nodes.</summary>
    [Fact]
    public void Every_word_names_a_member_of_its_node()
    {
        foreach (var vocabulary in new[] { Vocabularies.Enemy, Vocabularies.Pet, Vocabularies.Buddy })
        {
            foreach (var verb in vocabulary.Verbs)
                CheckMembers(verb.Node,
                    [verb.Main, verb.Sets?.Field, verb.Lasts, verb.Delay, .. verb.Needs.Split(' '), .. verb.Keys.Select(key => key.Member)]);
            foreach (var value in vocabulary.Values)
                CheckMembers(value.Node, [value.Output, .. value.Arguments]);
        }

        static void CheckMembers(Type node, string?[] members) =>
            Assert.All(members.Except([null, "", Verb.AWhile]), member => Assert.True(node.GetField(member!) != null, $"{node} has no {member}"));
    }

    GraphDescription Read(IEnumerable<string> steps, Vocabulary vocabulary) =>
        GraphReader.Read(SourceLine.Read(["graph", .. steps.Select(line => "  " + line)], "sample").Single(), vocabulary, names).Describe("sample");

    void Check(GraphDescription graph, Vocabulary vocabulary)
    {
        Assert.NotNull(GraphFactory.Build(graph));
        Assert.Equal(Walk(graph), Walk(Read(GraphPrinter.Print(graph, vocabulary, names), vocabulary)));
    }

    /// <summary>The graph as a text without ids: each node as it is reached, with its fields, inputs and ways.</summary>
    static string Walk(GraphDescription graph)
    {
        List<GraphNode> reached = [Behaviour.From(graph).Start];
        var text = new StringBuilder();
        for (var i = 0; i < reached.Count; i++)
        {
            text.AppendLine().Append(Show(reached[i]));
            foreach (var way in reached[i].WaysOut.OrderBy(way => way.Output.Index))
            {
                if (!reached.Contains(way.To))
                    reached.Add(way.To);
                text.Append($" {way.Output.Name}->{reached.IndexOf(way.To)}.{way.Input.Name}");
            }
        }
        return text.ToString();

        static string Show(GraphNode node)
        {
            var inputs = node.Incoming.Where(link => !link.IsWay).Select(link => $"{link.Input.Name}={Show(link.From)}.{link.Output.Name}");
            return $"{node.Shape.Type.Name}({string.Join(' ', node.Fields.Select(field => $"{field}").Concat(inputs).Order())})";
        }
    }
}
