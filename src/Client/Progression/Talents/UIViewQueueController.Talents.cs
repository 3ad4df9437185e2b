namespace Game.UI.Views;

public sealed partial class UIViewQueueController
{
    void ShowRolledTalent() => uiConfig.MainMenu.View?.AbilitiesPage.AnnounceRolled(data => Insert(uiConfig.UpgradeTalentWindow, data));
}
