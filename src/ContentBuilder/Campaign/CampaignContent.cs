/*
 * Collects rooms, chapters, missions and heroes from their text and makes the game's chapter
 * records of them. AddRooms fills the rooms by name, while the blocks read the rules first, then
 * the chapters, then missions and heroes, each phase relying on those before. MakeMissions comes
 * last and turns the collected plans into records. Numbers and room names are unique, and a second
 * use is refused with the place of the first.
 */
using ContentBuilder.Checks;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Levels;

namespace ContentBuilder.Campaign;

/// <summary>Rooms, chapters and missions as they are written in content/rooms and content/campaign, and the records and levels made of them.</summary>
sealed class CampaignContent(ContentBuild content)
{
    const string File = "campaign/campaign.txt";

    /// <summary>
    /// Sorted, so that going through the chapters follows their numbers and not the order of files.
    /// </summary>
    readonly SortedDictionary<int, ChapterPlan> chapters = [];
    readonly Dictionary<string, Room> rooms = [];
    readonly List<MissionPlan> plans = [];

    /// <summary>
    /// Null until the block "campaign" is read; the phase Curves puts that before chapters and
    /// missions.
    /// </summary>
    public CampaignRules Rules { get; private set; } = null!;
    public IReadOnlyDictionary<int, ChapterPlan> Chapters => chapters;
    public IReadOnlyCollection<Room> Rooms => rooms.Values;
    public List<Hero> Heroes { get; } = [];

    /// <summary>Missions and dungeons by their numbers.</summary>
    public IEnumerable<MissionPlan> Missions => InOrder(plans.Where(plan => !plan.IsTutorial));

    public IEnumerable<MissionPlan> Tutorials => InOrder(plans.Where(plan => plan.IsTutorial));

    /// <summary>
    /// Null until MakeMissions has run.
    /// </summary>
    public ChaptersDescriptions Descriptions { get; private set; } = null!;

    /// <summary>By their paths in the level pack.</summary>
    public Dictionary<string, LevelDescription> Levels { get; } = [];

    public IEnumerable<Block> Blocks =>
    [
        new("campaign", Phase.Curves, line => Rules = content.Places.Note(new CampaignRules(line), line.Place)) { OnceIn = File },
        new("chapter", Phase.Chapters, ReadChapter),
        new("mission", Phase.Missions, ReadMission),
        new("dungeon", Phase.Missions, ReadMission),
        new("tutorial", Phase.Missions, ReadMission),
        new("heroes", Phase.Missions, ReadHeroes) { OnceIn = "campaign/heroes.txt" },
    ];

    public void AddRooms(List<SourceLine> file)
    {
        // Each room is tried by itself, so a faulty one does not stop the rest of the file.
        foreach (var lines in RoomReader.Split(file))
            content.Problems.Try(() =>
            {
                var room = RoomReader.Read(lines);
                // The room is added before its drawing is checked, so missions can still find it
                // when the drawing has mistakes, and no misleading "no room" follows.
                if (!rooms.TryAdd(room.Name, room))
                    throw lines[0].Wrong($"room \"{room.Name}\" is there already ({rooms[room.Name].Place}); take another name");
                new DrawingChecks(room, content.Problems).Run();
            });
    }

    public Room Room(string name, Place place) =>
        rooms.GetValueOrDefault(name) ?? throw new ContentException(place, $"no room \"{name}\"; {Names.Suggestion(name, rooms.Keys)}");

    /// <summary>
    /// Call it when all blocks are read: a mission plan added later would not get into the records.
    /// </summary>
    public void MakeMissions()
    {
        var maker = new MissionMaker(content);
        Descriptions = new ChaptersDescriptions
        {
            HeadChapterId = (ChapterId)MissionNumber.First.Chapter,
            HeadMissionId = (MissionId)MissionNumber.First.Mission,
            Missions = [.. Missions.Select(maker.Make)],
            Tutorials = [.. Tutorials.Select(maker.Make)],
        };
    }

    void ReadChapter(SourceLine line)
    {
        var chapter = new ChapterPlan(line, content.Battle);
        if (!chapters.TryAdd(chapter.Number, chapter))
            throw line.Wrong($"chapter {chapter.Number} is there already ({chapters[chapter.Number].Place}); take another number");
    }

    void ReadMission(SourceLine line)
    {
        var plan = new MissionReader(content, line).Read();
        // Missions, dungeons and tutorials share one list, so a number taken by one kind is taken
        // for all three.
        if (plans.Find(other => other.Number == plan.Number) is { } first)
            throw line.Wrong($"{plan.Number} is there already ({content.Places.Of(first)}); take another number");
        plans.Add(plan);
    }

    void ReadHeroes(SourceLine line)
    {
        foreach (var row in line.Below)
            content.Problems.Try(() => Heroes.Add(new Hero(row, content.Battle)));
    }

    /// <summary>
    /// Compares the chapter first, then the mission, so mission 10 of chapter 1 comes before
    /// mission 1 of chapter 2. The query is lazy: each use sorts the plans known by then.
    /// </summary>
    static IEnumerable<MissionPlan> InOrder(IEnumerable<MissionPlan> plans) => plans.OrderBy(plan => (plan.Number.Chapter, plan.Number.Mission));
}
