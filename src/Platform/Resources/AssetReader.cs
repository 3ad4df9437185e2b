using System.Numerics;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Platform;

/// <summary>A template as data: which registered function builds it, and what that is given.</summary>
sealed record TemplateRecord(string Template, JObject? Data);

/// <summary>A material as data.</summary>
sealed record MaterialRecord(string Kind, Dictionary<string, float>? Numbers, Dictionary<string, Colour>? Colours, Dictionary<string, Texture>? Textures)
{
    public Material Make()
    {
        var material = new Material(Kind ?? "");
        foreach (var (name, value) in Numbers ?? [])
            material.Set(name, value);
        foreach (var (name, value) in Colours ?? [])
            material.Set(name, value);
        foreach (var (name, value) in Textures ?? [])
            material.Set(name, value);
        return material;
    }
}

/// <summary>
/// Reads records from JSON. Where a record holds a thing that can be loaded, the file gives its name; colours are written as "#RRGGBB",
/// vectors as lists of numbers. No type is ever taken from a file.
/// </summary>
sealed class AssetReader(Assets assets) : JsonConverter
{
    static readonly Type[] loadable = [typeof(Texture), typeof(Sprite), typeof(SpriteAtlas), typeof(SoundClip), typeof(Material), typeof(SceneObject)];

    /// <summary>One for all files, since it keeps the code that it has compiled for each type.</summary>
    static readonly Members members = new();

    public static object Read(Assets assets, string file, byte[] data, Type kind)
    {
        using var reader = new JsonTextReader(new StreamReader(new MemoryStream(data), Encoding.UTF8));
        try
        {
            return Serializer(assets, kind).Deserialize(reader, kind) ?? throw new InvalidDataException($"{file} is empty");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{file}, line {reader.LineNumber}: {e.Message}", e);
        }
    }

    /// <param name="root">The kind that is read itself and not looked up by name.</param>
    public static JsonSerializer Serializer(Assets assets, Type? root = null)
    {
        var serializer = new JsonSerializer { MissingMemberHandling = MissingMemberHandling.Error, ContractResolver = members };
        serializer.Converters.Add(new AssetReader(assets) { Root = root });
        return serializer;
    }

    Type? Root { get; init; }

    public override bool CanWrite => false;

    public override bool CanConvert(Type type) => type == typeof(Colour) || type == typeof(Vector2) || type == typeof(Vector3)
        || (Array.IndexOf(loadable, type) >= 0 && type != Root) || typeof(Component).IsAssignableFrom(type);

    public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null)
            return null;
        if (type == typeof(Vector2) || type == typeof(Vector3))
        {
            var numbers = serializer.Deserialize<float[]>(reader)!;
            if (numbers.Length != (type == typeof(Vector2) ? 2 : 3))
                throw new JsonException("a vector needs a number for each axis");
            return type == typeof(Vector2) ? new Vector2(numbers) : new Vector3(numbers);
        }

        var name = reader.Value as string ?? throw new JsonException($"a {type.Name} is given by a text");
        if (type == typeof(Colour))
            return Colour.TryParse(name, out var colour) ? colour : throw new JsonException($"\"{name}\" is no colour");

        object? thing =
            type == typeof(Texture) ? assets.Load<Texture>(name)
            : type == typeof(Sprite) ? assets.Load<Sprite>(name)
            : type == typeof(SpriteAtlas) ? assets.Load<SpriteAtlas>(name)
            : type == typeof(SoundClip) ? assets.Listed(name)
            : type == typeof(Material) ? assets.Load<Material>(name)
            : type == typeof(SceneObject) ? assets.Load<SceneObject>(name)
            : assets.Load<SceneObject>(name)?.Components.Find(type.IsInstanceOfType);
        return thing ?? throw new JsonException($"there is no {type.Name} \"{name}\"");
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    /// <summary>Private fields marked for JSON count too, and properties may have private setters.</summary>
    sealed class Members : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(System.Reflection.MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            if (!property.Writable && member is System.Reflection.PropertyInfo { SetMethod: not null })
                property.Writable = true;
            return property;
        }
    }
}
