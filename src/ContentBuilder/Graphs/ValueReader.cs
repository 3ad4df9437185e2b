using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Graphs.Nodes;

namespace ContentBuilder.Graphs;

/// <summary>Reads the values of a graph, "20" or "health &lt; 0.5 * full-health", and makes the nodes that compute them.</summary>
sealed class ValueReader(Behaviour behaviour, Vocabulary vocabulary, Names names)
{
    /// <summary>Reads an expression of any kind, and connects its result to an input of a step.</summary>
    public void ReadExpression(GraphNode node, string input, WordReader words) => Feed(node, input, Signs(words, 0));

    /// <summary>Sets a field or feeds an input of a step. Comparisons need brackets here, since "and" also joins steps.</summary>
    public void ReadArgument(GraphNode node, string member, WordReader words)
    {
        if (node.Shape.FindSlot(member) != null)
            Feed(node, member, Signs(words, Sign.Sum));
        else
            Set(node, member, words.Take("the value"));
    }

    /// <summary>Gives a field or an input a constant.</summary>
    public void Set(GraphNode node, string member, string word)
    {
        if (node.Shape.FindField(member) is not { } field)
            Feed(node, member, new Operand(word));
        else
            node.Fields[member] = BattleReferences.Find(names, member, word, node.Place) ?? Values.Read(field.Type, word, node.Place);
    }

    Operand Signs(WordReader words, int strength)
    {
        if (strength > Sign.Strongest)
            return Single(words);

        var left = Signs(words, strength + 1);
        while (Array.Find(Vocabulary.Signs, sign => sign.Strength == strength && words.Takes(sign.Word)) is { } sign)
        {
            var node = behaviour.Add(sign.Node, words.Place);
            if (sign.Compare is { } compare)
                node.Fields[nameof(CompareNode.Compare)] = compare;
            Feed(node, "A", left);
            Feed(node, "B", Signs(words, strength + 1));
            left = new Operand(sign.Word, node, "Result");
        }
        return left;
    }

    Operand Single(WordReader words)
    {
        if (words.Takes("("))
        {
            var inner = Signs(words, 0);
            return words.Takes(")") ? inner : throw words.Wrong("a bracket is open; close it");
        }

        var word = words.Take("a value");
        if (word is "yes" or "no" or [>= '0' and <= '9' or '-' or '.', ..])
            return new Operand(word);

        var value = Array.Find(vocabulary.Values, value => value.Word == word)
            ?? throw words.Wrong($"no value \"{word}\"; {Names.Suggestion(word, vocabulary.Values.Select(value => value.Word))}");
        var node = behaviour.Add(value.Node, words.Place);
        foreach (var argument in value.Arguments)
        {
            if (node.Shape.FindSlot(argument) != null)
                Feed(node, argument, Single(words));
            else
                Set(node, argument, words.Take($"what \"{word}\" takes: {string.Join(", ", value.Arguments)}"));
        }
        if (node.Constant("Min") > node.Constant("Max"))
            throw words.Wrong($"\"{word}\" begins above its end; write the smaller number first");
        return new Operand(word, node, value.Output);
    }

    void Feed(GraphNode node, string input, Operand operand)
    {
        var wanted = node.Shape.SlotNamed(input).Value!;
        if (operand.Node == null)
        {
            var constant = behaviour.Add(GraphNode.Constants[wanted], node.Place);
            Set(constant, "Value", operand.Word);
            behaviour.Connect(constant, "Result", node, input);
            return;
        }

        var given = operand.Node.Shape.SlotNamed(operand.Output).Value!;
        if (given == wanted)
        {
            behaviour.Connect(operand.Node, operand.Output, node, input);
            return;
        }
        if (given == typeof(bool) || wanted == typeof(bool))
        {
            var (has, needs) = given == typeof(bool) ? ("yes or no", "a number") : ("a number", "yes or no");
            throw new ContentException(node.Place, $"\"{operand.Word}\" gives {has} where {needs} is needed; compare numbers, like (distance < 2)");
        }

        // The battle reads the bits of a value as they are, so a whole number and one with parts need a node between them.
        var (type, from, to) = given == typeof(int) ? (typeof(IntToFloatNode), "Int", "Float") : (typeof(FloatToIntNode), "Float", "Int");
        var converter = behaviour.Add(type, node.Place);
        behaviour.Connect(operand.Node, operand.Output, converter, from);
        behaviour.Connect(converter, to, node, input);
    }

    /// <summary>A constant word, or the output of a node.</summary>
    sealed record Operand(string Word, GraphNode? Node = null, string Output = "");
}
