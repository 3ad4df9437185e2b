using Kalvo.Engine.Graphs.Nodes;
using Kalvo.Engine.Graphs.Nodes.Maths;
using Kalvo.Engine.Graphs.Nodes.Randoms;
using Kalvo.Engine.Graphs.Nodes.Values;

namespace ContentBuilder.Graphs;

/// <summary>
/// A step that a graph can be told to do. Main is the member that takes the first bare value; each key is "word=Member" for a
/// member that takes a value and "word=Member:Value" for one that the word alone sets; Sets is what the verb itself fixes.
/// </summary>
sealed record Verb(string Name, Type Node, string Main = "", string Keys = "", string Sets = "")
{
    public string[] Words { get; } = Name.Split(' ');
    public (string Word, string Member, string? Value)[] KeyList { get; } = [.. Keys.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Key)];
    public (string Word, string Member, string? Value)[] Fixed { get; } = [.. Sets.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(set => Key("=" + set))];

    /// <summary>An attack hurts the hero when it runs; an announcement shows that one is coming; an area needs a longer one.</summary>
    public bool Attacks { get; init; }
    public bool HurtsArea { get; init; }

    /// <summary>The member that says how long the step announces what follows.</summary>
    public string Announces { get; init; } = "";

    /// <summary>Whether the node stays for at least a tick, so that a loop through it can't run without end.</summary>
    public bool Waits { get; init; }

    /// <summary>The "Fail" way of some nodes is never taken, or only where nothing is left to do.</summary>
    public bool NeverFails { get; init; }

    static (string, string, string?) Key(string text)
    {
        var equals = text.IndexOf('=');
        var colon = text.IndexOf(':');
        return colon < 0 ? (text[..equals], text[(equals + 1)..], null) : (text[..equals], text[(equals + 1)..colon], text[(colon + 1)..]);
    }
}

/// <summary>A value that a step can ask for. The arguments are fields or inputs, in the order in which they are written.</summary>
sealed record Value(string Word, Type Node, string Output, string Arguments = "")
{
    public string[] ArgumentList { get; } = Arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}

/// <summary>The words that the graphs of one kind of being understand.</summary>
sealed class Vocabulary
{
    static readonly Value[] Everywhere =
    [
        new("chance", typeof(RandomChanceNode), "Result", "Chance"),
        new("coin-flip", typeof(RandomBooleanNode), "Result"),
        new("random", typeof(RandomIntNode), "Result", "Min Max"),
        new("random-part", typeof(RandomFloatNode), "Result", "Min Max"),
        new("floor", typeof(FloorNode), "Result", "Source"),
        new("round", typeof(RoundNode), "Result", "Source"),
        new("whole", typeof(FloatToIntNode), "Int", "Float"),
        new("part", typeof(IntToFloatNode), "Float", "Int"),
        new("not", typeof(InvertNode), "Result", "Source"),
    ];

    /// <summary>Infix signs, the weakest first.</summary>
    public static readonly (string Sign, Type Node, string? Compare)[][] Signs =
    [
        [("or", typeof(OrNode), null)],
        [("and", typeof(AndNode), null)],
        [
            ("<", typeof(CompareNode), nameof(CompareNode.CompareType.Less)),
            (">", typeof(CompareNode), nameof(CompareNode.CompareType.Greeter)),
            ("<=", typeof(CompareNode), nameof(CompareNode.CompareType.LessEquals)),
            (">=", typeof(CompareNode), nameof(CompareNode.CompareType.GreeterEquals)),
            ("=", typeof(CompareNode), nameof(CompareNode.CompareType.Equals)),
            ("!=", typeof(CompareNode), nameof(CompareNode.CompareType.NotEquals)),
        ],
        [("+", typeof(AddNode), null), ("-", typeof(MinusNode), null)],
        [("*", typeof(MultiplyNode), null)],
    ];

    readonly Verb[] verbs;
    readonly Value[] values;

    public Vocabulary(Verb[] verbs, Value[] values)
    {
        // The longest verb first: "path to hero" before "path".
        this.verbs = [.. verbs.OrderByDescending(verb => verb.Words.Length)];
        this.values = [.. values, .. Everywhere];
    }

    public IEnumerable<string> VerbNames => verbs.Select(verb => verb.Name);
    public IEnumerable<string> ValueNames => values.Select(value => value.Word);

    public Verb? TakeVerb(WordReader words) => verbs.FirstOrDefault(verb => words.Takes(verb.Words));

    public Value? FindValue(string word) => values.FirstOrDefault(value => value.Word == word);

    public IEnumerable<Verb> VerbsOf(Type node) => verbs.Where(verb => verb.Node == node);

    public Value? ValueOf(Type node, string output) => values.FirstOrDefault(value => value.Node == node && value.Output == output);
}
