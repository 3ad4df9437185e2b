using Game;
using Game.Core;
using Game.UI.Presets;
using Platform;

namespace Client.Tests.App;

public class LoadingScreenTests : ClientTest
{
    readonly List<string> said = [];

    public LoadingScreenTests()
    {
        Start();
        Loading.OnPreloaderChanged.Subscribe(Program.Lifetime, shown => said.Add(shown ? "shown" : "hidden"));
    }

    static PreloaderController Loading => Service<PreloaderController>();
    static PreloaderViewComponent View => All<PreloaderViewComponent>(Find.Children | Find.Inactive).Single();

    static Lifetime.Definition Request(IProgressProvider? provider = null)
    {
        var request = Program.Lifetime.DefineNested();
        Loading.Open(request.Lifetime, provider);
        return request;
    }

    [Fact]
    public void It_stays_up_while_anybody_asks_for_it_and_a_moment_longer()
    {
        var half = new ProgressProvider("half") { Progress = 0.5f };
        var (a, b) = (Request(half), Program.Lifetime.DefineNested());
        Loading.Open(a.Lifetime, half);
        Loading.Open(b.Lifetime, () => said.Add("ready"), new ProgressProvider("not counted"));
        Loading.ExecuteOnPreloaderStateChange(isOpen: false, Program.Lifetime, () => said.Add("closed"));
        Assert.Equal((0.5f, "half,not counted,"), (Loading.Progress, Loading.GetNames()));
        Pass(1);
        Assert.Equal(["shown", "ready"], said);

        a.Terminate();
        b.Terminate();
        Pass(0.1);
        var c = Request();
        Pass(1);
        c.Terminate();
        Pass(0.2);
        Assert.Equal(["shown", "ready"], said);
        Pass(0.1);
        Assert.Equal(["shown", "ready", "hidden", "closed"], said);
    }

    [Fact]
    public void Each_drop_to_zero_has_its_own_timer()
    {
        var first = Request();
        Pass(1);
        first.Terminate();
        Pass(0.1);
        Request().Terminate();
        Pass(0.18);
        Assert.Equal(["shown", "hidden"], said);
        Pass(0.1);
        Assert.Equal(["shown", "hidden", "hidden"], said);
    }

    [Fact]
    public void A_screen_that_is_asked_for_while_it_fades_comes_back()
    {
        var first = Request();
        Pass(1);
        first.Terminate();
        Pass(0.35);
        Assert.InRange(View.CanvasGroup.Alpha, 0.1f, 0.9f);
        Request();
        Pass(5);
        Assert.Equal((1, true, true), (View.CanvasGroup.Alpha, View.IsReady, View.Object.Active));
    }

    [Fact]
    public void A_screen_that_is_given_up_while_it_comes_never_gets_ready()
    {
        var request = Program.Lifetime.DefineNested();
        Loading.Open(request.Lifetime, () => said.Add("ready"));
        request.Terminate();
        Pass(3);
        Assert.Equal((false, false), (View.IsReady, View.Object.Active));

        Request();
        Pass(1);
        Assert.Equal(["shown", "hidden", "shown"], said);
    }

    [Fact]
    public void Its_picture_comes_only_when_loading_takes_long()
    {
        var picture = All<CanvasGroup>(Find.Children | Find.Inactive).Single(group => group.Object.Name == "Picture");
        var quick = Request();
        Pass(0.75);
        quick.Terminate();
        for (var i = 0; i < 30; i++)
        {
            Assert.Equal(0, picture.Alpha);
            Pass(0.02);
        }

        Request();
        Pass(1.5);
        Assert.Equal(1, picture.Alpha);
    }

    [Fact]
    public void It_fades_while_the_game_stands_still_and_shows_every_illustration_but_the_last()
    {
        Service<TimerController>().Scale(Program.Lifetime, 0);
        Request();
        Pass(0.5);
        Assert.True(View.IsReady);

        var all = LoadingScreenIconsPreset.Standard().Images;
        var seen = Enumerable.Range(0, 500).Select(_ =>
        {
            View.Show();
            return View.IconUsualPreloader;
        }).ToHashSet();
        Assert.True(seen.SetEquals(all[..^1].Select(image => image.Sprite)));
        Assert.Contains(All<Label>(), label => label.Text == View.TextDefinition);
        Assert.All(all, image => Assert.Matches(@"^[^{]+\.$", PreloaderViewComponent.GetDefinitionAbility(image.SkillType)));
    }

    [Fact]
    public void The_overlay_of_an_advert_times_out_in_game_time()
    {
        var pause = Program.Lifetime.DefineNested();
        Service<TimerController>().Scale(pause.Lifetime, 0);
        Service<AdsPreloaderController>().ShowPreloader(1, () => said.Add("too long"));
        var overlay = All<AdsPreloaderViewComponent>().Single();
        var spinner = overlay.Object.Get<Game.UI.Spinner>(Find.Children)!;
        Pass(2);
        Assert.True(overlay.IsVisible && !spinner.Transform.LocalRotation.IsIdentity);

        pause.Terminate();
        Pass(2);
        Assert.False(overlay.IsVisible);
        Assert.Equal(["too long"], said);
    }
}
