using Settings.Game.Entity;

namespace ContentBuilder.Settings;

/// <summary>Which members of the settings hold the number of another thing, and of which kind that thing is.</summary>
static class SettingsReferences
{
    public const string Reward = "reward";

    /// <summary>The lists whose rows have names, with the word for such a row.</summary>
    public static readonly Dictionary<string, string> NamedLists = new()
    {
        ["Avatars"] = "avatar",
        ["Products"] = "product",
        ["Offers"] = "offer",
        ["Tasks"] = "task",
        ["SpecialOffers"] = "special offer",
        ["SpecialOfferLots"] = "lot",
        ["CvcTasks"] = "clan task",
        ["PvpTasks"] = "duel task",
        ["LadderTasks"] = "ladder task",
    };

    public static string? KindOf(Type row, string member) => member switch
    {
        "BundleGroup" or "Reward" => Reward,
        _ when member.EndsWith("RewardBundleId", StringComparison.Ordinal) => Reward,
        "ProductDescriptorId" or "DiscountDescriptorId" => "product",
        "OfferDescriptor" => "offer",
        "InitialSpecialOfferDescriptorId" => "special offer",
        "DefaultAvatarDescriptorId" => "avatar",
        "FirstTalentToUpgradeId" => "talent",
        "TaskIdList" => "task",
        "LotKeyList" => "lot",
        "TaskKeyList" => row == typeof(CvcDescriptor) ? "clan task" : row == typeof(PvpDescriptor) ? "duel task" : "ladder task",
        _ => member.StartsWith("InitialEquipment", StringComparison.Ordinal) ? "item" : null,
    };
}
