using System.Diagnostics.CodeAnalysis;

namespace Game;

/// <summary>Offered to authors: checks of arguments. Without a message of its own, each has a fixed one.</summary>
public static class Assert2
{
    const string Required = "this argument is required; it must not null";

    public static void NotNull([NotNull] object? value, string? message = null)
    {
        if (value == null)
            throw new ArgumentNullException(null, Text(message, Required));
    }

    public static void IsTrue([DoesNotReturnIf(false)] bool expression, string? message = null)
    {
        if (!expression)
            throw new ArgumentException(Text(message, "this expression must be true"));
    }

    public static void HasText([NotNull] string? text, string? message = null)
    {
        if (string.IsNullOrWhiteSpace(text))
            throw new ArgumentException(Text(message, "this String argument must have text; it must not be null, empty or blank"));
    }

    public static void IsSubclassOf(Type type, Type parent, string? message = null)
    {
        NotNull(type);
        NotNull(parent);
        if (!type.IsSubclassOf(parent))
            throw new ArgumentException(Text(message, $"{type}, , this argument is not a subclass of {parent}"));
    }

    public static void IsInstanceOf(object value, Type type, string? message = null)
    {
        NotNull(value);
        NotNull(type);
        if (!type.IsInstanceOfType(value))
            throw new ArgumentException(Text(message, $"this argument is not of type \"{type.Name}\""));
    }

    static string Text(string? message, string standard) => string.IsNullOrEmpty(message) ? standard : message;
}
