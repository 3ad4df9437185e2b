using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Server.Storage;

/// <summary>JSON as the database holds it. Subtypes have short names of their own, so the protocol's classes can be renamed or moved.</summary>
static class StoredJson
{
    /// <summary>Every subtype that is stored in place of its base. The names are stored data: never change one.</summary>
    static readonly Dictionary<string, Type> Subtypes = new()
    {
        ["equipment"] = typeof(EquipmentItemDto),
        ["resource"] = typeof(ResourceItemDto),
        ["chat"] = typeof(ClanChatMessageDto),
        ["founded"] = typeof(ClanCreateMessageDto),
        ["edited"] = typeof(ClanUpdateMessageDto),
        ["joined"] = typeof(ClanJoinMessageDto),
        ["applied"] = typeof(ClanJoinRequestMessageDto),
        ["accepted"] = typeof(ClanJoinAcceptMessageDto),
        ["rejected"] = typeof(ClanJoinRejectMessageDto),
        ["left"] = typeof(ClanLeaveMessageDto),
        ["kicked"] = typeof(ClanKickMessageDto),
        ["promoted"] = typeof(ClanPromoteMessageDto),
        ["demoted"] = typeof(ClanDemoteMessageDto),
        ["energy-need"] = typeof(ClanEnergyNeedMessageDto),
    };

    static readonly JsonSerializerSettings Settings = new()
    {
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new Binder(),

        // A text that looks like a date is still a text.
        DateParseHandling = DateParseHandling.None,
    };

    /// <summary>Name the base as <typeparamref name="T"/> to store which subtype the value is.</summary>
    public static string Write<T>(T value) => JsonConvert.SerializeObject(value, typeof(T), Settings);

    public static T Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings) ?? throw new JsonSerializationException("The text is empty.");

    sealed class Binder : ISerializationBinder
    {
        readonly Dictionary<Type, string> names = Subtypes.ToDictionary(row => row.Value, row => row.Key);

        public Type BindToType(string? assemblyName, string typeName) =>
            Subtypes.GetValueOrDefault(typeName) ?? throw new JsonSerializationException($"Unknown stored type \"{typeName}\".");

        public void BindToName(Type type, out string? assemblyName, out string? typeName)
        {
            assemblyName = null;
            typeName = names.GetValueOrDefault(type) ?? throw new JsonSerializationException($"{type.Name} has no name in {nameof(StoredJson)}.");
        }
    }
}
