using Game.Core;
using Game.UI;
using Game.UI.Base.Other;
using Game.UI.Views;

namespace Journeys.Tests;

/// <summary>What changes while a window is open must show there; the check of the screen finds what does not.</summary>
public class OpenWindowJourneys : Journey
{
    UserModel User => Player.Service<UserModel>();
    UserCampaignController Campaign => Player.Service<UserCampaignController>();

    [Fact]
    public void Every_window_follows_the_balances_and_the_time()
    {
        Server.Switch("TokenLifetime", TimeSpan.FromDays(100));
        Player.Start(Account.Ready.ChapterDone(1).InClan().Energy(3));
        var views = Player.Service<UIConfig>();
        Action[] openings =
        [
            () => views.MissionRewardsPopup.Open(new() { chapterId = Campaign.CurrentChapterId, missionId = Campaign.CurrentMissionId }),
            () => views.DungeonPopup.Open(new(Campaign.CurrentChapterId, Campaign.CurrentMissionId)),
            () => views.ReplicaGameModeWindow.Open(new(Campaign.CurrentChapterId, Campaign.CurrentMissionId)),
            () => views.BuyEnergyPopup.Open(), () => views.BankWindow.Open(), () => views.TimeProgressPupup.Open(),
            () => views.LadderStartCompetitionPopup.Open(), () => views.PvpStartCompetitionPopup.Open(),
            .. Enum.GetValues<MenuPageType>().Select(page => (Action)(() => Player.GoTo(page))),
        ];
        foreach (var open in openings)
        {
            open();
            Player.Pass(1);
            foreach (var amount in (int[])[20_000, 0])
            {
                foreach (var balance in (ValueSubscriber<int>[])[User.Gold, User.Crystal, User.Energy])
                    balance.Current = amount;
                Player.Pass(0.5);
            }

            Player.Skip(TimeSpan.FromHours(9));
            Player.Pass(2);
            views.MainMenu.Controller.CloseAll(UICloseParams.PopupAndWindowAndTopWindow);
        }
    }
}
