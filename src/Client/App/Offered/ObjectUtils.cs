using System.Collections;
using System.Reflection;
using System.Text;

namespace Game;

/// <summary>
/// Offered to authors: writes any object as text, for debugging. The depth grows with each part that is written, so wide objects are cut
/// off as well as deep ones.
/// </summary>
public static class ObjectUtils
{
    public static string Inspect(object? value, bool asJson = false, bool includePrivate = false, int maxDepth = 32) =>
        asJson ? Json(value, includePrivate, 0, maxDepth) : Text(value, "", null, includePrivate, 0, maxDepth);

    /// <summary>The result, or the error in its place.</summary>
    public static object? Safe(Func<object?> function)
    {
        try
        {
            return function();
        }
        catch (Exception e)
        {
            return e;
        }
    }

    static string Text(object? value, string indent, string? key, bool includePrivate, int depth, int maxDepth)
    {
        if (depth >= maxDepth)
            return Limit(value, maxDepth);

        var name = key == null ? "" : $"#{key}: ";
        if (value == null)
            return $"{indent}{name}null";

        var text = new StringBuilder($"{indent}{name}{value.GetType().Name} ");
        if (IsPlain(value))
            return text.Append(value).ToString();

        text.AppendLine();
        foreach (var (partKey, part) in Parts(value, includePrivate))
            text.AppendLine(Text(part, indent + "   ", partKey.ToString(), includePrivate, ++depth, maxDepth));
        return text.ToString();
    }

    static string Json(object? value, bool includePrivate, int depth, int maxDepth)
    {
        if (depth >= maxDepth)
            return Limit(value, maxDepth);

        return value switch
        {
            null => "null",
            string text => $"\"{text}\"",
            _ when IsPlain(value) => value.ToString()!,
            IDictionary => Join('{', '}', part => "{" + Pair(part) + "}"),
            IEnumerable => Join('[', ']', part => Next(part.Value)),
            _ => Join('{', '}', Pair),
        };

        string Join(char open, char close, Func<Part, string> write) => open + string.Join(",", Parts(value, includePrivate).Select(write)) + close;
        string Pair(Part part) => $"{Next(part.Key)}:{Next(part.Value)}";
        string Next(object? part) => Json(part, includePrivate, ++depth, maxDepth);
    }

    static string Limit(object? value, int maxDepth) => $"MAX_INSPECT_INDENT:{maxDepth}, value:{value}";
    static bool IsPlain(object value) => value is string || value.GetType().IsValueType;

    static IEnumerable<Part> Parts(object value, bool includePrivate) => value switch
    {
        IDictionary map => map.Keys.Cast<object>().Select(key => new Part(key, map[key])),
        IEnumerable items => items.Cast<object?>().Select((item, index) => new Part(index, item)),
        _ => Members(value, BindingFlags.Instance | BindingFlags.Public | (includePrivate ? BindingFlags.NonPublic : 0)),
    };

    /// <summary>Fields, then properties, each in the order of their declaration.</summary>
    static IEnumerable<Part> Members(object value, BindingFlags flags)
    {
        foreach (var field in value.GetType().GetFields(flags).OrderBy(field => field.MetadataToken))
            yield return new(field.Name, field.GetValue(value));

        foreach (var property in value.GetType().GetProperties(flags).OrderBy(property => property.MetadataToken))
            if (property.CanRead && property.GetIndexParameters().Length == 0)
                yield return new(property.Name, Safe(() => property.GetValue(value)));
    }

    /// <summary>An element, an entry or a member.</summary>
    readonly record struct Part(object Key, object? Value);
}
