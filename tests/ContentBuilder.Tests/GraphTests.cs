using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;

namespace ContentBuilder.Tests;

public sealed class GraphTests
{
    [Fact]
    public void Every_behaviour_builds_and_its_printed_steps_mean_the_same()
    {
        using var content = new ContentFixture();
        var build = new ContentBuild(content.Folder);
        foreach (var enemy in build.Battle.Battle.Enemies)
            if (enemy.Graph != null)
                Check(enemy.Graph, Vocabularies.Enemy, enemy.View!, build.Names);
        foreach (var pet in build.Battle.Battle.Pets) Check(pet.Graph!, Vocabularies.Pet, pet.View!, build.Names);
        foreach (var buddy in build.Battle.Battle.Buddies) Check(buddy.Graph!, Vocabularies.Buddy, "companion", build.Names);
    }

    [Fact]
    public void Branches_loops_choices_and_computed_values_survive_printing()
    {
        const string Text = """
            graph
              otherwise again
              again:
                if distance < 2 + random 0 3 and not burning
                  repeat 3
                    wait 2
                    if chance 0.5, next round
                    turn
                else
                  choose random 0 2
                  case 0: wait 4
                  case 1: wait 5
                  else wait 6
                find hero within 0.5 * health
                again
            """;
        Check(Read(Text, "sample", Vocabularies.Enemy, new Names()), Vocabularies.Enemy, "sample", new Names());
    }

    static GraphDescription Read(string text, string name, Vocabulary vocabulary, Names names)
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, text);
        var line = SourceLine.ReadFile(path, name).Single();
        File.Delete(path);
        return GraphReader.Read(name, line, vocabulary, (_, member, word, place) => References.Battle(names, member, word, place), []);
    }

    static void Check(GraphDescription graph, Vocabulary vocabulary, string name, Names names)
    {
        Assert.NotNull(GraphFactory.Build(graph));
        var printed = GraphPrinter.Print(graph, vocabulary);
        var again = Read("graph\n" + string.Join('\n', printed.Select(line => "  " + line)), name, vocabulary, names);
        Assert.Equal(Walk(graph), Walk(again));
    }

    /// <summary>The graph as a text without ids: each node as it is reached, with its fields, inputs and ways.</summary>
    static string Walk(GraphDescription graph)
    {
        var nodes = graph.Nodes!.ToDictionary(node => node.Guid);
        var numbers = new Dictionary<string, int>();
        var text = new System.Text.StringBuilder();
        var open = new Queue<string>([graph.Nodes![GraphFactory.StartNodeIndex].Guid]);
        numbers[open.Peek()] = 0;
        while (open.TryDequeue(out var guid))
        {
            var node = nodes[guid];
            text.Append($"{numbers[guid]} {node.SerializedType} {node.ExecuteImmediately} {string.Join(',', node.Fields.Select(field => $"{field.Index}={field.Value}"))}");
            foreach (var way in graph.Connections!.Where(way => way.InputNodeGuid == guid && IsValue(way)).OrderBy(way => way.InputSlot)) text.Append($" <{way.InputSlot}:{Value(way)}>");
            foreach (var way in graph.Connections!.Where(way => way.OutputNodeGuid == guid && !IsValue(way)).OrderBy(way => way.OutputSlot))
            {
                if (numbers.TryAdd(way.InputNodeGuid, numbers.Count)) open.Enqueue(way.InputNodeGuid);
                text.Append($" {way.OutputSlot}->{numbers[way.InputNodeGuid]}.{way.InputSlot}");
            }
            text.AppendLine();
        }
        return text.ToString();

        bool IsValue(ConnectionDescription way) => NodeShape.Of(NodeTypeRegistry.Find(nodes[way.OutputNodeGuid].SerializedType)!.Type).SlotAt(way.OutputSlot).Value != null;

        string Value(ConnectionDescription way) =>
            $"{nodes[way.OutputNodeGuid].SerializedType}.{way.OutputSlot}[{string.Join(',', nodes[way.OutputNodeGuid].Fields.Select(field => field.Value))}]"
            + $"({string.Join(' ', graph.Connections!.Where(next => next.InputNodeGuid == way.OutputNodeGuid).OrderBy(next => next.InputSlot).Select(Value))})";
    }
}
