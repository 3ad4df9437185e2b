using Kalvo.Engine.Descriptions;
using Platform;
using static Game.Worlds.ViewTemplates.LootTemplates;

namespace Game.Presets;

/// <summary>How loot looks, by its type and within that by an item's drop view, and how it falls and flies.</summary>
public sealed class WorldLootObjectPreset : ReadonlyScriptableResourceDictionary<LootType, WorldLootReference>
{
    readonly Dictionary<LootType, Dictionary<string, WorldLootReference>> sectionObjects = [];

    public WorldLootObjectPreset(params LootSectionObject[] sections)
    {
        Sections = sections;
        Initialize();
    }

    public LootSectionObject[] Sections { get; }

    /// <summary>Over the time of a drop: the height between its two bounds, with one high hop and a small one, and the share of the way.</summary>
    public Curve YCurve { get; init; } = new(new(0, 0.25f, 0, 5), new(0.3f, 1), new(0.68f, 0, -5.2f, 2.4f), new(0.84f, 0.19f), new(1, 0, -2.4f));

    public Curve XZCurve { get; init; } = Curve.Straight((0, 0), (0.68f, 0.85f), (1, 1));
    public float MinY { get; init; } = 0.05f;
    public float MaxY { get; init; } = 1.7f;

    /// <summary>These times count only against each other: together they are as long as loot lives in the engine.</summary>
    public float DropTime { get; init; } = 2.4f;

    public float CollectionDelay { get; init; } = 0.1f;
    public float CollectionTimeMin { get; init; } = 1.4f;
    public float CollectionTimeMax { get; init; } = 3;

    /// <summary>Drawn anew at each call, so that the coins of a room arrive one after the other.</summary>
    public float CollectionTime => float.Lerp(CollectionTimeMin, CollectionTimeMax, Random.Shared.NextSingle());

    /// <summary>Degrees a second.</summary>
    public float AngularSpeed { get; init; } = 160;

    /// <summary>The shares of the drop and of the flight after which their sounds are played.</summary>
    public float DropSoundMarkerTime { get; init; } = 0.66f;

    public float CollectionSoundMarkerTime { get; init; } = 0.7f;

    /// <summary>For trying a look out: everything drops as the type and id below.</summary>
    public bool OverrideLoot { get; init; }

    public LootType OverrideType { get; init; }
    public int OverrideId { get; init; }

    public static WorldLootObjectPreset Standard() => new(
    [
        new(LootType.Heart, Plain("loot-heart", 1.5f)),
        new(LootType.Coins, Plain("loot-coin", 1.3f)),
        new(LootType.Experience, Plain("loot-experience", 1.1f)),
        new(LootType.Crystal, Precious("loot-crystal")),
        new(LootType.Material, Precious("loot-scroll")),
        .. ((LootType[])[LootType.Weapon, LootType.Armor, LootType.Totem, LootType.Pet]).Select(type => new LootSectionObject(type, Precious("loot-item"))),
        new(LootType.CommonKey, Precious("key-common")),
        new(LootType.UncommonKey, Precious("key-uncommon")),
        new(LootType.RareKey, Precious("key-rare")),
        new(LootType.EpicKey, Precious("key-epic")),
        new(LootType.LegendaryKey, Precious("key-legendary")),
        new(LootType.MythicKey, Precious("key-mythic")),
    ]);

    /// <summary>The views of a type by their drop view; none for a type without a section.</summary>
    public Dictionary<string, WorldLootReference>? GetResourceSection(LootType type) => sectionObjects.GetValueOrDefault(type);

    public override void Initialize()
    {
        SetPairs(Sections.Select(section => KeyValuePair.Create(section.Type, section.Reference)));
        foreach (var section in Sections)
        {
            var objects = sectionObjects[section.Type] = [];
            foreach (var loot in section.Objects)
            {
                if (objects.ContainsKey(loot.DropView))
                    Log.Write(LogType.Warning, $"duplicate loot item {loot.Id}");
                objects.Add(loot.DropView, loot.Reference);
            }
        }
    }

    public sealed record LootSectionObject(LootType Type, WorldLootReference Reference, params LootObject[] Objects);

    public sealed record LootObject(int Id, string DropView, WorldLootReference Reference);
}
