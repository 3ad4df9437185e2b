namespace Game.UI.Views;

public sealed class ShowRolledTalent : LobbyStep
{
    protected override void Show() => Views.MainMenu.View?.AbilitiesPage.AnnounceRolled(data => Queue.Insert(Views.UpgradeTalentWindow, data));
}
