using Game.Controllers.States;
using Game.Descriptions;
using Game.Presets;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds;

/// <summary>Turns a level of a mission into a running world. There is one world at a time; its surroundings are kept for the next one.</summary>
public sealed class WorldController : Controller
{
    [Inject] readonly Game game = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPrefabInstanceFactory instanceFactory = null!;

    Signal<IWorldHandler> onLoadFailed = null!;
    Lifetime.Definition? definition;
    WorldLoader? loader;
    (LevelPreset Preset, LevelEnvironmentComponent Instance)? environment;
    WorldWarmUp? warmUp;

    /// <summary>The world that runs; none while one loads.</summary>
    public World? World => definition is { IsTerminated: false } ? loader?.StartedWorld : null;

    /// <summary>The sounds of the world that runs or loads.</summary>
    public BattleSounds? Sounds => loader?.Sounds;

    /// <summary>A world could not be built. It has ended, and the lobby follows.</summary>
    public ISignalSubsribe<IWorldHandler> OnLoadFailed => onLoadFailed;

    public IWorldControl? GetPlayer() => World?.Control;

    /// <summary>Ends the present world and begins to load another, behind the loading screen.</summary>
    /// <param name="snapshot">A recorded battle to show in place of a live one.</param>
    public IWorldHandler Load(
        MissionLevel missionLevel, EngineSnapshot? snapshot = null, WorldType worldType = WorldType.Default, PlayType playType = PlayType.Default)
    {
        Unload();
        Log.Write(LogType.Log, $"WorldController.Load {missionLevel.Chapter.Id}");
        definition = Lifetime.DefineNested(nameof(WorldController));
        var handler = new WorldHandler(definition, missionLevel, worldType, playType);
        loader = new WorldLoader(handler, snapshot, problem => Fail(handler, problem));
        injector.Inject(loader);
        loader.Start();
        return handler;
    }

    public void Unload()
    {
        loader = null;

        // A part that fails at its end must not keep the player from the next room or the lobby.
        if (definition != null)
            Guard.Run(definition.Terminate);
    }

    /// <summary>The surroundings of a preset: those of the last world if it had the same. None when their template is missing.</summary>
    public LevelEnvironmentComponent? GetEnvironmentInstance(LevelPreset preset)
    {
        if (environment?.Preset == preset)
            return environment.Value.Instance;

        UnloadEnvironment();
        if (preset.EnvironmentResource.Asset?.Get<LevelEnvironmentComponent>() is not { } template)
            return null;

        environment = (preset, Scene.Create(template, game.Transform));
        return environment.Value.Instance;
    }

    public void UnloadEnvironment()
    {
        Scene.Destroy(environment?.Instance.Object);
        environment = null;
        warmUp = null;
    }

    /// <summary>Shows what the world may need and no world in these surroundings has needed yet; the loading screen must be up.</summary>
    public void WarmUp(World world, IEnumerable<MonoPoolItem?> cast)
    {
        if (warmUp == null)
            injector.Inject(warmUp = new WorldWarmUp());
        warmUp.Show(world, cast);
    }

    protected override void OnPreinitialize() => onLoadFailed = new(Lifetime);

    protected override void OnInitialize() => stateManager.SubscribeOnChanged(Lifetime, _ => UnloadUnusedEnvironment());

    protected override void OnDispose() => UnloadEnvironment();

    /// <summary>Outside a battle nothing needs the surroundings any more, once the world is gone.</summary>
    public void UnloadUnusedEnvironment()
    {
        if (environment == null || stateManager.State.Is(GameState.PlayBase) || definition is { IsTerminated: false })
            return;

        UnloadEnvironment();

        // Destroyed things are gone with the end of the frame.
        FrameLoop.Post(FrameLoop.Host.FreeMemory);
    }

    // Not at once: a load can fail inside the call that began it, and its caller must have the handler first.
    void Fail(WorldHandler handler, Exception problem)
    {
        Log.Exception(problem);
        FrameLoop.Post(() =>
        {
            if (handler.Lifetime.IsTerminated)
                return;

            instanceFactory.QueueDestroy();
            Unload();
            onLoadFailed.Fire(handler);
            stateManager.SetState(GameState.Menu, usePreloader: true);
        });
    }
}
