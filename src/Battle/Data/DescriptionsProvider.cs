using System.Runtime.Serialization;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Buddies;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Obstacles;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.PointAttacks;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.TrajectoryLines;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.Game;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Providers;

/// <summary>
/// The engine's access to the battle's data. It finds each record by its key; of two records with one key the later counts. The behaviour
/// graphs are built on first need, and all worlds that use this provider share them, one after the other.
/// It has no lock: code that builds the graphs on another thread must wait for that before a battle starts.
/// </summary>
[Serializable]
public sealed class DescriptionsProvider : ISerializable
{
    readonly Dictionary<int, ObstacleDescription> obstacles;
    readonly Dictionary<int, EnemyDescription> enemies;
    readonly Dictionary<int, BulletDescription> bullets;
    readonly Dictionary<int, PointAttackDescription> pointAttacks;
    readonly Dictionary<int, TrajectoryLineDescription> trajectoryLines;
    readonly Dictionary<int, WeaponDescription> weapons;
    readonly Dictionary<RarityKind, WeaponAttackDescription> weaponAttacks;
    readonly Dictionary<int, ArmorDescription> armors;
    readonly Dictionary<int, TotemDescription> totems;
    readonly Dictionary<int, PetDescription> pets;
    readonly Dictionary<RarityKind, PetDPSDescription> petDps;
    readonly Dictionary<int, BuddyDescription> buddies;
    readonly Dictionary<TalentType, TalentDescription> talents;

    readonly GraphFactory.Cache graphCache = GraphFactory.CreateCache();
    Dictionary<int, Graph?>? enemyGraphs;
    Dictionary<int, Graph?>? petGraphs;
    Dictionary<int, Graph?>? buddyGraphs;

    public DescriptionsProvider(KalvoDescriptions descriptions)
    {
        Descriptions = descriptions ?? throw new ArgumentException("The battle's data is missing");
        obstacles = Index(descriptions.Obstacles, nameof(descriptions.Obstacles), obstacle => obstacle.Id);
        enemies = Index(descriptions.Enemies, nameof(descriptions.Enemies), enemy => enemy.Id);
        bullets = Index(descriptions.Bullets, nameof(descriptions.Bullets), bullet => bullet.Id);
        pointAttacks = Index(descriptions.PointAttacks, nameof(descriptions.PointAttacks), attack => attack.Id);
        trajectoryLines = Index(descriptions.TrajectoryLines, nameof(descriptions.TrajectoryLines), line => line.Id);
        weapons = Index(descriptions.Weapons, nameof(descriptions.Weapons), weapon => weapon.Id);
        weaponAttacks = Index(descriptions.WeaponAttacks, nameof(descriptions.WeaponAttacks), attack => attack.Rarity);
        armors = Index(descriptions.Armors, nameof(descriptions.Armors), armor => armor.Id);
        totems = Index(descriptions.Totems, nameof(descriptions.Totems), totem => totem.Id);
        pets = Index(descriptions.Pets, nameof(descriptions.Pets), pet => pet.Id);
        petDps = Index(descriptions.PetDPS, nameof(descriptions.PetDPS), dps => dps.Rarity);
        buddies = Index(descriptions.Buddies, nameof(descriptions.Buddies), buddy => buddy.Id);
        talents = Index(descriptions.Talents, nameof(descriptions.Talents), talent => talent.Type);
        Npcs = [.. descriptions.Enemies.Where(enemy => enemy.NpcType == NpcType.Npc)];
    }

    DescriptionsProvider(SerializationInfo info, StreamingContext context)
        : this((KalvoDescriptions)info.GetValue(nameof(KalvoDescriptions), typeof(KalvoDescriptions))!) { }

    /// <summary>Only the records travel; the look-ups and the graphs are made anew.</summary>
    public void GetObjectData(SerializationInfo info, StreamingContext context) => info.AddValue(nameof(KalvoDescriptions), Descriptions);

    public KalvoDescriptions Descriptions { get; }
    public ObstacleDescription[] Obstacles => Descriptions.Obstacles;
    public EnemyDescription[] Enemies => Descriptions.Enemies;
    public BulletDescription[] Bullets => Descriptions.Bullets;
    public PointAttackDescription[] PointAttacks => Descriptions.PointAttacks;
    public TrajectoryLineDescription[] TrajectoryLines => Descriptions.TrajectoryLines;
    public WeaponDescription[] Weapons => Descriptions.Weapons;
    public WeaponAttackDescription[] WeaponAttacks => Descriptions.WeaponAttacks;
    public ArmorDescription[] Armors => Descriptions.Armors;
    public TotemDescription[] Totems => Descriptions.Totems;
    public PetDescription[] Pets => Descriptions.Pets;
    public PetDPSDescription[] PetDPS => Descriptions.PetDPS;
    public BuddyDescription[] Buddies => Descriptions.Buddies;
    public TalentDescription[] Talents => Descriptions.Talents;
    public ConstantDescription Constants => Descriptions.Constants;

    /// <summary>The characters, whom the hero meets and doesn't fight. The data counts them as enemies.</summary>
    public EnemyDescription[] Npcs { get; }

    // An unknown key is an error for these two, since levels and players need them; all others give null.
    public ObstacleDescription GetObstacle(int id) => obstacles.GetValueOrDefault(id) ?? throw new KeyNotFoundException($"There is no obstacle {id}");
    public TalentDescription GetTalent(TalentType type) => talents.GetValueOrDefault(type) ?? throw new KeyNotFoundException($"There is no talent {type}");

    public EnemyDescription? GetEnemy(int id) => enemies.GetValueOrDefault(id);
    public BulletDescription? GetBullet(int id) => bullets.GetValueOrDefault(id);
    public PointAttackDescription? GetPointAttack(int id) => pointAttacks.GetValueOrDefault(id);
    public TrajectoryLineDescription? GetTrajectoryLine(int id) => trajectoryLines.GetValueOrDefault(id);
    public WeaponDescription? GetWeapon(int id) => weapons.GetValueOrDefault(id);
    public WeaponAttackDescription? GetWeaponAttack(RarityKind rarity) => weaponAttacks.GetValueOrDefault(rarity);
    public ArmorDescription? GetArmor(int id) => armors.GetValueOrDefault(id);
    public TotemDescription? GetTotem(int id) => totems.GetValueOrDefault(id);
    public PetDescription? GetPet(int id) => pets.GetValueOrDefault(id);
    public PetDPSDescription? GetPetDPS(RarityKind rarity) => petDps.GetValueOrDefault(rarity);
    public BuddyDescription? GetBuddy(int id) => buddies.GetValueOrDefault(id);

    /// <summary>For callers that need the bullet: weapons and behaviour graphs name it by number, which may be wrong.</summary>
    public BulletDescription RequireBullet(int id) => GetBullet(id) ?? throw new InvalidOperationException($"bullet description not found, bulletId: {id}");

    /// <summary>For the enemies of a level, which names them by number, too.</summary>
    internal EnemyDescription RequireEnemy(int id) => GetEnemy(id) ?? throw new ArgumentException($"The level places enemy {id}, which has no description");

    /// <summary>Adds all enemies of a type to the list.</summary>
    public void GetEnemies(EnemyType type, List<EnemyDescription> result)
    {
        foreach (var enemy in Enemies)
            if (enemy.Type == type)
                result.Add(enemy);
    }

    public Graph? GetGraphByEnemyId(int id) => EnemyGraphs.GetValueOrDefault(id);
    public Graph? GetGraphByPetId(int id) => PetGraphs.GetValueOrDefault(id);
    public Graph? GetGraphByBuddyId(int id) => BuddyGraphs.GetValueOrDefault(id);

    Dictionary<int, Graph?> EnemyGraphs => enemyGraphs ??= Build(Enemies, enemy => enemy.Id, enemy => enemy.Graph);
    Dictionary<int, Graph?> PetGraphs => petGraphs ??= Build(Pets, pet => pet.Id, pet => pet.Graph);
    Dictionary<int, Graph?> BuddyGraphs => buddyGraphs ??= Build(Buddies, buddy => buddy.Id, buddy => buddy.Graph);

    IEnumerable<Graph?> Graphs => EnemyGraphs.Values.Concat(PetGraphs.Values).Concat(BuddyGraphs.Values);

    public void BuildGraphs() => _ = (EnemyGraphs, PetGraphs, BuddyGraphs);

    /// <summary>Binds all graphs to a new world.</summary>
    public void InitializeGraphs(GameState? world)
    {
        if (world is null)
            return;

        foreach (var graph in Graphs)
            InitializeGraph(graph, world);
    }

    /// <summary>Releases all graphs from the world that they are bound to.</summary>
    public void ResetGraphs(GameState? world)
    {
        if (world is null)
            return;

        foreach (var graph in Graphs)
            ResetNodes(graph, world);
    }

    public static void InitializeGraph(Graph? graph, GameState world)
    {
        if (graph is null)
            return;

        foreach (var node in Graph.Debugger.GetNodes(graph))
            Node.Initializer.Initialize(node, world);
    }

    public static void ResetNodes(Graph? graph, GameState world)
    {
        if (graph is not null)
            Graph.Internal.ResetNodes(graph, world);
    }

    Dictionary<int, Graph?> Build<T>(T[] records, Func<T, int> id, Func<T, GraphDescription?> description)
    {
        var graphs = new Dictionary<int, Graph?>(records.Length);
        foreach (var record in records)
            graphs[id(record)] = Build(description(record), typeof(T), id(record));
        return graphs;
    }

    Graph? Build(GraphDescription? description, Type ownerType, int ownerId)
    {
        try
        {
            var graph = GraphFactory.Build(description, fix: false, graphCache);
            graph?.Id = ownerId;
            return graph;
        }
        catch (InvalidOperationException error)
        {
            throw new InvalidOperationException($"{ownerType.Name} {ownerId}: {error.Message}", error);
        }
    }

    static Dictionary<TKey, T> Index<TKey, T>(T[]? records, string name, Func<T, TKey> key) where TKey : notnull where T : class
    {
        if (records is null)
            throw new ArgumentException($"The battle's data has no list of {name}");

        var index = new Dictionary<TKey, T>(records.Length);
        foreach (var record in records)
            index[key(record ?? throw new ArgumentException($"One of {name} is missing in the battle's data"))] = record;
        return index;
    }
}
