using ContentBuilder.Reading;
using Kalvo.Engine.Graphs.Nodes;
using Kalvo.Engine.Graphs.Nodes.Maths;
using Kalvo.Engine.Graphs.Nodes.Randoms;
using static Kalvo.Engine.Graphs.Nodes.CompareNode;

namespace ContentBuilder.Graphs;

/// <summary>A value that a step can ask for. The arguments are fields or inputs, in the order in which they are written.</summary>
sealed record Value(string Word, Type Node, string Output, params string[] Arguments);

/// <summary>What stands between two values. A greater strength binds first.</summary>
sealed record Sign(string Word, int Strength, Type Node, CompareType? Compare = null)
{
    public const int Sum = 3, Strongest = 4;
}

/// <summary>The words that the graphs of one kind of being understand.</summary>
sealed class Vocabulary(Verb[] verbs, Value[] values)
{
    public static readonly Sign[] Signs =
    [
        new("or", 0, typeof(OrNode)),
        new("and", 1, typeof(AndNode)),
        new("<", 2, typeof(CompareNode), CompareType.Less),
        new(">", 2, typeof(CompareNode), CompareType.Greeter),
        new("<=", 2, typeof(CompareNode), CompareType.LessEquals),
        new(">=", 2, typeof(CompareNode), CompareType.GreeterEquals),
        new("=", 2, typeof(CompareNode), CompareType.Equals),
        new("!=", 2, typeof(CompareNode), CompareType.NotEquals),
        new("+", Sign.Sum, typeof(AddNode)),
        new("-", Sign.Sum, typeof(MinusNode)),
        new("*", Sign.Strongest, typeof(MultiplyNode)),
    ];

    static readonly Value[] everywhere =
    [
        new("chance", typeof(RandomChanceNode), "Result", "Chance"),
        new("coin-flip", typeof(RandomBooleanNode), "Result"),
        new("random", typeof(RandomIntNode), "Result", "Min", "Max"),
        new("random-part", typeof(RandomFloatNode), "Result", "Min", "Max"),
        new("floor", typeof(FloorNode), "Result", "Source"),
        new("round", typeof(RoundNode), "Result", "Source"),
        new("not", typeof(InvertNode), "Result", "Source"),
    ];

    public Verb[] Verbs => verbs;
    public Value[] Values { get; } = [.. values, .. everywhere];

    /// <summary>The longest verb that fits: "prepare with hero" before "prepare".</summary>
    public Verb? TakeVerb(WordReader words) => verbs.OrderByDescending(verb => verb.Words.Length).FirstOrDefault(verb => words.Takes(verb.Words));

    /// <summary>A line for each step and one for the values, for authors to look up.</summary>
    public IEnumerable<string> Describe(string title) =>
    [
        title,
        .. verbs.Select(verb => $"  {verb}"),
        $"  values: {string.Join(", ", Values.Select(value => string.Join(' ', [value.Word, .. value.Arguments])))}",
    ];
}
