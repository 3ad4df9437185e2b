/*
 * Turns the indented lines of a behaviour into connected nodes by recursive descent, after a first
 * pass over the marks that lets jumps lead forward. Lines handles whole lines and their branches,
 * Steps the comma-separated rest of a line, and Do a single verb. They share flow.Open, the exits
 * from which the flow goes on: a branching method sets it to one exit, reads the branch, and then
 * puts all collected ends back. Failures that nobody handles gather in uncaught and are connected
 * last, when the target in otherwise is known. A reader holds the state of one graph.
 */
using ContentBuilder.Reading;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Graphs.Nodes;

namespace ContentBuilder.Graphs;

/// <summary>Reads a behaviour that is written as steps, branches and marks. content/README.md explains the language.</summary>
sealed class GraphReader
{
    const int MostLoops = 8;

    /// <summary>
    /// The index is the number of cases less one, so the order matters: two cases take switches[1],
    /// which is SwitchInt2Node.
    /// </summary>
    static readonly Type[] switches = [typeof(SwitchInt1Node), typeof(SwitchInt2Node), typeof(SwitchInt3Node)];

    readonly Behaviour behaviour = new();
    readonly Vocabulary vocabulary;
    readonly ValueReader values;
    readonly Flow flow;
    readonly Dictionary<string, SourceLine> namedSteps = [];
    /// <summary>
    /// Names whose steps are being read right now, not all that were ever used; Use adds and
    /// removes them.
    /// </summary>
    readonly HashSet<string> stepsInUse = [];
    /// <summary>
    /// The loops around the current line, innermost on top. The count is also the nesting depth,
    /// from which Repeat picks the iterator.
    /// </summary>
    readonly Stack<GraphNode> loops = new();
    readonly List<Exit> uncaught = [];
    string? otherwise;

    GraphReader(Vocabulary vocabulary, Names names)
    {
        this.vocabulary = vocabulary;
        values = new ValueReader(behaviour, vocabulary, names);
        flow = new Flow(behaviour);
    }

    /// <param name="ownSteps">Lines "steps NAME" from elsewhere, with which each user of a shared graph fills in what differs.</param>
    public static Behaviour Read(SourceLine head, Vocabulary vocabulary, Names names, params IEnumerable<SourceLine> ownSteps)
    {
        head.Heading("graph");
        if (head.Below.Count == 0)
            throw head.Wrong("a graph without steps; indent them below this line");
        // The own steps come first because a named step is known only once its line has been read,
        // and the graph's lines may call it.
        return new GraphReader(vocabulary, names).Read(head.Place, [.. ownSteps, .. head.Below]);
    }

    Behaviour Read(Place place, List<SourceLine> lines)
    {
        DeclareMarks(lines);
        flow.Open = [new Exit(behaviour.Add(typeof(StartNode), place), "Next", "graph")];
        behaviour.Add(typeof(FailNode), place);
        Lines(lines);
        flow.Close();

        if (uncaught is not [var first, ..])
            return behaviour;

        // The failures become the open exits together, so that a single GoTo leads them all to the
        // mark. Doing this last lets "otherwise" cover steps above it too; if it is written twice,
        // the later one counts.
        flow.Open = uncaught;
        flow.GoTo(otherwise ?? throw new ContentException(first.Node.Place,
            $"\"{first.Words}\" has no way on when it fails; add \"else …\", or \"otherwise MARK\" at the top"));
        return behaviour;
    }

    void DeclareMarks(List<SourceLine> lines)
    {
        foreach (var line in lines)
        {
            // A line "else:" has the same form as a mark, hence the exception.
            if (line.Words is [not "else" and var name, ":", ..])
                flow.Declare(NewName(name, line), line.Place);
            DeclareMarks(line.Below);
        }
    }

    /// <summary>Marks and named steps are called by their bare names, as steps are.</summary>
    string NewName(string name, SourceLine line) =>
        flow.Marks.Contains(name) || namedSteps.GetValueOrDefault(name, line) != line || vocabulary.Verbs.Any(verb => verb.Name == name)
            ? throw line.Wrong($"\"{name}\" has a meaning already; take another name")
            : name;

    void Lines(List<SourceLine> lines)
    {
        // A queue, since If and Choose also take the "else" and "case" lines that follow theirs.
        // One that is still met by this loop therefore has no owner.
        var rest = new Queue<SourceLine>(lines);
        while (rest.TryDequeue(out var line))
        {
            var words = new WordReader(line);
            if (words.Peek is "else" or "case")
                throw line.Wrong($"\"{words.Peek}\" belongs to nothing; indent it as far as its \"if\" or \"choose\"");

            // Only stores the line. Its steps are read at each use, in the place where they are
            // used.
            if (words.Takes("steps"))
                namedSteps[NewName(words.Take("a name"), line)] = line;
            else if (words.Takes("if"))
                If(words, rest);
            else if (words.Takes("choose"))
                Choose(words, rest);
            else if (words.Takes("repeat"))
                Repeat(words);
            else
            {
                if (line.Words is [var mark, ":", ..] && words.Takes(mark, ":"))
                    flow.Put(mark);
                Steps(words);
                // Lines below a mark or a plain step simply continue the flow; the indentation
                // opens no branch here.
                Lines(line.Below);
            }
        }
    }

    void If(WordReader words, Queue<SourceLine> rest)
    {
        var node = flow.Arrive(typeof(SwitchNode), words.Place, "if");
        values.ReadExpression(node, "Value", words);
        // Both ends stay open, so the next line is reached from either branch. Branch replaces
        // flow.Open, which is why the lists are gathered before the assignment.
        flow.Open = [.. Branch(new Exit(node, "True", "if"), words), .. Else(new Exit(node, "False", "if"), rest)];
    }

    void Choose(WordReader words, Queue<SourceLine> rest)
    {
        // All cases are collected before the node is made, because their number decides its type.
        var cases = new List<WordReader>();
        while (Next(rest, "case") is { } next)
            cases.Add(next);
        if (cases.Count == 0 || cases.Count > switches.Length)
            throw words.Wrong($"\"choose\" takes one to three cases, not {cases.Count}; further ones go into a second \"choose\" under \"else\"");

        var node = flow.Arrive(switches[cases.Count - 1], words.Place, "choose");
        values.ReadExpression(node, "Input", words);
        words.Line.ExpectNothingBelow();
        if (!words.AtEnd)
            throw words.Wrong($"\"{words.Peek}\" is not understood here; the steps stand in the cases");

        var open = new List<Exit>();
        foreach (var (index, branch) in cases.Index())
        {
            // The index ties a number to its way: the second case fills Value1 and leaves through
            // Success1.
            node.Fields[$"Value{index}"] = branch.TakeWhole("a number");
            open.AddRange(Branch(new Exit(node, $"Success{index}", "case"), branch));
        }
        flow.Open = [.. open, .. Else(new Exit(node, "Fail", "choose"), rest)];
    }

    void Repeat(WordReader words)
    {
        if (loops.Count == MostLoops)
            throw words.Wrong($"more than {MostLoops} loops inside each other; take one out");

        var node = flow.Arrive(typeof(LoopNode), words.Place, "repeat");
        // The depth serves as the iterator, so loops inside each other get different ones: the
        // outer loop takes 0, the inner one 1. Loops that follow each other at the same depth
        // share a number. The count must be read before this loop is pushed, or the depth would be
        // one too high.
        node.Fields[nameof(LoopNode.Iterator)] = (LoopNode.LoopIterator)loops.Count;
        values.ReadExpression(node, "Count", words);
        loops.Push(node);
        flow.Open = Branch(new Exit(node, "LoopOut", "repeat"), words);
        // The ends of the body lead back into the loop; after that only "Next" is open, so later
        // lines run when the loop is done.
        flow.Join(loops.Pop(), "LoopIn");
        flow.Open = [new Exit(node, "Next", "repeat")];
    }

    /// <summary>
    /// Without an "else" line directly behind, the exit itself is returned and stays open, so the
    /// flow passes on to the next line.
    /// </summary>
    List<Exit> Else(Exit entry, Queue<SourceLine> rest) => Next(rest, "else") is { } words ? Branch(entry, words) : [entry];

    static WordReader? Next(Queue<SourceLine> rest, string word) =>
        rest.TryPeek(out var line) && line.Words[0] == word ? new WordReader(rest.Dequeue(), skip: 1) : null;

    /// <summary>Leads one way through the steps of a branch, and gives the ways that are open at its end.</summary>
    List<Exit> Branch(Exit entry, WordReader words)
    {
        flow.Open = [entry];
        Body(words);
        return flow.Open;
    }

    /// <summary>The steps behind the heading, or those below it.</summary>
    void Body(WordReader words)
    {
        _ = words.Takes(":") || words.Takes(",");
        var line = words.Line;
        if (words.AtEnd && line.Below.Count == 0)
            throw line.Wrong($"\"{line.Words[0]}\" without steps; indent them below it");
        if (!words.AtEnd && line.Below.Count > 0)
            throw line.Wrong("steps both behind the line and below it; put all of them below");

        // After the checks above only one of these two calls finds anything to read.
        Steps(words);
        Lines(line.Below);
    }

    /// <summary>The rest of a line.</summary>
    void Steps(WordReader words)
    {
        while (!words.AtEnd)
        {
            Step(words);
            if (!words.AtEnd && !words.Takes(",") && !words.Takes("and"))
                throw words.Wrong($"\"{words.Peek}\" is not understood here; part steps by commas, and write \"else\" only after steps that can fail");
        }
    }

    void Step(WordReader words)
    {
        var word = words.Peek!;
        // Only notes the mark and connects nothing, so the flow runs on from the step before.
        if (words.Takes("otherwise"))
            otherwise = MarkNamed(words);
        else if (words.Takes("next", "round"))
            NextRound(words);
        else if (vocabulary.TakeVerb(words) is { } verb)
            Do(verb, words);
        else if (flow.Marks.Contains(word))
            flow.GoTo(MarkNamed(words));
        else if (namedSteps.ContainsKey(word))
            Use(words);
        else if (word is "if" or "choose" or "repeat")
            throw words.Wrong($"\"{word}\" stands behind another step; give it a line of its own");
        else
        {
            // "wiat 20" is meant as "wait", "path to hiro" as "path to hero".
            var verbs = vocabulary.Verbs.Select(verb => verb.Name).ToList();
            var begun = verbs.FindAll(name => name.StartsWith($"{word} ", StringComparison.Ordinal));
            throw words.Wrong($"no step \"{word}\"; {Names.Suggestion(word, begun.Count > 0 ? begun : [.. verbs, .. flow.Marks, .. namedSteps.Keys])}");
        }
    }

    void NextRound(WordReader words)
    {
        if (!loops.TryPeek(out var loop))
            throw words.Wrong("\"next round\" outside of \"repeat\"; go to a mark instead");
        // The loop is only peeked at, since further lines of its body may follow.
        flow.Join(loop, "LoopIn");
    }

    void Use(WordReader words)
    {
        var name = words.Take("a name");
        // The name is blocked only while its steps are read, so using them twice in a row is fine
        // and makes new nodes each time. If a uses b and b uses a, the second a is caught here
        // instead of recursing without end.
        if (!stepsInUse.Add(name))
            throw words.Wrong($"the steps \"{name}\" use themselves; go back to a mark instead");
        Body(new WordReader(namedSteps[name], skip: 2));
        stepsInUse.Remove(name);
    }

    void Do(Verb verb, WordReader words)
    {
        var node = flow.Arrive(verb.Node, words.Place, verb.Name);
        node.Verb = verb;
        if (verb.Sets is var (field, value))
            node.Fields[field] = value;
        Arguments(verb, node, words);

        // Outputs without a value are the ways of the flow; outputs that carry a value are left
        // out.
        var exits = node.Shape.Slots.Where(slot => slot is { IsInput: false, Value: null }).Select(slot => new Exit(node, slot.Name, verb.Name)).ToList();
        var successes = flow.Open = exits.FindAll(exit => exit.Slot != "Fail");
        // A step that cannot fail ends here. An "anyway" or "else" behind it stays unread, and the
        // caller rejects it as not understood.
        if (exits.Find(exit => exit.Slot == "Fail") is not { } failure)
            return;

        if (words.Takes("anyway") || verb.NeverFails)
            flow.Open.Add(failure);
        else if (words.Takes("else") || words.Takes(",", "else"))
        {
            if (words.AtEnd)
                throw words.Wrong("\"else\" without steps; write them behind it");
            // Steps reads to the end of the line, so in "a else b, c" both b and c belong to the
            // failure. The successes are added afterwards, and the next line is reached from both.
            flow.Open = [failure];
            Steps(words);
            flow.Open.AddRange(successes);
        }
        else
            uncaught.Add(failure);
    }

    void Arguments(Verb verb, GraphNode node, WordReader words)
    {
        // The main argument may be left out: an ending or one of the verb's own setting words in
        // its place means that it is missing.
        if (verb.Main != "" && !Ends(words.Peek) && verb.Keys.All(key => key.Word != words.Peek))
            values.ReadArgument(node, verb.Main, words);

        var given = new HashSet<string>();
        while (!Ends(words.Peek))
        {
            var word = words.Take("a setting");
            var key = Array.Find(verb.Keys, key => key.Word == word) ?? throw words.Wrong($"\"{verb.Name}\" knows no \"{word}\"; "
                + (verb.Keys.Length == 0 ? "is a comma missing?" : Names.Suggestion(word, verb.Keys.Select(key => key.Word))));
            if (!given.Add(word))
                throw words.Wrong($"\"{word}\" is there twice; take one out");

            // A key with a fixed value is complete as a bare word; any other key is followed by
            // its value.
            if (key.Value != null)
                values.Set(node, key.Member, key.Value);
            else
                values.ReadArgument(node, key.Member, words);
        }

        static bool Ends(string? word) => word is null or "," or "else" or "and" or "anyway";
    }

    string MarkNamed(WordReader words)
    {
        var name = words.Take("a mark");
        return flow.Marks.Contains(name) ? name : throw words.Wrong($"no mark \"{name}\"; {Names.Suggestion(name, flow.Marks)}");
    }
}
