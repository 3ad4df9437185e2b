namespace Game.Core;

/// <summary>
/// An observable value that is kept on the device: it begins with what is stored, else with the default, and each change is
/// written until the lifetime ends.
/// </summary>
public class PersistenceValueSubscriber<T> : ValueSubscriber<T>
{
    readonly IConverter converter;

    /// <summary>For values that a node stores as they are: numbers, flags and texts. A text needs a default that is not null.</summary>
    public PersistenceValueSubscriber(Lifetime lifetime, Persistence node, T defaultValue)
        : this(lifetime, node, defaultValue, new Converter<T>(value => value, value => value)) { }

    public PersistenceValueSubscriber(Lifetime lifetime, Persistence node, T defaultValue, IConverter converter) : base(lifetime, defaultValue)
    {
        this.converter = converter;
        Initialize(lifetime, node, defaultValue);
    }

    void Initialize(Lifetime lifetime, Persistence node, T defaultValue)
    {
        node.SetDefaultValue(converter.Serialize(defaultValue));
        Current = converter.Deserialize(node.GetValue(converter.PersistenceType));

        // Only now, so that loading writes nothing.
        SubscribeOnChange(lifetime, value => node.SetValue(converter.Serialize(value.Current)));
    }

    /// <summary>Turns the value into one that a node can store, and back.</summary>
    public interface IConverter
    {
        Type PersistenceType { get; }
        T Deserialize(object? value);
        object? Serialize(T value);
    }

    public sealed class Converter<TPersistence>(Func<T, TPersistence> serializer, Func<TPersistence, T> deserializer) : IConverter
    {
        public Type PersistType => typeof(TPersistence);
        public Type PersistenceType => typeof(TPersistence);
        public Type ValueType => typeof(T);

        public T Deserialize(object? value) => deserializer((TPersistence)value!);
        public object? Serialize(T value) => serializer(value);
    }
}
