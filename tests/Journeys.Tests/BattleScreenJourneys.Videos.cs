using Game.Sessions;
using Game.Shop;
using Game.UI;
using Game.UI.Views;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Roulette;

namespace Journeys.Tests;

public partial class BattleScreenJourneys
{
    const string Revival = "*/market/revival";

    [Fact]
    public void A_video_brings_another_offer_and_one_that_is_closed_early_does_not()
    {
        Player.Start(hero);
        Player.StartMission(1, 5);
        var data = Player.See<LevelUpWindow>().Data!;
        var first = data.Abilities;

        Player.Tap(ScriptLocalization.GetAbility_Reroll);
        Player.Answer(ScriptedPlayer.CloseVideo);
        Player.Tap(ScriptLocalization.OK);
        Assert.Same(first, data.Abilities);

        var calls = Player.CallsDuring(() =>
        {
            Player.DoubleTap(ScriptLocalization.GetAbility_Reroll);
            Player.WatchAdvert();
            Player.Until(() => data.Abilities != first);
        });
        Assert.Single(calls, call => call.Contains("/market/ad/apply"));
        Choose("Another offer");
    }

    [Fact]
    public void When_the_days_videos_are_used_up_the_button_for_another_offer_says_so()
    {
        Server.Settings.Ads.Find(ad => ad.AdAction == AdAction.ReRollPassiveAbility)!.DailyUsageLimit = 0;
        Player.Start(hero);
        Player.StartMission(1, 5);
        Player.Tap(ScriptLocalization.GetAbility_Reroll);
        Player.See(ScriptLocalization.no_ads_available);
        Player.Tap(ScriptLocalization.OK);
        Choose(picture: null);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_watched_video_gets_the_hero_up_for_nothing_whatever_the_server_says(bool isRefused)
    {
        Begin();
        var crystals = Player.OnServer.Inventory.Crystal;
        if (isRefused)
            Server.SetFaults(new { Path = Revival, Code = 2 });
        Die();
        Player.Picture("Fallen with a video", after: 2.5);
        Player.Tap(ScriptLocalization.Revive_Watch);
        Player.Answer(ScriptedPlayer.CloseVideo);

        Player.DoubleTap(ScriptLocalization.Revive_Watch);
        Player.WatchAdvert();
        Player.Until(() => Health.IsAlive && Player.Sees<WorldHud>());
        Assert.Equal((crystals, crystals), (Player.OnServer.Inventory.Crystal, Player.Service<UserModel>().Crystal.Current));
        Assert.Equal(1, Player.Service<SessionReviveController>().ReviveCount);
    }

    [Fact]
    public void When_the_days_videos_are_used_up_the_hero_gets_up_only_for_crystals()
    {
        Server.Settings.Ads.Find(ad => ad.AdAction == AdAction.Resurrect)!.DailyUsageLimit = 1;
        Begin();
        Die();
        Player.Tap(ScriptLocalization.Revive_Watch);
        Player.WatchAdvert();
        Player.Until(() => Health.IsAlive && Player.Sees<WorldHud>());
        Player.ReturnToLobby();

        Player.StartMission(1, 5);
        Choose(picture: null);
        Die();
        Player.Until(() => Player.CanTap(ScriptLocalization.Revive_GetUp));
        Player.Picture("Fallen without a video");
        Assert.False(Player.Sees(ScriptLocalization.Revive_Watch));
    }

    [Fact]
    public void An_item_from_a_wheel_is_shown_when_the_wheel_has_gone()
    {
        Begin();
        RouletteItemDescription[] items = [new() { Type = RouletteItemType.EquipmentWeapon, EquipmentRarity = RarityKind.Common }];
        Views.WheelInLocationWindow.Open(new WheelInLocationWindowData(new() { Type = RouletteType.Boss, Items = items }, advertisingWheel: false));
        Player.Tap(ScriptLocalization.Wheel_Spin);
        Player.See<EquipmentRewardWindow>();
        Assert.Single(Player.Session.AccumulativeSummary.WeaponsId);
        Assert.Empty(Player.Service<EquipmentRewardController>().EquipmentData);
    }

    [Fact]
    public void A_revival_that_was_asked_for_cannot_be_given_up()
    {
        Begin();
        var popup = Die();
        popup.OnClickReviveForCrystals();
        popup.OnClickClose();
        Player.Until(() => Health.IsAlive && Player.Sees<WorldHud>());
    }

    [Fact]
    public void A_revival_that_keeps_the_player_waiting_gives_the_buttons_back_and_is_paid_once()
    {
        Begin();
        var crystals = Player.OnServer.Inventory.Crystal - Die().Data!.ReviveData.CrystalCost;
        Server.SetFaults(new { Path = Revival, Kind = "Delay", Delay = TimeSpan.FromSeconds(6) });
        Player.AwaitsAnswers = false;
        Player.Tap(ScriptLocalization.Revive_GetUp);
        Assert.False(Player.CanTap(ScriptLocalization.Revive_GiveUp));
        Player.Skip(TimeSpan.FromSeconds(RevivePopup.TimeoutDelaySeconds));
        Player.Tap(ScriptLocalization.Revive_GetUp);
        Player.AwaitsAnswers = true;
        Player.Until(() => Health.IsAlive && Player.Sees<WorldHud>());
        Assert.Equal((crystals, crystals), (Player.OnServer.Inventory.Crystal, Player.Service<UserModel>().Crystal.Current));
    }

    [Fact]
    public void The_offer_of_a_video_runs_out()
    {
        Begin();
        Die();
        Player.Until(() => Player.CanTap(ScriptLocalization.Revive_Watch));
        Player.Pass(ReviveAdsComponent.AdTimerSeconds + 0.5);
        Assert.False(Player.CanTap(ScriptLocalization.Revive_Watch));
        Assert.True(Player.CanTap(ScriptLocalization.Revive_GetUp));
    }

    [Fact]
    public void A_video_doubles_a_wheels_prize_once()
    {
        Begin();
        var gold = Player.Session.AccumulativeSummary.Gold;

        // There is no pet of that rarity, so the gold wins in spite of its weight.
        RouletteItemDescription[] items =
        [
            new() { Type = RouletteItemType.EquipmentPet, EquipmentRarity = RarityKind.None, Weight = 1000 },
            new() { Type = RouletteItemType.Coin, Count = 5, Weight = 1 },
        ];
        Views.WheelInLocationWindow.Open(new WheelInLocationWindowData(new() { Type = RouletteType.Start, Items = items }, advertisingWheel: false));
        Player.Tap(ScriptLocalization.Wheel_Spin);
        var window = Player.See<WheelInLocationWindow>();
        Player.Until(() => window.ShowDoubleButton);
        Player.Picture("Wheel with a video");

        Player.DoubleTap(window.FortuneWheelAdVariableButtonText);
        Player.WatchAdvert();
        Player.See("+10");
        Assert.False(window.ShowDoubleButton);
        Player.SeeNo<WheelInLocationWindow>();
        Assert.Equal(gold + 10, Player.Session.AccumulativeSummary.Gold);
    }

    [Fact]
    public void A_wheel_offers_its_video_also_when_the_server_says_late_that_there_is_one()
    {
        Begin();
        Player.AwaitsAnswers = false;
        Server.SetFaults(new { Path = "*/market/ad/*", Kind = "Delay", Delay = TimeSpan.FromSeconds(3) });
        Player.Service<RewardedVideoController>().UpdateAdsTime();
        RouletteItemDescription[] items = [new() { Type = RouletteItemType.Coin, Count = 5, Weight = 1 }];
        Views.WheelInLocationWindow.Open(new WheelInLocationWindowData(new() { Type = RouletteType.Start, Items = items }, advertisingWheel: false));
        Player.Tap(ScriptLocalization.Wheel_Spin);
        Player.See("+5");
        var window = Player.See<WheelInLocationWindow>();
        Assert.False(window.ShowDoubleButton);
        Player.AwaitsAnswers = true;
        Player.Tap(window.FortuneWheelAdVariableButtonText);
        Player.WatchAdvert();
        Player.See("+10");
        Player.SeeNo<WheelInLocationWindow>();
    }
}
