using Platform;

namespace Game;

/// <summary>The services that all others use. They start right after the list itself.</summary>
public sealed class Tools : IControllersCollection
{
    public Tools(Game game)
    {
        Game = game;
        Lifetime = game.Lifetime;
        Events = game.Object.Get<Events>(Find.Children)!.Init(Lifetime);
        Lifetime.AddAction(() => PrefabResourceManager?.Dispose());
    }

    public Game Game { get; }
    public Lifetime Lifetime { get; }
    public Events Events { get; }
    public PrefabResourceManager? PrefabResourceManager { get; private set; }

    public IEnumerable<Binding> Bindings() =>
    [
        new Binding(Events),
        new Binding(new ResourcesPath()),
        new Binding(PrefabResourceManager = new PrefabResourceManager()),
        new Binding(new PrefabResourceBundleManager()),
        new Binding(new ResourceManager()),
        new Binding(new PersistenceController()),
        new Binding(new CheatSettingModel()),
        new Binding(new GameFpsController()),
        new Binding(new TimerController()),
        new Binding(new GameReloaderController()),
        new Binding<IPreloader>(new PreloaderController()),
        new Binding(new ScreenShotController()),
    ];
}
