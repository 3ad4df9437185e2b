using Newtonsoft.Json;
using Settings.Game;
using Settings.Game.Entity.Base;

namespace Shared.Json;

/// <summary>The settings document as text.</summary>
public static class GameSettingsJson
{
    static readonly JsonSerializerSettings Settings = new()
    {
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new StrippedTypeSerializationBinder(typeof(GameSettingsEntity)),
        NullValueHandling = NullValueHandling.Ignore,
    };

    public static string Write(GameSettings settings) => JsonConvert.SerializeObject(settings, Settings);

    /// <summary>Reads the whole document, or throws a <see cref="JsonException"/>: one bad value makes all of it unusable. Missing lists are empty.</summary>
    public static GameSettings Read(string text)
    {
        GameSettings? settings;
        try
        {
            settings = JsonConvert.DeserializeObject<GameSettings>(text, Settings);
        }
        catch (Exception exception) when (exception is not JsonException)
        {
            throw new JsonSerializationException("The settings hold a value that can't be read.", exception);
        }

        if (settings is null)
            throw new JsonSerializationException("The settings are empty.");
        foreach (var list in typeof(GameSettings).GetProperties().Where(property => property.PropertyType.IsGenericType))
            if (list.GetValue(settings) is null)
                list.SetValue(settings, Activator.CreateInstance(list.PropertyType));
        return settings;
    }
}
