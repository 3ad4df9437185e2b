using Game.Descriptions;
using Game.Presets;
using Game.UI.Presets;
using Game.Worlds.Components;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Platform;

namespace Game.Worlds;

/// <summary>
/// The loading of one world. When the loading screen is up, behaviour graphs, scene roots, presets and the level's enemies load side
/// by side, each holding a counter; when the last hold ends, the world starts. All of it ends with the world, also half way.
/// </summary>
sealed class WorldLoader(WorldHandler handler, EngineSnapshot? snapshot, Action<Exception> onFailure)
{
    [Inject] readonly Game game = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly WorldController worldController = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly ResourcesPath paths = null!;
    [Inject] readonly ResourceManager resources = null!;
    [Inject] readonly PrefabResourceManager prefabs = null!;
    [Inject] readonly PrefabResourceBundleManager enemyPrefabs = null!;
    [Inject] readonly EnemiesPrefabPreset enemiesPreset = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly BundleDescription bundle = null!;

    readonly Lifetime.Definition loading = handler.Lifetime.DefineNested("loading screen");
    KeepReference holds = null!;
    World world = null!;
    bool hasFailed;

    /// <summary>None until its controllers have started.</summary>
    public World? StartedWorld { get; private set; }

    // Null until the loading screen is up.
    public BattleSounds? Sounds => world?.Sounds;

    MissionLevel Level => handler.MissionLevel;
    MissionDescription? Mission => descriptions.GetMissionDescription(Level.ChapterMission);

    public void Start()
    {
        if (Mission?.Steps.ElementAtOrDefault(Level.Step.Index)?.Category == ChapterStepCategory.Boss)
            audio.PlayOneShot(AudioId.Boss_entrance);
        preloader.Open(loading.Lifetime, () => Try(Build));
    }

    /// <summary>Runs a step of the load, unless the load has failed or the world has ended: then the holds end too, and would call the last step.</summary>
    void Try(Action step)
    {
        if (hasFailed || handler.Lifetime.IsTerminated)
            return;

        try
        {
            step();
        }
        catch (Exception problem)
        {
            hasFailed = true;
            onFailure(problem);
        }
    }

    void Build()
    {
        var mission = Mission ?? throw new InvalidDataException($"There is no mission {Level.ChapterMission}");
        var levelNumber = mission.Steps.Take(Level.Step.Index - 1).Sum(step => step.LevelsToComplete) + Level.Step.LevelsCompleted;
        world = new World(injector, handler.Lifetime, Level, levelNumber);
        holds = new KeepReference(loading.Lifetime);
        holds.AddAction(() => Try(StartWorld));

        // Assets that are there already call back at once, so the counter is held until everything has been asked for.
        var asking = Hold();
        AwaitGraphs(Hold());
        LoadTemplate(prefabs.GetPrefab(paths.WorldPrefab), AddRoots);
        LoadPresets(mission);
        asking.Terminate();
    }

    Lifetime.Definition Hold()
    {
        var hold = loading.Lifetime.DefineNested();
        holds.Keep(hold.Lifetime);
        return hold;
    }

    async void AwaitGraphs(Lifetime.Definition hold)
    {
        var graphs = descriptions.BuildGraphs();
        await graphs.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        Try(graphs.GetAwaiter().GetResult);
        hold.Terminate();
    }

    void LoadTemplate(PrefabResourceManager.ResourceResult template, Action<PrefabResourceManager.ResourceResult>? onLoaded = null)
    {
        var hold = Hold();
        template.LoadAsync(hold.Lifetime, loaded =>
        {
            Try(() => onLoaded?.Invoke(loaded));
            hold.Terminate();
        });
    }

    void AddRoots(PrefabResourceManager.ResourceResult template)
    {
        var roots = template.Instantiate<WorldRoots>(game.Transform);
        injector.Inject(roots);
        world.LevelComponent = roots;
        world.Lifetime.AddAction(() =>
        {
            world.EnvironmentComponent.Live()?.Reset();
            roots.Object.Active = false;
            template.Release(roots);
        });
    }

    void LoadPresets(MissionDescription mission)
    {
        var hold = Hold();
        var batch = new ResourceBatchLoader(hold.Lifetime, resources, hold.Terminate);
        preloader.Open(hold.Lifetime, new ProgressProviderFunc("World Batch Loader", () => batch.Progress));
        Add<LevelPreset>(paths.GetChapterPreset(mission), LoadLevel);
        Add<BulletsPreset>(paths.BulletsPresetPath, preset => world.BulletsPreset = preset);
        Add<DamageTargetPreset>(paths.DamageTargetPresetPath, preset => world.DamageTargetPreset = preset);
        Add<PointAttackPreset>(paths.PointAttackPresetPath, preset => world.PointAttackPreset = preset);
        Add<TrajectoryLinesPreset>(paths.TrajectoryLinesPresetPath, preset => world.TrajectoryLinesPreset = preset);
        batch.Load();

        void Add<T>(string path, Action<T> take) where T : class =>
            batch.Add<T>(path, preset => Try(() => take(preset ?? throw new InvalidDataException($"There is no preset {path}"))));
    }

    void LoadLevel(LevelPreset preset)
    {
        var path = paths.GetLevel(world.MissionDescription, world.Step.Category, Level.LevelId);
        Log.Write(LogType.Log, $"Try to get {Level.Chapter.Id}/{Level.Mission.Id}, Category: {world.Step.Category}, LevelId: {Level.LevelId}");
        world.LevelsPreset = preset;
        world.LevelDescription = snapshot?.Snapshot.Configuration.LevelDescription
            ?? bundle.LevelPack.Read(path)
            ?? throw new InvalidDataException("LevelDescription not found at: " + path);

        var missing = Cast().Select(enemy => enemy.View).OfType<string>()
            .Distinct().Where(view => !preset.HasEnemyByIds(view) && !EnemyTemplate(view).IsCompleted).ToList();
        Log.Write(LogType.Log,
            missing.Count > 0 ? "WorldController.LoadEnemies " + string.Join(", ", missing) : "WorldController.LoadEnemies: no enemies to load");
        foreach (var view in missing)
            LoadTemplate(EnemyTemplate(view));
    }

    PrefabResourceManager.ResourceResult EnemyTemplate(string view) => enemyPrefabs.GetPrefab(paths.GetEnemy(view), enemiesPreset);

    /// <summary>Everyone who may appear in the level.</summary>
    List<EnemyDescription> Cast()
    {
        var provider = world.DescriptionsProvider;
        var cast = new EnemiesProvider().GetEnemies(world.LevelDescription, provider);
        if (Level.NpcIsActive)
            cast.Add(Array.Find(provider.Npcs, npc => npc.Type == Level.NpcType)
                ?? throw new InvalidDataException($"There is no character of type {Level.NpcType}"));
        if (world.IsSpawnNpc)
            cast.AddRange(provider.Npcs.Where(npc => npc.Type is EnemyType.Roulette or EnemyType.Demon or EnemyType.Dealer));
        return cast;
    }

    void StartWorld()
    {
        var environment = worldController.GetEnvironmentInstance(world.LevelsPreset)
            ?? throw new InvalidDataException($"{Level.ChapterMission} has no environment");
        world.EnvironmentComponent = environment;
        world.LevelComponent.Object.Active = true;
        world.InitializeContext(handler.WorldType, handler.PlayType, snapshot);
        if (world.Lifetime.IsTerminated)
            return;

        StartedWorld = world;
        worldController.WarmUp(world, Cast().Select(enemy => EnemyTemplate(enemy.View ?? "").Prefab?.Get<MonoPoolItem>()));
        world.Injector.Resolve<WorldExitController>()!.SubscribeOnExit(world.Lifetime, handler.ResolveExit);
        world.Injector.Resolve<WorldFinishController>()!.SubscribeOnFinish(world.Lifetime, handler.ResolveFinish);
        if (environment.IsReady)
        {
            Finish();
            return;
        }

        preloader.Open(loading.Lifetime.DefineNested().Lifetime, new ProgressProviderByTime("EnvironmentComponent", TimeSpan.FromSeconds(1)));
        environment.OnReady.Subscribe(loading.Lifetime, Finish);
    }

    void Finish()
    {
        SettleMemory();
        handler.ResolveReady();
        loading.Terminate();
    }

    /// <summary>The garbage collector moves surviving objects twice. It does so now, since in the battle that would hold a frame up for 10 to 20 ms.</summary>
    static void SettleMemory()
    {
        const int young = 1;
        GC.Collect(young);
        GC.Collect(young);
    }
}
