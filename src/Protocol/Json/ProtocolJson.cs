using Newtonsoft.Json;
using Shared.Types.Dtos;

namespace Shared.Json;

/// <summary>How every message is written and read, by the client and by the server.</summary>
public static class ProtocolJson
{
    static readonly JsonSerializerSettings Settings = new()
    {
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new StrippedTypeSerializationBinder(typeof(InventoryItemDto), typeof(ClanMessageDto)),
        MaxDepth = 32,
    };

    public static string Write(object? message) => JsonConvert.SerializeObject(message, Settings);

    /// <summary>Throws a <see cref="JsonException"/> when the text is no such message.</summary>
    public static object? Read(string text, Type type)
    {
        try
        {
            return JsonConvert.DeserializeObject(text, type, Settings);
        }
        catch (Exception exception)
        {
            // Not all are a JsonException: the reader stumbles in ways of its own, over a "$type" of null or a date beyond the calendar.
            throw new JsonSerializationException($"The {type.Name} can't be read: {exception.Message}", exception);
        }
    }

    /// <inheritdoc cref="Read(string, Type)"/>
    public static T? Read<T>(string text) => (T?)Read(text, typeof(T));
}
