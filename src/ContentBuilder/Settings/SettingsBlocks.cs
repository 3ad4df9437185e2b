using System.Collections;
using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Entity.Base;

namespace ContentBuilder.Settings;

/// <summary>
/// The meta game's settings. Every list of the document can be written as a table with the list's name; "Offers Market" names the kind of the rows too.
/// A reward is written where its number belongs: "400 gold + 5 crystals".
/// </summary>
sealed class SettingsBlocks
{
    /// <summary>Lists whose rows others name: they are read first.</summary>
    static readonly Dictionary<string, string> kinds = new()
    {
        [nameof(GameSettings.Avatars)] = "avatar",
        [nameof(GameSettings.Products)] = "product",
        [nameof(GameSettings.Offers)] = "offer",
        [nameof(GameSettings.Tasks)] = "task",
        [nameof(GameSettings.SpecialOffers)] = "special offer",
        [nameof(GameSettings.SpecialOfferLots)] = "lot",
        [nameof(GameSettings.CvcTasks)] = "clan task",
        [nameof(GameSettings.PvpTasks)] = "duel task",
        [nameof(GameSettings.LadderTasks)] = "ladder task",
    };

    readonly Names names;
    readonly Problems problems;
    readonly Rewards rewards;
    readonly RecordReader records;
    readonly HashSet<string> written = [];
    Place constants;

    public SettingsBlocks(Names names, Problems problems)
    {
        (this.names, this.problems) = (names, problems);
        foreach (var list in Lists) list.SetValue(Document, Activator.CreateInstance(list.PropertyType));
        rewards = new Rewards(Document, names);
        records = new RecordReader(Resolve);
    }

    public GameSettings Document { get; } = new() { Constants = new ConstantsDescriptor() };
    public Economy Economy { get; private set; } = null!;

    static IEnumerable<System.Reflection.PropertyInfo> Lists => typeof(GameSettings).GetProperties().Where(property => property.PropertyType.IsGenericType);

    public IEnumerable<Block> Blocks =>
    [
        new("settings-constants", ReadConstants),
        new("economy", line => { }, line => Economy = new Economy(line)),
        .. new CompetitionBlocks(this).Blocks,
        .. Lists.Select(list => list.Name is nameof(GameSettings.Avatars) or nameof(GameSettings.Products)
            ? new Block(list.Name, line => { }, line => { Declare(line, list.Name); ReadList(line, list.Name); })
            : new Block(list.Name, line => ReadList(line, list.Name), line => Declare(line, list.Name))),
    ];

    public int Reward(string text, Place place) => rewards.Group(text, place);

    void Declare(SourceLine line, string list)
    {
        if (kinds.TryGetValue(list, out var kind)) TableBlock.Declare(line, names, kind);
    }

    void ReadList(SourceLine line, string name)
    {
        var list = (IList)typeof(GameSettings).GetProperty(name)!.GetValue(Document)!;
        var type = list.GetType().GetGenericArguments()[0];
        if (type.IsAbstract)
        {
            var subtype = line.Words.ElementAtOrDefault(1) ?? throw line.Wrong($"write the kind of the rows behind \"{name}\", like \"{name} Market\"");
            var known = type.Assembly.GetTypes().Where(other => other.IsSubclassOf(type) && !other.IsAbstract).ToList();
            type = known.Find(other => other.Name.StartsWith(subtype, StringComparison.Ordinal))
                ?? throw line.Wrong($"no kind \"{subtype}\" of {name}; {Names.Suggestion(subtype, known.Select(other => other.Name))}");
        }
        foreach (GameSettingsEntity row in TableBlock.Read(line, records, type))
        {
            if (row.Id == 0) row.Id = list.Count + 1;
            Complete(row);
            list.Add(row);
        }
    }

    /// <summary>The keys that a row has beside its number are the same number, and texts of key lists repeat the list.</summary>
    static void Complete(GameSettingsEntity row)
    {
        foreach (var member in new[] { "TaskId", "TaskKey", "LotKey", "CvcKey", "PvpKey", "LadderKey" })
            if (row.GetType().GetProperty(member) is { } key && (int)key.GetValue(row)! == 0)
                key.SetValue(row, row.Id);
        foreach (var (text, list) in new[] { ("Tasks", "TaskKeyList"), ("Tasks", "TaskIdList"), ("LotKeys", "LotKeyList") })
            if (row.GetType().GetProperty(list) is { } keys && row.GetType().GetProperty(text) is { } words)
                words.SetValue(row, string.Join(',', (List<int>?)keys.GetValue(row) ?? []));
    }

    void ReadConstants(SourceLine line)
    {
        constants = line.Place;
        foreach (var setting in Setting.Of(line, 1))
        {
            records.Set(Document.Constants, setting.Name, setting.Words, setting.Place);
            if (!written.Add(setting.Name)) throw new ContentException(setting.Place, $"{setting.Name} is there twice");
        }
    }

    /// <summary>A constant that nobody has written would be 0 without a word.</summary>
    public void CheckConstants()
    {
        var missing = typeof(ConstantsDescriptor).GetProperties().Where(property => property.DeclaringType == typeof(ConstantsDescriptor) && !written.Contains(property.Name)).Select(property => property.Name).ToList();
        if (missing.Count > 0) problems.Add(constants, $"constants without a value: {string.Join(", ", missing)}");
    }

    int? Resolve(Type type, string member, string word, Place place)
    {
        switch (member)
        {
            case "BundleGroup" or "AdBundleGroup" or "Reward" or "Bundle" or "RewardBundleId" or "OrvellIdLinkRewardBundleId" or "ReturnRewardBundleId":
                return rewards.Group(word, place);
            case "ProductDescriptorId" or "DiscountDescriptorId":
                return names.Find("product", word, place);
            case "OfferDescriptor":
                return names.Find("offer", word, place);
            case "InitialSpecialOfferDescriptorId":
                return names.Find("special offer", word, place);
            case "DefaultAvatarDescriptorId":
                return names.Find("avatar", word, place);
            case "FirstTalentToUpgradeId":
                return names.Find("talent", word, place);
            case "TaskIdList":
                return names.Find("task", word, place);
            case "LotKeyList":
                return names.Find("lot", word, place);
            case "TaskKeyList":
                return names.Find(type == typeof(CvcDescriptor) ? "clan task" : type == typeof(PvpDescriptor) ? "duel task" : "ladder task", word, place);
            default:
                return member.StartsWith("InitialEquipment", StringComparison.Ordinal) ? names.Find("item", word, place) : null;
        }
    }
}
