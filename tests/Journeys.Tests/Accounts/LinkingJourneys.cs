using Game.Core;
using Game.UI;
using Game.UI.Views;
using PellucorSDK;
using Platform;
using Shared.Types;
using static Shared.Protocol.Identity.SocialConnectResponse;

namespace Journeys.Tests;

public class LinkingJourneys : AccountJourney
{
    static readonly Account Advanced = Account.Ready.ChapterDone(1).Crystals(777);

    UserModel User => Player.Service<UserModel>();

    [Fact]
    public void The_gift_for_linking_comes_once()
    {
        Player.Start();
        var before = Player.OnServer.Inventory.Crystal;
        Player.Picture("Lobby");
        Player.Tap(nameof(OrvellIdHudButton));
        Player.Picture("Offer");
        Player.Tap(ScriptLocalization.service_link);
        SignInByCode();
        Player.Back();
        Player.See(ScriptLocalization.OV_Linked_Desc);
        Player.Picture("Gift");
        Player.DoubleTap(ScriptLocalization.Button_Claim);
        Player.Until(() => User.Crystal.Current == before + 50);
        Player.SeeNo<OrvellIdHudButton>();

        // Another Orvell ID leads to the same game, and brings nothing.
        OpenSettingsRow(ScriptLocalization.Hud_Account, ScriptLocalization.Orvell_Name);
        SignOut(remember: false);
        SignInByCode("marian@example.com");
        CloseOverlay();
        Player.Picture("Settings");
        Player.Restart();
        Assert.False(Player.Sees<OrvellIdHudButton>());
        Assert.Equal(($"{OrvellId.CurrentAccount!.Id}", before + 50), (Authorization.OrvellId.Current, User.Crystal.Current));
    }

    [Fact]
    public void An_Orvell_ID_that_holds_another_game_asks_which_one_stays_and_the_chosen_one_does()
    {
        var character = SaveGameElsewhere(SocialPlatformKind.Orvell);
        Player.Tap(nameof(OrvellIdHudButton));
        Player.Tap(ScriptLocalization.service_link);
        SignInByCode();
        CloseOverlay();
        Player.See<LinkAccountConflictPopup>();
        Player.Picture("Conflict");
        Player.Tap("Close", near: ScriptLocalization.LinkConflict_Title);
        Player.SeeNo<LinkAccountConflictPopup>();
        Assert.NotEqual(character, Authorization.CharacterId.Current);

        // No account leads back to this device's game, so the player is asked a second time before leaving it.
        Player.Tap(ScriptLocalization.service_link);
        CloseOverlay();
        Player.Tap(ScriptLocalization.LinkAccount_Restore);
        Player.Picture("Leave");
        Player.Tap(ScriptLocalization.LinkLeave_Back);
        Player.Tap(ScriptLocalization.LinkAccount_Restore);
        Player.Tap(ScriptLocalization.LinkLeave_Agree);
        AwaitRestart();
        Assert.Equal((character, 777), (Authorization.CharacterId.Current, User.Crystal.Current));

        Player.Expect("Unauthorized", "401");
        Authorization.Secret.Current = "one that the server does not take";
        Player.Quit();
        Player.Launch();
        Player.Answer(ScriptLocalization.LinkAccount_Restore);
        Player.WaitUntilLoaded();
        Assert.Equal((character, 777), (Authorization.CharacterId.Current, User.Crystal.Current));
    }

    [Theory]
    [InlineData(SocialPlatformKind.Orvell)]
    [InlineData(SocialPlatformKind.GooglePlay)]
    [InlineData(SocialPlatformKind.Facebook)]
    public void A_link_leaves_another_game_only_when_the_player_says_so_twice(SocialPlatformKind kind)
    {
        var character = SaveGameElsewhere(kind);
        var own = Authorization.CharacterId.Current;
        Link(kind);
        Player.Tap(ScriptLocalization.LinkConflict_Keep);
        Player.Tap(ScriptLocalization.LinkLeave_Back);
        Player.See<LinkAccountConflictPopup>();
        Assert.False(Social.GetSocialPlatformByKind(kind)!.IsLinked);
        Player.Tap(ScriptLocalization.LinkConflict_Keep);
        Player.Tap(ScriptLocalization.LinkLeave_Agree);
        Player.Tap(ScriptLocalization.OK);
        Player.SeeNo<InfoPopup>();
        Player.Restart();
        Assert.Equal((own, true), (Authorization.CharacterId.Current, Social.GetSocialPlatformByKind(kind)!.IsLinked));

        // The other game goes on where it was begun, and knows that it is linked no more.
        Player.SwitchDevice("first");
        Player.Expect("OrvellId Mismatch Error");
        Player.Start();
        Assert.Equal((character, false), (Authorization.CharacterId.Current, Social.GetSocialPlatformByKind(kind)!.IsLinked));

        // Looking who is signed in doesn't link it again.
        Social.LinkPlatform(kind, SocialActionKind.Link);
        if (kind == SocialPlatformKind.Orvell)
            CloseOverlay();
        else
            Player.Answer("Robin");
        Player.Tap("Close", near: ScriptLocalization.LinkConflict_Title);
        Player.SeeNo<LinkAccountConflictPopup>();
        Assert.False(Social.GetSocialPlatformByKind(kind)!.IsLinked);
    }

    [Theory]
    [InlineData("device.json")]
    [InlineData("credentials")]
    [InlineData("key")]
    [InlineData("preferences.json")]
    public void A_file_that_is_lost_with_its_copy_costs_neither_the_own_game_nor_a_restored_one(string file)
    {
        Player.Expect("can't be read", "Cann't parse", "OrvellId Mismatch Error");
        var character = SaveGameElsewhere(SocialPlatformKind.Facebook);
        var own = Authorization.CharacterId.Current;
        Lose();
        Assert.Equal(own, Authorization.CharacterId.Current);

        Link(SocialPlatformKind.Facebook);
        Player.Tap(ScriptLocalization.LinkAccount_Restore);
        Player.Tap(ScriptLocalization.LinkLeave_Agree);
        AwaitRestart();
        Lose();
        Assert.Equal((character, 777), (Authorization.CharacterId.Current, User.Crystal.Current));
        Player.Restart();
        Assert.Equal(character, Authorization.CharacterId.Current);

        // Either the stored game or the device's id leads back to the account, so one of them may be lost.
        void Lose()
        {
            Player.Quit();
            File.WriteAllText(Path.Combine(Player.DataFolder, file), "damaged");
            File.WriteAllText(Path.Combine(Player.DataFolder, $"{file}.copy"), "damaged");
            Player.Launch();
            Player.Until(() => Player.Host.Offers(ScriptLocalization.LinkAccount_Restore) || Player.Service<ServerAuthorizationController>().Authorized);
            if (!Player.Service<ServerAuthorizationController>().Authorized)
            {
                Player.Picture("OtherGame");
                Player.Answer(ScriptLocalization.LinkAccount_Restore);
            }

            Player.WaitUntilLoaded();
            Player.Tap(ScriptLocalization.OK, near: ScriptLocalization.FileLost_Text);
        }
    }

    [Fact]
    public void Restoring_from_an_Orvell_ID_without_a_game_changes_nothing()
    {
        Player.Start();
        Social.LinkPlatform(SocialPlatformKind.Orvell, SocialActionKind.Restore);
        Player.See<CanvasWindow>();
        CloseOverlay();
        Player.Pass(0.5);
        Assert.False(Player.Sees<InfoPopup>());

        Social.LinkPlatform(SocialPlatformKind.Orvell, SocialActionKind.Restore);
        SignInByCode();
        CloseOverlay();
        CloseInfo(ScriptLocalization.recovery_no_base);
        Assert.False(Social.OrvellSocialPlatform.IsLinked);
        Player.Tap(nameof(OrvellIdHudButton));
        Player.See(ScriptLocalization.OV_Reward_Desc);
    }

    [Theory]
    [InlineData(SocialPlatformKind.GooglePlay)]
    [InlineData(SocialPlatformKind.Facebook)]
    public void A_platform_is_linked_and_restores_the_game_elsewhere(SocialPlatformKind kind)
    {
        Player.Start(Advanced);
        var (character, name) = (Player.OnServer.Id, SocialController.GetPlatformName(kind));
        OpenSettingsRow(ScriptLocalization.SettingsWindow_Choose, ScriptLocalization.SettingsWindow_Account);
        Player.Picture("Platforms");
        Choose(name, ScriptLocalization.LinkAccount_Restore);
        Player.Picture("SignIn");
        Player.Answer("Robin");
        CloseInfo(ScriptLocalization.recovery_no_base);
        Choose(name, ScriptLocalization.service_link);
        Player.Answer("Robin");
        Player.Picture("Linked", after: 1);
        Player.Tap(ScriptLocalization.OK);
        Player.SeeNo<LinkAccountActionPopup>();
        Assert.True(Social.GetSocialPlatformByKind(kind)!.IsLinked);
        Social.LinkPlatform(kind, SocialActionKind.Restore);
        CloseInfo(ScriptLocalization.recovery_same_base);

        Player.SwitchDevice("second");
        Player.Start(Account.Ready);
        Social.LinkPlatform(kind, SocialActionKind.Restore);
        Player.Answer("Marian");
        CloseInfo(ScriptLocalization.recovery_no_base);
        Social.LinkPlatform(kind, SocialActionKind.Restore);
        Player.Answer("Robin");
        Player.See("777");
        Player.Picture("Found");
        Player.Tap(ScriptLocalization.LinkAccount_Restore);
        Player.Tap(ScriptLocalization.LinkLeave_Agree);
        AwaitRestart();
        Assert.Equal(character, Authorization.CharacterId.Current);
        Assert.True(Social.GetSocialPlatformByKind(kind)!.IsLinked);

        void Choose(string platform, string action)
        {
            Player.Tap(ScriptLocalization.SettingsWindow_Choose, near: platform);
            Player.Picture("Menu");
            Player.Tap(action, near: nameof(LinkActionTypePopup) + " (copy)");
        }
    }

    [Fact]
    public void A_cancel_ends_the_attempt_silently_and_a_failure_with_a_popup()
    {
        Player.Expect("FacebookSocialPlatform Login filed");
        Player.Start();
        Services.OffersFaults = true;
        List<bool> results = [];
        Social.OnResult.Subscribe(Social.Lifetime, results.Add);

        foreach (var kind in new[] { SocialPlatformKind.Facebook, SocialPlatformKind.GooglePlay })
        {
            Social.LinkPlatform(kind, SocialActionKind.Link);
            Social.LinkPlatform(SocialPlatformKind.Orvell, SocialActionKind.Link);
            Player.Answer("Cancel");
            Player.Pass(0.5);
            Assert.False(Social.IsLinkInProcess || Dialogs.Current != null || Player.Sees<InfoPopup>());

            Social.LinkPlatform(kind, SocialActionKind.Link);
            Player.Answer("No network");
            CloseInfo(ScriptLocalization.authorization_failed);
        }

        Assert.Equal([false, false, false, false], results);
    }

    [Fact]
    public void Game_Center_links_with_its_identity_token()
    {
        Player.Start();
        var gameCenter = new GameCenterProvider();
        ControllersInitializer.Initialize(new Scope(Social.Lifetime, gameCenter), new Injector(Player.Service<IInjector>()));
        Assert.False(gameCenter.CreateRequest("NSError: no player"));
        gameCenter.Authenticate();
        Player.Answer("Robin");
        Player.Until(() => gameCenter.Authenticated);
        Assert.Equal(ConnectStatus.NotConnected, Player.Await(gameCenter.CheckLinkAccount()).Result!.Status);
        Assert.Equal(ConnectStatus.Connected, Player.Await(gameCenter.LinkAccount()).Result!.Status);
    }

    [Fact]
    public void The_conflict_popup_carries_out_the_choice_and_reports_it()
    {
        Player.Start(Advanced);
        var isRestored = false;
        Player.Service<UIConfig>().LinkAccountConflictPopup.Open(new LinkAccountConflictData
        {
            Platform = SocialPlatformKind.Orvell,
            Profile = new() { Name = "WWWWWWWWWWWWWWWW", Level = 100 },
            Gold = int.MaxValue,
            Crystal = 123456,
            OnRestoreClick = () => isRestored = true,
        });
        Player.Picture("Conflict");
        Player.Tap(ScriptLocalization.LinkAccount_Restore);
        Assert.True(isRestored);
        Assert.Contains(Services.Calls, call => call.Text.Contains("ConflictRestoreOV"));
    }

    [Theory]
    [InlineData("button")]
    [InlineData("cross")]
    [InlineData("key")]
    public void Every_way_of_leaving_the_welcome_back_popup_claims_its_gift(string way)
    {
        Player.Start();
        var before = User.Gold.Current;
        Server.MoveClock(TimeSpan.FromDays(8));
        Player.Restart();
        Player.See<WelcomeBackPopup>();
        Player.Picture("WelcomeBack");
        if (way == "key")
            Player.Back();
        else
            Player.Tap(way == "cross" ? "Close" : ScriptLocalization.Button_Claim);
        Player.Until(() => User.Gold.Current == before + 300);
        Assert.False(Player.OnServer.ReturnRewardAvailable);
    }

    /// <summary>Links a game on the first device, and begins another on the second.</summary>
    ObjectId SaveGameElsewhere(SocialPlatformKind kind)
    {
        Player.Start(Advanced);
        var character = Player.OnServer.Id;
        Link(kind);
        Player.Tap(ScriptLocalization.OK);
        Player.SeeNo<InfoPopup>();
        Player.SwitchDevice("second");
        Player.Start(Account.Ready);
        return character;
    }

    /// <summary>Signs in as the same person on each device.</summary>
    void Link(SocialPlatformKind kind)
    {
        Social.LinkPlatform(kind, SocialActionKind.Link);
        if (kind != SocialPlatformKind.Orvell)
        {
            Player.Answer("Robin");
            return;
        }

        SignInByCode();
        CloseOverlay();
    }

    void CloseInfo(string text)
    {
        Player.See(text);
        Player.Tap(ScriptLocalization.close);
        Player.SeeNo<InfoPopup>();
    }

    sealed record Scope(Lifetime Lifetime, Controller Only) : IControllersCollection
    {
        public IEnumerable<Binding> Bindings() => [new Binding(Only)];
    }
}
