using System.Buffers.Binary;
using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Utils;
using Kalvo.Engine.Utils.Converters;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Shared.Json;

namespace ContentBuilder;

/// <summary>Writes the files that the game ships. The same content gives the same bytes.</summary>
static class GameDataWriter
{
    public const string Bundle = "BundleDescriptions.bytes";
    public const string BundleHash = "BundleDescriptionsHash.bytes";
    public const string Settings = "GameSettings/GameSettings.json";
    public const string Texts = "TextsWithNumbers.txt";

    public static void Write(ContentBuild build, string folder)
    {
        var bundle = BundleOf(build);
        Save(folder, Bundle, bundle);
        Save(folder, BundleHash, Parser.GetBundleDescriptionHash(bundle));
        Save(folder, Settings, Encoding.UTF8.GetBytes(SettingsText(build)));
        Save(folder, Texts, Encoding.UTF8.GetBytes(string.Join('\n', build.Texts.WriteNumbers(build.Battle.Battle))));
    }

    /// <summary>The battle's data, the missions and all levels in the form in which the game reads them.</summary>
    public static byte[] BundleOf(ContentBuild build)
    {
        var pack = new LevelDescriptionPack(LevelDescriptionPack.Pack(build.Campaign.Levels));
        var records = new BundleDescription { KalvoDescriptions = build.Battle.Battle, ChaptersDescriptions = build.Campaign.Descriptions };
        return Parser.SerializeBundleDescription(Json(records), pack);
    }

    /// <summary>A file that has not changed keeps its date, so that nothing after it is built again.</summary>
    public static void Save(string folder, string name, byte[] bytes)
    {
        var path = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (!File.Exists(path) || !File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes))
            File.WriteAllBytes(path, bytes);
    }

    /// <summary>The client keeps its copy of the settings as long as the version is the same, so the version follows from what they say.</summary>
    static string SettingsText(ContentBuild build)
    {
        var settings = build.Settings.Document;
        settings.Version = new Version(1, 0, 0);
        var digest = BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(GameSettingsJson.Write(settings)))) & int.MaxValue;
        settings.Version = new Version(1, 0, digest);
        return GameSettingsJson.Write(settings);
    }

    /// <summary>
    /// Leaves out what a new record holds anyway. The common way of writing leaves out zeros,
    /// and a zero would come back as the constructor's default where that is another value.
    /// </summary>
    static byte[] Json(BundleDescription bundle)
    {
        var settings = new JsonSerializerSettings(Parser.CreateDefaultSettings())
        {
            DefaultValueHandling = DefaultValueHandling.Include,
            ContractResolver = new OnlyWhatDiffers(),
            Culture = CultureInfo.InvariantCulture,
            Formatting = Formatting.None,
        };
        return Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(bundle, settings));
    }

    sealed class OnlyWhatDiffers : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
            if (member.DeclaringType!.GetConstructor(Type.EmptyTypes) == null && !member.DeclaringType.IsValueType)
                return property;

            var usual = property.ValueProvider!.GetValue(Activator.CreateInstance(member.DeclaringType)!);
            property.ShouldSerialize = record => !Equals(property.ValueProvider.GetValue(record), usual);
            return property;
        }
    }
}
