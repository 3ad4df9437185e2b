using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Serialization;

#pragma warning disable SYSLIB0050 // The platform gave up its own formatters; this one takes their place.

namespace Kalvo.Engine.Utils;

/// <summary>
/// Turns a graph of objects into bytes and back. Every field travels except those marked as not serialised; objects that
/// are shared stay shared, cycles survive. Types are named in full, and only the battle's own marked types, enumerations,
/// plain values, texts and arrays of these can be written or read: bytes from outside choose from a closed list.
/// An object that implements <see cref="ISerializable"/> travels in its own form.
/// </summary>
public static partial class ObjectSerializer
{
    const byte None = 0;
    const byte Known = 1;
    const byte New = 2;

    static readonly Type[] plainTypes =
    [
        typeof(bool), typeof(byte), typeof(sbyte), typeof(short), typeof(ushort), typeof(int), typeof(uint),
        typeof(long), typeof(ulong), typeof(float), typeof(double), typeof(string),
    ];

    static readonly Dictionary<string, Type> permitted = typeof(ObjectSerializer).Assembly.GetTypes()
        .Where(type => type.IsEnum || !type.ContainsGenericParameters && type.IsDefined(typeof(SerializableAttribute), inherit: false))
        .Where(type => !type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false))
        .Concat(plainTypes)
        .ToDictionary(type => type.FullName!);

    static readonly ConditionalWeakTable<Type, FieldInfo[]> fields = [];

    public static byte[] Serialize(object value)
    {
        var stream = new MemoryStream();
        new Writer(new BinaryWriter(stream)).Write(value, typeof(object));
        return stream.ToArray();
    }

    /// <summary>Reads what <see cref="Serialize"/> wrote; anything else ends in a <see cref="SerializationException"/>.</summary>
    public static T Deserialize<T>(byte[] bytes)
    {
        try
        {
            var stream = new MemoryStream(bytes);
            var value = new Reader(new BinaryReader(stream)).Read(typeof(object));
            if (stream.Position != stream.Length)
                throw new SerializationException("there are bytes after the end");
            return value is T result ? result : throw new SerializationException($"expected {typeof(T)}, found {value?.GetType()}");
        }
        catch (Exception error) when (error is not SerializationException)
        {
            throw new SerializationException("damaged data: " + error.Message, error);
        }
    }

    /// <summary>No arrays of arrays: each depth would be a new type, and the runtime never frees a type.</summary>
    static Type? Resolve(string name) => name.EndsWith("[]", StringComparison.Ordinal)
        ? permitted.GetValueOrDefault(name[..^2])?.MakeArrayType()
        : permitted.GetValueOrDefault(name);

    static void CheckPermitted(Type type)
    {
        if (Resolve(type.FullName ?? "") != type)
            throw new SerializationException("type is not marked as serialisable: " + type);
    }

    /// <summary>The fields of a type and its bases, the bases first.</summary>
    static FieldInfo[] FieldsOf(Type type) => fields.GetValue(type, static type =>
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var inherited = type.BaseType is { } parent && parent != typeof(object) && parent != typeof(ValueType) ? FieldsOf(parent) : [];
        return [.. inherited, .. type.GetFields(Own).OrderBy(field => field.MetadataToken).Where(field => !field.IsDefined(typeof(NonSerializedAttribute)))];
    });

    static SerializationInfo NewInfo(Type type) => new(type, new FormatterConverter());
}
