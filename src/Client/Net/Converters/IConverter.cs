namespace Game.Net;

/// <summary>Turns what the server says into what the client works with, or back.</summary>
public interface IConverter<in TSource, out TResult>
{
    TResult Convert(TSource source);
}

/// <inheritdoc cref="IConverter{TSource, TResult}"/>
public interface IConverter<in TFirst, in TSecond, out TResult>
{
    TResult Convert(TFirst first, TSecond second);
}
