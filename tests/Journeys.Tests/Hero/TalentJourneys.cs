using Game.UI;
using Game.UI.Views;

namespace Journeys.Tests;

public class TalentJourneys : HeroJourney
{
    int LevelsOnServer => Player.OnServer.Talents.SumTalentLevel;

    [Fact]
    public void A_talent_is_rolled_and_rolled_again_for_a_video_and_only_the_last_one_stays()
    {
        StartAt(MenuPageType.Talents, Account.Ready.Level(8).Gold(20_000));
        var gold = Player.OnServer.Inventory.Gold;
        Assert.Contains("!", Sight.TextsIn("Talents page"));
        Player.Picture("Wheel");
        Player.DoubleTap("Roll");
        Player.Picture("Spinning", after: 1.2);
        Player.Back();
        Player.Picture("Growing", after: 2.5);
        Assert.False(Player.Sees<InfoPopup>());
        var first = Player.See<UpgradeTalentWindow>().Data!.TalentItem.Type;
        Assert.Equal(TalentWheel.AngleOf(first) - 1440, Player.See<TalentWheel>().ArrowAngle, 0.01);
        Player.Picture("Grown", after: 2);
        Player.Tap(ScriptLocalization.Button_Continue);
        Player.Until(() => LevelsOnServer == 1);
        Assert.Equal(gold - Server.Settings.TalentLevelupInfo[0].Price, Player.OnServer.Inventory.Gold);

        Player.Tap("Roll");
        Player.Tap(ScriptLocalization.TalentUp_Reroll);
        Player.Until(() => !Player.Sees<UpgradeTalentWindow>(), seconds: 20);
        var again = Player.See<UpgradeTalentWindow>();
        Assert.False(again.CanToReroll);
        Assert.Equal(again.Data!.TalentItem.Type == first ? 2 : 1, again.Data.TalentItem.Level);
        Player.Back();
        Player.Until(() => again.EnableTapToCloseWindow);
        Player.Back();
        Player.Until(() => LevelsOnServer == 2 && !Player.See<TalentMenuPage>().IsAnimationOn);
        Assert.Equal(2, Player.Service<UserTalentController>().LevelReachedCount);

        Player.Tap($"Talent{first}");
        Player.Picture("Tooltip");
        Assert.True(Player.Sees<ToolTipItem>());
        Player.Back();
        Player.Until(() => !Player.Sees<ToolTipItem>());
    }

    [Fact]
    public void A_paid_roll_that_the_end_of_the_game_cut_off_is_shown_before_any_price()
    {
        StartAt(MenuPageType.Talents, Account.Ready.Level(8).Gold(20_000));
        var gold = Player.OnServer.Inventory.Gold - Server.Settings.TalentLevelupInfo[0].Price;
        Player.Tap("Roll");
        Player.Until(() => Player.OnServer.Inventory.Gold == gold);
        Player.Pass(1);
        Player.Kill();

        Player.Start();
        Player.See<UpgradeTalentWindow>();
        Player.Picture("AfterKill", after: 2);
        Player.Quit();
        Player.Start();
        Player.See<UpgradeTalentWindow>();

        // While its confirmation is refused, the page shows it again.
        Server.SetFaults(new { Path = "*/talents/confirm", Code = (int)ErrorCode.UnknownError, Calls = 1 });
        Player.Tap(ScriptLocalization.Button_Continue);
        Player.SeeNo<UpgradeTalentWindow>();
        Player.GoTo(MenuPageType.Talents);
        Player.Tap(ScriptLocalization.Button_Continue);
        Player.Until(() => LevelsOnServer == 1 && !Player.See<TalentMenuPage>().IsAnimationOn);
        Assert.Equal((gold, 1), (Player.OnServer.Inventory.Gold, Player.Service<UserTalentController>().LevelReachedCount));
    }

    [Fact]
    public void A_roll_that_needs_a_higher_level_says_so()
    {
        var gated = Server.Settings.TalentLevelupInfo.First(row => row.Gate > 5);
        StartAt(MenuPageType.Talents, Account.Ready.Level(5).With(character =>
        {
            var levels = Enumerable.Range(1, gated.Level - 1).CountBy(level => Server.Settings.Talents[level % 5].Id);
            character.Talents.Items = [.. levels.Select(talent => new TalentDto { DescriptorId = talent.Key, Level = talent.Value })];
            character.Talents.SumTalentLevel = gated.Level - 1;
        }));
        Player.See(string.Format(ScriptLocalization.perks_needs_lvlup, gated.Gate));
        Assert.False(Player.Sees("Roll"));
        Assert.DoesNotContain("!", Sight.TextsIn("Talents page"));
        Player.Tap("Info");
        Player.See(ScriptLocalization.PerkWindowDesc);
        Player.Picture("Gate");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_paid_roll_outlasts_refusals_and_lost_answers(bool isRefused)
    {
        StartAt(MenuPageType.Talents, Account.Ready.Level(8).Gold(20_000));
        var gold = Player.OnServer.Inventory.Gold;
        Despite(isRefused, "/talents/roll", () => Player.Tap("Roll"), Player.Sees<UpgradeTalentWindow>);

        // After a refused confirmation the button shows the same talent again, and costs nothing.
        Despite(isRefused, "/talents/confirm", () =>
        {
            if (!Player.Sees<UpgradeTalentWindow>())
                Player.Tap("Roll");
            Player.Tap(ScriptLocalization.Button_Continue);
        }, () => Player.Service<UserTalentController>().LevelReachedCount == 1);
        Assert.Equal((1, gold - Server.Settings.TalentLevelupInfo[0].Price), (LevelsOnServer, Player.OnServer.Inventory.Gold));
    }
}
