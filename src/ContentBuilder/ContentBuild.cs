using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using ContentBuilder.Reading;
using ContentBuilder.Settings;
using ContentBuilder.Texts;
using Kalvo.Engine.Descriptions.Chapters;

namespace ContentBuilder;

/// <summary>Reads all that authors write and puts it together. What is wrong stands in <see cref="Problems"/>.</summary>
sealed class ContentBuild
{
    readonly Dictionary<string, Block> blocks;
    readonly List<Room> rooms = [];
    readonly string folder;

    public ContentBuild(string folder)
    {
        this.folder = folder;
        Battle = new BattleContent(Problems, Names, new RecordReader((_, member, word, place) => References.Battle(Names, member, word, place)));
        Settings = new SettingsBlocks(Names, Problems);
        Campaign = new MissionBlocks(Battle, FindRoom);
        Texts = new TextTable(Problems);
        Heroes = new HeroTable(Battle);
        var rules = new RuleBlocks(Battle);
        blocks = new[] { rules.Blocks, new ItemBlocks(Battle).Blocks, new BeingBlocks(Battle).Blocks, Campaign.Blocks, [Heroes.Block], Settings.Blocks }.SelectMany(group => group).ToDictionary(block => block.Word);

        ReadRooms();
        ReadBlocks(rules);
        Chapters = Campaign.Finish();
        ReadTexts();
        if (!Problems.Any) DataChecks.Check(this);
    }

    public Problems Problems { get; } = new();
    public Names Names { get; } = new();
    public BattleContent Battle { get; }
    public SettingsBlocks Settings { get; }
    public MissionBlocks Campaign { get; }
    public HeroTable Heroes { get; }
    public TextTable Texts { get; }
    public ChaptersDescriptions Chapters { get; }
    public IReadOnlyList<Room> Rooms => rooms;

    void ReadRooms()
    {
        foreach (var (path, name) in Files("rooms")) Problems.Try(() => rooms.AddRange(RoomReader.ReadFile(path, name, Problems)));
        foreach (var twice in rooms.GroupBy(room => room.Name).Where(group => group.Count() > 1))
            Problems.Add(twice.Last().Place, $"room \"{twice.Key}\" is there already (line {twice.First().Place.Line} of {twice.First().Place.File})");
    }

    void ReadBlocks(RuleBlocks rules)
    {
        var lines = new List<SourceLine>();
        foreach (var (path, name) in new[] { "battle", "campaign", "settings" }.SelectMany(Files)) Problems.Try(() => lines.AddRange(SourceLine.ReadFile(path, name)));

        var known = new List<(SourceLine Line, Block Block)>();
        foreach (var line in lines)
        {
            if (blocks.TryGetValue(line.Words[0], out var block)) known.Add((line, block));
            else Problems.Add(line.Place, $"nothing begins with \"{line.Words[0]}\"; {Names.Suggestion(line.Words[0], blocks.Keys)}");
        }
        foreach (var (line, block) in known) Problems.Try(() => block.Declare?.Invoke(line));
        if (Problems.Any) return;

        // The battle first: the settings name its items, and their prices follow from the campaign.
        var settings = Settings.Blocks.Select(block => block.Word).ToHashSet();
        var campaign = Campaign.Blocks.Append(Heroes.Block).Select(block => block.Word).ToHashSet();
        ReadThose(block => !settings.Contains(block.Word) && !campaign.Contains(block.Word));
        rules.AddDamageTables();
        if (Problems.Any) return;

        ReadThose(block => campaign.Contains(block.Word));
        if (Problems.Any) return;

        var computed = new ComputedSettings(Settings, Battle, Campaign);
        Problems.Try(computed.AddItems);
        ReadThose(block => settings.Contains(block.Word));
        Settings.CheckConstants();
        Problems.Try(computed.AddRest);

        void ReadThose(Func<Block, bool> which)
        {
            foreach (var (line, block) in known.Where(pair => which(pair.Block))) Problems.Try(() => block.Read(line));
        }
    }

    void ReadTexts()
    {
        Texts.Read([.. Files("texts")]);
        foreach (var (path, name) in Files("keys")) Problems.Try(() => ComposedKeys.Check(path, name, Texts, Problems));
    }

    Room FindRoom(string name, Place place) =>
        rooms.Find(room => room.Name == name) ?? throw new ContentException(place, $"no room \"{name}\"; {Names.Suggestion(name, rooms.Select(room => room.Name))}");

    IEnumerable<(string Path, string Name)> Files(string part) => SourceFiles.In(folder, part);
}
