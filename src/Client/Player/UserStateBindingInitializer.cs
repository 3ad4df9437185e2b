using Game.Social;

namespace Game;

/// <summary>The player's models and their controllers, as one entry of the player's scope. A model comes before the controllers that use it.</summary>
public sealed class UserStateBindingInitializer : Controller, IControllersCollection
{
    public IEnumerable<Binding> Bindings() =>
    [
        new Binding(new ClanBuddyModel()),
        new Binding(new UserModel()),
        new Binding(new UserTalentModel()),
        new Binding(new UserEquipmentModel()),
        new Binding(new UserChestMaterialModel()),
        new Binding(new UserPlayerModel()),
        new Binding(new UserSlotsModel()),
        new Binding(new UserChapterModel()),
        new Binding(new UserPassiveAbilityModel()),
        new Binding(new RandomAbilityModel()),
        new Binding(new UserCacheDataModel()),
        new Binding(new UserOffersModel()),
        new Binding(new UserEnergyController()),
        new Binding(new UserExperienceController()),
        new Binding(new UserEquipmentController()),
        new Binding(new UserCrystalController()),
        new Binding(new UserGoldController()),
        new Binding(new UserTalentController()),
        new Binding(new UserChestMaterialController()),
        new Binding(new UserCampaignController()),
        new Binding(new UserPassiveAbilityController()),
        new Binding(new UserCachDataController()),
        new Binding(new UserClanModel()),
        new Binding(new UserClanController()),
        new Binding(new ClanBuddyController()),
        new Binding(new UserClanChatController()),
        new Binding(new UserClanEnergyController()),
        new Binding(new UserClanRequestController()),
        new Binding(new UserOnlineTimeRewardController()),
        new Binding(new UserClanTournamentsController()),
        new Binding(new PvpTournamentsController()),
        new Binding(new PushNotificationsController()),
        new Binding(new LadderController()),
    ];
}
