/*
 * Wraps a GUID in a type of its own, so that ids can't be mixed up with other GUIDs or strings.
 * Ids enter as bytes, text or a GUID and leave the same way, and equality and hashing go straight
 * to the wrapped value. The type converter builds on Parse and ToString, so the text form is the
 * same wherever it is used.
 */
using System.ComponentModel;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Shared.Types;

/// <summary>The id of anything that lives on the server. As text it is 32 lower-case hexadecimal digits.</summary>
[TypeConverter(typeof(ObjectIdTypeConverter))]
public readonly struct ObjectId(Guid value) : IEquatable<ObjectId>
{
    /// <summary>
    /// The length in bytes that the byte array constructor accepts and ToByteArray returns.
    /// </summary>
    public const int Size = 16;

    /// <summary>
    /// Has no initializer, so it equals default(ObjectId), which is also what an unset property
    /// holds.
    /// </summary>
    public static readonly ObjectId Empty;
    public static readonly ObjectIdComparer Comparer = new();

    /// <summary>
    /// Hides the constructor parameter of the same name, so members read this field and the struct
    /// stores the GUID just once.
    /// </summary>
    readonly Guid value = value;

    /// <summary>
    /// Throws unless there are exactly 16 bytes. The first three groups are little-endian: bytes 33
    /// 22 11 00 55 44 77 66 give text that starts with 0011223344556677. Pair it with ToByteArray,
    /// not with the hexadecimal text.
    /// </summary>
    public ObjectId(byte[] bytes) : this(new Guid(bytes)) { }

    public static ObjectId New() => new(Guid.NewGuid());

    /// <summary>Reads every text form of a GUID, in either case.</summary>
    public static ObjectId Parse(string text) => new(Guid.Parse(text));

    /// <summary>
    /// On failure id equals Empty. Check the result and not the id, because the text of an empty id
    /// parses successfully.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? text, out ObjectId id)
    {
        var parsed = Guid.TryParse(text, out var guid);
        id = new(guid);
        return parsed;
    }

    public Guid ToGuid() => value;
    public byte[] ToByteArray() => value.ToByteArray();
    public override string ToString() => value.ToString("N");

    public bool Equals(ObjectId other) => value == other.value;
    public override bool Equals(object? obj) => obj is ObjectId other && Equals(other);
    public override int GetHashCode() => value.GetHashCode();
    public static bool operator ==(ObjectId left, ObjectId right) => left.Equals(right);
    public static bool operator !=(ObjectId left, ObjectId right) => !left.Equals(right);
}

/// <summary>
/// Uses the same equality as the struct, so collections behave alike with or without it.
/// </summary>
public sealed class ObjectIdComparer : IEqualityComparer<ObjectId>
{
    public bool Equals(ObjectId x, ObjectId y) => x == y;
    public int GetHashCode(ObjectId id) => id.GetHashCode();
}

/// <summary>Lets JSON read and write ids as text, as values and as dictionary keys.</summary>
public sealed class ObjectIdTypeConverter : TypeConverter
{
    public override bool CanConvertTo(ITypeDescriptorContext? context, Type? type) => type == typeof(string);
    public override bool CanConvertFrom(ITypeDescriptorContext? context, Type type) => type == typeof(string);

    public override object ConvertTo(ITypeDescriptorContext? context, CultureInfo? culture, object? value, Type type) =>
        type == typeof(string) && value is ObjectId id ? id.ToString() : throw GetConvertToException(value, type);

    /// <summary>
    /// Text that is no GUID fails with the FormatException of Parse; null or another type fails
    /// with the converter's NotSupportedException.
    /// </summary>
    public override object ConvertFrom(ITypeDescriptorContext? context, CultureInfo? culture, object value) =>
        value is string text ? ObjectId.Parse(text) : throw GetConvertFromException(value);
}
