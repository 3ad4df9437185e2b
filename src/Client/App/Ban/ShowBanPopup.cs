namespace Game.UI.Views;

public sealed class ShowBanPopup : LobbyStep
{
    [Inject] readonly BanController ban = null!;

    protected override void Show()
    {
        if (ban.IsBanned && !ban.IsTold)
            Queue.Insert(Views.BanPermanentPopup);
    }
}
