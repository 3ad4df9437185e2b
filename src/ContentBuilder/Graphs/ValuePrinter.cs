/*
 * Walks back from a member through the nodes that feed it and joins their words into one
 * expression. Print picks the source, a field, a connected output or the zero of an empty input,
 * and calls itself through Output for operands. The strength passed down decides where brackets
 * are needed for the text to be read back as the same tree.
 */
using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Graphs.Nodes;

namespace ContentBuilder.Graphs;

/// <summary>Shows what a field or an input holds as the words that <see cref="ValueReader"/> reads.</summary>
sealed class ValuePrinter(Vocabulary vocabulary, Names names)
{
    /// <param name="strength">Signs that bind less than this get brackets.</param>
    public string Print(GraphNode node, string member, int strength = 0)
    {
        if (node.Shape.FindField(member) is { } field)
            return Field(node, field);
        if (node.Source(member) is { } link)
            return Output(link.From, link.Output.Name, strength);
        return node.Shape.SlotNamed(member).Value == typeof(bool) ? "no" : "0";
    }

    /// <summary>
    /// An unset field shows its default. Combined flags print as "A+B", and ids that refer to
    /// something print as its name.
    /// </summary>
    string Field(GraphNode node, NodeShape.Field field) => node.Field(field.Name) switch
    {
        bool truth => truth ? "yes" : "no",
        Enum member => member.ToString().Replace(", ", "+"),
        int id when BattleReferences.KindOf(field.Name) is { } kind => names.NameOf(kind, id),
        var number => GraphFactory.SerializeValue(number, field.Type),
    };

    string Output(GraphNode node, string output, int strength)
    {
        if (node.IsConstant)
            return Print(node, "Value");

        // The reader puts these two in by itself.
        if (node.Is<IntToFloatNode>())
            return Print(node, "Int", strength);
        if (node.Is<FloatToIntNode>())
            return Print(node, "Float", strength);

        // All comparisons share one node type, so the sign also depends on this field; for other
        // nodes null matches signs without a comparison.
        var compare = node.Is<CompareNode>() ? node.Field(nameof(CompareNode.Compare)) : null;
        if (Array.Find(Vocabulary.Signs, sign => sign.Node == node.Shape.Type && Equals(sign.Compare, compare)) is { } sign)
        {
            // Signs of equal strength group from the left, so only a right operand of the same
            // strength needs brackets.
            var text = $"{Print(node, "A", sign.Strength)} {sign.Word} {Print(node, "B", sign.Strength + 1)}";
            return sign.Strength < strength ? $"({text})" : text;
        }

        var value = Array.Find(vocabulary.Values, value => value.Node == node.Shape.Type && value.Output == output)
            ?? throw new InvalidDataException($"There are no words for the value {output} of {node.Shape.Type}.");
        // Above the strongest sign, so any signed argument gets brackets, as the reader takes just
        // a single value here.
        return string.Join(' ', [value.Word, .. value.Arguments.Select(argument => Print(node, argument, Sign.Strongest + 1))]);
    }
}
