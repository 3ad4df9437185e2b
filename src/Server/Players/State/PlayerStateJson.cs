using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Server.Storage;
using Shared.Protocol;

namespace Server.Players;

/// <summary>The stored text of a <see cref="PlayerState"/>. Its first key is its version; an older text is brought up to date as it is read.</summary>
static class PlayerStateJson
{
    /// <summary>What brings a state from each version to the next. Only ever add to it; a new property whose default will do needs no step.</summary>
    static readonly Action<JObject>[] Upgrades = [ReplaceWireTypeNames, MoveRolledTalent, AddToday, AddMissionLengths];

    static readonly string CurrentPrefix = $$"""{"{{nameof(PlayerState.Version)}}":{{Version}},""";

    public static int Version => Upgrades.Length;

    public static bool IsCurrent(string text) => text.StartsWith(CurrentPrefix, StringComparison.Ordinal);

    public static string Write(PlayerState state) => StoredJson.Write(state);

    /// <summary>Null when the text is damaged. Throws a <see cref="ServerException"/> for a newer version, which must not be taken for damage.</summary>
    public static PlayerState? Read(string text, ObjectId account)
    {
        try
        {
            var state = StoredJson.Read<PlayerState>(IsCurrent(text) ? text : Upgrade(text));
            return state.AccountId == account && IsComplete(state) ? state : null;
        }
        catch (Exception exception) when (exception is not (ServerException or OutOfMemoryException))
        {
            // On damaged text the reader throws far more than its own exception.
            return null;
        }
    }

    static string Upgrade(string text)
    {
        var state = StoredJson.Read<JObject>(text);
        var version = state.Value<int?>(nameof(PlayerState.Version)) ?? 0;
        if (version > Version)
            throw new ServerException(ServerNews.NewerVersion, "An account was saved by a newer version of the game.");

        foreach (var upgrade in Upgrades[version..])
            upgrade(state);
        return state.ToString(Formatting.None);
    }

    /// <summary>Version 0 was written like a message of the protocol.</summary>
    static void ReplaceWireTypeNames(JObject state)
    {
        foreach (var type in state.Descendants().OfType<JProperty>().Where(property => property.Name == "$type").ToList())
            type.Value = ((string)type.Value!).Contains("EquipmentItemDto") ? "equipment" : "resource";
        state["LastActivity"] = state["LastSignIn"];
    }

    /// <summary>In version 1 the client was not told of a roll that it had not confirmed.</summary>
    static void MoveRolledTalent(JObject state) => state["Character"]!["Talents"]![nameof(TalentsDto.RolledId)] = state["PendingTalent"];

    /// <summary>Until version 3 the days of all players turned at 03:00 UTC.</summary>
    static void AddToday(JObject state) =>
        state["Today"] = state.SelectToken("Character.QuestsData.NextQuestUpdateTimeUtc")?.ToObject<DateTime>() is { Year: > 1 } end
            ? end.Date.AddDays(-1)
            : default;

    /// <summary>In version 3 only a milestone or a waiting reward told that a mission was won. The level in such a record is the mission's length.</summary>
    static void AddMissionLengths(JObject state)
    {
        var campaign = state["Character"]!["Campaign"]!;
        HashSet<int> milestones = [.. state["Milestones"]!.Values<int>()];
        HashSet<string> rewarded = [.. campaign["Rewards"]!.Select(NameOf)];
        state[nameof(PlayerState.MissionLengths)] = new JObject(campaign["Missions"]!
            .Where(mission => rewarded.Contains(NameOf(mission)) || milestones.Contains(1000 * (int)mission["Chapter"]! + (int)mission["Mission"]!))
            .Select(mission => new JProperty(NameOf(mission), mission["Level"])));

        static string NameOf(JToken row) => $"{row["Chapter"]}/{row["Mission"]}";
    }

    /// <summary>A garbled key leaves valid JSON with a part missing.</summary>
    static bool IsComplete(PlayerState state) => state.Character is
    {
        Name: not null, Inventory.Items: not null, Talents.Items: not null, Campaign: { Missions: not null, Rewards: not null },
        Offers: { SpecialOffer: not null, TriggerOfferData.Offers: not null }, QuestsData.Quests: not null, CalendarRewards: not null,
        OnlineTimeRewardsClaimedNumbers: not null, Statistics.Campaign: not null, TutorProgress: not null, Avatar.AvailableAvatars: not null,
        Settings: not null, Metadata: not null,
    };
}
