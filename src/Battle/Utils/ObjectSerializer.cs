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
public static class ObjectSerializer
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
            if (stream.Position != stream.Length) throw new SerializationException("there are bytes after the end");
            return value is T result ? result : throw new SerializationException($"expected {typeof(T)}, found {value?.GetType()}");
        }
        catch (Exception error) when (error is not SerializationException)
        {
            throw new SerializationException("damaged data: " + error.Message, error);
        }
    }

    static Type Resolve(string name)
    {
        var element = name;
        var rank = 0;
        for (; element.EndsWith("[]", StringComparison.Ordinal); rank++) element = element[..^2];
        if (!permitted.TryGetValue(element, out var type)) throw new SerializationException("type is not permitted: " + name);

        for (; rank > 0; rank--) type = type.MakeArrayType();
        return type;
    }

    static void CheckPermitted(Type type)
    {
        var element = type;
        while (element.IsSZArray) element = element.GetElementType()!;
        if (!permitted.TryGetValue(element.FullName ?? "", out var known) || known != element)
            throw new SerializationException("type is not marked as serialisable: " + type);
    }

    /// <summary>The fields of a type and its bases, the bases first.</summary>
    static FieldInfo[] FieldsOf(Type type) => fields.GetValue(type, static type =>
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var inherited = type.BaseType is { } parent && parent != typeof(object) && parent != typeof(ValueType) ? FieldsOf(parent) : [];
        return [.. inherited, .. type.GetFields(Own).OrderBy(field => field.MetadataToken).Where(field => !field.IsDefined(typeof(NonSerializedAttribute)))];
    });

    sealed class Writer(BinaryWriter output)
    {
        readonly Dictionary<object, int> objects = new(ReferenceEqualityComparer.Instance);
        readonly Dictionary<Type, int> types = [];

        /// <summary>Writes a value that stands in a place of the given type.</summary>
        public void Write(object? value, Type place)
        {
            RuntimeHelpers.EnsureSufficientExecutionStack();
            if (Nullable.GetUnderlyingType(place) is not null) place = typeof(object);
            if (place.IsValueType)
            {
                WriteContent(value!, place);
                return;
            }

            if (value is null)
            {
                output.Write(None);
                return;
            }

            if (objects.TryGetValue(value, out var known))
            {
                output.Write(Known);
                output.Write7BitEncodedInt(known);
                return;
            }

            output.Write(New);
            objects.Add(value, objects.Count);
            WriteType(value.GetType());
            WriteContent(value, value.GetType());
        }

        void WriteType(Type type)
        {
            if (types.TryGetValue(type, out var known))
            {
                output.Write7BitEncodedInt(known);
                return;
            }

            CheckPermitted(type);
            output.Write7BitEncodedInt(types.Count);
            output.Write(type.FullName!);
            types.Add(type, types.Count);
        }

        void WriteContent(object value, Type type)
        {
            switch (value)
            {
                case Enum: WriteContent(Convert.ChangeType(value, type.GetEnumUnderlyingType()), type.GetEnumUnderlyingType()); break;
                case bool plain: output.Write(plain); break;
                case byte plain: output.Write(plain); break;
                case sbyte plain: output.Write(plain); break;
                case short plain: output.Write(plain); break;
                case ushort plain: output.Write(plain); break;
                case int plain: output.Write(plain); break;
                case uint plain: output.Write(plain); break;
                case long plain: output.Write(plain); break;
                case ulong plain: output.Write(plain); break;
                case float plain: output.Write(plain); break;
                case double plain: output.Write(plain); break;
                case string text: output.Write(text); break;
                case byte[] bytes:
                    output.Write(bytes.Length);
                    output.Write(bytes);
                    break;
                case Array array:
                    output.Write(array.Length);
                    foreach (var item in array) Write(item, type.GetElementType()!);
                    break;
                case ISerializable own: WriteOwnForm(own, type); break;
                default:
                    CheckPermitted(type);
                    foreach (var field in FieldsOf(type)) Write(field.GetValue(value), field.FieldType);
                    if (FieldsOf(type).Length == 0) output.Write(None);
                    break;
            }
        }

        void WriteOwnForm(ISerializable value, Type type)
        {
            CheckPermitted(type);
            var info = NewInfo(type);
            value.GetObjectData(info, default);
            output.Write(info.MemberCount);
            foreach (var entry in info)
            {
                output.Write(entry.Name);
                Write(entry.Value, typeof(object));
            }
        }
    }

    sealed class Reader(BinaryReader input)
    {
        readonly List<object?> objects = [];
        readonly List<Type> types = [];

        public object? Read(Type place)
        {
            RuntimeHelpers.EnsureSufficientExecutionStack();
            if (Nullable.GetUnderlyingType(place) is not null) place = typeof(object);
            if (place.IsValueType) return ReadContent(place, -1);

            switch (input.ReadByte())
            {
                case None:
                    return null;
                case Known:
                    return objects[input.Read7BitEncodedInt()] ?? throw new SerializationException("an object in its own form contains itself");
                case New:
                    objects.Add(null);
                    return ReadContent(ReadType(), objects.Count - 1);
                default:
                    throw new SerializationException("damaged data: unknown mark");
            }
        }

        Type ReadType()
        {
            var index = input.Read7BitEncodedInt();
            if (index == types.Count) types.Add(Resolve(input.ReadString()));
            return types[index];
        }

        /// <param name="type">what to read</param>
        /// <param name="place">where the object is remembered before its content is read, so that the content can lead back to it; -1 for plain values</param>
        object ReadContent(Type type, int place)
        {
            if (type.IsEnum) return Remember(Enum.ToObject(type, ReadContent(type.GetEnumUnderlyingType(), -1)), place);
            if (type == typeof(string)) return Remember(input.ReadString(), place);
            if (type.IsPrimitive) return Remember(ReadPlain(Type.GetTypeCode(type)), place);
            if (type.IsSZArray) return ReadArray(type.GetElementType()!, place);

            CheckPermitted(type);
            if (typeof(ISerializable).IsAssignableFrom(type)) return Remember(ReadOwnForm(type), place);

            var value = Remember(RuntimeHelpers.GetUninitializedObject(type), place);
            foreach (var field in FieldsOf(type)) field.SetValue(value, Read(field.FieldType));
            if (FieldsOf(type).Length == 0) input.ReadByte();
            return value;
        }

        object Remember(object value, int place)
        {
            if (place >= 0) objects[place] = value;
            return value;
        }

        object ReadPlain(TypeCode code) => code switch
        {
            TypeCode.Boolean => input.ReadBoolean(),
            TypeCode.Byte => input.ReadByte(),
            TypeCode.SByte => input.ReadSByte(),
            TypeCode.Int16 => input.ReadInt16(),
            TypeCode.UInt16 => input.ReadUInt16(),
            TypeCode.Int32 => input.ReadInt32(),
            TypeCode.UInt32 => input.ReadUInt32(),
            TypeCode.Int64 => input.ReadInt64(),
            TypeCode.UInt64 => input.ReadUInt64(),
            TypeCode.Single => input.ReadSingle(),
            TypeCode.Double => input.ReadDouble(),
            _ => throw new SerializationException("no plain value: " + code),
        };

        object ReadArray(Type element, int place)
        {
            // Every element takes at least one byte: a greater length is damage and must not be allocated.
            var length = input.ReadInt32();
            if (length < 0 || length > input.BaseStream.Length - input.BaseStream.Position) throw new SerializationException("damaged data: length " + length);
            if (element == typeof(byte)) return Remember(input.ReadBytes(length), place);

            var array = Array.CreateInstance(element, length);
            Remember(array, place);
            for (var i = 0; i < length; i++) array.SetValue(Read(element), i);
            return array;
        }

        object ReadOwnForm(Type type)
        {
            var info = NewInfo(type);
            for (var left = input.ReadInt32(); left > 0; left--)
            {
                var name = input.ReadString();
                var value = Read(typeof(object));
                info.AddValue(name, value, value?.GetType() ?? typeof(object));
            }

            var arguments = new object[] { info, default(StreamingContext) };
            const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
            return Activator.CreateInstance(type, Any | BindingFlags.DoNotWrapExceptions, null, arguments, null)!;
        }
    }

    static SerializationInfo NewInfo(Type type) => new(type, new FormatterConverter());
}

/// <summary>Copies whole graphs of objects: nothing is shared with the source, and fields that are not serialised come out empty.</summary>
public static class DeepClone
{
    public static T Clone<T>(T value) where T : notnull => ObjectSerializer.Deserialize<T>(ObjectSerializer.Serialize(value));
}
