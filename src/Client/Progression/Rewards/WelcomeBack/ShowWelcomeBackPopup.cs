namespace Game.UI.Views;

public sealed class ShowWelcomeBackPopup : LobbyStep
{
    [Inject] readonly UserProfileController userProfile = null!;

    protected override void Show()
    {
        if (userProfile.Character is { ReturnRewardAvailable: true })
            Queue.Insert(Views.WelcomeBackPopup);
    }
}
