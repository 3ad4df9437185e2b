using System.Buffers.Binary;
using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Utils.Converters;
using Newtonsoft.Json;

namespace Kalvo.Engine.Utils;

/// <summary>
/// The game-data bundle and the JSON of all descriptions. A bundle is one gzip stream: the length of the JSON as a 32-bit number,
/// the JSON, and the level pack up to the end. Any damage to a bundle ends in an error.
/// Zeros are not written, and a missing field keeps the default that the record's constructor gives it.
/// </summary>
public static class Parser
{
    // Both far above any real bundle. A small file can unpack to any size, and "{}," becomes a whole record.
    const int MaxUnpackedSize = 64 << 20;
    const int MaxRecords = 1_000_000;

    /// <summary>The greatest number in the data. With an infinite one, or with not-a-number, the physics would never finish a step.</summary>
    internal const float MaxNumber = 1e9f;

    static readonly JsonSerializerSettings writing = new()
    {
        Formatting = Formatting.Indented,
        NullValueHandling = NullValueHandling.Ignore,
        DefaultValueHandling = DefaultValueHandling.Ignore,
        Converters = { new EnumIntegerConverter() },
    };

    // Lists in the data replace those that a constructor made. Keys like "$type" and "$ref" mean nothing: no record is named or shared.
    static readonly JsonSerializerSettings reading = new()
    {
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
        Converters = { new BoundedFloatConverter() },
    };

    static readonly UTF8Encoding utf8 = new(encoderShouldEmitUTF8Identifier: false);

    public static BundleDescription ToBundleDescription(byte[] bundle)
    {
        var payload = Unpack(bundle);
        if (!BinaryPrimitives.TryReadInt32LittleEndian(payload, out var length) || length > payload.Length - sizeof(int))
            throw new InvalidDataException("The bundle is cut short");
        if (length < 0)
            throw new ArgumentException($"The bundle's JSON cannot be {length} bytes long");

        var json = payload[sizeof(int)..(sizeof(int) + length)];
        if (json.AsSpan().Count((byte)'{') > MaxRecords)
            throw new InvalidDataException("The bundle has more records than any real one");

        var description = Deserialize<BundleDescription>(json) ?? throw new InvalidDataException("The bundle has no descriptions");
        description.LevelPack = new LevelDescriptionPack(payload[(sizeof(int) + length)..]);
        return description;
    }

    public static byte[] SerializeBundleDescription(BundleDescription description) => SerializeBundleDescription(Serialize(description), description.LevelPack);

    /// <summary>Puts a bundle together whose JSON was written elsewhere.</summary>
    public static byte[] SerializeBundleDescription(byte[] json, LevelDescriptionPack levels)
    {
        var bundle = new MemoryStream();
        using (var writer = new BinaryWriter(new GZipStream(bundle, CompressionMode.Compress)))
        {
            writer.Write(json.Length);
            writer.Write(json);
            writer.Write(levels.ToBytes());
        }

        return bundle.ToArray();
    }

    /// <summary>The digest of the bundle's bytes as they are stored; it tells versions of the data apart.</summary>
    public static byte[] GetBundleDescriptionHash(byte[] bundle) => MD5.HashData(bundle);

    public static string ToBundleHash(byte[] hash) => Convert.ToHexString(hash);

    public static byte[] Serialize(object description) => utf8.GetBytes(JsonConvert.SerializeObject(description, writing));

    /// <summary>Takes a text with or without the byte-order mark that some editors put before it.</summary>
    public static object? Deserialize(Type type, byte[] json) => JsonConvert.DeserializeObject(utf8.GetString(json).TrimStart('\uFEFF'), type, reading);

    public static T? Deserialize<T>(byte[] json) => (T?)Deserialize(typeof(T), json);

    public static KalvoDescriptions? ToKalvoDescriptions(byte[] json) => Deserialize<KalvoDescriptions>(json);

    public static ChaptersDescriptions? ToChapterDescription(byte[] json) => Deserialize<ChaptersDescriptions>(json);

    public static LevelDescription? ToLevelDescription(byte[] json) => Deserialize<LevelDescription>(json);

    /// <summary>How descriptions are written.</summary>
    public static JsonSerializerSettings CreateDefaultSettings() => writing;

    static byte[] Unpack(byte[] bundle)
    {
        using var source = new GZipStream(new MemoryStream(bundle), CompressionMode.Decompress);
        var target = new MemoryStream();
        var buffer = new byte[81920];
        for (int count; (count = source.Read(buffer)) > 0;)
        {
            target.Write(buffer, 0, count);
            if (target.Length > MaxUnpackedSize)
                throw new InvalidDataException("The bundle unpacks to more than any real one");
        }

        // The decompressor takes a stream that breaks off for one that has ended. A whole one closes with its unpacked length.
        if (bundle.Length < sizeof(int) || BinaryPrimitives.ReadInt32LittleEndian(bundle.AsSpan(^sizeof(int))) != target.Length)
            throw new InvalidDataException("The bundle is cut short");
        return target.ToArray();
    }

    sealed class BoundedFloatConverter : JsonConverter<float>
    {
        public override bool CanWrite => false;

        public override float ReadJson(JsonReader reader, Type objectType, float existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            float.TryParse(Convert.ToString(reader.Value, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var number)
            && MathF.Abs(number) <= MaxNumber
                ? number
                : throw new JsonSerializationException($"{reader.Path} is no number between -{MaxNumber:0} and {MaxNumber:0}");

        public override void WriteJson(JsonWriter writer, float value, JsonSerializer serializer) => throw new NotSupportedException();
    }

    /// <summary>Writes enumeration values as numbers.</summary>
    public sealed class EnumIntegerConverter : JsonConverter
    {
        public override bool CanRead => false;

        public override bool CanConvert(Type? objectType) => objectType is not null && (Nullable.GetUnderlyingType(objectType) ?? objectType).IsEnum;

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
            writer.WriteValue(value is null ? null : Convert.ChangeType(value, Enum.GetUnderlyingType(value.GetType())));

        public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }
}
