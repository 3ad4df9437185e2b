using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Serialization;

namespace Kalvo.Engine.Utils;

public static partial class ObjectSerializer
{
    sealed class Reader(BinaryReader input)
    {
        // Real data takes a tenth of this. Hostile data can ask for far more than its length, through lists within lists
        // that each claim all the bytes that are left, or through one large record that is shared again and again.
        const long MemoryAtLeast = 16 << 20;
        const long MemoryPerByte = 256;

        readonly long memoryLimit = GC.GetAllocatedBytesForCurrentThread() + MemoryAtLeast + input.BaseStream.Length * MemoryPerByte;
        readonly List<object?> objects = [];
        readonly List<Type> types = [];

        public object? Read(Type place)
        {
            RuntimeHelpers.EnsureSufficientExecutionStack();
            if (Nullable.GetUnderlyingType(place) is not null)
                place = typeof(object);
            if (place.IsValueType)
                return ReadContent(place, -1);

            switch (input.ReadByte())
            {
                case None:
                    return null;
                case Known:
                    return objects[input.Read7BitEncodedInt()] ?? throw new SerializationException("an object in its own form contains itself");
                case New:
                    if (GC.GetAllocatedBytesForCurrentThread() > memoryLimit)
                        throw new SerializationException("damaged data: it takes too much memory");
                    objects.Add(null);
                    return ReadContent(ReadType(), objects.Count - 1);
                default:
                    throw new SerializationException("damaged data: unknown mark");
            }
        }

        Type ReadType()
        {
            var index = input.Read7BitEncodedInt();
            if (index != types.Count)
                return types[index];

            var name = input.ReadString();
            types.Add(Resolve(name) ?? throw new SerializationException("type is not permitted: " + name));
            return types[index];
        }

        /// <param name="type">what to read</param>
        /// <param name="place">where the object is remembered before its content is read, so that the content can lead back to it; -1 for plain values</param>
        object ReadContent(Type type, int place)
        {
            if (type.IsEnum)
                return Remember(Enum.ToObject(type, ReadContent(type.GetEnumUnderlyingType(), -1)), place);
            if (type == typeof(string))
                return Remember(input.ReadString(), place);
            if (type.IsPrimitive)
                return Remember(ReadPlain(Type.GetTypeCode(type)), place);
            if (type.IsSZArray)
                return ReadArray(type.GetElementType()!, place);

            CheckPermitted(type);
            if (typeof(ISerializable).IsAssignableFrom(type))
                return Remember(ReadOwnForm(type), place);

            var value = Remember(RuntimeHelpers.GetUninitializedObject(type), place);
            foreach (var field in FieldsOf(type))
                field.SetValue(value, Read(field.FieldType));
            if (FieldsOf(type).Length == 0)
                input.ReadByte();
            return value;
        }

        object Remember(object value, int place)
        {
            if (place >= 0)
                objects[place] = value;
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
            if (length < 0 || length > input.BaseStream.Length - input.BaseStream.Position)
                throw new SerializationException("damaged data: length " + length);
            if (element == typeof(byte))
                return Remember(input.ReadBytes(length), place);

            var array = Array.CreateInstance(element, length);
            Remember(array, place);
            for (var i = 0; i < length; i++)
                array.SetValue(Read(element), i);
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
}
