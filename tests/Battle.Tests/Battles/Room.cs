using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;
using Kalvo.Engine.Providers;
using Simulation;

namespace Battle.Tests.Battles;

/// <summary>
/// A battle in code: set up the room, start it, then let it run. The hero stands near the lower edge; the exit is at the
/// upper one.
/// </summary>
sealed class Room
{
    readonly SimulatedHero simulatedHero = new();
    readonly Joystick joystick = new();
    Engine? engine;

    public KalvoDescriptions Data { get; init; } = BattleData.Create();

    public LevelDescription Level { get; init; } = new() { Size = new LevelSizeDescription { X = 11, Y = 16 } };

    public PlayerDescription Player { get; } = new()
    {
        UserId = new UserId("hero"), X = 5.5f, Y = 2.5f, Health = 100, TotalHealth = 100, Weapon = new Weapon { Id = BattleData.Bow },
    };

    public LevelModifiers Modifiers = new() { CoinsPercent = 1f, ExperiencePercent = 1f, Coins = 50, Experience = 20 };
    public LevelType LevelType = LevelType.Stage;
    public LootLimit? LootLimit { get; set; }
    public DropDescription[]? Drops { get; set; }
    public EngineEnvironment Environment = EngineEnvironment.Client;
    public int Seed = 1;

    /// <summary>All outputs so far, by their type's name and tick; the outputs themselves have gone back to their pool.</summary>
    public List<(int Tick, string Name)> Log { get; } = [];

    /// <summary>Called for every output while it can still be read.</summary>
    public event Action<Output>? OnOutput;

    public Engine Engine => engine ??= Create();

    public GameState State => ((EngineState)Engine.State).GameState;

    /// <summary>The hero, or the empty id when it is dead.</summary>
    public EntityId Hero => State.Players.GetEntityId(0);

    public int Health => State.Players.Healths[Hero].Health;

    public Room With(params PlayerPassiveAbility[] perks)
    {
        foreach (var perk in perks)
            Player.PlayerAbilities.AddAbilities(perk);
        return this;
    }

    public Room WithPet()
    {
        Player.Pets = [.. Player.Pets ?? [], new Pet { Id = BattleData.Pet }];
        return this;
    }

    /// <summary>A buddy with the hero's weapon and nothing else.</summary>
    public Room WithBuddy()
    {
        var buddy = new Buddy { Id = BattleData.Buddy, Weapon = Player.Weapon, Armor = { Id = -1 }, Totem1 = { Id = -1 }, Totem2 = { Id = -1 } };
        Player.Buddies = [.. Player.Buddies ?? [], buddy];
        return this;
    }

    public Room Put(int obstacle, params (int X, int Y)[] cells)
    {
        foreach (var (x, y) in cells)
            Level.Obstacles = [.. Level.Obstacles ?? [], new LevelObstacleDescription { ObjectId = NextObjectId(), Id = obstacle, X = x, Y = y }];
        return this;
    }

    public Room Place(int enemy, float x, float y, string? parameters = null)
    {
        Level.Enemies = [.. Level.Enemies ?? [], new LevelEnemyDescription { ObjectId = NextObjectId(), Id = enemy, X = x, Y = y, Params = parameters }];
        return this;
    }

    public Room Wave(int spawnDelay, bool byTimer, params (int Enemy, float X, float Y)[] enemies)
    {
        var wave = new EnemyWaveDescription
        {
            SpawnDelay = spawnDelay, SpawnByTimer = byTimer,
            Enemies = [.. enemies.Select(enemy => new LevelEnemyDescription { ObjectId = NextObjectId(), Id = enemy.Enemy, X = enemy.X, Y = enemy.Y })],
        };
        Level.Waves = [.. Level.Waves ?? [], wave];
        return this;
    }

    /// <summary>Runs that many ticks, or until the battle has ended.</summary>
    public Room Run(int ticks)
    {
        for (var i = 0; i < ticks && !Engine.State.IsExited; i++)
            Step();
        return this;
    }

    /// <summary>Runs until the condition is true; false when it isn't after that many ticks.</summary>
    public bool RunUntil(Func<Room, bool> condition, int atMost)
    {
        for (var i = 0; i < atMost && !condition(this) && !Engine.State.IsExited; i++)
            Step();
        return condition(this);
    }

    /// <summary>Lets the simulated hero play that many ticks, or until the battle has ended.</summary>
    public Room Play(int ticks)
    {
        for (var i = 0; i < ticks && !Engine.State.IsExited; i++)
        {
            joystick.Push(Engine, simulatedHero.Steer(State));
            Step();
        }

        return this;
    }

    public void Step()
    {
        Engine.FastForward(Engine.Tick + 1);
        TakeOutputs();
    }

    /// <summary>Queues an input for the next tick.</summary>
    public Room Add(Input input)
    {
        input.Tick = Engine.Tick + 1;
        Engine.Inputs.AddInput(input);
        return this;
    }

    /// <summary>Goes on with a battle that was lost: the hero is back in the next tick.</summary>
    public Room Revive()
    {
        Add(new PlayerReviveInput()).Engine.State.Continue();
        return this;
    }

    public EngineConfiguration Configure() => new()
    {
        Environment = Environment, RandomSeed = Seed, LevelDescription = Level, LevelType = LevelType, Modifiers = Modifiers,
        LootLimitation = LootLimit, DropProvider = new DropProvider(Drops), PlayersDescription = [Player], Providers = new DescriptionsProvider(Data),
    };

    Engine Create()
    {
        engine = new Engine(Configure());
        TakeOutputs();
        return engine;
    }

    void TakeOutputs()
    {
        while (!engine!.Outputs.IsEmpty)
        {
            var output = engine.Outputs.Dequeue();
            Log.Add((output.Tick, output.GetType().Name));
            OnOutput?.Invoke(output);
            engine.Outputs.ReleaseToPool(output);
        }
    }

    int NextObjectId() => (Level.Obstacles?.Length ?? 0) + (Level.Enemies?.Length ?? 0) + (Level.Waves?.Sum(wave => wave.Enemies!.Length) ?? 0) + 1;
}
