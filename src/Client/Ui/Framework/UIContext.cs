using Game.Sessions;
using Game.Shop;
using Game.Social;
using Game.UI.Base.Controllers;
using Game.UI.Map;
using Game.UI.Views;

namespace Game.UI;

/// <summary>The scope of the interface, inside the player's. It sees the player's services; they reach its own through <see cref="Resolve{T}"/>.</summary>
public sealed class UIContext
{
    readonly Injector injector;
    readonly ReadySignal ready;

    public UIContext(UserContext userContext, IInjector parent)
    {
        UserContext = userContext;
        injector = new Injector(parent);
        Lifetime = userContext.Lifetime.DefineNested(nameof(UIContext)).Lifetime;
        ready = new ReadySignal(Lifetime);
    }

    public UserContext UserContext { get; }
    public Lifetime Lifetime { get; }
    public bool IsReady => ready.IsReady;

    public T? Resolve<T>() => injector.Resolve<T>();

    /// <summary>Runs the action when the interface has started; at once when it has.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action) => ready.ExecuteOnReady(lifetime, action);

    public static class Internal
    {
        public static void Initialize(UIContext context)
        {
            ControllersInitializer.Initialize(new Bindings(context.Lifetime), context.injector);
            context.ready.SetReady();
        }

        internal sealed class Bindings(Lifetime lifetime) : IControllersCollection
        {
            public Lifetime Lifetime => lifetime;

            IEnumerable<Binding> IControllersCollection.Bindings() =>
            [
                new Binding(this),
                new Binding(new UIOpenWindowsHandler()),
                new Binding(new UIController()),
                new Binding(new GameEntryGiftsController()),
                new Binding(new LateGoodsAnnouncer()),
                new Binding(new UIViewQueueController()),
                new Binding(new UIGameStateController()),
                new Binding(new UIRenderTextureController()),
                new Binding(new SpineAnimationController()),
                new Binding(new IconProvider()),
                new Binding(new GameSessionRestoreController()),
                new Binding(new RateUsController()),
                new Binding(new BanController()),
                new Binding(new ConsoleActivator()),
                new Binding(new LobbyMapController()),
                new Binding(new MissionLauncher()),
                new Binding(new ClanActions()),
                new Binding(new SocialButtonBubbleModel()),
                new Binding(new UIMultitouchController()),
                new Binding(new SessionResultWindow.LevelUpLock()),
                new Binding(new GoldExchange()),
                new Binding(new NewLevelsController()),
            ];
        }
    }
}
