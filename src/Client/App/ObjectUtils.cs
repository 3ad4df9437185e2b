using System.Collections;
using System.Reflection;
using System.Text;

namespace Game;

/// <summary>
/// Writes any object down, for whoever looks for a fault. The depth grows with each part that is written, so wide objects are cut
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
        if (depth >= maxDepth) return Limit(value, maxDepth);
        var name = key == null ? "" : $"#{key}: ";
        if (value == null) return $"{indent}{name}null";

        var text = new StringBuilder($"{indent}{name}{value.GetType().Name} ");
        if (IsPlain(value)) return text.Append(value).ToString();

        text.AppendLine();
        var inner = indent + "   ";
        switch (value)
        {
            case Array array:
                for (var i = 0; i < array.Length; i++) text.AppendLine(Text(array.GetValue(i), inner, i.ToString(), includePrivate, depth + i + 1, maxDepth));
                break;
            case IDictionary map:
                foreach (DictionaryEntry entry in map) text.AppendLine(Text(entry.Value, inner, entry.Key.ToString(), includePrivate, ++depth, maxDepth));
                break;
            case IEnumerable items:
                var index = 0;
                foreach (var item in items) text.AppendLine(Text(item, inner, index++.ToString(), includePrivate, ++depth, maxDepth));
                break;
            default:
                foreach (var (member, read) in Members(value, includePrivate)) text.AppendLine(Text(Safe(read), inner, member, includePrivate, ++depth, maxDepth));
                break;
        }

        return text.ToString();
    }

    static string Json(object? value, bool includePrivate, int depth, int maxDepth)
    {
        if (depth >= maxDepth) return Limit(value, maxDepth);

        return value switch
        {
            null => "null",
            string text => $"\"{text}\"",
            _ when IsPlain(value) => value.ToString()!,
            Array array => $"[{string.Join(",", array.Cast<object?>().Select((item, i) => Json(item, includePrivate, depth + i + 1, maxDepth)))}]",
            IDictionary map => $"{{{string.Join(",", map.Cast<DictionaryEntry>().Select(entry => $"{{{Next(entry.Key, 1)}:{Next(entry.Value, 1)}}}"))}}}",
            IEnumerable items => $"[{string.Join(",", items.Cast<object?>().Select(item => Next(item, 1)))}]",
            _ => $"{{{string.Join(",", Members(value, includePrivate).Select(member => $"{Next(member.Name, 1)}:{Next(Safe(member.Read), 1)}"))}}}",
        };

        string Next(object? part, int step) => Json(part, includePrivate, depth += step, maxDepth);
    }

    static string Limit(object? value, int maxDepth) => $"MAX_INSPECT_INDENT:{maxDepth}, value:{value}";
    static bool IsPlain(object value) => value is string || value.GetType().IsValueType;

    /// <summary>Fields, then properties, each in the order of their declaration.</summary>
    static IEnumerable<(string Name, Func<object?> Read)> Members(object value, bool includePrivate)
    {
        var flags = BindingFlags.Instance | BindingFlags.Public | (includePrivate ? BindingFlags.NonPublic : 0);
        var fields = value.GetType().GetFields(flags).OrderBy(field => field.MetadataToken).Select(field => (field.Name, (Func<object?>)(() => field.GetValue(value))));
        var properties = value.GetType().GetProperties(flags).Where(property => property.CanRead && property.GetIndexParameters().Length == 0)
            .OrderBy(property => property.MetadataToken).Select(property => (property.Name, (Func<object?>)(() => property.GetValue(value))));
        return fields.Concat(properties);
    }
}
