using Game.Controllers.States;
using Game.Net;
using Game.UI.Base.Components;
using Platform;

namespace Game;

/// <summary>
/// The services of the application. Their order counts: they start in it and end in reverse, and of two registrations of a type
/// the later is found.
/// </summary>
static class ApplicationBindings
{
    public static IEnumerable<Binding> Of(Game game) =>
    [
        new Binding(game),
        new Binding(new GlobalTouchController()),
        new Binding(game.Lifetime),
        new Binding(game.Injector),
        new Binding(game.Object.Get<UIRoots>(Find.Children)!),
        new Binding(new RpcController()),
        new Binding(new Tools(game)),
        new Binding<IStateManager>(new GameStateManager(game)),
        new Binding(new ServerMaintenanceController()),
        new Binding(new ClientVersionModel()),
        new Binding(new ServerAuthorizationController()),
        new Binding(new ServerAuthorizationModel()),
        new Binding<ISynchronizationContext>(new SynchronizationContextWrapper(SynchronizationContext.Current!)),
        new Binding(new PersistenceConverter()),
        new Binding(new ServicePopupController()),
        new Binding(new ServiceSpinnerController()),
        new Binding(new ToastController()),
        new Binding(new AdsPreloaderController()),
        new Binding(new RootPreloaderProvider()),
        new Binding(new NativePopupsController()),
    ];
}

/// <summary>What every other service uses. They start right after the list itself.</summary>
public sealed class Tools : IControllersCollection
{
    readonly Events events;

    public Tools(Game game)
    {
        Game = game;
        Lifetime = game.Lifetime;
        events = game.Object.Get<Events>(Find.Children)!.Init(Lifetime);
        Lifetime.AddAction(() => PrefabResourceManager?.Dispose());
    }

    public Game Game { get; }
    public Lifetime Lifetime { get; }
    public PrefabResourceManager? PrefabResourceManager { get; private set; }

    public IEnumerable<Binding> Bindings() =>
    [
        new Binding(events),
        new Binding(new ResourcesPath()),
        new Binding(PrefabResourceManager = new PrefabResourceManager()),
        new Binding(new ResourceManager()),
        new Binding(new PersistenceController()),
        new Binding(new TimerController()),
        new Binding<IPreloader>(new PreloaderController()),
    ];
}
