/*
 * Tests conditions and raises a plain Exception through Throw when one doesn't hold. The overloads
 * differ in how the text is made: taken as it is, formatted from arguments, or fetched from a
 * function. The attributes on the parameters tell the compiler what holds once a call has
 * returned.
 */
using System.Diagnostics.CodeAnalysis;

namespace Kalvo.Engine;

/// <summary>Assertions of the engine. A passing one costs one test: messages are formatted only when it fails.</summary>
public static class Contract
{
    /// <summary>
    /// A call with a text and no arguments binds here, not to the params overload, so braces in the
    /// text appear as they stand.
    /// </summary>
    public static void True([DoesNotReturnIf(false)] bool condition, string? message = null)
    {
        if (!condition)
            Throw(message);
    }

    /// <summary>
    /// The arguments are evaluated even when the condition holds; the overload with a function puts
    /// that work off until a failure.
    /// </summary>
    public static void True([DoesNotReturnIf(false)] bool condition, string? format, params object?[] arguments)
    {
        if (!condition)
            Throw(string.Format(format ?? "", arguments));
    }

    public static void True([DoesNotReturnIf(false)] bool condition, Func<string?>? message)
    {
        if (!condition)
            Throw(message?.Invoke());
    }

    public static void False([DoesNotReturnIf(true)] bool condition, string? message = null)
    {
        if (condition)
            Throw(message);
    }

    public static void False([DoesNotReturnIf(true)] bool condition, string? format, params object?[] arguments)
    {
        if (condition)
            Throw(string.Format(format ?? "", arguments));
    }

    public static void False([DoesNotReturnIf(true)] bool condition, Func<string?>? message)
    {
        if (condition)
            Throw(message?.Invoke());
    }

    /// <summary>
    /// A nullable value type without a value boxes to null, so it fails here too.
    /// </summary>
    public static void NotNull([NotNull] object? value, string? message = null)
    {
        if (value is null)
            Throw(message);
    }

    public static void NotNull([NotNull] object? value, string? format, params object?[] arguments)
    {
        if (value is null)
            Throw(string.Format(format ?? "", arguments));
    }

    public static void NotNull([NotNull] object? value, Func<string?>? message)
    {
        if (value is null)
            Throw(message?.Invoke());
    }

    public static void IsNull(object? value, string? message = null)
    {
        if (value is not null)
            Throw(message);
    }

    public static void IsNull(object? value, Func<string?>? message)
    {
        if (value is not null)
            Throw(message?.Invoke());
    }

    /// <summary>
    /// Also passes when both types are the same or when interfaceType is a base class.
    /// </summary>
    public static void IsImplementInterface(Type type, Type interfaceType, string? message = null)
    {
        if (!interfaceType.IsAssignableFrom(type))
            Throw(message);
    }

    public static void IsValueType(Type type, string? message = null)
    {
        if (!type.IsValueType)
            Throw(message);
    }

    /// <summary>
    /// Given null, Exception would supply a standard text of its own; the empty string prevents
    /// that.
    /// </summary>
    [DoesNotReturn]
    public static void Throw(string? message = null) => throw new Exception(message ?? "");
}
