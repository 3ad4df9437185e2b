using Game.Social;
using Game.UI;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Game.Worlds;
using Platform;

namespace Journeys.Tests;

public class ProfileJourneys : Journey
{
    static readonly Account veteran = Account.Ready.Named("Fern").Level(12).MissionDone(1, 7)
        .Wearing(SlotType.Weapon, EquipmentItemRarity.Epic, level: 24).Wearing(SlotType.Armor, EquipmentItemRarity.Rare, level: 11, variant: 1)
        .Wearing(SlotType.LeftPet, EquipmentItemRarity.Uncommon, level: 7).Wearing(SlotType.LeftTotem, EquipmentItemRarity.Rare, level: 9)
        .With(character => character.Statistics = new StatisticsDto
        {
            Campaign = new() { TotalBattles = 10, TotalPassedMissions = 7, KilledMonsters = 1225 },
            Snapshot = new() { TotalBattles = 2, TotalPassedMissions = 1, KilledMonsters = 205 },
            PvpResults = [new() { Place = PvpPlace.Place1, Count = 2 }, new() { Place = PvpPlace.Place3, Count = 1 }],
            LadderResults = [new() { Place = 1, Count = 3 }, new() { Place = 2, Count = 4 }],
        });

    [Fact]
    public void The_own_profile_adds_up_what_was_done_alone_and_with_help()
    {
        Player.Start(veteran);
        Player.Picture("Lobby");
        OpenProfile();
        Player.Picture("Own", after: 1.5);
        var widget = Player.See<ProfileWindowWidget>();
        Assert.Equal((12, 8, 1430, 119), (widget.TotalBattles, widget.SuccessfullBattles, widget.KilledMonsters, widget.AverageKilledMonsters));
        Assert.Equal(["5", "4", "1"], Sight.TextsIn("Prizes"));
        Assert.Equal(0, ProfileTotals.Of(new() { Campaign = new(), Snapshot = new() { TotalBattles = 2, KilledMonsters = 50 } }).AverageKilledMonsters);

        // What the server confirms late shows too.
        var figures = Sight.Texts();
        var equipment = Player.Service<UserEquipmentController>();
        equipment.UnequipItem(equipment.GetSlot(SlotType.Weapon)!);
        Player.Until(() => !Sight.Texts().SequenceEqual(figures));

        Player.See<ProfileStatisticWidget>().ShowMyClanInfo();
        Player.Tap(ScriptLocalization.Profile_Levels);
        Player.See<LevelRewardWindowItem>();
        Player.Picture("Levels", after: 0.5);
        var place = LevelsPlace();
        Assert.InRange(place, 0, 0.99f);
        Player.Tap(ScriptLocalization.Profile_Title);
        Player.Picture("Back");
        Player.Tap(ScriptLocalization.Profile_Levels);
        Player.Pass(0.5);
        Assert.Equal(place, LevelsPlace(), 0.01f);

        // The check of the screen finds what doesn't follow.
        Player.Service<UserModel>().Experience.Current++;
        Player.Pass(0.5);

        float LevelsPlace() => Player.See<LevelRewardWindow>().Object.Get<Platform.ScrollView>(Platform.Find.Children)!.Normalised.Y;
    }

    [Fact]
    public void The_widest_name_covers_nothing()
    {
        string mine = new('W', Server.Settings.Constants.PlayerNameLengthMax), theirs = new('M', mine.Length);
        var last = Server.Settings.Levelups.Max(row => row.Level) - 1;
        Server.Switch("Life", new { Pace = 0 });
        Player.Start(Account.Ready.Strong().Named(mine).InClan().Level(last));
        Server.Prepare("friend", Account.Ready.Strong().Named(theirs).InClan().Level(last));

        // The check of the screen finds a name that is cut.
        Player.GoTo(MenuPageType.Clan);
        Player.See(theirs);
        Player.GoTo(MenuPageType.Hero);
        Player.See(mine);
        Player.Picture("WidestName");
        Player.GoTo(MenuPageType.Stage);
        Player.Tap(nameof(BuddyButton));
        Player.See(theirs);
        Player.Picture("WidestCompanion");
        Player.Back();
    }

    [Fact]
    public void At_the_highest_level_no_further_one_is_promised()
    {
        Player.Start(Account.Ready.Level(Server.Settings.Levelups.Count - 1));
        var beyond = $"{Server.Settings.Levelups.Count}";
        OpenProfile();
        Player.Tap(ScriptLocalization.Profile_Levels);
        Player.See(ScriptLocalization.MaxHeroLevel);
        Player.Picture("HighestLevel", after: 0.5);
        Assert.DoesNotContain(beyond, Sight.Texts());

        Player.Back();
        Player.StartMission(1, 1);
        Player.PlayMission();
        Player.See<SessionResultWindow>();
        Player.See(ScriptLocalization.MaxHeroLevel);
        Player.Picture("Result", after: 3);
        Assert.DoesNotContain(beyond, Sight.Texts());
    }

    [Fact]
    public void The_first_new_name_is_free_and_the_next_costs_crystals()
    {
        Player.Start(Account.Ready.Crystals(60));
        OpenProfile();
        Rename("Al");
        Player.See(ScriptLocalization.player_name_help);
        Player.Picture("Rename");

        // The field has kept the focus.
        Player.Press(Key.Backspace);
        Player.Press(Key.Backspace);
        Player.Type(Player.OnServer.Name);
        Player.Press(Key.Enter);
        Player.See(ScriptLocalization.ChangeName_Same);
        Player.Picture("SameName");
        Player.Back();
        Player.Back();
        Player.SeeNo<ChangeNamePopup>();

        Rename("Wren of the Wood");
        Player.SeeNo<ChangeNamePopup>();
        Player.See("Wren of the Wood");
        Player.Picture("LongName");
        Assert.Equal(("Wren of the Wood", 60), (Player.OnServer.Name, Player.OnServer.Inventory.Crystal));

        Rename("Willow");
        Player.SeeNo<ChangeNamePopup>();
        Assert.Equal(("Willow", 10), (Player.OnServer.Name, Player.OnServer.Inventory.Crystal));

        Rename("Pauper");
        Player.SeeNo<UserProfileWindow>();
        Player.Until(() => Player.See<MainMenu>().CurrentPage == (int)MenuPageType.Bank);
        Assert.Equal("Willow", Player.OnServer.Name);
    }

    [Fact]
    public void A_portrait_is_chosen_or_bought_and_worn_after_a_restart()
    {
        Player.Start(Account.Ready.Crystals(500));
        var avatars = Player.Service<AvatarController>();
        OpenProfile();
        Player.Tap(ScriptLocalization.Profile_Avatars);
        Player.Picture("Portraits");
        Assert.Empty(Player.CallsDuring(() => Player.Tap($"{AvatarType.AvatarArcherDefault}")).FindAll(call => call.Contains("avatar")));
        Player.Tap($"{AvatarType.AvatarCyclop1}");
        Player.Until(() => avatars.CurrentAvatar == AvatarType.AvatarCyclop1);

        Player.Tap($"{AvatarType.AvatarWolf1}");
        Player.See<BuyAvatarPopup>();
        Player.Picture("Buy");
        Player.Tap("Price");
        Player.Until(() => avatars.CurrentAvatar == AvatarType.AvatarWolf1);
        Player.Picture("Bought");
        Assert.Equal(300, Player.OnServer.Inventory.Crystal);
        Assert.DoesNotContain(avatars.GetPremiumAvatars(withDiscount: true), info => info.AvatarDescriptor.Type == AvatarType.AvatarWolf1);

        Player.Restart();
        Assert.Equal(new AvatarFace(Sprite.Of("avatar/ashhound"), AvatarKind.Premium), Player.Service<AvatarController>().MyFace);
        Assert.False(Player.See<AvatarHudButton>().ShowNotification);
    }

    [Fact]
    public void A_call_that_fails_costs_neither_the_free_name_nor_a_portrait_that_was_bought()
    {
        Player.Start(Account.Ready.Crystals(200));
        OpenProfile();
        Player.Expect(RandomJourneys.FaultMessages);
        Server.SetFaults(new { Path = "*/character/avatar/set", Status = 500, Calls = 1 }, new { Path = "*/character/profile", Status = 500, Calls = 1 });
        Player.Tap(ScriptLocalization.Profile_Avatars);
        Player.Tap($"{AvatarType.AvatarWolf1}");
        Player.Tap("Price", near: "Buy");
        Player.SeeNo<BuyAvatarPopup>();
        Player.Tap($"{AvatarType.AvatarWolf1}");
        Player.Until(() => Player.Service<AvatarController>().CurrentAvatar == AvatarType.AvatarWolf1);

        Rename("Wren");
        Player.SeeNo<ChangeNamePopup>();
        Assert.Equal(("Wren", 0), (Player.OnServer.Name, Player.OnServer.Inventory.Crystal));
    }

    [Fact]
    public void The_hero_page_shows_the_figures_over_the_hero()
    {
        Player.Start(veteran);
        Player.GoTo(MenuPageType.Hero);
        Player.Picture("HeroPage", after: 1.5);
        Player.Tap("Statistics");
        Player.See<ProfileStatisticWindow>();
        Player.Picture("Statistics", after: 1.5);
        Rename("Willow");
        Player.SeeNo<ChangeNamePopup>();
        Player.See("Willow");

        var equipment = Player.Service<UserEquipmentController>();
        equipment.UnequipItem(equipment.GetSlot(SlotType.Armor)!);
        Player.Until(() => !equipment.Armor.HasItem);
        Player.Until(() => Sight.TextsIn(nameof(ProfileStatisticWidget)).Contains(Player.Service<HeroStatsCalculator>().MaxHealth.ToStatString()));

        Player.Back();
        Player.SeeNo<ProfileStatisticWindow>();
        Assert.False(Player.See<HeroMenuPage>().StatisticsActive);
    }

    [Fact]
    public void Another_players_profile_has_no_pencil()
    {
        Player.Start(veteran.InClan());
        Player.GoTo(MenuPageType.Clan);
        Player.See<ClanMemberItem>();
        var member = Sight.All<ClanMemberItem>().First(row => row.MemberName != "Fern");
        var name = member.MemberName;
        Player.Tap(member.Object.Get<AvatarFrame>(Find.Children)!);
        Assert.Equal(name, Player.See<ProfileHeader>().PlayerName);
        Player.Picture("Other", after: 1.5);
        Assert.False(Player.Sees("glyph/pencil") || Player.Sees(ScriptLocalization.Profile_Attack));
    }

    [Fact]
    public void Line_ends_leave_a_name() =>
        Assert.Equal(["Al", "Wren", "Wren Bird"], ((string[])["Al\n", "\nWren\r\n", "Wr\0en\nBird"]).Select(ChangeNamePopup.Clean));

    void OpenProfile()
    {
        Player.Tap(Player.See<AvatarHudButton>());
        Player.See<UserProfileWindow>();
    }

    void Rename(string name)
    {
        Player.Tap("glyph/pencil");
        Player.Until(() => !Player.See<ChangeNamePopup>().SpinnerActive);
        for (var letters = Player.See<TextField>().Text.Length; letters > 0; letters--)
            Player.Press(Key.Backspace);
        Player.Type(name);
        Player.Press(Key.Enter);
    }
}
