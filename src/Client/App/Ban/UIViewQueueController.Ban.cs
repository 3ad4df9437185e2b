namespace Game.UI.Views;

public sealed partial class UIViewQueueController
{
    void ShowBanPopup()
    {
        if (Game.Context.UserContext!.Resolve<UserProfileController>()!.Character is { Banned: true }) Insert(uiConfig.BanPermanentPopup);
    }
}
