namespace Game.UI.Views;

public sealed partial class UIViewQueueController
{
    [Inject] readonly UserProfileController userProfile = null!;

    void ShowWelcomeBackPopup()
    {
        if (userProfile.Character is { ReturnRewardAvailable: true }) Insert(uiConfig.WelcomeBackPopup);
    }
}
