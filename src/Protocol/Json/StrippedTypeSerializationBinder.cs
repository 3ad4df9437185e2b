using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Shared.Json;

/// <summary>The closed table of the types that JSON may name in "$type". No other type is ever created; the module after the comma is ignored.</summary>
sealed class StrippedTypeSerializationBinder(params Type[] families) : ISerializationBinder
{
    readonly Dictionary<string, Type> types = families
        .SelectMany(family => family.Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(family)))
        .ToDictionary(type => type.FullName!);

    public Type BindToType(string? assemblyName, string typeName) =>
        types.TryGetValue(typeName, out var type) ? type : throw new JsonSerializationException($"Unknown type \"{typeName}\".");

    public void BindToName(Type type, out string? assemblyName, out string? typeName)
    {
        assemblyName = type.Assembly.GetName().Name;
        typeName = type.FullName;
    }
}
