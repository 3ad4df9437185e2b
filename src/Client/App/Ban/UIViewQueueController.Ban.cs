namespace Game.UI.Views;

public sealed partial class UIViewQueueController
{
    [Inject] readonly BanController ban = null!;

    void ShowBanPopup()
    {
        if (ban.IsBanned) Insert(uiConfig.BanPermanentPopup);
    }
}
