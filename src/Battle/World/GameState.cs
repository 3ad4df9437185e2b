using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.ECS;
using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Providers;

namespace Kalvo.Engine.Game;

/// <summary>
/// The world of one run of one level. It begins empty: the start input's command fills it in tick 1. A restart or a rewind
/// makes a new one; nothing of the old world lives on.
/// </summary>
public sealed class GameState : EntityState
{
    public const int PlayersCapacity = 8;

    /// <summary>The most that a level pack can hold.</summary>
    const int MaxSide = byte.MaxValue;

    public readonly GameRandom Random;
    public readonly GamePool Pool;
    public readonly GameOutput Output;
    public readonly PathFinder PathFinder;
    public readonly TileConverter Converter;
    public readonly DescriptionsProvider DescriptionsProvider;
    public readonly EngineConfiguration Configuration;
    public readonly LevelDescription LevelDescription;
    public readonly GamePhysics Physics;

    public readonly EnemyEntityManager Enemies;
    public readonly BulletEntityManager Bullets;
    public readonly DamageEntityManager Damages;
    public readonly PlayerEntityManager Players;
    public readonly ObstacleEntityManager Obstacles;
    public readonly LootEntityManager Loots;
    public readonly PetEntityManager Pets;
    public readonly SpawnEntityManager Spawns;
    public readonly AttackLineEntityManager AttackLines;
    public readonly TrajectoryLineEntityManager TrajectoryLines;
    public readonly WallEntityManager Walls;
    public readonly BuddyEntityManager Buddies;

    /// <summary>The size of the level in tiles.</summary>
    public readonly int Width;
    public readonly int Height;

    /// <summary>Long enough for a ray to leave the level from anywhere.</summary>
    public readonly float RaycastLen;

    public readonly int RandomSeed;
    public readonly IEngineInputs Inputs;
    public readonly IEngineState EngineState;
    public readonly StateData StateData;
    public readonly DebugState DebugState = new();

    /// <summary>Every enemy that the level places, now or in a wave, by its object id; of two with one id, the later.</summary>
    public readonly Dictionary<int, LevelEnemyDescription> LevelEnemies = [];

    // Each step reads what earlier ones set: the physics world needs the level's size, and the managers' hooks need the physics.
    // The order of the managers gives them their numbers.
    public GameState(EngineContext context, int randomSeed)
    {
        DescriptionsProvider = context.Providers;
        Configuration = context.Configuration;
        LevelDescription = Configuration.LevelDescription;
        RandomSeed = randomSeed;

        var constants = DescriptionsProvider.Constants;
        StateData = new StateData
        {
            CombatEnemies = CollectLevelEnemies(),
            RemainingTickToOpenDoor = constants.DelayToOpenDoorTicks,
            RemainingTickToReadyOpenDoor = constants.DelayToReadyOpenDoorTicks,
            RemainingTickToExitWithoutEnterDoor = constants.DelayToExitWithoutEnterDoorTicks,
        };

        (Width, Height) = LevelDescription.Size is { X: >= 1 and <= MaxSide, Y: >= 1 and <= MaxSide } size
            ? (size.X, size.Y)
            : throw new ArgumentException($"A level is 1 to {MaxSide} tiles wide and high");
        RaycastLen = Math.Max(1.5f * Width, 1.5f * Height);

        Random = new GameRandom(randomSeed);
        Output = new GameOutput(context);
        Pool = new GamePool(StatePool);
        Converter = new TileConverter();
        PathFinder = new PathFinder(this, context);
        Physics = new GamePhysics(this, context);
        Inputs = context.Inputs;
        EngineState = context.State;

        Enemies = RegisterManager(new EnemyEntityManager(this));
        Bullets = RegisterManager(new BulletEntityManager(this));
        Damages = RegisterManager(new DamageEntityManager(this));
        Players = RegisterManager(new PlayerEntityManager(this));
        Obstacles = RegisterManager(new ObstacleEntityManager(this));
        Loots = RegisterManager(new LootEntityManager(this));
        Pets = RegisterManager(new PetEntityManager(this));
        Spawns = RegisterManager(new SpawnEntityManager(this));
        AttackLines = RegisterManager(new AttackLineEntityManager(this));
        TrajectoryLines = RegisterManager(new TrajectoryLineEntityManager(this));
        Walls = RegisterManager(new WallEntityManager(this));
        Buddies = RegisterManager(new BuddyEntityManager(this));

        Shared.RegisterComponent<SharedDebugIsDisableEnemyBehaviourComponent>();
        Shared.RegisterComponent<SharedPlayersDiePositionComponent>();
        Shared.RegisterComponent<SharedPlayerPassiveAbilitiesComponent>();
        Shared.RegisterComponent<SharedPlayersTotalHealthComponent>();
        Shared.RegisterComponent<SharedLootAvailableComponent>();
        Shared.RegisterComponent<LevelWaveComponent>();
    }

    internal override void AddTo(StateHash hash)
    {
        base.AddTo(hash);
        hash.Add((long)Random.State);
        StateData.AddTo(hash);
        Physics.AddTo(hash);
    }

    /// <summary>Fills <see cref="LevelEnemies"/> and counts those that must be fought.</summary>
    int CollectLevelEnemies()
    {
        var fighters = 0;
        var waves = LevelDescription.Waves ?? [];
        foreach (var enemy in (LevelDescription.Enemies ?? []).Concat(waves.SelectMany(wave => wave.Enemies ?? [])))
        {
            if (!float.IsFinite(enemy.X + enemy.Y))
                throw new ArgumentException($"The level places enemy {enemy.Id} nowhere: at {enemy.X}, {enemy.Y}");

            LevelEnemies[enemy.ObjectId] = enemy;
            var description = DescriptionsProvider.RequireEnemy(enemy.Id);
            if (description.NpcType != NpcType.Npc && !description.IgnoreToTarget)
                fighters++;
        }

        return fighters;
    }
}

public sealed class DebugState
{
    public bool IsDisableEnemyBehaviour;
}
