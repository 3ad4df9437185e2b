using Game.Assets.Scripts.Extensions;
using Game.Social;
using Game.UI.Views;
using Game.Worlds;
using Platform;

namespace Journeys.Tests;

public partial class ClanJourneys : Journey
{
    /// <summary>Two polls, and the fetches that follow them.</summary>
    const double TwoPolls = 2.3;

    UserClanController Clans => Player.Service<UserClanController>();
    List<ChatMessageContainer> Chat => Player.Service<UserClanChatController>().Messages;

    [Fact]
    public void A_newcomer_applies_is_let_in_chats_shares_energy_fights_beside_a_member_and_leaves()
    {
        Player.Start(Account.Ready.MissionDone(1, 1).Energy(20));
        Player.GoTo(MenuPageType.Clan);
        Player.See<ClanItem>();
        Player.Picture("Search");
        Player.Tap("Search text");
        Player.Type("tea");
        Player.Press(Key.Enter);
        Player.Until(() => Sight.All<ClanItem>().Count == 1);
        Player.Tap("Tea Break");
        Player.See<ClanMemberItem>();
        Player.Picture("Card");
        Player.Tap(ScriptLocalization.join_invite);
        Player.Until(() => Player.See<ClanInviteWindow>().RequestSended);
        Player.Picture("Applied");
        Player.Back();

        Player.Skip(TimeSpan.FromMinutes(1));
        Player.See<MyClanInfoTab>();
        Player.Picture("Members");
        Player.Tap(ScriptLocalization.Clan_Chat);
        Say("Hello, everybody!");
        Player.DoubleTap("Ask for energy");
        Player.Skip(TimeSpan.FromMinutes(1));
        Player.Until(() => Player.Service<UserModel>().Energy.Current > 20);
        Assert.Contains(Chat, line => line.ChatMessageKind == ChatMessageKind.ClanChatMessage);
        Player.ScrollTo("Give");
        Player.Picture("Chat");
        Player.DoubleTap("Give");
        Player.Until(() => Chat.Exists(line => line.EnergyNeed?.DonatorIds.Contains(Player.OnServer.Id) == true && line.EnergyNeed.Donated == 1));

        Player.GoTo(MenuPageType.Stage);
        Player.Picture("Lobby");
        Player.Tap("Play button");
        Player.See<MissionRewardsPopup>();
        Player.Picture("Mission");
        Player.Tap("With a companion", near: "Start");
        var buddy = Player.See<BuddyClanMemberItem>().MemberName;
        Player.Picture("Companions");
        Player.Tap("Take along", near: buddy);
        Player.Until(() => Player.World != null);
        Player.WaitUntilLoaded();
        var until = Clock.Now + 5;
        Player.FightUntil(() => Clock.Now > until);
        Assert.Single(Player.Service<SessionBuddyController>().Buddies!);
        Player.Picture("Beside", after: 0);
        Player.FightUntil(() => Player.Sees<SessionResultWindow>());
        Player.Until(() => Player.OnServer.Statistics.Snapshot.TotalBattles == 1);
        Player.Restart();
        Player.See<PlayerLevelUpWindow>();
        Player.Back();
        Player.Tap("With a companion");
        Player.See<BuddyClanMemberItem>();
        Player.Until(() => Sight.All<BuddyClanMemberItem>().Exists(row => row.MemberName == buddy && !row.IsAvailable));
        Player.Picture("Resting");
        Player.Back();

        Player.GoTo(MenuPageType.Clan);
        Player.Tap("Leave");
        Player.See(ScriptLocalization.clan_leave_text);
        Player.Tap(ScriptLocalization.OK);
        Player.See<SearchClanTab>();
        Assert.Empty(Chat);
        Assert.Empty(Clans.MyClanJoinStatus);
        Assert.Empty(Player.Service<ClanBuddyModel>().Value!);
    }

    [Fact]
    public void A_clans_card_opens_for_the_last_tap_and_not_over_something_else()
    {
        Player.Start();
        Player.GoTo(MenuPageType.Clan);
        Player.Until(() => Rows().Count > 2);
        Player.Pass(0.5);
        Player.LongestAnswer = 8;
        Player.Tap(Rows()[0]);
        Player.Tap(Rows()[1]);
        Assert.Equal(Rows()[1].ClanName, Player.See<ClanInviteWindow>().Clan.Name);
        Player.Back();
        Player.SeeNo<ClanInviteWindow>();

        Player.Tap(Rows()[2]);
        Player.GoTo(MenuPageType.Stage);
        Player.Tap(Player.See<SettingsHudButton>());
        Player.Pass(10);
        Assert.True(Player.Sees<SettingsWindow>());

        static List<ClanItem> Rows() => Sight.All<ClanItem>().FindAll(row => row is not ClanHeader);
    }

    [Fact]
    public void A_new_name_shows_at_once_among_the_members()
    {
        Player.Start(Account.Ready.InClan());
        Player.GoTo(MenuPageType.Clan);
        Player.See<ClanMemberItem>();
        Player.Service<UserProfileController>().ChangeUserName("Marian Greenwood");
        Player.ScrollTo("Marian Greenwood");
    }

    [Fact]
    public void A_founder_designs_the_flag_lets_in_promotes_demotes_removes_and_hands_over_the_lead()
    {
        Player.Start(Account.Ready.Crystals(150).Named("Fern"));
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Clan_Create);
        Player.Tap("Found");
        Player.See(ScriptLocalization.clan_name_help);
        Player.Tap(ScriptLocalization.OK);
        Fill("Name", "Willow Watch");
        Fill("Description", "We keep the meadow safe, and the kettle warm.");
        Player.Tap("glyph/chevronRight", near: ScriptLocalization.Clan_Access);
        Player.Tap("glyph/chevronRight", near: ScriptLocalization.Clan_RequiredPower);

        Player.Tap("Country", near: ScriptLocalization.Clan_Country);
        Player.See<RegionChangeItem>();
        Player.Picture("Countries");
        Player.Type(Country.EUIS.ToLocalizedString()[..3].ToLowerInvariant());
        Player.Tap(Country.EUIS.ToLocalizedString());
        Player.Tap(ScriptLocalization.Button_Apply);

        Player.Tap("Edit flag");
        foreach (var form in Enumerable.Range(0, 6))
        {
            Player.Tap($"Form {form}");
            Player.Tap($"Color {form}");
            Player.Tap($"Icon {form + 2}");
            Player.Picture($"Flag{form}");
        }

        Player.Tap(ScriptLocalization.Button_Apply);
        Player.SeeNo<ConstructorFlagWindow>();
        Player.Picture("Founding");
        Player.DoubleTap("Found");
        Player.See<MyClanInfoTab>();
        Assert.True(Clans.MyClanInfo is
        {
            Name: "Willow Watch", Country: Country.EUIS, AccessType: ClanAccessType.Private, RequiredPower: 50, Badge: { Background: 5, Pattern: 5, Icon: 7 },
        });
        Assert.Equal(50, Player.OnServer.Inventory.Crystal);

        Player.Tap(ScriptLocalization.Clan_Chat);
        Player.Skip(TimeSpan.FromMinutes(2.5));
        Player.Until(() => Sight.All<ClanChatRequestMessageView>().Count >= 3);
        Player.Picture("Applicants");
        foreach (var answer in (string[])[ScriptLocalization.Chat_TurnDown, ScriptLocalization.Chat_LetIn, ScriptLocalization.Chat_LetIn])
        {
            var applicant = Player.See<ClanChatRequestMessageView>().SenderName;
            Player.DoubleTap(answer, near: applicant);
            Player.Until(() => Chat.Exists(line => line.Member?.Name == applicant));
            Assert.False(Player.Sees(ErrorCode.ClanJoinNotFound.ToLocalizedString()));
        }

        Player.Tap(ScriptLocalization.Clan_Mine);
        var (heir, other) = (Clans.MyClanInfo!.Members[1].Profile.Name, Clans.MyClanInfo.Members[2].Profile.Name);
        Act(other, ScriptLocalization.Member_Promote, ClanMemberType.Commander);
        Act(other, ScriptLocalization.Member_Demote, ClanMemberType.Warrior);
        Act(other, ScriptLocalization.Member_Exclude, null);
        Act(heir, ScriptLocalization.Member_Promote, ClanMemberType.Commander);
        Act(heir, ScriptLocalization.Member_Promote, ClanMemberType.Elder);
        Act(heir, ScriptLocalization.Member_Promote, ClanMemberType.Leader);
        Assert.Equal(ClanMemberType.Elder, Clans.MyMemberData!.MemberType);
        Player.Tap(ScriptLocalization.Clan_Chat);
        Player.Picture("Events");
    }

    [Fact]
    public void Whoever_hurries_a_promotion_does_not_hand_over_the_clan()
    {
        StartStill(Account.Ready.Founded("Owls"));
        foreach (var name in (string[])["Fern", "Moss", "Reed"])
            Server.Prepare(name, Account.Ready.Named(name).Joins(Clans.MyClanInfo!.Id));
        Player.GoTo(MenuPageType.Clan);
        Player.See("Reed");

        // The question's answer will appear under "Promote".
        Player.Tap(Clans.MyClanInfo!.Members[2].Profile.Name);
        Player.Hurry(ScriptLocalization.Member_Promote);
        Assert.Equal(3, Clans.MyClanInfo.Members.Count(member => member.MemberType == ClanMemberType.Warrior));
    }

    [Fact]
    public void An_edit_outlasts_the_flag_editor_and_changes_nothing_until_it_is_saved()
    {
        Player.Start(Account.Ready.InClan(ClanMemberType.Elder));
        Player.GoTo(MenuPageType.Clan);
        foreach (var saves in (bool[])[false, true])
        {
            Player.Tap(ScriptLocalization.Button_Edit);
            Fill("Name", " II");
            Player.Tap("Edit flag");
            Player.Tap("Icon 9");
            Player.Tap(ScriptLocalization.Button_Apply);
            Player.See<ClanEditPopup>();
            Player.Picture("Edit");
            Player.Tap(saves ? ScriptLocalization.Button_Save : "Back");
            Player.SeeNo<ClanEditPopup>();
            Assert.Equal(saves ? ("Green Sprouts II", 9) : ("Green Sprouts", 0), (Clans.MyClanInfo!.Name, Clans.MyClanInfo.Badge.Icon));
        }

        Player.See("Green Sprouts II");
        var member = Sight.All<ClanMemberItem>()[0];
        Player.Tap("Avatar", near: member.MemberName);
        Player.See<ProfileWindow>();
        Player.Picture("Profile", after: 1.5);
    }

    [Fact]
    public void A_late_word_that_there_is_no_clan_leaves_the_form_for_a_new_one()
    {
        Server.Start();
        Server.SetFaults(new { Path = "*/clan/status", Status = 500, Calls = 3 });
        Player.Start();
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Clan_Create);
        Player.Tap("Name");
        Player.Type("Owls");
        Player.Pass(30);
        Assert.Equal("Owls", Player.See<CreateClanTab>().Draft.Name);
    }

    [Fact]
    public void A_touched_filter_narrows_the_search_and_a_failed_search_can_be_repeated()
    {
        Player.Start(Account.Ready);
        Server.SetFaults(new { Path = "*/clan/search/text", Status = 500 });
        Player.GoTo(MenuPageType.Clan);
        Player.See(ScriptLocalization.List_Failed);
        Player.Tap(ScriptLocalization.retry);
        Player.See<ClanItem>();

        Player.Tap("Filter");
        Player.Tap("Power", near: ScriptLocalization.Clan_Power);
        Player.Picture("Filter");
        Assert.Contains(Player.CallsDuring(() =>
        {
            Player.Tap(ScriptLocalization.Button_Search);
            Player.See(ScriptLocalization.ClanSearch_Empty);
        }), call => call.Contains("dvanced"));
        Player.Picture("NothingFound");
    }

    [Fact]
    public void Two_real_players_see_each_others_words_gifts_and_ranks_within_two_polls()
    {
        const string rival = "the other device";
        StartStill(Account.Ready.InClan().Energy(10));
        Server.Prepare(rival, Account.Ready.InClan(ClanMemberType.Leader).Named("Robin"));
        var me = Player.OnServer.Id;
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Clan_Chat);
        Player.Tap("Ask for energy");
        Player.See<ClanChatEnergyRequestMessageView>();

        Server.Prepare(rival, Account.New.Says("Here you are.").GivesEnergy(me).Promotes(me));
        Player.Until(() => Player.Sees("Here you are.") && Player.Sees("1/10") && Player.Service<UserModel>().Energy.Current == 11, TwoPolls);
        Assert.Equal(ClanMemberType.Commander, Clans.MyMemberData!.MemberType);

        Player.Tap(ScriptLocalization.Clan_Mine);
        Player.Tap("Leave");
        Player.Tap(ScriptLocalization.OK);
        Player.See<SearchClanTab>();
        Player.Tap("Search text");
        Player.Type("green");
        Player.Tap("Search");
        Player.Tap("Green Sprouts");
        Player.Tap(ScriptLocalization.join);
        Player.SeeNo<ClanInviteWindow>();
        Player.Until(() => Chat.Exists(line => line.Message is ClanChatMessageDto));

        Server.Prepare(rival, Account.New.Kicks(me));
        Player.Until(() => Player.Sees(ScriptLocalization.player_excluded_from_clan), TwoPolls);
        Assert.Equal(["Status=2", "Status=1", "Status=3"], Services.Calls.Where(call => call.Text.StartsWith("ClanAction")).Select(call => call.Text[12..20]));
    }

    [Fact]
    public void Who_is_removed_from_the_clan_while_editing_it_is_told_so_and_finds_no_form_left()
    {
        StartStill(Account.Ready.InClan(ClanMemberType.Elder));
        var me = Player.OnServer.Id;
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Button_Edit);
        Player.Tap("Edit flag");
        Player.See<ConstructorFlagWindow>();
        Server.Prepare("leader", Account.Ready.InClan(ClanMemberType.Leader));
        Server.Prepare("leader", Account.New.Demotes(me).Demotes(me).Kicks(me));
        Player.Until(() => Player.Sees(ScriptLocalization.player_excluded_from_clan), TwoPolls);
        Player.Picture("Removed");
        Player.Tap(ScriptLocalization.OK);
        Player.See<SearchClanTab>();
        Player.Until(() => Player.Windows.Count == 0);
    }

    [Fact]
    public void Who_changes_clans_in_another_window_of_the_game_finds_the_new_ones_chat_in_this_one()
    {
        StartStill(Account.Ready.InClan().Says("Good night!"));
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Clan_Chat);
        Player.See("Good night!");
        Server.Prepare(Player.DeviceId, Account.New.LeavesClan().Founded("Owls").Says("Good morning!"));
        Player.See("Owls");
        Player.Tap(ScriptLocalization.Clan_Chat);
        Player.See("Good morning!");
        Assert.False(Player.Sees("Good night!"));
    }

    [Fact]
    public void What_players_write_shows_as_it_is_and_a_reader_keeps_the_place_in_a_long_chat()
    {
        string[] odd = ["{1}", "<size=900>big</size>", string.Concat(Enumerable.Repeat("😀", 200)), "مرحبا بكم في العشيرة שלום", new('W', 200)];
        StartStill(Account.Ready.InClan());
        Player.Expect("{1}</color>");
        var clan = Clans.MyClanInfo!.Id;
        Server.Prepare("talker", Account.Ready.InClan().Named("WWWWWWWWWWWWWWWW").Says([.. Enumerable.Range(1, 95).Select(number => $"Line {number}")]));
        Player.GoTo(MenuPageType.Clan);
        Player.Tap(ScriptLocalization.Clan_Chat);
        foreach (var (index, text) in odd.Index())
        {
            var name = index < 2 ? text[..Math.Min(text.Length, 10)] : text[..16];
            Server.Prepare($"odd {index}", Account.Ready.Named(name).Joins(clan).Says(text));
            Player.Until(() => Sight.All<Label>().Exists(label => label.Literal && label.Text == text));
            Assert.Contains(Sight.All<ClanSystemMessageView>(), line => line.SenderName == name && line.Object.Get<UiRect>()!.Size.Y < 130);
            if (index >= 2)
                Player.Picture($"Odd{index}");
        }

        Player.Wheel(ScriptedPlayer.Pixel(0.5f, 0.6f), -30);
        Player.Pass(1.5);
        var reading = Sight.All<ClanChatMessageView>()[3].MessageText;
        var place = PlaceOf(reading);
        Server.Prepare("talker", Account.New.Says("One more", "And another"));
        Player.Pass(TwoPolls);
        Assert.Equal(place, PlaceOf(reading), 0.5);

        Player.Tap("Message");
        Player.Type("never mind");
        Player.Back();
        Player.SeeNo("never mind");

        // What is refused comes back into the field.
        Server.SetFaults(new { Path = "*/clan/message/send", Code = 2 });
        Fill("Message", "  Back at the end ");
        Player.Press(Key.Enter);
        Player.Pass(1);
        Player.Press(Key.Enter);
        Player.Until(() => Sight.All<ClanChatMessageView>().Exists(line => line.IsOwn && line.MessageText == "Back at the end"), TwoPolls);

        static float PlaceOf(string text) => Sight.All<ClanChatMessageView>().Single(line => line.MessageText == text).Transform.Position.Y;
    }

    void Fill(string field, string text)
    {
        Player.Tap(field);
        Player.Press(Key.End);
        Player.Type(text);
    }

    void Say(string text)
    {
        Fill("Message", text);
        Player.Press(Key.Enter);
        Player.Until(() => Sight.All<ClanChatMessageView>().Exists(line => line.IsOwn && line.MessageText == text), TwoPolls);
    }

    void Act(string member, string action, ClanMemberType? rankAfter)
    {
        Player.Tap(member);
        Player.See<ClanMemberActionPopup>();
        Player.Picture("Actions");
        Player.Tap(action);
        Player.Tap(ScriptLocalization.OK);
        Player.Until(() => Clans.MyClanInfo!.Members.Find(it => it.Profile.Name == member)?.MemberType == rankAfter, TwoPolls);
    }
}
