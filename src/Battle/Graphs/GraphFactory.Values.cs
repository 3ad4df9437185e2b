using System.Globalization;

namespace Kalvo.Engine.Graphs;

public static partial class GraphFactory
{
    /// <summary>The value that a field's text stands for. It never fails: text that makes no sense gives 0, false or the lowest member.</summary>
    public static object? ParseValue(string? text, Type kind)
    {
        if (kind == typeof(bool))
            return bool.TryParse(text, out var truth) ? truth : text == "yes";
        if (kind == typeof(int))
            return ParseInt(text);
        if (kind == typeof(float))
            return ParseFloat(text) ?? 0f;
        return kind.IsEnum ? ParseEnum(text, kind) : null;
    }

    /// <summary>The text that stands for a field's value; an absent value counts as 0 or false.</summary>
    public static string SerializeValue(object? value, Type kind)
    {
        Contract.True(IsFieldValid(kind));
        return value switch
        {
            null => kind == typeof(bool) ? bool.FalseString : "0",
            bool truth => truth.ToString(),
            Enum member => member.ToString("D"),
            _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
        };
    }

    static int ParseInt(string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : (int)(ParseFloat(text) ?? 0f);

    static float? ParseFloat(string? text) =>
        float.TryParse(text?.Replace(',', '.'), NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number : null;

    static object ParseEnum(string? text, Type kind)
    {
        if (text is null)
            return Enum.ToObject(kind, 0);
        if (Enum.GetNames(kind).Contains(text))
            return Enum.Parse(kind, text);
        if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            return Enum.ToObject(kind, number);
        return Enum.GetValues(kind).Cast<object>().MinBy(Convert.ToInt64) ?? Enum.ToObject(kind, 0);
    }
}
