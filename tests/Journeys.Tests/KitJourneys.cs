using Game.Core;
using Game.Net;
using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Views;
using Game.UI.Views.Overlay;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Protocol.Lobby;

namespace Journeys.Tests;

public class KitJourneys : Journey
{
    [Fact]
    public void A_surprise_reward_explains_itself_in_a_bubble_that_stays_on_the_screen()
    {
        Player.Start();
        foreach (var corner in new[] { Alignment.Centre, Alignment.TopLeft, Alignment.BottomRight })
        {
            var cell = ((UiRect)Player.Service<UIRoots>().Windows).AddPart<OfferLootItem>().Anchor(corner, 0, 0, 176, 176);
            Player.Service<UIContext>().Resolve<IInjector>()!.InjectParts(cell.Object);
            cell.Init(new LootDescriptor { Type = LootItemType.EquipmentWeapon, Rarity = EquipmentItemRarity.Epic, Amount = 1 });
            Player.Tap(cell);
            var bubble = Player.See<BubbleHintPopUp>();
            Player.Picture($"Bubble{corner}");
            Assert.Contains(ScriptLocalization.InventoryRarityEpic, bubble.Description);

            var bounds = Sight.Bounds((UiRect)bubble.Transform.Children[0]);
            Assert.True(bounds is { X: >= 0, Y: >= 0 } && bounds.X + bounds.Width <= Screen.Width && bounds.Y + bounds.Height <= Screen.Height);
            Player.SeeNo<BubbleHintPopUp>();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_hurries_with_Enter_answers_no_question_that_shows_meanwhile(bool liesBehindMessage)
    {
        Player.Start();
        var popup = Player.Service<UIConfig>().InfoPopup;
        var isAgreed = false;
        if (liesBehindMessage)
        {
            Ask();
            popup.Open(new InfoPopupData { DisabelCloseBtn = true });
            Player.Pass(0.5);
        }

        for (var press = 0; press < 20; press++)
        {
            if (press == 3 && !liesBehindMessage)
                Ask();
            Player.Press(Key.Enter);
            Player.Frames(7);
        }

        Assert.False(isAgreed);
        Player.Pass(Interface.DoubleClickSeconds);
        Player.Press(Key.Enter);
        Assert.True(isAgreed);

        void Ask() => popup.Open(new InfoPopupData { AcceptEvent = () => isAgreed = true });
    }

    [Fact]
    public void Whoever_goes_on_pressing_Enter_sees_a_question_for_a_moment_before_it_is_answered()
    {
        Player.Start();
        var isAgreed = false;
        Player.Press(Key.Enter);
        Player.Service<UIConfig>().InfoPopup.Open(new InfoPopupData { AcceptEvent = () => isAgreed = true });
        Player.Pass(0.45);
        Player.Press(Key.Enter);
        Assert.False(isAgreed);
        Player.Pass(0.45);
        Player.Press(Key.Enter);
        Assert.True(isAgreed);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(10)]
    public void Gifts_lie_in_their_popup_however_many_they_are(int count)
    {
        Player.Start();
        var keys = Enumerable.Range(1, count).Select(number => new ResourceItemDto { ItemType = ResourceItemType.RareKey, Count = number });
        Player.Service<UIConfig>().LateGoodsPopup.Open(new(new() { Created = [.. keys] }));
        var popup = Player.See<LateGoodsPopup>();
        Player.Picture($"Gifts{count}", after: 1);

        var window = Sight.Bounds((UiRect)popup.Object.Get<SizeFitter>(Find.Children)!.Transform);
        var cells = Sight.All<OfferLootItem>().Select(cell => Sight.Bounds((UiRect)cell.Transform)).ToList();
        Assert.Equal(count, cells.Count);
        Assert.All(cells, cell => Assert.True(cell.X > window.X && cell.X + cell.Width < window.X + window.Width));
        Assert.True(window is { Y: >= 0 } && window.Y + window.Height <= Screen.Height);
    }

    [Fact]
    public void The_notice_of_a_break_tells_the_time_and_goes_when_the_break_is_called_off()
    {
        Player.Start();
        var maintenance = Player.Service<ServerMaintenanceController>();

        // Every answer of the local server calls the maintenance off. The next answer comes a second after the last.
        maintenance.SetMaintenanceTimer(600);
        Player.Until(() => !maintenance.IsMaintenanceEnable);
        maintenance.SetMaintenanceTimer(600);
        Player.Service<UIConfig>().MaintenancePreparePopup.Open();
        Player.See($"{ScriptLocalization.MaintenancePrepare_Timer} 09:59");
        Player.Picture("Maintenance");
        Player.SeeNo<MaintenancePreparePopup>();
    }

    [Fact]
    public void The_stars_of_a_rating_light_up_to_the_one_that_is_tapped()
    {
        Player.Start();
        Player.Service<UIConfig>().RateUsStarsPopup.Open();
        var popup = Player.See<RateUsStarsPopup>();
        Player.Tap("Star3");
        Player.Picture("Stars");
        Assert.Equal(3, popup.CurrentRate);
        Player.Tap(ScriptLocalization.RateUs_Button);
        Player.SeeNo<RateUsStarsPopup>();
    }

    [Fact]
    public void Only_refusals_that_nobody_else_tells_of_become_toasts()
    {
        Player.Start();
        var errors = Player.Service<UIErrorMessageController>();
        errors.ShowError(new UiErrorInfo(ResponseStatusCode.BadRequest, ErrorCode.UnknownError, typeof(ProfileResponse)));
        errors.ShowError(new UiErrorInfo(ResponseStatusCode.Unauthorized, ErrorCode.UnknownError, typeof(EquipItemResponse)));
        errors.ShowError(new UiErrorInfo(ResponseStatusCode.BadRequest, ErrorCode.UnavailableHost, typeof(EquipItemResponse)));
        errors.ShowError(new UiErrorInfo(ResponseStatusCode.BadRequest, ErrorCode.DeniedDueToBan, typeof(EquipItemResponse)));
        Player.Await(Player.Service<UserTalentController>().TalentConfirm());
        Assert.Equal(ScriptLocalization.TalentWasNotCapturedYet, Player.See<ToastNotification>().Data!.Message);
    }
}
