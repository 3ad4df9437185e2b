using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Graphs.Nodes;

namespace ContentBuilder.Graphs;

/// <summary>
/// Shows a stored graph as the steps that <see cref="GraphReader"/> reads. Steps to which several ways lead get a mark
/// and stand at the end; everything else stands where it is reached.
/// </summary>
sealed class GraphPrinter
{
    readonly Vocabulary vocabulary;
    readonly Dictionary<string, (NodeDescription Node, NodeShape Shape)> nodes;
    readonly ILookup<(string Guid, int Slot), ConnectionDescription> into;
    readonly Dictionary<(string Guid, int Slot), ConnectionDescription> outOf;
    readonly Dictionary<string, string> marks = [];
    readonly Stack<Queue<string>> marked = new([new Queue<string>()]);
    readonly List<string> lines = [];

    GraphPrinter(GraphDescription graph, Vocabulary vocabulary)
    {
        this.vocabulary = vocabulary;
        nodes = graph.Nodes!.ToDictionary(node => node.Guid, node => (node, NodeShape.Of(NodeTypeRegistry.Find(node.SerializedType)?.Type ?? throw new InvalidDataException($"No node type {node.SerializedType}"))));
        into = graph.Connections!.ToLookup(way => (way.InputNodeGuid, way.InputSlot));
        outOf = graph.Connections!.Where(way => IsFlow(way)).GroupBy(way => (way.OutputNodeGuid, way.OutputSlot)).ToDictionary(group => group.Key, group => group.First());
    }

    public static IReadOnlyList<string> Print(GraphDescription graph, Vocabulary vocabulary)
    {
        var printer = new GraphPrinter(graph, vocabulary);
        printer.Print(graph.Nodes!.First(node => node.SerializedType == GraphFactory.StartNodeSerializedType).Guid);
        return printer.lines;
    }

    bool IsFlow(ConnectionDescription way) => nodes[way.OutputNodeGuid].Shape.SlotAt(way.OutputSlot).Value == null;

    void Print(string start)
    {
        foreach (var (guid, (_, shape)) in nodes)
            if (shape.FindSlot("Prev") is { } way && into[(guid, way.Index)].Select(way => way.OutputNodeGuid).Distinct().Count() > 1)
                marks[guid] = "";

        Follow(start, "Next", 0, null);
        PrintMarked(0, null);
    }

    /// <summary>Steps that were first reached within a loop stand within it, so that they can lead to its next round.</summary>
    void PrintMarked(int depth, string? loop)
    {
        while (marked.Peek().TryDequeue(out var guid))
        {
            Add(depth, $"{marks[guid]}:");
            Steps(guid, depth + 1, loop);
        }
    }

    /// <summary>Prints what a way leads to, or the jump to it.</summary>
    void Follow(string guid, string slot, int depth, string? loop)
    {
        if (!outOf.TryGetValue((guid, nodes[guid].Shape.SlotNamed(slot).Index), out var way)) return;
        if (nodes[way.InputNodeGuid].Shape.SlotAt(way.InputSlot).Name == "LoopIn")
            Add(depth, way.InputNodeGuid == loop ? "next round" : throw new InvalidDataException("A step leads into a loop from outside"));
        else if (marks.ContainsKey(way.InputNodeGuid)) Add(depth, MarkOf(way.InputNodeGuid));
        else Steps(way.InputNodeGuid, depth, loop);
    }

    string MarkOf(string guid)
    {
        if (marks[guid] != "") return marks[guid];
        marked.Peek().Enqueue(guid);
        return marks[guid] = $"place-{marks.Values.Count(mark => mark != "") + 1}";
    }

    void Add(int depth, string text) => lines.Add(new string(' ', depth * 2) + text);

    void Steps(string guid, int depth, string? loop)
    {
        var (node, shape) = nodes[guid];
        if (shape.Type == typeof(SwitchNode))
        {
            Add(depth, $"if {Input(guid, "Value")}");
            Follow(guid, "True", depth + 1, loop);
            Add(depth, "else");
            Follow(guid, "False", depth + 1, loop);
        }
        else if (shape.Type == typeof(LoopNode))
        {
            Add(depth, $"repeat {Input(guid, "Count")}");
            marked.Push(new Queue<string>());
            Follow(guid, "LoopOut", depth + 1, guid);
            PrintMarked(depth + 1, guid);
            marked.Pop();
            Follow(guid, "Next", depth, loop);
        }
        else if (shape.FindSlot("Success0") != null)
        {
            Add(depth, $"choose {Input(guid, "Input")}");
            for (var i = 0; shape.FindSlot($"Success{i}") != null; i++)
            {
                Add(depth, $"case {FieldText(node, shape.FindField($"Value{i}")!)}");
                Follow(guid, $"Success{i}", depth + 1, loop);
            }
            Add(depth, "else");
            Follow(guid, "Fail", depth + 1, loop);
        }
        else if (shape.Type == typeof(ToStartNode)) Add(depth, "restart");
        else Step(guid, depth, loop);
    }

    void Step(string guid, int depth, string? loop)
    {
        var (node, shape) = nodes[guid];
        var verb = vocabulary.VerbsOf(shape.Type).FirstOrDefault(verb => verb.Fixed.All(set => Same(FieldText(node, shape.FindField(set.Member)!), set.Value!, shape.FindField(set.Member)!.Type)))
            ?? throw new InvalidDataException($"No words for the node type {shape.Type}");

        var text = verb.Name;
        if (verb.Main != "" && Argument(guid, verb.Main) is { } main) text += $" {main}";
        foreach (var (word, member, value) in verb.KeyList)
            if (Argument(guid, member) is { } argument)
                text += value == null ? $" {word} {argument}" : Same(argument, value, Kind(shape, member)) ? $" {word}" : "";

        var next = shape.Slots.FirstOrDefault(slot => slot is { IsInput: false, Value: null, Name: not "Fail" });
        var failure = shape.FindSlot("Fail") is { } fail ? outOf.GetValueOrDefault((guid, fail.Index)) : null;
        var success = next == null ? null : outOf.GetValueOrDefault((guid, next.Index));
        if (failure != null) text += failure.InputNodeGuid == success?.InputNodeGuid && failure.InputSlot == success.InputSlot ? " anyway" : $" else {FailMark(failure, loop)}";
        Add(depth, text);
        if (next != null) Follow(guid, next.Name, depth, loop);
    }

    /// <summary>Failures jump, so their steps stand under a mark of their own.</summary>
    string FailMark(ConnectionDescription failure, string? loop)
    {
        if (failure.InputNodeGuid == loop) return "next round";
        marks.TryAdd(failure.InputNodeGuid, "");
        return MarkOf(failure.InputNodeGuid);
    }

    static Type Kind(NodeShape shape, string member) => shape.FindField(member)?.Type ?? shape.SlotNamed(member).Value!;

    static bool Same(string text, string value, Type type) => Equals(GraphFactory.ParseValue(text, type), Reading.Values.Read(type, value, default));

    /// <summary>The text of a field that differs from a new node's, or of an input that something feeds.</summary>
    string? Argument(string guid, string member)
    {
        var (node, shape) = nodes[guid];
        if (shape.FindField(member) is { } field) return node.Fields.Any(set => set.Index == field.Index) ? FieldText(node, field) : null;
        return into[(guid, shape.SlotNamed(member).Index)].Any() ? Input(guid, member) : null;
    }

    static string FieldText(NodeDescription node, NodeShape.Field field)
    {
        var text = node.Fields.LastOrDefault(set => set.Index == field.Index)?.Value ?? GraphFactory.SerializeValue(null, field.Type);
        var value = GraphFactory.ParseValue(text, field.Type);
        return value switch
        {
            bool truth => truth ? "yes" : "no",
            Enum member => Enum.IsDefined(field.Type, member) || member.ToString().Contains(',') ? member.ToString().Replace(", ", "+") : text,
            _ => text,
        };
    }

    string Input(string guid, string member)
    {
        var way = into[(guid, nodes[guid].Shape.SlotNamed(member).Index)].FirstOrDefault();
        return way == null ? "0" : Output(way.OutputNodeGuid, way.OutputSlot);
    }

    string Output(string guid, int slot)
    {
        var (node, shape) = nodes[guid];
        if (shape.FindField("Value") is { } constant && shape.FindSlot("Result") != null) return FieldText(node, constant);
        // The reader puts these two where a whole number meets one with parts.
        if (shape.Type == typeof(IntToFloatNode) || shape.Type == typeof(FloatToIntNode)) return Input(guid, shape.Slots.First(input => input.IsInput).Name);

        foreach (var sign in Vocabulary.Signs.SelectMany(signs => signs))
            if (sign.Node == shape.Type && (sign.Compare == null || FieldText(node, shape.FindField(nameof(CompareNode.Compare))!) == sign.Compare))
                return $"({Input(guid, "A")} {sign.Sign} {Input(guid, "B")})";

        var value = vocabulary.ValueOf(shape.Type, shape.SlotAt(slot).Name) ?? throw new InvalidDataException($"No words for the value {shape.SlotAt(slot).Name} of {shape.Type}");
        return string.Join(' ', [value.Word, .. value.ArgumentList.Select(argument => shape.FindField(argument) is { } field ? FieldText(node, field) : Input(guid, argument))]);
    }
}
