using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs.Nodes;

namespace ContentBuilder.Graphs;

/// <summary>
/// Shows a stored graph as the steps that <see cref="GraphReader"/> reads. A step stands where it is reached, unless several ways or a failure
/// lead to it: then it gets a mark and follows later, inside the innermost "repeat" whose next round it can lead to.
/// </summary>
sealed class GraphPrinter(Vocabulary vocabulary, ValuePrinter values)
{
    const string NextRound = "next round";

    readonly Dictionary<GraphNode, string> marks = [];
    readonly List<GraphNode> unprinted = [];
    readonly List<(int Depth, string Text)> lines = [];

    public static List<string> Print(GraphDescription graph, Vocabulary vocabulary, Names names)
    {
        var printer = new GraphPrinter(vocabulary, new ValuePrinter(vocabulary, names));
        printer.Body(Behaviour.From(graph).Start.Way("Next"), 0, null);
        return [.. printer.lines.Select(line => new string(' ', line.Depth * 2) + line.Text)];
    }

    /// <summary>The whole graph, or all that is inside a loop.</summary>
    void Body(Link? first, int depth, GraphNode? loop)
    {
        var start = lines.Count;
        Follow(first, depth, loop);
        while (unprinted.FindAll(node => IsInside(node, loop)) is [var oldest, ..] waiting)
        {
            // A jump to the very next line says nothing.
            var next = waiting.Find(node => marks[node] == lines[^1].Text);
            if (next != null)
                lines.RemoveAt(lines.Count - 1);

            next ??= oldest;
            unprinted.Remove(next);
            lines.Add((depth, $"{marks[next]}:"));
            Node(next, depth + 1, loop);
        }
        if (lines.Count > start + 1 && lines[^1].Text == NextRound)
            lines.RemoveAt(lines.Count - 1);
    }

    /// <summary>Prints what a way leads to, or the jump to it.</summary>
    void Follow(Link? way, int depth, GraphNode? loop)
    {
        if (way == null)
            return;

        // Both ways of a step that goes on "anyway" count as one.
        var isOnlyWay = way.To.WaysIn.All(other => other == way || other.Input != way.Input || (other.From == way.From && other.From.Way("Success") == way));
        if (way.Input.Name != "LoopIn" && isOnlyWay && !marks.ContainsKey(way.To) && IsInside(way.To, loop))
            Node(way.To, depth, loop);
        else
            lines.Add((depth, Jump(way, loop)));
    }

    string Jump(Link way, GraphNode? loop)
    {
        if (way.Input.Name == "LoopIn")
            return way.To == loop ? NextRound : throw new InvalidDataException("A step leads into a loop from outside.");

        if (marks.TryAdd(way.To, $"place-{marks.Count + 1}"))
            unprinted.Add(way.To);
        return marks[way.To];
    }

    /// <summary>Every way ends in a jump, so what would stand under "else" simply comes next.</summary>
    void Node(GraphNode node, int depth, GraphNode? loop)
    {
        if (node.Is<SwitchNode>())
        {
            Branch($"if {values.Print(node, "Value")}", "True");
            Follow(node.Way("False"), depth, loop);
        }
        else if (node.Is<LoopNode>())
        {
            lines.Add((depth, $"repeat {values.Print(node, "Count")}"));
            Body(node.Way("LoopOut"), depth + 1, node);
            Follow(node.Way("Next"), depth, loop);
        }
        else if (node.Shape.FindSlot("Success0") != null)
        {
            lines.Add((depth, $"choose {values.Print(node, "Input")}"));
            for (var i = 0; i < node.Shape.Fields.Count; i++)
                Branch($"case {values.Print(node, $"Value{i}")}", $"Success{i}");
            Follow(node.Way("Fail"), depth, loop);
        }
        else
            Step(node, depth, loop);

        void Branch(string heading, string way)
        {
            lines.Add((depth, heading));
            Follow(node.Way(way), depth + 1, loop);
        }
    }

    void Step(GraphNode node, int depth, GraphNode? loop)
    {
        var verb = Array.Find(vocabulary.Verbs, verb => verb.Fits(node))
            ?? throw new InvalidDataException($"There are no words for the node type {node.Shape.Type}.");

        List<string> words = [verb.Name];
        if (Argument(node, verb.Main) is { } main)
            words.Add(main);
        foreach (var key in verb.Keys)
            if (Argument(node, key.Member) is { } argument && (key.Value == null || key.Value == argument))
                words.Add(key.Value == null ? $"{key.Word} {argument}" : key.Word);

        var success = node.WaysOut.FirstOrDefault(way => way.Output.Name != "Fail");
        if (node.Way("Fail") is { } failure && !verb.NeverFails)
            words.Add(failure.To == success?.To && failure.Input == success.Input ? "anyway" : $"else {Jump(failure, loop)}");
        lines.Add((depth, string.Join(' ', words)));
        Follow(success, depth, loop);
    }

    /// <summary>The words for a field that was set or an input that something feeds.</summary>
    string? Argument(GraphNode node, string member) =>
        node.Fields.ContainsKey(member) || node.Source(member) != null ? values.Print(node, member, Sign.Sum) : null;

    /// <summary>Whether the flow can get from a node to the loop's next round without beginning the loop anew.</summary>
    static bool IsInside(GraphNode node, GraphNode? loop)
    {
        var seen = new HashSet<GraphNode>();
        return loop == null || Leads(node);

        bool Leads(GraphNode from) => seen.Add(from)
            && from.WaysOut.Any(way => way.Output.Name != "LoopOut" && (way.Input.Name == "LoopIn" ? way.To == loop : Leads(way.To)));
    }
}
