using System.Collections;
using System.Reflection;
using ContentBuilder.Reading;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Entity.Base;

namespace ContentBuilder.Settings;

/// <summary>
/// The settings document, as the files in content/settings fill it. A list that isn't computed is written as a table under its name;
/// "Offers Market" names the kind of the rows, too. A reward is written where its number belongs: "400 gold + 5 crystals".
/// </summary>
sealed class SettingsContent
{
    /// <summary>Rows have these numbers beside their id. The builder keeps them equal, and so nobody writes them.</summary>
    static readonly string[] keys = ["TaskId", "TaskKey", "LotKey", "CvcKey", "PvpKey", "LadderKey"];

    /// <summary>The document repeats lists of keys as texts.</summary>
    static readonly (string List, string Text)[] keyTexts = [("TaskKeyList", "Tasks"), ("TaskIdList", "Tasks"), ("LotKeyList", "LotKeys")];

    static readonly PropertyInfo[] lists = [.. typeof(GameSettings).GetProperties().Where(property => property.PropertyType.IsGenericType)];

    readonly Names names;
    readonly Places places;
    readonly RecordReader records;

    public SettingsContent(Names names, Places places)
    {
        this.names = names;
        this.places = places;
        foreach (var list in lists)
            list.SetValue(Document, Activator.CreateInstance(list.PropertyType));
        Rewards = new Rewards(Document, names);
        records = new RecordReader(Resolve, places);
    }

    public GameSettings Document { get; } = new() { Constants = new ConstantsDescriptor() };
    public Rewards Rewards { get; }

    /// <summary>The curves from which levels, prices and rewards are computed.</summary>
    public NamedRows Economy { get; private set; } = null!;

    /// <summary>The lists that authors write as tables.</summary>
    public IEnumerable<(string Name, List<GameSettingsEntity> Rows)> Tables =>
        lists.Where(IsTable).Select(list => (list.Name, RowsOf(list).Cast<GameSettingsEntity>().ToList()));

    public IEnumerable<Block> Blocks =>
    [
        new("settings-constants", Phase.Settings, ReadConstants) { OnceIn = "settings/constants.txt" },
        new("economy", Phase.Curves, line => Economy = new NamedRows(line, 1, ComputedSettings.Curves)) { OnceIn = "settings/economy.txt" },
        .. new CompetitionBlocks(Document, Rewards).Blocks,
        .. lists.Select(list => new Block(list.Name, list.Name == nameof(Document.Avatars) ? Phase.Goods : Phase.Settings, line => ReadTable(line, list))
        {
            Declare = line => Declare(line, list),
        }),
    ];

    static bool IsTable(PropertyInfo list) => !ComputedSettings.Lists.Contains(list.Name);

    IList RowsOf(PropertyInfo list) => (IList)list.GetValue(Document)!;

    void Declare(SourceLine line, PropertyInfo list)
    {
        if (!IsTable(list))
            throw line.Wrong($"{list.Name} is computed, so that it matches the rest; take the table out and change what it follows from");
        if (SettingsReferences.NamedLists.TryGetValue(list.Name, out var kind))
            new Table(line).Declare(names, kind);
    }

    void ReadTable(SourceLine line, PropertyInfo list)
    {
        var rows = RowsOf(list);
        foreach (GameSettingsEntity row in new Table(line).Read(records, RowType(line, list)))
        {
            if (!places.IsWritten(row, nameof(row.Id)))
                row.Id = rows.Count + 1;
            Complete(row);
            rows.Add(row);
        }
    }

    static Type RowType(SourceLine line, PropertyInfo list)
    {
        var type = list.PropertyType.GenericTypeArguments[0];
        var words = line.Heading(type.IsAbstract ? $"{list.Name} KIND" : list.Name);
        if (!type.IsAbstract)
            return type;

        var kinds = type.Assembly.GetTypes().Where(kind => kind.IsSubclassOf(type) && !kind.IsAbstract).ToDictionary(kind => kind.Name.Replace(type.Name, ""));
        return kinds.GetValueOrDefault(words[1]) ?? throw line.Wrong($"no kind \"{words[1]}\" of {list.Name}; {Names.Suggestion(words[1], kinds.Keys)}");
    }

    static void Complete(GameSettingsEntity row)
    {
        var type = row.GetType();
        foreach (var key in keys)
            type.GetProperty(key)?.SetValue(row, row.Id);
        foreach (var (list, text) in keyTexts)
            if (type.GetProperty(list)?.GetValue(row) is List<int> numbers)
                type.GetProperty(text)!.SetValue(row, string.Join(',', numbers));
    }

    void ReadConstants(SourceLine line)
    {
        var constants = places.Note(Document.Constants, line.Place);
        foreach (var setting in Setting.Of(line, 1))
            records.Set(constants, setting);

        var missing = typeof(ConstantsDescriptor).GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Select(property => property.Name)
            .Where(name => !places.IsWritten(constants, name))
            .ToList();
        if (missing.Count > 0)
            throw line.Wrong($"constants without a value would be 0; write {Names.Some(missing)}");
    }

    int? Resolve(Type row, string member, string word, Place place) => SettingsReferences.KindOf(row, member) switch
    {
        null => null,
        SettingsReferences.Reward => Rewards.Group(word, place),
        var kind => names.Find(kind, word, place),
    };
}
