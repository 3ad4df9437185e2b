using Game.Analytics;
using Game.Controllers.States;
using Game.Net;
using Game.Tutorials;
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
        new Binding(new FrameRateController()),
        new Binding(new GlobalTouchController()),
        new Binding(new ApplicationLogController()),
        new Binding(game.Lifetime),
        new Binding(game.Injector),
        new Binding(game.Object.Get<UIRoots>(Find.Children)!),
        new Binding(new CheatSettingModel()),
        new Binding(new RpcController()),
        new Binding(new Tools(game)),
        new Binding(new PellucorInitializer()),
        new Binding(new AudioController()),
        new Binding<IStateManager>(new GameStateManager(game)),
        new Binding(new PresetLoaderController()),
        new Binding(new KalvoDescriptionsLoaderController()),
        new Binding(new GameSettingsLoader()),
        new Binding(new BundleDescriptionLoader()),
        new Binding(new ServerMaintenanceController()),
        new Binding(new ClientVersionModel()),
        new Binding(new ABConfigurationController()),
        new Binding(new ServerAuthorizationController()),
        new Binding(new OrvellIdController()),
        new Binding(new ServerAuthorizationModel()),
        new Binding(new ServerChangesController()),
        new Binding<ISynchronizationContext>(new SynchronizationContextWrapper(SynchronizationContext.Current!)),
        new Binding(new PersistenceConverter()),
        new Binding(new LoggerController()),
        new Binding<IInventoryUpdates>(new InventoryDeltaController()),
        new Binding(game.Analytics),
        new Binding(new MarketingAnalyticsController()),
        new Binding(new OutputAnalyticsProxy()),
        new Binding(new MobileNotificationsController()),
        new Binding(new PrivacyPolicyController()),
        new Binding(new ServicePopupController()),
        new Binding(new ServiceSpinnerController()),
        new Binding(new QualityController()),
        new Binding<IElementProvider>(new ElementProviderController()),
        new Binding(new ElementCache()),
        new Binding(new ToastController()),
        new Binding(new AdsPreloaderController()),
        new Binding(new RootPreloaderProvider()),
        new Binding(new StorageFreeSpaceController()),
        new Binding(new ComicsBundleLoadingController()),
        new Binding(new AssetsBundleCachingController()),
        new Binding(new ResidentBundlesController()),
        new Binding(new NativePopupsController()),
        new Binding(new FirstStartController()),
        new Binding(new AnalyticsKeyValueProxyController()),
        new Binding(new AnalyticsTimeTrackerController()),
        new Binding(new BundleProgressAnalytics()),
    ];
}
