using Game.UI.Views;
using PellucorSDK;
using Platform;
using SettingsWindow = PellucorSDK.SettingsWindow;

namespace Journeys.Tests;

public class OverlayJourneys : AccountJourney
{
    [Fact]
    public void A_player_signs_in_by_code_links_a_service_and_comes_back_by_it()
    {
        // A game of its own server has the letters beside its files.
        Player.SwitchDevice(Path.GetDirectoryName(Server.DataFolder)!);
        Player.Start();
        OpenOverlay();
        SeeServices();
        Player.Picture("Welcome");
        GoToAddress();
        Player.Type("Robin@Example");
        Assert.False(Player.CanTap("LoginWithEmail.Submit"));
        Player.Press(Key.Enter);
        Player.See(TextOf("LoginWithEmail.Invalid"));
        Player.Picture("NoAddress");
        Player.Type(".com");
        Player.Picture("Address");
        Player.Press(Key.Enter);
        Player.See(Email);

        Player.Picture("Letter");
        Player.Tap("CodeEntering.Letter");
        Player.Until(() => Sight.Texts().Exists(text => text.Contains(Code)));

        // However long the player is away for the letter, the game does not start anew.
        Player.Minimise(TimeSpan.FromMinutes(8));
        Player.Type(Code[..3]);
        Player.Picture("Code");
        EnterCode(Code);
        Player.Picture("Done", after: 1);
        Player.Tap("SuccessfulConnection.Accept");
        Player.See("Lantern Keepers");
        Player.Picture("Games");
        Assert.All(Sight.All<ApplicationIconView>(), icon => Assert.NotNull(icon.Object.Get<RawImage>(Find.Children)!.Texture));

        Player.Tap("Main.Settings");
        Link("google");
        Link("facebook");
        Player.Hurry("Settings.Remove", near: "facebook");
        Player.Picture("Links");
        Player.Tap("Settings.Yes");
        Player.Until(() => !OrvellId.CurrentAccount!.IsAnyFacebookLinked);
        Assert.False(SignIn.Facebook.IsSignedIn);

        Player.Back();
        Player.Tap("Main.SignOut");
        Player.Picture("SignOut");
        Player.Back();
        SignOut(remember: false);
        Player.Tap("Welcome.With.google");
        Player.Answer("Robin");
        Player.See<MainWindow>();
        CloseOverlay();
        Player.Until(() => Social.OrvellSocialPlatform.IsLinked);
        Player.Restart();
        Assert.Equal(["google"], OrvellId.CurrentAccount!.InternalAccount.links!.Select(link => link.type));
    }

    [Fact]
    public void Remembered_accounts_are_entered_without_a_code_until_they_are_removed_or_run_out()
    {
        const string other = "marian.of.the.greenwood.with.a.very.long.address@example.com";
        Player.Start();
        OpenOverlay();
        SignInByCode();
        SignOut(remember: true);
        Player.Tap("AccountSelection.Another");
        SignInByCode(other);
        SignOut(remember: true);
        Player.Picture("Accounts");

        Player.Restart();
        OpenOverlay();
        Player.Tap(Email);
        SignOut(remember: false);
        Player.See<AccountSelectionWindow>();
        Assert.Equal([other], Sight.All<AccountView>().Select(view => view.Email));

        Server.MoveClock(TimeSpan.FromDays(400));
        Player.Tap(Sight.All<AccountView>()[0]);
        SeeError(OrvellIdConstants.ERROR_INVALID_OR_EXPIRED_TOKEN);
        Assert.Equal((other, 0), (Player.See<EmailInputField>().GetText(), OrvellId.Service.LocalStorage.GetSavedEmailsCount()));
    }

    [Fact]
    public void A_service_that_belongs_to_nobody_is_linked_by_a_code_also_across_a_restart()
    {
        Player.DeviceKind = DeviceKind.Desktop;
        Player.Start();
        OpenOverlay();
        Player.Tap("Welcome.With.facebook");
        Player.Answer("Robin");
        Player.See(TextOf("LoginWithEmail.LinkToken.facebook"));
        Assert.False(Player.CanTap("LoginWithEmail.Submit"));
        Player.Picture("OneMoreStep");
        AskForCode();

        Player.Kill();
        Player.Start();
        OpenOverlay();
        Player.See(Email);
        EnterCode(Code);
        Player.See<SuccessfulConnectionWindow>();
        Assert.True(OrvellId.CurrentAccount!.IsAnyFacebookLinked);
        Assert.Null(OrvellId.Service.LocalStorage.GetCodeRequest());
    }

    [Fact]
    public void A_wrong_code_may_be_corrected_and_an_old_one_leads_back_to_the_address()
    {
        Player.Start();
        OpenOverlay();
        AskForCode();
        EnterCode(WrongCode);
        Player.See<ErrorWindow>();
        Player.Picture("WrongCode");
        SeeError(OrvellIdConstants.ERROR_CODE_NOT_VALID);

        // The wrong one still shows, and what is typed takes its place.
        Assert.Equal(uint.Parse(WrongCode), Player.See<CodeInputField>().GetCode());
        Server.MoveClock(TimeSpan.FromMinutes(10));
        Player.Type(Code);
        Player.Press(Key.Enter);
        SeeError(OrvellIdConstants.ERROR_CODE_EXPIRED);
        Assert.Equal(Email, Player.See<EmailInputField>().GetText());
        Assert.Null(OrvellId.Service.LocalStorage.GetCodeRequest());

        Player.Tap("LoginWithEmail.Submit");
        Player.See<CodeEnteringWindow>();
        for (var i = 0; i < 4; i++)
        {
            EnterCode(WrongCode);
            SeeError(OrvellIdConstants.ERROR_CODE_NOT_VALID);
        }

        EnterCode(WrongCode);
        Player.See<ErrorWindow>();
        Player.Picture("TooManyCodes");
        Player.See(string.Format(TextOf("ErrorWindow.Description.ErrorCode11"), 10));
        SeeError(OrvellIdConstants.ERROR_TOO_MANY_WRONG_CODES);
    }

    [Fact]
    public void A_service_that_the_game_has_used_asks_again()
    {
        Player.Start();
        Social.LinkPlatform(SocialPlatformKind.GooglePlay, SocialActionKind.Link);
        Player.Answer("Robin");
        Player.Tap(ScriptLocalization.OK);
        OpenOverlay();
        SeeServices();
        Player.Tap("Welcome.With.googleplay");
        Player.Answer("Marian");
    }

    [Theory]
    [InlineData(DeviceKind.Android, "google", "No network")]
    [InlineData(DeviceKind.Android, "googleplay", "No network")]
    [InlineData(DeviceKind.Android, "facebook", "No network", "Fail")]
    [InlineData(DeviceKind.Apple, "appleid")]
    public void A_sign_in_outside_that_brings_nothing_ends_silently_or_may_be_tried_again(DeviceKind device, string service, params string[] retried)
    {
        Player.DeviceKind = device;
        Player.Expect("FacebookSocialPlatform Login filed");
        Player.Start();
        Services.OffersFaults = true;
        OpenOverlay();
        foreach (var outcome in new[] { "Cancel", "No network", "Fail" })
        {
            Player.Tap($"Welcome.With.{service}");
            Player.Answer(outcome);
            if (retried.Contains(outcome))
            {
                Player.Tap("NoConnection.Retry");
                Player.Answer(outcome);
                Player.Tap("NoConnection.Close");
            }

            Player.Until(() => Player.CanTap($"Welcome.With.{service}"));
        }

        Player.Tap($"Welcome.With.{service}");
        Player.Answer("Robin");
        Player.See(TextOf($"LoginWithEmail.LinkToken.{service}"));
    }

    [Fact]
    public void Every_call_that_is_lost_can_be_given_up_and_made_again()
    {
        Player.Expect("OrvellId Error", "Fail show overlay");
        Player.Start();
        OpenOverlay();
        GoToAddress();
        Player.Type(Email);
        Lose("auth", () => Player.Tap("LoginWithEmail.Submit"));
        Player.See<CodeEnteringWindow>();
        Lose("code", () => EnterCode(Code));
        Player.Tap("SuccessfulConnection.Accept");
        Player.Tap("Main.Settings");
        Lose("google-link", () =>
        {
            Player.Tap("Settings.Link", near: "google");
            Player.Answer("Robin");
        });
        Lose("service-unlink", () =>
        {
            Player.Tap("Settings.Remove");
            Player.Tap("Settings.Yes");
        });
        Player.SeeNo("Robin");
        Player.Back();
        Player.Tap("Main.SignOut");
        Lose("logout", () => Player.Tap("SignOut.Submit"));
        Lose("me", () => Player.Tap(Email, near: nameof(AccountView)));
        Player.See<MainWindow>();
        CloseOverlay();

        // Without its first answer the overlay closes again.
        Server.SetFaults(new { Path = "*/v1/me", Status = 500 });
        OpenOverlay();
        Player.Tap("NoConnection.Close");
        Player.See(ScriptLocalization.authorization_failed);
        Assert.False(OrvellId.IsOverlayShown || Social.IsLinkInProcess);

        void Lose(string call, Action send)
        {
            Server.SetFaults(new { Path = $"*/v1/{call}", Kind = "DropBefore", Calls = 100 });
            send();
            Player.Tap("NoConnection.Retry");
            Player.Picture("NoConnection");
            Assert.True(Player.CanTap("NoConnection.Close"));
            Player.Back();
            Player.SeeNo<NoConnectionWindow>();
            Server.SetFaults();
            send();
        }
    }

    [Fact]
    public void After_an_expired_token_the_overlay_closes_only_with_a_new_guest()
    {
        Player.Expect("OrvellId Error");
        Player.Start();
        OpenOverlay();
        SignInByCode();
        Player.Tap("Main.SignOut");
        Server.MoveClock(TimeSpan.FromDays(400));
        Player.Tap("SignOut.Submit");
        SeeError(OrvellIdConstants.ERROR_INVALID_OR_EXPIRED_TOKEN);
        Assert.Null(OrvellId.CurrentAccount);

        Server.SetFaults(new { Path = "*/v1/init", Status = 500, Calls = 1 });
        SeeServices();
        Player.Tap("close", near: ViewNames.HEADER);
        Player.See<NoConnectionWindow>();
        Player.Back();
        Assert.False(Player.Sees("NoConnection.Close"));
        Player.Tap("NoConnection.Retry");
        Player.SeeNo<CanvasWindow>();
        Assert.False(OrvellId.CurrentAccount!.IsRegistered);
        Assert.False(Player.Sees<InfoPopup>());
    }

    [Fact]
    public void An_account_service_that_failed_at_the_start_is_asked_again()
    {
        Player.Expect("OrvellID Initialization Failed", "Fail show overlay", "OrvellId Error");
        Server.SetFaults(new { Path = "*/v1/init", Status = 500, Calls = 1000 });
        Player.Start();
        Social.ProceedOrvellIdConnect();
        Player.Tap(ScriptLocalization.close);
        Server.SetFaults();
        OpenOverlay();
        SignInByCode();
        CloseOverlay();
        Player.Until(() => Social.OrvellSocialPlatform.IsLinked);
    }

    [Fact]
    public void An_account_file_that_is_lost_with_its_copy_is_an_empty_one()
    {
        Player.Start();
        OpenOverlay();
        SignInByCode();
        Player.Quit();
        foreach (var file in Directory.GetFiles(Path.Combine(Player.DataFolder, "orvell"), "orvellid*"))
            File.WriteAllText(file, "damaged");

        Player.Expect("Cann't parse OrvellId locald data", "can't be read");
        Player.Start();
        Player.See(ScriptLocalization.FileLost_Text);
        Player.Picture("Lost");
        Player.Tap(ScriptLocalization.OK);
        OpenOverlay();
        SignInByCode();
    }

    [Fact]
    public void The_overlay_takes_the_orientation_and_the_language_of_the_moment_and_goes_with_a_restart()
    {
        Player.Start();
        OpenOverlay();
        var portrait = Player.See<HeaderWindow>();
        CloseOverlay();

        var (width, height) = (Screen.Width, Screen.Height);
        Player.Host.Resize(Math.Max(width, height), Math.Min(width, height));
        Terms.Language = "Russian";
        OpenOverlay();
        Player.See("Войти по почте");
        Assert.Equal(width < height, portrait != Player.See<HeaderWindow>());
        Player.Host.Resize(width, height);

        Root.Context.Restart();
        AwaitRestart();
        Assert.False(Player.Sees<CanvasWindow>());
        OpenOverlay();
        SignInByCode();
    }

    [Fact]
    public void A_missing_template_closes_the_overlay_in_order()
    {
        Player.Expect("has no template", "Fail show overlay");
        Player.Start();
        Templates.Register(OverlayTemplates.PathOf(ViewNames.HEADER, isPortrait: true), _ => new SceneObject("No window"));
        for (var i = 0; i < 2; i++)
        {
            Social.ProceedOrvellIdConnect();
            Player.Tap(ScriptLocalization.close);
            Player.SeeNo<InfoPopup>();
            Assert.False(Player.Sees<CanvasWindow>());
        }
    }

    void Link(string service)
    {
        Player.See<SettingsWindow>();
        Player.Tap("Settings.Link", near: service);
        Player.Answer("Robin");
        Player.Until(() => OrvellId.CurrentAccount!.IsAnyAccountLinked(service));
    }
}
