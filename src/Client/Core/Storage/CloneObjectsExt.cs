using Newtonsoft.Json;

namespace Game.Utils.ExtensionMethods;

public static class CloneObjectsExt
{
    /// <summary>A copy of all that the object holds, made by writing and reading it as JSON.</summary>
    public static T? Clone<T>(this T instance) => JsonConvert.DeserializeObject<T>(JsonConvert.SerializeObject(instance));
}
