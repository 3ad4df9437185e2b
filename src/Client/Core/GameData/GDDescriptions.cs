using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Abilities;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Materials;
using Kalvo.Engine.Descriptions.Obstacles;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.Providers;
using Platform;

namespace Game.Descriptions;

/// <summary>
/// The battle's data as the meta game asks for it: items, enemies, talents and missions by their ids. "None" is null. Levels count from 0 here, while
/// talents, and the player, count from 1.
/// </summary>
public sealed class GDDescriptions
{
    readonly Dictionary<ChapterId, ChapterAbilityDescription> abilities = [];
    readonly Dictionary<ChapterId, List<MissionDescription>> chapters = [];
    readonly Dictionary<ChapterMission, MissionDescription> missions = [], tutorials = [];
    readonly Dictionary<ChapterMission, List<ChapterMission>> nextMissions = [];
    readonly Dictionary<int, RouletteDescription> roulettes = [];
    readonly TaskCompletionSource<bool> graphs = new();
    Thread? builder;

    public GDDescriptions(DescriptionsProvider provider, ChaptersDescriptions chaptersDescriptions)
    {
        DescriptionsProvider = provider;
        Chapters = chaptersDescriptions;
        foreach (var ability in Abilities)
            abilities[ability.ChapterId] = ability;
        foreach (var roulette in Roulette.Roulettes)
            roulettes[roulette.Id] = roulette;
        foreach (var mission in Tutorials)
            tutorials[new(mission.ChapterId, ChapterType.Tutorial, mission.MissionId)] = mission;
        foreach (var mission in Chapters.Missions)
        {
            missions[mission.ToChapterMission()] = mission;
            if (!chapters.TryGetValue(mission.ChapterId, out var chapter))
                chapters[mission.ChapterId] = chapter = [];
            chapter.Add(mission);
        }

        foreach (var mission in Chapters.Missions)
        {
            var parent = new ChapterMission(mission.ParentChapterId, ChapterType.Default, mission.ParentMissionId);
            if (!nextMissions.TryGetValue(parent, out var followers))
                nextMissions[parent] = followers = [];
            if (missions.ContainsKey(parent))
                followers.Add(mission.ToChapterMission());
        }
    }

    public DescriptionsProvider DescriptionsProvider { get; }
    public KalvoDescriptions Descriptions => DescriptionsProvider.Descriptions;
    public ChaptersDescriptions Chapters { get; }
    public MissionDescription[] Tutorials => Chapters.Tutorials;
    public ObstacleDescription[] Obstacles => Descriptions.Obstacles;
    public EnemyDescription[] Enemies => Descriptions.Enemies;
    public BulletDescription[] Bullets => Descriptions.Bullets;
    public WeaponDescription[] Weapons => Descriptions.Weapons;
    public WeaponAttackDescription[] WeaponAttacks => Descriptions.WeaponAttacks;
    public ArmorDescription[] Armors => Descriptions.Armors;
    public TotemDescription[] Totems => Descriptions.Totems;
    public PetDescription[] Pets => Descriptions.Pets;
    public PetDPSDescription[] PetDPS => Descriptions.PetDPS;
    public ChapterAbilityDescription[] Abilities => Descriptions.Abilities;
    public TalentDescription[] Talents => Descriptions.Talents;
    public ConstantDescription Constants => Descriptions.Constants;
    public RouletteDescriptions Roulette => Descriptions.Roulettes;

    /// <summary>The material of each type of equipment; its id is the type's number.</summary>
    public MaterialDescription[] Materials { get; } =
        [.. Enum.GetValues<EquipmentType>().Skip(1).Select(type => new MaterialDescription { Id = (int)type, EquipmentType = type })];

    public WeaponDescription? GetWeapon(int id) => DescriptionsProvider.GetWeapon(id);
    public ArmorDescription? GetArmor(int id) => DescriptionsProvider.GetArmor(id);
    public TotemDescription? GetTotem(int id) => DescriptionsProvider.GetTotem(id);
    public PetDescription? GetPet(int id) => DescriptionsProvider.GetPet(id);
    public EnemyDescription? GetEnemy(int id) => DescriptionsProvider.GetEnemy(id);
    public BulletDescription? GetBullet(int id) => DescriptionsProvider.GetBullet(id);
    public WeaponAttackDescription? GetWeaponAttack(RarityKind rarity) => DescriptionsProvider.GetWeaponAttack(rarity);
    public PetDPSDescription? GetPetDPS(RarityKind rarity) => DescriptionsProvider.GetPetDPS(rarity);

    // These two throw for an id that isn't there.
    public ObstacleDescription GetObstacle(int id) => DescriptionsProvider.GetObstacle(id);
    public TalentDescription GetTalent(TalentType type) => DescriptionsProvider.GetTalent(type);

    public WeaponLevelDescription? GetWeaponLevel(int id, int level) => At(GetWeapon(id)?.Levels, level);
    public ArmorLevelDescription? GetArmorLevel(int id, int level) => At(GetArmor(id)?.Levels, level);
    public TotemLevelDescription? GetTotemLevel(int id, int level) => At(GetTotem(id)?.Levels, level);
    public PetLevelDescription? GetPetLevel(int id, int level) => At(GetPet(id)?.Levels, level);
    public WeaponAttackLevelDescription? GetWeaponAttackLevel(RarityKind rarity, int level) => At(GetWeaponAttack(rarity)?.Levels, level);
    public PetDPSLevelDescription? GetPetLevelDPS(RarityKind rarity, int level) => At(GetPetDPS(rarity)?.Levels, level);

    public IEquipmentDescription? GetEquipmentDescription(int id, EquipmentType type) => type switch
    {
        EquipmentType.Weapon => GetWeapon(id),
        EquipmentType.Armor => GetArmor(id),
        EquipmentType.Totem => GetTotem(id),
        EquipmentType.Pet => GetPet(id),
        _ => null,
    };

    /// <summary>The item must exist; a type that is no equipment has no rarity.</summary>
    public RarityKind GetRarity(EquipmentType type, int id) =>
        type is < EquipmentType.Weapon or > EquipmentType.Pet ? RarityKind.None
        : GetEquipmentDescription(id, type)?.Rarity ?? throw new KeyNotFoundException($"There is no {type} {id}.");

    public MissionDescription? GetMissionDescription(ChapterMission mission) => mission.Chapter.Type switch
    {
        ChapterType.Tutorial => tutorials.GetValueOrDefault(mission),
        ChapterType.Default => missions.GetValueOrDefault(mission),
        _ => null,
    };

    public List<MissionDescription>? GetMissions(ChapterId chapter) => chapters.GetValueOrDefault(chapter);

    /// <summary>The missions that open after this one, a dungeon among them.</summary>
    public List<ChapterMission>? GetNextMission(ChapterMission mission) => nextMissions.GetValueOrDefault(mission);

    public MissionDescription? GetNextChapter(Chapter chapter) => Chapters.GetNextChapter(chapter.Id, chapter.Type);

    /// <summary>How many chapters come before this one; -1 for a chapter without missions.</summary>
    public int GetChapterIndex(ChapterId chapter)
    {
        if (GetMissions(chapter) is not { } current)
            return -1;

        var index = 0;
        while (current.Find(mission => mission.ParentChapterId != chapter) is { } first && GetMissions(first.ParentChapterId) is { } before)
        {
            index++;
            chapter = first.ParentChapterId;
            current = before;
        }

        return index;
    }

    /// <summary>The mission must exist.</summary>
    public int GetCountLevelsInMission(ChapterId chapter, MissionId mission) =>
        Chapters.GetMissionById(chapter, mission)?.GetLevelCount() ?? throw new KeyNotFoundException($"There is no mission {chapter}/{mission}.");

    /// <summary>The chapter must have abilities.</summary>
    public ChapterAbilityDescription GetAbilities(ChapterId chapter) => abilities[chapter];

    public RouletteDescription? GetRoulette(int id) => roulettes.GetValueOrDefault(id);
    public List<RouletteDescription> GetRouletteByType(RouletteType type) => [.. Roulette.Roulettes.Where(roulette => roulette.Type == type)];

    /// <summary>Builds all behaviour graphs on a thread of their own, once. The task ends on the main thread; should the building fail, it fails too.</summary>
    public Task BuildGraphs()
    {
        if (builder is not null)
            return graphs.Task;

        var main = SynchronizationContext.Current!;
        builder = new Thread(Build) { IsBackground = true, Name = "behaviour graphs" };
        builder.Start();
        return graphs.Task;

        void Build()
        {
            try
            {
                DescriptionsProvider.BuildGraphs();
                main.Post(_ => graphs.SetResult(true), null);
            }
            catch (Exception exception)
            {
                main.Post(_ =>
                {
                    Log.Exception(exception);
                    graphs.SetException(exception);
                }, null);
            }
        }
    }

    static T? At<T>(T[]? levels, int level) where T : class => levels is not null && level < levels.Length ? levels[level] : null;
}
