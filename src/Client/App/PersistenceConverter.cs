using Newtonsoft.Json;

namespace Game;

/// <summary>Turns records into text for stored values, and back.</summary>
public sealed class PersistenceConverter
{
    public string Serialize(object? value) => JsonConvert.SerializeObject(value);
    public T? Deserialize<T>(object value) => JsonConvert.DeserializeObject<T>((string)value);

    /// <summary>For a <see cref="PersistenceValueSubscriber{T}"/> that keeps a record as JSON.</summary>
    public PersistenceValueSubscriber<T>.IConverter CreateConverter<T>() =>
        new PersistenceValueSubscriber<T>.Converter<string>(value => Serialize(value), text => Deserialize<T>(text)!);

    /// <summary>For a record that must be there: <paramref name="fallback"/> makes one in place of a damaged text.</summary>
    public PersistenceValueSubscriber<T>.IConverter CreateConverter<T>(Func<T> fallback) where T : class =>
        new PersistenceValueSubscriber<T>.Converter<string>(Serialize, text => StoredJson.Read<T>(text) ?? fallback());
}
