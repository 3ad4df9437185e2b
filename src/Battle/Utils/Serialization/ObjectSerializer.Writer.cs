using System.Runtime.CompilerServices;
using System.Runtime.Serialization;

#pragma warning disable SYSLIB0050 // The platform gave up its own formatters; this one takes their place.

namespace Kalvo.Engine.Utils;

public static partial class ObjectSerializer
{
    sealed class Writer(BinaryWriter output)
    {
        readonly Dictionary<object, int> objects = new(ReferenceEqualityComparer.Instance);
        readonly Dictionary<Type, int> types = [];

        /// <summary>Writes a value that stands in a place of the given type.</summary>
        public void Write(object? value, Type place)
        {
            RuntimeHelpers.EnsureSufficientExecutionStack();
            if (Nullable.GetUnderlyingType(place) is not null)
                place = typeof(object);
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
                    foreach (var item in array)
                        Write(item, type.GetElementType()!);
                    break;
                case ISerializable own: WriteOwnForm(own, type); break;
                default:
                    CheckPermitted(type);
                    foreach (var field in FieldsOf(type))
                        Write(field.GetValue(value), field.FieldType);
                    if (FieldsOf(type).Length == 0)
                        output.Write(None);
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
}
