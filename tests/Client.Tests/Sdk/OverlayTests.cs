using System.Numerics;
using GCIdentityPlugin;
using PellucorSDK;
using Platform;

namespace Client.Tests.Sdk;

public class OverlayTests : Trial
{
    public OverlayTests()
    {
        Game.UI.CanvasLayers.Define();
        SdkSetup.Install();
    }

    [Theory]
    [InlineData("a.b+c@d-e.fg", true)]
    [InlineData("a@b.c", false)]
    [InlineData("a@bc", false)]
    [InlineData("a b@c.de", false)]
    [InlineData("я@b.cd", false)]
    [InlineData("a@b.cd\n", false)]
    public void An_address_is_plain_ASCII_and_nothing_else(string text, bool isValid) => Assert.Equal(isValid, EmailInputField.IsValid(text));

    [Theory]
    [InlineData("012345", true)]
    [InlineData("12345", false)]
    [InlineData("123456\n", false)]
    [InlineData("١٢٣٤٥٦", false)]
    public void A_code_is_six_plain_digits(string text, bool isValid) => Assert.Equal(isValid, CodeInputField.IsValid(text));

    [Fact]
    public void An_unknown_language_changes_nothing_and_a_missing_text_shows_its_key()
    {
        Assert.True(OrvellId.SetLanguage("RU"));
        Assert.False(OrvellId.SetLanguage("pt_BR"));
        Assert.Equal(("Да", "#Nothing#"), (LocalizationManager.Instance.GetText("Settings.Yes"), LocalizationManager.Instance.GetText("Nothing")));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(30)]
    public void A_window_that_is_opened_while_it_closes_stays_and_one_whose_canvas_closes_does_not_come_back(int framesOpen)
    {
        var windows = new CanvasManager().GetCurrentWindowManager();
        var canvas = Await(windows.LoadCanvas());
        canvas.Open();
        var window = Await(windows.LoadWindow<LoadingWindow>(ViewNames.LOADING_SCREEN));
        window.Open();
        Frames(framesOpen);
        window.Close();
        Frames(2);
        window.Open();
        var isGone = false;
        window.GetDisablePromise().Done(() => isGone = true);
        Pass(1);
        Assert.True(window.Object.ActiveInScene && !isGone && window.Object.Get<CanvasGroup>()!.Alpha == 1);

        canvas.ForceClose();
        canvas.Open();
        Assert.True(isGone && !window.Object.Active);
        window.Open();
        Assert.True(window.Object.ActiveInScene);
    }

    [Fact]
    public void A_tap_on_the_overlay_cancels_a_sign_in_outside_with_its_question_or_its_late_answer()
    {
        var windows = new CanvasManager().GetCurrentWindowManager();
        Await(windows.LoadCanvas()).Open();
        Services.OffersFaults = true;
        void CancelAfter(Action first)
        {
            var request = new GoogleSignInRequestController(windows, new GoogleSignInService("client"));
            first();
            windows.Canvas.OverlayButtonClickEvent.Raise();
            Assert.True(Await(request, frames: 0) is { token: null, isNetworkError: false });
            Assert.Null(Dialogs.Current);
        }

        CancelAfter(() => { });
        CancelAfter(() => Host.Answer("No network"));
        Pass(0.5);
        Assert.DoesNotContain(Interface.Drawn, drawn => drawn.Component.Object.Get<NoticeWindow>(Find.Parents) != null);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void A_request_ends_with_the_overlay_whether_its_notice_shows_already_or_not(int frames)
    {
        StartLoop(_ => new WebAnswer(500, []));
        Game.UI.CanvasLayers.Define();
        SdkSetup.Install();
        var windows = new CanvasManager().GetCurrentWindowManager();
        Await(windows.LoadCanvas()).Open();
        var request = new ServerRequestController<object>(windows, new ServerGetRequest<object>("http://host/", "agent", null), cancelable: false);
        Frames(frames);
        windows.Canvas.ForceClose();
        Assert.True(Await(request, frames: 10).isError);
    }

    [Fact]
    public void Icons_come_from_the_web_only_and_a_failed_one_is_asked_for_again()
    {
        List<string> asked = [];
        StartLoop(call =>
        {
            asked.Add(call.Address);
            return new WebAnswer(404, []);
        });
        var first = IconsManager.Instance.LoadIcon("http://host/a.png");
        Assert.Same(first, IconsManager.Instance.LoadIcon("http://host/a.png"));
        Frames(3);
        Assert.NotSame(first, IconsManager.Instance.LoadIcon("http://host/a.png"));
        Assert.Equal(PromiseState.Rejected, ((LoadImageRequest)IconsManager.Instance.LoadIcon("file:///etc/passwd")).State);
        Frames(3);
        Assert.Equal(["http://host/a.png", "http://host/a.png"], asked);
    }

    [Fact]
    public void A_link_that_wraps_has_a_box_on_each_line_and_a_lone_bracket_makes_none()
    {
        var text = UiRect.New("Text").Anchor(Alignment.Centre, 0, 0, 260, 300).Object.Add(new HyperlinkText { Links = ["a", "b"], LinkColour = "#000000" });
        text.Text = "See ]one] and [the second of the links] or [not";
        var boxes = text.Bounds().ToList();
        Assert.Equal("See one and the second of the links or not".Length, text.Measure(text.Text, text.Rect.Size).Visible);
        Assert.Equal((1, true), (boxes.Count(box => box.LinkIndex == 0), boxes.Count(box => box.LinkIndex == 1) > 1));
        Assert.DoesNotContain(boxes, box => box.LinkIndex > 1 || box.Box.Width <= 0 || !text.Rect.Local.Contains(box.Box.Centre));
    }

    [Fact]
    public void A_shortened_text_comes_back_when_there_is_room()
    {
        var text = UiRect.New("Text").Anchor(Alignment.Centre, 0, 0, 120, 60).Object.Add(new TruncatedText { Options = TextOptions.Literal });
        text.Text = "robin@example.com";
        Assert.Matches("^robin.{0,3}…$", text.Text);
        text.Rect.SetSize(0, 600);
        Frames(1);
        Assert.Equal("robin@example.com", text.Text);
    }

    [Theory]
    [InlineData(ScreenOrientation.Portrait, 0, 0)]
    [InlineData(ScreenOrientation.LandscapeLeft, 0, -100)]
    [InlineData(ScreenOrientation.LandscapeRight, 200, -100)]
    public void The_sides_of_the_safe_area_count_only_where_they_are_asked_for(ScreenOrientation orientation, float left, float right)
    {
        var panel = UiRect.New("Canvas").Anchor(Alignment.Centre, 0, 0, 2000, 1000).AddPart().Fill();
        panel.Object.Add(new SafeAreaPanel { ConformLeftLsl = false }).ApplySafeArea(new Rect(100, 10, 850, 470), orientation, 1000, 500);
        Assert.Equal((new Vector2(left, 20), new Vector2(right, -40)), (panel.Lower, panel.Upper));
    }

    [Fact]
    public void Game_Center_requests_end_whatever_the_plugin_says()
    {
        Assert.Equal(new("a", "P1", "K", "S", "T", 42), GCIdentity.Parse("a;P1;K;S;T;42"));
        Assert.All(["a;P1;K", "a;P1;K;S;T;-1"], text => Assert.Null(GCIdentity.Parse(text)));
        Assert.True(GCIdentityError.Parse("-1009;offline") is { IsNetworkError: true, description: "offline" });
        Assert.Equal(new(0, "odd"), GCIdentityError.Parse("x;odd"));

        // Here the plugin answers before its call returns.
        Assert.True(Await(new GameCenterIdentityRequest(isDeprecated: false), frames: 0) is { isNetworkError: false, error: "Platform is not supported" });
    }

    [Theory]
    [InlineData(false, 200, """{"linkToken":"t"}""", LinkServiceResultType.ServiceNotLinkedToAnyAccount)]
    [InlineData(false, 200, """{"id":7,"token":"t","links":[{"type":"facebook"}]}""", LinkServiceResultType.Success)]
    [InlineData(true, 200, """{"id":"1","type":"facebook"}""", LinkServiceResultType.Success)]
    [InlineData(true, 400, """{"code":9}""", LinkServiceResultType.ServiceAlreadyLinkedToAnotherUser)]
    [InlineData(true, 500, "", LinkServiceResultType.NetworkError)]
    public void A_proof_of_the_game_links_a_user_and_signs_a_guest_in(bool isRegistered, int status, string body, LinkServiceResultType expected)
    {
        var init = $$"""{"id":5,"token":"a","isRegistered":{{(isRegistered ? "true" : "false")}}}""";
        var path = isRegistered ? "/facebook-link" : "/facebook";
        StartLoop(call => call.Address.EndsWith(path) ? new(status, System.Text.Encoding.UTF8.GetBytes(body))
            : new(200, System.Text.Encoding.UTF8.GetBytes(init)));
        SdkSetup.Install();
        Assert.Equal(LinkServiceResultType.OrvellIdInitRequired, Await(OrvellId.Service.LinkFacebook("proof"), frames: 0).type);
        Pellucor.InitSDK();
        Frames(1);
        OrvellId.Init(null);
        Frames(3);

        var result = Await(OrvellId.Service.LinkFacebook("proof"));
        Assert.Equal((expected, result.IsSuccessful), (result.type, OrvellId.CurrentAccount!.IsAnyFacebookLinked));
    }

    [Fact]
    public void Game_Center_signs_in_on_its_own_devices()
    {
        FrameLoop.Start(FrameLoop.Options with { Device = DeviceKind.Apple }, Host);
        var login = new GameCenterLoginService().Login();
        Host.Answer("Robin");
        Assert.True(Await(login, frames: 6).credentials is { displayName: "Robin", playerSignatureDeprecated: not null });
    }

    static T Await<T>(IPromise<T> promise, int frames = 3)
    {
        List<T> results = [];
        promise.Done(results.Add);
        Frames(frames);
        return Assert.Single(results);
    }
}
