using Game.Analytics;
using Game.Descriptions;
using Game.Net;
using Game.Sessions;
using Game.Shop;
using Game.Social;
using Game.Tutorials;
using Game.UI;
using Game.UI.Base.Components;
using Game.Utils.InstanceManagement;
using Game.Worlds;

namespace Game;

/// <summary>The scope of the player: services that need the player's data. It opens when the loaders are done and ends with the run.</summary>
public sealed class UserContext : IControllersCollection
{
    readonly Injector injector;
    readonly Signal onReady;

    public UserContext(Game game, IInjector parent)
    {
        Game = game;
        injector = new Injector(parent);
        Lifetime = game.Lifetime.DefineNested(nameof(UserContext)).Lifetime;
        onReady = new Signal(Lifetime);
    }

    public Game Game { get; }
    public Lifetime Lifetime { get; }
    public ISignalSubsribe OnReady => onReady;
    public bool IsReady { get; private set; }

    public T? Resolve<T>() => injector.Resolve<T>();

    /// <summary>Runs the action when the scope has started; at once when it has.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action? action)
    {
        if (IsReady)
            action?.Invoke();
        else if (action != null)
            onReady.Subscribe(lifetime, action);
    }

    public IEnumerable<Binding> Bindings() =>
    [
        new Binding(new IAPController()),
        new Binding(new UIConfig(injector.Resolve<UIRoots>()!)),
        new Binding<IItemDescriptionProvider>(new DefaultItemDescriptionProvider()),
        new Binding(new UserStateBindingInitializer()),
        new Binding(new GameSettingsCache()),
        new Binding(new ProfileEquipmentDtoToEquipmentDataConverter()),
        new Binding(new ClanMemberDtoToBuddyConverter()),
        new Binding(new SessionResultToBattleStatisticsDto()),
        new Binding(new TutorialModel()),
        new Binding(new SessionIsNewGameModel()),
        new Binding(new CompletedLevelsModel()),
        new Binding(new SessionHealthModel()),
        new Binding(new SessionHealthController()),
        new Binding(new SessionBuddyModel()),
        new Binding(new SessionBuddyController()),
        new Binding(new SessionCoinModel()),
        new Binding(new SessionCoinController()),
        new Binding(new SessionCrystalController()),
        new Binding(new SessionCrystalModel()),
        new Binding(new SessionLevelModel()),
        new Binding(new SessionLevelController()),
        new Binding(new SessionStartController()),
        new Binding(new StageSummaryModel()),
        new Binding(new WorldLootLimitationController()),
        new Binding<IPrefabInstanceFactory>(new PooledPrefabInstanceFactory()),
        new Binding(new WorldController()),
        new Binding(new SessionOptionsModel()),
        new Binding(new SessionOptionsController()),
        new Binding(new GameSessionController()),
        new Binding(new GameSessionModel()),
        new Binding(new SessionReviveController()),
        new Binding<IWorldControl>(new GameWorldControlProxy()),
        new Binding<IUiControl>(new GameUiControlProxy()),
        new Binding<IHealthBar>(new GameUIHealthBarProxy()),
        new Binding(new WorldPassiveAbilityController()),
        new Binding(new StageSummaryToSessionLootConverter()),
        new Binding(new SessionResultStorage<SessionResult>()),
        new Binding(new SessionLootDepositController()),
        new Binding(new HeroStatsCalculator()),
        new Binding(new UIBarController()),
        new Binding(new AbilityToDescriptionConverter()),
        new Binding(new ItemDataToItemDtoConverter()),
        new Binding(new EquipmentDataToProfileEquipmentDto()),
        new Binding(new UIErrorMessageController()),
        new Binding(new UserProfileController()),
        new Binding(new MailController()),
        new Binding(new QuestController()),
        new Binding(new LateGoodsController()),
        new Binding(new VideoClaimModel()),
        new Binding(new VideoClaimController()),
        new Binding(new RewardedVideoController()),
        new Binding(new GameSessionAnalyticsController()),
        new Binding(new PurchaseController()),
        new Binding(new BankOffersController()),
        new Binding(new TriggeredOfferController()),
        new Binding(new CalendarShowModel()),
        new Binding(new CalendarRewardController()),
        new Binding(new ChestController()),
        new Binding(new ProductMovementAnalyticsController()),
        new Binding(new PurchaseProductAnalyticsController()),
        new Binding(new ClanAnalyticsController()),
        new Binding(new EquipmentMovementAnalyticsController()),
        new Binding(new LocalNotificationController()),
        new Binding(new EquipmentRewardController()),
        new Binding(new LootBagDtoToLootDescriptorConverter()),
        new Binding(new TournamentAnalyticsController()),
        new Binding(new SocialController()),
        new Binding(new TutorialController()),
        new Binding(new StopTappingHintController()),
        new Binding(new TutorialControllerOld()),
        new Binding(new TutorialProgressController()),
        new Binding(new BattleTutorialOrchestrator()),
        new Binding(new TutorialHintController()),
        new Binding(new TutorialSequenceController()),
        new Binding(new AvatarController()),
        new Binding(new UIHudEffectBlocker()),
        new Binding(new ReviveAdsController()),
    ];

    public static class Initializer
    {
        public static void Initialize(UserContext context)
        {
            var ui = new UIContext(context, context.injector);
            context.injector.ToValue(ui);
            ControllersInitializer.Initialize(context, context.injector);
            UIContext.Internal.Initialize(ui);
            context.IsReady = true;
            context.onReady.Fire();

            // It is the application's service, but the models that it changes belong to this scope.
            context.injector.Inject(context.Resolve<InventoryDeltaController>());
        }
    }
}
