using System.Numerics;
using Game.Descriptions;
using Game.Presets;
using Game.Sessions;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Providers;

namespace Game.Worlds;

/// <summary>One level while it is played: what was loaded for it, and the scope of its controllers.</summary>
public sealed class World : IControllersCollection
{
    [Inject] readonly GDDescriptions gdDescriptions = null!;
    [Inject] readonly IPrefabInstanceFactory instanceFactory = null!;

    /// <param name="currentLevel">A running number of the level in its mission.</param>
    public World(IInjector userInjector, Lifetime lifetime, MissionLevel missionLevel, int currentLevel)
    {
        MissionLevel = missionLevel;
        CurrentLevel = currentLevel;
        Injector = new Injector(userInjector);
        Injector.Inject(this);
        Lifetime = lifetime.DefineNested(nameof(World)).Lifetime;
        instanceFactory.TrackLifeTime(Lifetime);
    }

    public Lifetime Lifetime { get; }
    public IInjector Injector { get; }
    public MissionLevel MissionLevel { get; }
    public int CurrentLevel { get; }
    public int PlayerIndex => 0;
    public WorldState State { get; } = new();
    public BattleSounds Sounds { get; } = new();

    public MissionDescription MissionDescription => gdDescriptions.GetMissionDescription(MissionLevel.ChapterMission)!;
    public ChapterStepDescription Step => MissionDescription.Steps[MissionLevel.Step.Index];
    public KalvoDescriptions Descriptions => gdDescriptions.Descriptions;
    public DescriptionsProvider DescriptionsProvider => gdDescriptions.DescriptionsProvider;
    public bool IsTutorial => MissionLevel.Chapter.Type == ChapterType.Tutorial;
    public bool IsLastMission => MissionDescription.Steps.Length == MissionLevel.Step.Index + 1;

    /// <summary>A character who offers a wheel for an advert may appear when the room is won.</summary>
    public bool IsSpawnNpc => IsLastMission && !IsTutorial;

    public LevelType LevelType => Step.Category switch
    {
        ChapterStepCategory.Tutorial => LevelType.Tutorial,
        ChapterStepCategory.Boss => LevelType.Boss,
        ChapterStepCategory.Angels => LevelType.Angles,
        _ => LevelType.Stage,
    };

    // Filled while the world loads.
    public WorldRoots LevelComponent { get; set; } = null!;
    public LevelEnvironmentComponent EnvironmentComponent { get; set; } = null!;
    public LevelDescription LevelDescription { get; set; } = null!;
    public LevelPreset LevelsPreset { get; set; } = null!;
    public BulletsPreset BulletsPreset { get; set; } = null!;
    public DamageTargetPreset DamageTargetPreset { get; set; } = null!;
    public PointAttackPreset PointAttackPreset { get; set; } = null!;
    public TrajectoryLinesPreset TrajectoryLinesPreset { get; set; } = null!;

    // There from InitializeContext on.
    public WorldType WorldType { get; private set; }
    public WorldToScene WorldToScene { get; private set; }
    public EngineConfiguration EngineConfiguration { get; private set; } = null!;
    public IWorldControl Control { get; private set; } = null!;
    public bool IsSnapshot => EngineConfiguration.Environment.IsSnapshot();

    public void StopWorld() => Control.Pause();

    public void PlayWorld() => Control.Play();

    /// <summary>Sets the battle up, or the replay of one, and starts the controllers; the first tick has run when it returns.</summary>
    public void InitializeContext(WorldType worldType, PlayType playType, EngineSnapshot? snapshot)
    {
        WorldType = worldType;
        var configurator = new WorldConfigurator(this);
        Injector.Inject(configurator);
        EngineConfiguration = snapshot?.Build() ?? configurator.Build(playType);
        LevelDescription = EngineConfiguration.LevelDescription;
        SetScene();

        Control = new WorldEngineController(IsTutorial ? new WorldTutorialCommandProcessor(Injector) : new WorldCommandProcessor(Injector));
        ControllersInitializer.Initialize(this, Injector);
    }

    public IEnumerable<Binding> Bindings() =>
    [
        new Binding(this),
        new Binding(Lifetime),
        new Binding(Injector),
        new Binding(LevelsPreset),
        new Binding(BulletsPreset),
        new Binding(DamageTargetPreset),
        new Binding(PointAttackPreset),
        new Binding(LevelComponent),
        new Binding(LevelDescription),
        new Binding<IWorldControl>(Control),
        new Binding(new WorldInputController()),
        new Binding(new WorldIntroController()),
        new Binding(new WorldViewController()),
        new Binding(new WorldPlayersController()),
        new Binding(new WorldExitController()),
        new Binding(new WorldFinishController()),
        new Binding(new WorldTimeController()),
        new Binding(new LootIdToLootPrefabIdConverter()),
        new Binding(new FloatingTextComponent.Crowd()),
        new Binding(new WorldExperienceDepositor()),
        new Binding(new WorldLootDepositor()),
        new Binding(new WorldReviveController()),
        new Binding(new WorldAnalyticController()),
        new Binding(new BattleStatisticsController()),
        new Binding(new DebugBattleStatisticsController()),
        new Binding(new DebugBattleStatisticsToWorldStateWriter()),
    ];

    void SetScene()
    {
        WorldToScene = new(EnvironmentComponent.IsPerspective);
        LevelComponent.WorldToScene = WorldToScene;
        LevelComponent.Obstacles.LocalScale = Vector3.One.GetViewFixed(WorldToScene);
        EnvironmentComponent.Init(Lifetime);
        EnvironmentComponent.Transform.LocalScale = Vector3.One.GetViewFixed(WorldToScene);
        EnvironmentComponent.SetSize(LevelDescription.Size.X, LevelDescription.Size.Y);
        EnvironmentComponent.CloseDoor();
    }
}
