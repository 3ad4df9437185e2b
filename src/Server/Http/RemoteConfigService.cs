using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Server.Switches;

namespace Server.Http;

/// <summary>The maker's remote configuration. It has no values, and an A/B test only while the switches name one.</summary>
static class RemoteConfigService
{
    const int Keep = 1;

    /// <summary>The client keeps its test while the stamp that it sends is current, so the stamp follows from the test's numbers.</summary>
    public static Answer Run(AbTest? test, string body)
    {
        var stamp = test == null ? 1 : (long)test.Id << 16 | test.Group;
        var isCurrent = SentStamp(body) == stamp;
        return Answer.Json(JsonConvert.SerializeObject(new
        {
            abSync = stamp,
            flags = isCurrent ? Keep : 0,
            ab = isCurrent || test == null ? null : new { id = test.Id, key = test.Key, groupId = test.Group - 'A' + 1, characterGroupId = test.Group },
            configsSync = 1,
            newConfigs = (object?)null,
        }));
    }

    static long? SentStamp(string body)
    {
        try
        {
            return JObject.Parse(body)["$"] is JValue { Value: long stamp } ? stamp : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
