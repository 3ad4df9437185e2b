using Game;
using Game.Core;
using Game.UI;

namespace Client.Tests.App;

/// <summary>Services rely on the order in which they start. Here each has its place.</summary>
public class BindingOrderTests : ClientTest
{
    const string ApplicationOrder = """
        Game FrameRateController GlobalTouchController ApplicationLogController Lifetime Injector UIRoots CheatSettingModel RpcController Tools
        PellucorInitializer AudioController GameStateManager PresetLoaderController KalvoDescriptionsLoaderController GameSettingsLoader
        BundleDescriptionLoader ServerMaintenanceController ClientVersionModel ABConfigurationController ServerAuthorizationController
        OrvellIdController ServerAuthorizationModel ServerChangesController SynchronizationContextWrapper PersistenceConverter ILogger
        LoggerController InventoryDeltaController AnalyticsContext MarketingAnalyticsController OutputAnalyticsProxy MobileNotificationsController
        PrivacyPolicyController ServicePopupController ServiceSpinnerController QualityController ElementProviderController ElementCache
        ToastController AdsPreloaderController RootPreloaderProvider StorageFreeSpaceController ComicsBundleLoadingController
        AssetsBundleCachingController ResidentBundlesController NativePopupsController FirstStartController AnalyticsKeyValueProxyController
        AnalyticsTimeTrackerController BundleProgressAnalytics
        """;

    const string ToolsOrder = """
        Events ResourcesPath PrefabResourceManager PrefabResourceBundleManager ResourceManager PersistenceController CheatSettingModel
        GameFpsController TimerController GameReloaderController PreloaderController DebugUtilsController ScreenShotController
        """;

    const string PlayerOrder = """
        IAPController UIConfig DefaultItemDescriptionProvider UserStateBindingInitializer GameSettingsCache
        ProfileEquipmentDtoToEquipmentDataConverter ClanMemberDtoToBuddyConverter SessionResultToBattleStatisticsDto TutorialModel
        SessionIsNewGameModel CompletedLevelsModel SessionHealthModel SessionHealthController SessionBuddyModel SessionBuddyController
        SessionCoinModel SessionCoinController SessionCrystalController SessionCrystalModel SessionLevelModel SessionLevelController
        SessionStartController StageSummaryModel WorldLootLimitationController PooledPrefabInstanceFactory WorldController SessionOptionsModel
        SessionOptionsController GameSessionController GameSessionModel GameSessionCameraController SessionReviveController GameWorldControlProxy
        GameUiControlProxy GameUIHealthBarProxy WorldPassiveAbilityController StageSummaryToSessionLootConverter SessionResultStorage
        SessionLootDepositController HeroStatsCalculator UIBarController AbilityToDescriptionConverter ItemDataToItemDtoConverter
        EquipmentDataToProfileEquipmentDto UIErrorMessageController UserProfileController MailController QuestController LateGoodsController
        VideoClaimModel VideoClaimController RewardedVideoController
        GameSessionAnalyticsController PurchaseController BankOffersController TriggeredOfferController CalendarShowModel CalendarRewardController
        ChestController ProductMovementAnalyticsController PurchaseProductAnalyticsController ClanAnalyticsController
        EquipmentMovementAnalyticsController LocalNotificationController EquipmentRewardController LootBagDtoToLootDescriptorConverter
        TournamentAnalyticsController SocialController TutorialController StopTappingHintController TutorialControllerOld TutorialProgressController
        BattleTutorialOrchestrator TutorialHintController TutorialSequenceController AvatarController UIHudEffectBlocker ReviveAdsController
        """;

    const string InterfaceOrder = """
        Bindings UIOpenWindowsHandler UIController GameEntryGiftsController UIViewQueueController UIGameStateController UIRenderTextureController
        SpineAnimationController IconProvider GameSessionRestoreController RateUsController BanController ConsoleActivator LobbyMapController
        MissionLauncher ClanActions SocialButtonBubbleModel UIMultitouchController LevelUpLock GoldExchange
        NewLevelsController
        """;

    [Fact]
    public void The_lists_keep_their_order()
    {
        Start();
        AssertOrder(InterfaceOrder, Ui.Resolve<UIContext.Internal.Bindings>()!);
        AssertOrder(PlayerOrder, Program.UserContext!);
        AssertOrder(ToolsOrder, Service<Tools>());
        AssertOrder(ApplicationOrder, Program);
    }

    static void AssertOrder(string order, IControllersCollection list)
    {
        var names = list.Bindings().Select(binding => binding.Implementation.GetType().Name.Split('`')[0]).ToList();
        Assert.Equal(order.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(names.Contains), names);
    }
}
