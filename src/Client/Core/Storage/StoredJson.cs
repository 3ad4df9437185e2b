using Newtonsoft.Json;
using Platform;

namespace Game.Core;

/// <summary>Reads records that were stored on the device. If a text is damaged, its record is lost, but the game still starts.</summary>
public static class StoredJson
{
    /// <summary>None, with a line in the log, when the text can't be read. The text stays until the next write replaces it.</summary>
    public static T? Read<T>(string? text)
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(text ?? "");
        }
        catch (Exception e) when (e is JsonException or FormatException or OverflowException or ArgumentException)
        {
            Log.Write(LogType.Error, $"A stored {typeof(T).Name} can't be read and is replaced by its default: {e.Message}");
            return default;
        }
    }
}
