using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Graphs.Nodes;
using Node = ContentBuilder.Graphs.GraphBuilder.Node;

namespace ContentBuilder.Graphs;

/// <summary>
/// Reads a behaviour written as steps:
/// <code>
/// contact off, wait 20, contact on
/// again:
///   find hero, else wait 15, again
///   if distance &lt; 2
///     prepare 18 at point, bite, else again
///   else
///     path to hero length 4, else again
///     walk speed 0.06, else again
///   again
/// </code>
/// A name with a colon marks a place, the bare name goes there. "otherwise again" at the top is the "else" of every step that has none,
/// "anyway" goes on whether the step succeeds or not.
/// "repeat 3" runs the lines below it three times, "choose random 0 3" the line "case 0", "case 1" … that fits, else "else".
/// "steps hop" gives the lines below it a name, by which other lines of the graph use them as one step.
/// </summary>
sealed class GraphReader
{
    const int MostLoops = 8;

    readonly Vocabulary vocabulary;
    readonly RecordReader.Resolver resolve;
    readonly GraphBuilder builder;
    readonly Dictionary<string, Mark> marks = [];
    readonly List<Mark> marksHere = [];
    readonly Dictionary<string, List<SourceLine>> named = [];
    readonly Stack<Node> loops = new();
    readonly List<Exit> failures = [];
    List<Exit> open = [];

    GraphReader(string name, Vocabulary vocabulary, RecordReader.Resolver resolve)
    {
        this.vocabulary = vocabulary;
        this.resolve = resolve;
        builder = new GraphBuilder(name);
    }

    public static GraphDescription Read(string name, SourceLine head, Vocabulary vocabulary, RecordReader.Resolver resolve, List<PlacedStep> steps)
    {
        var reader = new GraphReader(name, vocabulary, resolve) { placed = steps };
        return reader.Read(head);
    }

    List<PlacedStep> placed = null!;

    GraphDescription Read(SourceLine head)
    {
        if (head.Below.Count == 0) throw head.Wrong("a graph without steps; indent them below this line");
        FindMarks(head.Below);
        var start = builder.Add(typeof(StartNode));
        builder.Add(typeof(FailNode));
        open.Add(new Exit(start, start.Shape.SlotNamed("Next"), head.Place, "graph"));

        Block(head.Below);

        if (open.Count > 0) throw new ContentException(open[0].Place, $"the graph ends after \"{open[0].Words}\" and its owner stands still for good; go back to a mark");
        foreach (var mark in marks.Values)
            if (mark.Target == null)
                throw new ContentException(mark.Place, $"no step follows the mark \"{mark.Name}\"");
        CloseFailures();
        return builder.Finish();
    }

    void FindMarks(List<SourceLine> lines)
    {
        foreach (var line in lines)
        {
            if (line.Words is [var name, ":", ..] && !marks.TryAdd(name, new Mark(name, line.Place))) throw line.Wrong($"the mark \"{name}\" is there twice");
            FindMarks(line.Below);
        }
    }

    /// <summary>Joins the failures that no "else" has caught to the mark that "otherwise" names.</summary>
    void CloseFailures()
    {
        foreach (var exit in failures)
        {
            if (otherwise == null) throw new ContentException(exit.Place, $"\"{exit.Words}\" has no way on when it fails; add \"else …\", or \"otherwise MARK\" at the top");
            builder.Connect(exit.Node, exit.Slot.Index, otherwise.Target!, otherwise.Input);
        }
    }

    Mark? otherwise;

    void Block(List<SourceLine> lines)
    {
        for (var i = 0; i < lines.Count; i++)
        {
            var words = new WordReader(lines[i]);
            if (words.Takes("steps"))
            {
                named[words.Take("a name")] = lines[i].Below;
                continue;
            }
            if (words.Peek is "else" or "case") throw lines[i].Wrong($"\"{words.Peek}\" without the line it belongs to");
            if (words.Takes("if")) i = If(lines, i, words);
            else if (words.Takes("choose")) i = Choose(lines, i, words);
            else if (words.Takes("repeat")) Repeat(lines[i], words);
            else Steps(lines[i], words);
        }
    }

    int If(List<SourceLine> lines, int at, WordReader words)
    {
        var node = Arrive(typeof(SwitchNode), lines[at].Place, "if");
        Feed(node, node.Shape.SlotNamed("Value"), Expression(words));
        var no = new Exit(node, node.Shape.SlotNamed("False"), lines[at].Place, "if");
        open = [new Exit(node, node.Shape.SlotNamed("True"), lines[at].Place, "if")];
        Branch(lines[at], words);

        var after = open;
        open = [no];
        if (at + 1 < lines.Count && lines[at + 1].Words is ["else", ..])
        {
            var other = new WordReader(lines[++at]);
            other.Takes("else");
            Branch(lines[at], other);
        }
        open.AddRange(after);
        return at;
    }

    int Choose(List<SourceLine> lines, int at, WordReader words)
    {
        var cases = new List<(int Value, SourceLine Line, WordReader Words)>();
        var last = at;
        while (last + 1 < lines.Count && lines[last + 1].Words is ["case", ..])
        {
            var branch = new WordReader(lines[++last]);
            branch.Takes("case");
            cases.Add((Values.Whole(branch.Take("a number"), branch.Place), lines[last], branch));
        }
        if (cases.Count is 0 or > 3) throw lines[at].Wrong($"\"choose\" takes one to three cases, not {cases.Count}; put the rest into a second \"choose\" under \"else\"");

        var node = Arrive(cases.Count switch { 1 => typeof(SwitchInt1Node), 2 => typeof(SwitchInt2Node), _ => typeof(SwitchInt3Node) }, lines[at].Place, "choose");
        Feed(node, node.Shape.SlotNamed("Input"), Expression(words));
        var after = new List<Exit>();
        for (var i = 0; i < cases.Count; i++)
        {
            node.Set(node.Shape.FindField($"Value{i}")!, cases[i].Value);
            open = [new Exit(node, node.Shape.SlotNamed($"Success{i}"), cases[i].Line.Place, "case")];
            Branch(cases[i].Line, cases[i].Words);
            after.AddRange(open);
        }
        open = [new Exit(node, node.Shape.SlotNamed("Fail"), lines[at].Place, "choose")];
        if (last + 1 < lines.Count && lines[last + 1].Words is ["else", ..])
        {
            var other = new WordReader(lines[++last]);
            other.Takes("else");
            Branch(lines[last], other);
        }
        open.AddRange(after);
        return last;
    }

    void Repeat(SourceLine line, WordReader words)
    {
        if (loops.Count == MostLoops) throw line.Wrong($"more than {MostLoops} loops inside each other");
        var node = Arrive(typeof(LoopNode), line.Place, "repeat");
        node.Set(node.Shape.FindField(nameof(LoopNode.Iterator))!, (LoopNode.LoopIterator)loops.Count);
        Feed(node, node.Shape.SlotNamed("Count"), Expression(words));
        open = [new Exit(node, node.Shape.SlotNamed("LoopOut"), line.Place, "repeat")];
        loops.Push(node);
        Branch(line, words);
        loops.Pop();
        Join(node, node.Shape.SlotNamed("LoopIn").Index);
        open = [new Exit(node, node.Shape.SlotNamed("Next"), line.Place, "repeat")];
    }

    /// <summary>The steps behind a colon or below the line.</summary>
    void Branch(SourceLine line, WordReader words)
    {
        var inline = words.Takes(":") || words.Takes(",") || !words.AtEnd;
        if (inline == line.Below.Count > 0) throw line.Wrong(inline ? "steps both behind the line and below it" : $"\"{line.Words[0]}\" without steps; indent them below it");
        if (inline) Steps(line, words);
        else Block(line.Below);
    }

    /// <summary>One line of steps, parted by commas.</summary>
    void Steps(SourceLine line, WordReader words)
    {
        if (line.Words is [var name, ":", ..])
        {
            words.Takes(name, ":");
            marksHere.Add(marks[name]);
        }
        while (!words.AtEnd)
        {
            Step(words);
            if (!words.AtEnd && !words.Takes(",") && !words.Takes("and")) throw line.Wrong($"\"{words.Peek}\" is not understood here; steps are parted by commas");
        }
        Block(line.Below);
    }

    void Step(WordReader words)
    {
        if (words.Takes("otherwise"))
        {
            otherwise = MarkNamed(words);
            return;
        }
        if (words.Takes("next", "round"))
        {
            if (!loops.TryPeek(out var loop)) throw words.Line.Wrong("\"next round\" outside of \"repeat\"");
            Join(loop, loop.Shape.SlotNamed("LoopIn").Index);
            return;
        }
        if (words.Takes("restart"))
        {
            Arrive(typeof(ToStartNode), words.Place, "restart");
            open = [];
            return;
        }
        if (words.Peek is { } word && marks.ContainsKey(word))
        {
            GoTo(MarkNamed(words));
            return;
        }

        if (words.Peek is { } name && named.TryGetValue(name, out var lines))
        {
            words.Takes(name);
            Block(lines);
            return;
        }

        var verb = vocabulary.TakeVerb(words)
            ?? throw words.Line.Wrong($"no step \"{words.Peek}\"; {Names.Suggestion(words.Peek ?? "", vocabulary.VerbNames.Concat(marks.Keys).Concat(named.Keys))}");
        var node = Arrive(verb.Node, words.Place, verb.Name);
        placed.Add(new PlacedStep(node.Description.Guid, verb, words.Place));
        foreach (var (_, member, value) in verb.Fixed) Set(node, member, value!, words.Place);
        Arguments(verb, node, words);

        var ways = node.Shape.Slots.Where(slot => slot is { IsInput: false, Value: null }).ToList();
        var fail = ways.Find(slot => slot.Name == "Fail");
        open = [.. ways.Where(slot => slot != fail).Select(slot => new Exit(node, slot, words.Place, verb.Name))];
        if (fail == null) return;

        var failure = new Exit(node, fail, words.Place, verb.Name);
        if (words.Takes("anyway")) open.Add(failure);
        else if (words.Takes("else") || words.Takes(",", "else"))
        {
            var after = open;
            open = [failure];
            while (!words.AtEnd)
            {
                Step(words);
                if (!words.AtEnd && !words.Takes(",") && !words.Takes("and")) throw words.Line.Wrong($"\"{words.Peek}\" is not understood here; steps are parted by commas");
            }
            open.AddRange(after);
        }
        else if (verb.NeverFails) open.Add(failure);
        else failures.Add(failure);
    }

    void Arguments(Verb verb, Node node, WordReader words)
    {
        if (verb.Main != "" && !Ends(words.Peek) && !verb.KeyList.Any(key => key.Word == words.Peek)) Give(node, verb.Main, words);
        while (!Ends(words.Peek))
        {
            var word = words.Take("a setting");
            var key = verb.KeyList.FirstOrDefault(key => key.Word == word);
            if (key.Word == null) throw words.Line.Wrong($"\"{verb.Name}\" knows no \"{word}\"; {Names.Suggestion(word, verb.KeyList.Select(known => known.Word))}");
            if (key.Value != null) Set(node, key.Member, key.Value, words.Place);
            else Give(node, key.Member, words);
        }
    }

    static bool Ends(string? word) => word is null or "," or "else" or "and" or "anyway";

    /// <summary>Sets a field, or feeds an input with a value that may be computed.</summary>
    void Give(Node node, string member, WordReader words)
    {
        if (node.Shape.FindSlot(member) is { } slot) Feed(node, slot, Sign(words, Vocabulary.Signs.Length - 2));
        else Set(node, member, words.Take($"the value of {member}"), words.Place);
    }

    void Set(Node node, string member, string word, Place place)
    {
        if (node.Shape.FindField(member) is { } field)
            node.Set(field, field.Type == typeof(int) && resolve(node.Shape.Type, member, word, place) is { } id ? id : Values.Read(field.Type, word, place));
        else
            Feed(node, node.Shape.SlotNamed(member), new Operand(null, null, word, place));
    }

    // Values

    Operand Expression(WordReader words) => Sign(words, 0);

    Operand Sign(WordReader words, int strength)
    {
        if (strength == Vocabulary.Signs.Length) return Single(words);

        var left = Sign(words, strength + 1);
        while (Vocabulary.Signs[strength].FirstOrDefault(sign => sign.Sign == words.Peek) is { Sign: not null } sign)
        {
            words.Takes(sign.Sign);
            var right = Sign(words, strength + 1);
            var node = builder.Add(sign.Node);
            if (sign.Compare != null) node.Set(node.Shape.FindField(nameof(CompareNode.Compare))!, Enum.Parse<CompareNode.CompareType>(sign.Compare));
            Feed(node, node.Shape.SlotNamed("A"), left);
            Feed(node, node.Shape.SlotNamed("B"), right);
            left = new Operand(node, node.Shape.SlotNamed("Result"), "", words.Place);
        }
        return left;
    }

    Operand Single(WordReader words)
    {
        if (words.Takes("("))
        {
            var inner = Expression(words);
            return words.Takes(")") ? inner : throw words.Line.Wrong("a bracket is not closed");
        }
        var word = words.Take("a value");
        if (char.IsDigit(word[0]) || word[0] is '-' or '.' || word is "yes" or "no") return new Operand(null, null, word, words.Place);

        var value = vocabulary.FindValue(word) ?? throw words.Line.Wrong($"no value \"{word}\"; {Names.Suggestion(word, vocabulary.ValueNames)}");
        var node = builder.Add(value.Node);
        foreach (var argument in value.ArgumentList)
        {
            if (node.Shape.FindSlot(argument) is { } slot) Feed(node, slot, Single(words));
            else Set(node, argument, words.Take($"the value of {argument}"), words.Place);
        }
        return new Operand(node, node.Shape.SlotNamed(value.Output), word, words.Place);
    }

    void Feed(Node node, NodeShape.Slot input, Operand operand)
    {
        if (operand.Node == null)
        {
            var constant = builder.Add(ConstantOf(input.Value!));
            constant.Set(constant.Shape.FindField("Value")!, Values.Read(input.Value!, operand.Word, operand.Place));
            builder.Connect(constant, constant.Shape.SlotNamed("Result").Index, node, input.Index);
            return;
        }
        var (from, output) = (operand.Node, operand.Output!);
        if (output.Value != input.Value)
        {
            var converter = (output.Value, input.Value) switch
            {
                (var have, var want) when have == typeof(int) && want == typeof(float) => builder.Add(typeof(IntToFloatNode)),
                (var have, var want) when have == typeof(float) && want == typeof(int) => builder.Add(typeof(FloatToIntNode)),
                _ => throw new ContentException(operand.Place, $"{input.Name} takes a {Kind(input.Value!)}, and \"{operand.Word}\" is a {Kind(output.Value!)}"),
            };
            var into = converter.Shape.Slots.First(slot => slot.IsInput);
            builder.Connect(from, output.Index, converter, into.Index);
            (from, output) = (converter, converter.Shape.Slots.First(slot => !slot.IsInput));
        }
        builder.Connect(from, output.Index, node, input.Index);
    }

    static Type ConstantOf(Type value) =>
        value == typeof(bool) ? typeof(Kalvo.Engine.Graphs.Nodes.Values.BooleanNode)
        : value == typeof(int) ? typeof(Kalvo.Engine.Graphs.Nodes.Values.IntNode)
        : typeof(Kalvo.Engine.Graphs.Nodes.Values.FloatNode);

    static string Kind(Type value) => value == typeof(bool) ? "yes or no" : value == typeof(int) ? "whole number" : value == typeof(float) ? "number" : "being";

    // Flow

    /// <summary>Makes a node and leads all that is open, and the marks that stand here, to its first way in.</summary>
    Node Arrive(Type type, Place place, string words)
    {
        if (open.Count == 0 && marksHere.Count == 0) throw new ContentException(place, $"nothing leads to \"{words}\"; give the place a mark, or take the step out");
        var node = builder.Add(type);
        var input = node.Shape.SlotNamed("Prev").Index;
        foreach (var mark in marksHere)
        {
            (mark.Target, mark.Input) = (node, input);
            foreach (var exit in mark.Waiting) builder.Connect(exit.Node, exit.Slot.Index, node, input);
        }
        marksHere.Clear();
        Join(node, input);
        return node;
    }

    void Join(Node node, int input)
    {
        foreach (var exit in open) builder.Connect(exit.Node, exit.Slot.Index, node, input);
        open = [];
    }

    void GoTo(Mark mark)
    {
        if (marksHere.Count > 0) throw new ContentException(mark.Place, "a mark directly before a jump; put the mark where the jump leads");
        if (mark.Target != null) Join(mark.Target, mark.Input);
        else mark.Waiting.AddRange(open);
        open = [];
    }

    Mark MarkNamed(WordReader words)
    {
        var name = words.Take("a mark");
        return marks.GetValueOrDefault(name) ?? throw words.Line.Wrong($"no mark \"{name}\"; {Names.Suggestion(name, marks.Keys)}");
    }

    /// <summary>A way out of a node that leads nowhere yet.</summary>
    sealed record Exit(Node Node, NodeShape.Slot Slot, Place Place, string Words);

    /// <summary>A constant word, or the output of a node.</summary>
    sealed record Operand(Node? Node, NodeShape.Slot? Output, string Word, Place Place);

    sealed class Mark(string name, Place place)
    {
        public string Name { get; } = name;
        public Place Place { get; } = place;
        public Node? Target { get; set; }
        public int Input { get; set; }
        public List<Exit> Waiting { get; } = [];
    }
}

/// <summary>Which line and verb a node came from, for the messages of the checks.</summary>
sealed record PlacedStep(string Guid, Verb Verb, Place Place);
