using System.Diagnostics.CodeAnalysis;

namespace Kalvo.Engine;

/// <summary>Names an offending argument; the member's name is the text of the error.</summary>
public enum ExceptionArgument
{
    collection = 6,
    match = 8,
    capacity = 12,
    index = 13,
    value = 15,
    count = 16,
    item = 20,
}

/// <summary>Names an error message; the member's name is its text.</summary>
public enum ExceptionResource
{
    ArgumentOutOfRange_NeedNonNegNum = 4,
    Arg_RankMultiDimNotSupported = 7,
    Argument_InvalidArrayType = 18,
    ArgumentOutOfRange_SmallCapacity = 21,
    ArgumentOutOfRange_Index = 22,
    Argument_InvalidOffLen = 23,
    ArgumentOutOfRange_Count = 25,
    ArgumentOutOfRange_ListInsert = 27,
    InvalidOperation_EnumOpCantHappen = 31,
    InvalidOperation_EnumFailedVersion = 32,
    ArgumentOutOfRange_BiggerThanCollection = 34,
}

/// <summary>Raises the errors of the battle storage, so that the raising code stays out of its short operations.</summary>
public static class ThrowHelper
{
    [DoesNotReturn]
    public static void ThrowArgumentOutOfRangeException(ExceptionArgument argument, ExceptionResource resource) =>
        throw new ArgumentOutOfRangeException(argument.ToString(), resource.ToString());

    [DoesNotReturn]
    public static void ThrowArgumentOutOfRangeException() =>
        ThrowArgumentOutOfRangeException(ExceptionArgument.index, ExceptionResource.ArgumentOutOfRange_Index);

    [DoesNotReturn]
    public static void ThrowArgumentNullException(ExceptionArgument argument) => throw new ArgumentNullException(argument.ToString());

    [DoesNotReturn]
    public static void ThrowArgumentException(ExceptionResource resource) => throw new ArgumentException(resource.ToString());

    [DoesNotReturn]
    public static void ThrowInvalidOperationException(ExceptionResource resource) => throw new InvalidOperationException(resource.ToString());

    [DoesNotReturn]
    public static void ThrowWrongValueTypeArgumentException(object? value, Type expectedType) =>
        throw new ArgumentException($"Arg_WrongType, value:{value}:{value?.GetType()}, expectedType:{expectedType}");

    /// <summary>Declared to return an object so that it can stand in an expression.</summary>
    [DoesNotReturn]
    public static object ThrowNotImplemented() => throw new NotImplementedException();

    [DoesNotReturn]
    public static void ThrowValueExistException() => throw new InvalidOperationException("value already in the list");

    public static void IfNullAndNullsAreIllegalThenThrow<T>(object? value, ExceptionArgument argument)
    {
        if (value is null && default(T) is not null)
            ThrowArgumentNullException(argument);
    }
}
