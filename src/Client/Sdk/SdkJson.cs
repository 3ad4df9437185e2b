using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace PellucorSDK;

static class SdkJson
{
    static readonly HashSet<string> credentials =
        ["token", "facebookToken", "linkToken", "recoveryToken", "code", "teamPlayerSignature", "playerSignatureDeprecated"];

    /// <summary>None for a text that is no such record.</summary>
    public static T? TryRead<T>(string? text) where T : class
    {
        try
        {
            return text == null ? null : JsonConvert.DeserializeObject<T>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>The text as it may be logged. A text that is no JSON is replaced by its length: half an answer may hold half a token.</summary>
    public static string WithoutCredentials(string text)
    {
        if (TryRead<JToken>(text) is not JContainer document)
            return text == "" ? "" : $"({text.Length} characters)";

        foreach (var member in document.Descendants().OfType<JProperty>().Where(member => credentials.Contains(member.Name)).ToList())
            member.Value = "";
        return document.ToString(Formatting.None);
    }
}
