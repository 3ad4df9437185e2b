using Game.Social;
using Game.UI.Views;

namespace Journeys.Tests;

// The rules behind the screens, in a clan whose made-up members keep still.
public partial class ClanJourneys
{
    [Fact]
    public void An_application_that_lapses_leaves_the_chat_after_one_question_to_the_server()
    {
        Server.Settings.Constants.ClanJoinExpiration = TimeSpan.FromSeconds(20);
        StartStill(Account.Ready.Founded("Owls", ClanAccessType.Private));
        Server.Prepare("applicant", Account.Ready.Joins(Clans.MyClanInfo!.Id));
        Player.Until(() => Chat.Exists(line => line.Message is ClanJoinRequestMessageDto), TwoPolls);

        Assert.Single(Player.CallsDuring(() => Player.Pass(25)), call => call.Contains("JoinList") || call.Contains("join/list"));
        Assert.IsType<ClanCreateMessageDto>(Assert.Single(Chat).Message);
    }

    [Fact]
    public void The_last_energy_is_not_given_and_a_request_that_is_full_or_whose_sender_is_gone_leaves_the_chat()
    {
        StartStill(Account.Ready.InClan(ClanMemberType.Leader).Energy(2));
        var askers = Enumerable.Range(0, 2).Select(number => Server.Prepare($"asker {number}", Account.Ready.InClan().AsksForEnergy())).ToList();
        var energy = Player.Service<UserClanEnergyController>();
        Player.Until(() => Chat.Count(line => line.EnergyNeed != null) == 2, TwoPolls);

        for (var gift = 1; gift < Server.Settings.Constants.ClanEnergyRequestNeedValue; gift++)
            Server.Prepare($"giver {gift}", Account.Ready.InClan().GivesEnergy(askers[0]));
        Assert.True(energy.DonateEnergy(askers[0]));
        Player.Until(() => Chat is [var left] && left.SenderId == askers[1], TwoPolls);
        Assert.False(energy.DonateEnergy(askers[1]));

        Clans.KickMember(Clans.GetClanMember(askers[1]));
        Player.Until(() => Chat is [{ Message: ClanKickMessageDto }], TwoPolls);
    }

    [Fact]
    public void A_gift_of_energy_that_fails_can_be_given_again()
    {
        StartStill(Account.Ready.InClan().Energy(5));
        Server.Prepare("asker", Account.Ready.InClan().AsksForEnergy());
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Clan_Chat);
        Server.SetFaults(new { Path = "*/clan/energy/donate", Status = 500 });
        Player.Tap("Give");
        Player.Tap("Give");
        Player.Until(() => Chat.Exists(line => line.EnergyNeed?.Donated == 1), TwoPolls);
        Assert.Equal(4, Player.OnServer.Inventory.Energy);
    }

    [Fact]
    public void Who_was_turned_away_sees_it_on_the_clans_card()
    {
        StartStill(Account.Ready);
        Server.Prepare("founder", Account.Ready.Founded("Owls", ClanAccessType.Private));
        Player.GoTo(MenuPageType.Clan);
        Player.Tap("Owls");
        Player.Tap(ScriptLocalization.join_invite);
        Player.Until(() => Player.See<ClanInviteWindow>().RequestSended);
        Player.Back();
        Player.SeeNo<ClanInviteWindow>();

        Server.Prepare("founder", Account.New.TurnsAway(Player.OnServer.Id));
        Player.Tap("Owls");
        Player.See(ScriptLocalization.join_invite);
    }

    [Fact]
    public void The_list_of_members_tells_when_they_were_here_as_of_its_opening()
    {
        StartStill(Account.Ready.InClan());
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Clan_Chat);
        Server.MoveClock(TimeSpan.FromDays(1));
        Player.Pass(TwoPolls);
        Player.Tap(ScriptLocalization.Clan_Mine);
        Player.Until(() => Clans.MyClanInfo!.Members.TrueForAll(member => Server.Now - member.Profile.LastActivity < TimeSpan.FromDays(1)));
    }

    [Fact]
    public void An_elder_is_offered_what_the_ranks_allow()
    {
        StartStill(Account.Ready.InClan(ClanMemberType.Elder));
        Player.GoTo(MenuPageType.Clan);
        (ClanMemberType Rank, bool Promote, bool Demote, bool Kick)[] rights =
        [
            (ClanMemberType.Leader, false, false, false), (ClanMemberType.Elder, false, false, false),
            (ClanMemberType.Commander, true, true, false), (ClanMemberType.Warrior, true, false, true),
        ];
        foreach (var expected in rights)
        {
            var name = ClanMemberItem.ByPower(Clans.MyClanInfo).First(row => row.Member.MemberType == expected.Rank).Member.Profile.Name;
            Player.ScrollTo(name);
            Player.Tap(name);
            var popup = Player.See<ClanMemberActionPopup>();
            Assert.Equal(expected, (expected.Rank, popup.CanPromote, popup.CanDemote, popup.CanKick));
            Player.Back();
            Player.SeeNo<ClanMemberActionPopup>();
        }
    }

    [Fact]
    public void A_companion_needs_a_like_power_and_more_energy_than_a_battle_alone()
    {
        StartStill(Account.Ready.InClan().Energy(Server.Settings.Constants.EnergyForBattleWithSnapshot - 1));
        Server.Prepare("giant", Account.Ready.InClan().Named("Giant").Strong());
        Player.Until(() => Player.Service<ClanBuddyController>().Buddies.Any(buddy => buddy is { Name: "Giant", IsAvailable: true }), TwoPolls);
        Player.Tap("With a companion");
        Player.See<BuddyClanMemberItem>();
        Assert.False(Player.Sees("Giant"), "The list opens at the best of those who may come.");

        Player.ScrollTo("Giant");
        Player.Tap("Take along", near: "Giant");
        Player.Tap(ScriptLocalization.close);
        Player.Tap("Take along", near: Player.Service<ClanBuddyController>().Buddies[0].Name);
        Player.SeeNo<ReplicaGameModeWindow>();
        Player.Until(() => Sight.All<AMenuPageView>().Exists(page => page is { PageType: MenuPageType.Bank, IsOpened: true }));
    }

    [Fact]
    public void A_flag_of_unknown_numbers_can_be_shown_and_edited()
    {
        StartStill(Account.Ready.Founded("Owls"));
        var draft = ClanDraft.Of(Clans.MyClanInfo!);
        draft.Badge = new() { Background = 77, Pattern = 77, Icon = 77 };
        Player.Await(Clans.UpdateClan(draft));
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Button_Edit);
        Player.Tap("Edit flag");
        Player.Tap("Form 1");
        Player.Tap(ScriptLocalization.Button_Apply);
        Player.Tap(ScriptLocalization.Button_Save);
        Player.Until(() => Clans.MyClanInfo!.Badge is { Background: 1, Pattern: 77 });
    }

    void StartStill(Account account)
    {
        Server.Switch("Life", new { Pace = 0 });
        Player.Start(account);
    }
}
