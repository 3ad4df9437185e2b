using Platform.Models;

namespace Platform.Tests;

public class ServiceTests : Trial
{
    readonly List<string> heard = [];

    static readonly StoreProduct gems = new("gems1", "A bag of gems", "", 0.99m, "USD");

    void StartStore()
    {
        Store.Purchased += purchase => heard.Add($"bought {purchase.Product.Id} {purchase.Receipt.Contains("17")}");
        Store.PurchaseFailed += (id, reason) => heard.Add($"{id} {reason}");
        Store.Start([gems]);
        Frames(1);
    }

    [Fact]
    public void A_purchase_stays_pending_over_restarts_until_it_is_confirmed()
    {
        StartStore();
        Store.Buy("gems1", "17");
        Assert.Empty(heard);
        Interface.Enabled = false;
        Host.Answer("Buy");
        Frames(1);
        Store.Buy("gems1");
        Frames(1);
        Assert.Equal(["bought gems1 True", "gems1 ExistingPurchasePending"], heard);

        // Neither the purchase nor the key that signed it is lost with a file; without the key no server can check the receipt.
        var keyFile = Path.Combine(Folders.Persistent, "store.key");
        var key = File.ReadAllBytes(keyFile);
        File.WriteAllBytes(keyFile, new byte[key.Length]);
        File.WriteAllText(Path.Combine(Folders.Persistent, "device.json"), "{ \"store-pen");
        Restart();
        StartStore();
        ExpectError("store.key");
        Assert.Equal((3, "bought gems1 True"), (heard.Count, heard[^1]));
        Assert.Equal(key, File.ReadAllBytes(keyFile));

        Store.Confirm("gems1");
        Frames(1);
        Restart();
        StartStore();
        Assert.Equal(3, heard.Count);

        Store.Buy("gems1");
        Host.Answer("Cancel");
        Frames(1);
        Assert.Equal("gems1 UserCancelled", heard[^1]);
        Assert.Contains(Services.Calls, call => call.Service == "Store" && call.Text.StartsWith("A bag of gems for 0.99 USD"));
    }

    class Bridge : Component
    {
        public readonly List<string> Heard = [];
        void videoReceiveRewardEvent(string place) => Heard.Add("reward " + place);
        void videoWindowDidCloseEvent(string place) => Heard.Add("closed " + place);
    }

    [Fact]
    public void A_native_library_answers_by_messages_to_a_named_object()
    {
        var bridge = new SceneObject("Adverts").Add<Bridge>();
        new Adverts("Second").StandInFor("com.example.Ads", "Adverts");
        var library = new NativeClass("com.example.Ads");
        library.Call("cacheVideo", "Wheel");
        Assert.False(library.Call<bool>("isReadyVideo", "Wheel"));
        Frames(1);
        Assert.True(library.Call<bool>("isReadyVideo", "Wheel"));

        library.Call("showVideo", "Wheel");
        Frames(7, seconds: 1);
        Frames(3);
        Assert.Equal(["reward Wheel", "closed Wheel"], bridge.Heard);
    }

    [Theory]
    [InlineData(AdvertOutcome.Rewards, null, "shown rewarded hidden")]
    [InlineData(AdvertOutcome.RewardsLate, null, "shown hidden rewarded")]
    [InlineData(AdvertOutcome.Rewards, "Close early", "shown hidden")]
    [InlineData(AdvertOutcome.FailsToLoad, null, "failed")]
    public void A_video_rewards_only_when_its_countdown_has_run_out(AdvertOutcome outcome, string? then, string expected)
    {
        var adverts = new Adverts("Videos");
        adverts.Shown += _ => heard.Add("shown");
        adverts.Rewarded += _ => heard.Add("rewarded");
        adverts.Hidden += _ => heard.Add("hidden");
        adverts.LoadFailed += _ => heard.Add("failed");
        Adverts.Outcome = outcome;
        adverts.Show("Wheel");
        Frames(3, seconds: 1);
        Assert.Single(heard);
        if (then != null)
            Host.Answer(then);
        Frames(8, seconds: 1);
        Assert.Equal(expected, string.Join(" ", heard));
    }

    [Fact]
    public void A_video_that_is_closed_in_its_last_frame_has_one_outcome()
    {
        var adverts = new Adverts("Videos");
        adverts.Rewarded += _ => heard.Add("rewarded");
        adverts.Hidden += _ => heard.Add("hidden");
        adverts.Show("Wheel");
        Frames(2);
        var close = Platform.Host.MiddleOf(Scene.Find("red")!);
        Host.ReportPointer(0, close, isDown: true);
        Frames(1);
        Host.ReportPointer(0, close, isDown: false);
        Frames(1, seconds: 9);
        Frames(3);
        Assert.Equal(["hidden"], heard);
    }

    [Theory]
    [InlineData("Robin", SignInOutcome.Success)]
    [InlineData("No network", SignInOutcome.NoNetwork)]
    [InlineData("Cancel", SignInOutcome.Cancelled)]
    public void Only_a_successful_sign_in_gives_a_token(string answer, SignInOutcome outcome)
    {
        Services.OffersFaults = true;
        var (asking, advertising) = (SignIn.GooglePlay.Ask(), AdvertisingId.Ask());
        Host.Answer(answer);
        Frames(1);
        Assert.Equal((outcome, outcome == SignInOutcome.Success), (asking.Result!.Outcome, asking.Result.Token != ""));
        Assert.Equal("not supported", advertising.Error);
    }

    [Fact]
    public void Dialogs_come_one_after_another_and_the_back_key_dismisses()
    {
        Dialogs.Show("First", "Sure?", () => heard.Add("dismissed"), ("Yes", () => heard.Add("yes")));
        Dialogs.Show("Second", "Well?");
        Host.Press(Key.Escape);
        Assert.Equal("Second", Dialogs.Current!.Title);
        Host.Answer("OK");
        Frames(1);
        Assert.Null(Dialogs.Current);
        Assert.Equal(["dismissed"], heard);

        Notifications.Schedule(new("Energy", "is full", Clock.Utc.AddMinutes(1)));
        Frames(30);
        Assert.Null(Dialogs.Current);
        FrameLoop.Step(60);
        Assert.Equal("Energy", Dialogs.Current!.Title);
    }

    [Fact]
    public void Enter_gives_the_highlighted_answer_once_it_could_be_read_and_never_pays()
    {
        Host.Press(Key.Enter);
        Dialogs.Show("News", "It came by itself.", null, ("Open", () => heard.Add("open")), ("Close", null));
        for (var hurried = 0; hurried < 10; hurried++)
        {
            Host.Press(Key.Enter);
            Frames(6);
        }
        Assert.NotNull(Dialogs.Current);
        Frames(30);
        Host.Press(Key.Enter);
        Assert.Equal((null, "open"), (Dialogs.Current, string.Join(" ", heard)));

        Store.Start([new("gems", "Gems", "", 0.99m, "USD")]);
        Frames(1);
        Store.Buy("gems");
        Frames(60);
        Host.Press(Key.Enter);
        Assert.NotNull(Dialogs.Current);
        Assert.Empty(Store.Pending);
    }

    [Theory]
    [InlineData("ru", "Russian")]
    [InlineData("xx", "English")]
    public void A_first_start_speaks_the_devices_language_if_it_is_translated(string device, string expected)
    {
        Restart(Options with { Language = device });
        Assert.Equal(expected, Terms.Language);
    }

    [Fact]
    public void Terms_are_found_with_and_without_their_category_in_the_first_language_that_has_them()
    {
        var languages = TermReader.ReadLanguages("languages.txt", "English | en | UnitedKingdom\nEsperanto | eo | Poland | off\nРусский | ru | Russia");
        Dictionary<string, string?[]> terms = [];
        TermReader.ReadTerms("texts/Client.txt", "# Things\nArmor | Armour | may | Броня\nHello | Hello,\\n{0}", 3, terms);
        Terms.Fill(languages, terms);
        Assert.Equal(["English", "Русский"], Terms.Languages);
        Terms.Language = "Esperanto";
        Assert.Equal("Armour", Terms.Get("Client/Armor"));
        Assert.Equal("Armour", Terms.Get("Items/Armor"));
        var hidden = UiRect.New("Hidden");
        var (term, playerName) = (hidden.AddText(Terms.Get("Armor"), Theme.Label), hidden.AddText("Armour", Theme.Label));
        hidden.Object.Active = false;
        Terms.Language = "Русский";
        Assert.Equal(("Броня", "Armour"), (term.Text, playerName.Text));
        Assert.Equal(("Броня", "Hello,\n{0}", "", "ru", "Russia"),
            (Terms.Get("Armor"), Terms.Get("Hello"), Terms.Get("Sword"), Terms.Code, Terms.CountryOf("Русский")));
        Assert.Equal("texts/Client.txt, line 2: \"B\" has 0 texts for 3 languages",
            Assert.Throws<ContentFault>(() => TermReader.ReadTerms("texts/Client.txt", "A | a\nB", 3, [])).Message);
    }
}
