using System.Collections;
using Shared.Json;

namespace Server.Tests;

/// <summary>What holds for the text of every answer.</summary>
static class WireRules
{
    public static void Check(object answer, string text)
    {
        // All keys are there, in the one form in which the protocol writes them.
        Assert.Equal(ProtocolJson.Write(answer), text);
        Check(answer, answer.GetType(), answer.GetType().Name);
    }

    static void Check(object? value, Type type, string place)
    {
        Assert.False(value is null && type.IsAssignableTo(typeof(ICollection)), $"{place} is null, not an empty list.");
        Assert.False(value is DateTime { Kind: not DateTimeKind.Utc }, $"{place} is not in UTC.");

        if (value is IList list)
            foreach (var row in list)
                Check(row, typeof(object), $"{place}[]");
        else if (value?.GetType() is { IsClass: true } record && record.Assembly == typeof(ProtocolJson).Assembly)
            foreach (var property in record.GetProperties())
                Check(property.GetValue(value), property.PropertyType, $"{place}.{property.Name}");
    }
}
