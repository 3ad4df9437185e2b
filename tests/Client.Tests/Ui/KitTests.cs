using Game.UI;
using Platform;

namespace Client.Tests.Ui;

public class KitTests : Trial
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tap_or_Enter_hurries_a_moment_and_only_the_next_one_goes_on(bool byKey)
    {
        var (moment, last, continued) = ((MomentFrame)null!, (UiRect)null!, 0);
        Sample.Show((_, root) =>
        {
            moment = root.AddMoment(() => "Won", () => continued++);
            for (var i = 0; i < 10; i++)
                last = moment.Arrive(moment.Body.AddPart());
        });
        Pass(0.5);
        GoOn();
        Pass(0.5);
        Assert.Equal((1, 0), (last.LocalScale.X, continued));

        GoOn();
        Assert.Equal(1, continued);

        void GoOn()
        {
            if (byKey)
                Host.Press(Key.Enter);
            else
                Host.Tap(moment);
        }
    }

    [Fact]
    public void A_forced_fade_out_does_not_stop_a_fade_in()
    {
        var thing = UiRect.New("Group").Object;
        var fader = thing.Add(new UICanvasGroupAlphaFader { CanvasGroup = thing.Add(new CanvasGroup { Alpha = 0.5f }) });
        fader.FadeIn();
        fader.FadeOut(force: true);
        Assert.Equal(0, fader.CanvasGroup.Alpha);
        Pass(0.3);
        Assert.Equal((1, false), (fader.CanvasGroup.Alpha, fader.IsVisible));
    }

    [Fact]
    public void A_notch_moves_the_layers_and_leaves_them_their_height()
    {
        var roots = Game.UI.Base.Components.UIRoots.Create(new SceneObject("Root").Transform);
        Screen.SafeArea = new Rect(0, 0, Screen.Width, Screen.Height - 40);
        Frames(2);
        var page = ((UiRect)roots.Menu).AddPart().Fill();
        page.Object.Add<BackgroundShiftScaler>();
        Assert.Equal(1960, roots.Canvas.Reference.Y);
        Assert.True(((UiRect)roots.Menu).Size.Y < 1960);
        Assert.Equal(1960, page.Size.Y, 0.5);
    }

    [Fact]
    public void A_tooltip_stays_on_the_screen_and_goes_with_the_next_touch_or_its_window()
    {
        Image icon = null!;
        var view = Sample.Show((_, root) => icon = root.AddPicture("menu/gift").Anchor(Alignment.Right, 0, 0, 100, 100).Bind(new Tooltip(), () => "A gift"));
        Frames(1);
        Host.Tap(icon);
        Pass(0.4);
        var tip = view.Transform.Parent!.Object.Get<ToolTipItem>(Find.Children)!;
        var body = (UiRect)tip.Transform.Children[0];
        Assert.True(body.Anchored.X + body.Size.X / 2 < 540);

        Host.Tap(view);
        Assert.Null(tip.Live());

        // The back key may close the window under the tooltip.
        Host.Tap(icon);
        Pass(0.4);
        tip = view.Transform.Parent!.Object.Get<ToolTipItem>(Find.Children)!;
        view.Object.Active = false;
        Frames(1);
        Assert.Null(tip.Live());
    }
}
