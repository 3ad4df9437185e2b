using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using ContentBuilder.Checks;
using ContentBuilder.Reading;
using ContentBuilder.Settings;
using ContentBuilder.Texts;

namespace ContentBuilder;

/// <summary>
/// Reads all that authors write, puts it together and checks it. What is wrong stands in <see cref="Problems"/>.
/// It stops after the first stage that finds a mistake: later ones would only report what follows from it.
/// </summary>
sealed class ContentBuild
{
    static readonly string[] blockFolders = ["battle", "campaign", "settings"];

    readonly string folder;
    readonly List<(SourceLine Line, Block Block)> written = [];

    public ContentBuild(string folder)
    {
        this.folder = folder;
        Battle = new BattleContent(Names, Places);
        Campaign = new CampaignContent(this);
        Settings = new SettingsContent(Names, Places);
        Texts = new TextTable(Problems);

        Action[] stages =
        [
            ReadFiles,
            () => Read(Phase.Curves),
            () => Read(Phase.Battle),
            () => Check(new BeingChecks(this), new ItemChecks(this), new ViewChecks(this)),
            () => Read(Phase.Chapters),
            () => Read(Phase.Missions),
            () => Check(new MissionChecks(this), new PerkChecks(this)),
            Campaign.MakeMissions,
            () => Read(Phase.Goods),
            () => ComputedSettings.Add(this),
            () => Read(Phase.Settings),
            () => Check(new SettingsChecks(this)),
            () => Check(new PriceChecks(this), new TextChecks(this)),
        ];
        foreach (var stage in stages.TakeWhile(_ => !Problems.Any))
            Problems.Try(stage);
    }

    public Problems Problems { get; } = new();
    public Names Names { get; } = new();
    public Places Places { get; } = new();
    public BattleContent Battle { get; }
    public CampaignContent Campaign { get; }
    public SettingsContent Settings { get; }
    public TextTable Texts { get; }

    void ReadFiles()
    {
        Texts.Read(Files("texts"));
        if (!Problems.Any)
            ComposedKeys.Check(Lines("keys"), Texts, Problems);

        foreach (var (path, name) in Files("rooms"))
            Problems.Try(() => Campaign.AddRooms(SourceLine.ReadFile(path, name)));

        Block[] blocks = [.. Battle.Blocks, .. Campaign.Blocks, .. Settings.Blocks];
        foreach (var line in blockFolders.SelectMany(Lines))
            Problems.Try(() => Declare(line, blocks));
        if (Problems.Any)
            return;

        foreach (var block in blocks.Where(block => block.OnceIn != null && !written.Exists(pair => pair.Block == block)))
            Problems.Add(new Place($"content/{block.OnceIn}", 1), $"\"{block.Word}\" is missing; write it here");
    }

    void Declare(SourceLine line, Block[] blocks)
    {
        var block = Array.Find(blocks, block => block.Word == line.Words[0])
            ?? throw line.Wrong($"nothing begins with \"{line.Words[0]}\"; {Names.Suggestion(line.Words[0], blocks.Select(block => block.Word))}");
        if (block.OnceIn != null && written.Find(pair => pair.Block == block).Line is { } first)
            throw line.Wrong($"\"{block.Word}\" is there already ({first.Place}); make one of the two");

        written.Add((line, block));
        block.Declare?.Invoke(line);
    }

    void Read(Phase phase)
    {
        foreach (var (line, block) in written.Where(pair => pair.Block.Phase == phase))
            Problems.Try(() => block.Read(line));
    }

    static void Check(params ContentChecks[] checks)
    {
        foreach (var check in checks)
            check.Run();
    }

    List<SourceLine> Lines(string part)
    {
        var lines = new List<SourceLine>();
        foreach (var (path, name) in Files(part))
            Problems.Try(() => lines.AddRange(SourceLine.ReadFile(path, name)));
        return lines;
    }

    List<(string Path, string Name)> Files(string part) => [.. SourceFiles.In(folder, part)];
}
