using Game.UI;
using Platform;

namespace Client.Tests.Ui;

/// <summary>Bindings written as code, and controls that write back.</summary>
public class ControlTests : Trial
{
    sealed class Counter : APropertyBindableBehaviour
    {
        public Label Label = null!, Warning = null!;
        public int Reads;

        public int Count { get; set => Change(ref field, value); }
        public int Other { get; set => Change(ref field, value); }

        protected override void Build(UiRect root)
        {
            Label = root.AddText(() => $"{Count} ({++Reads})", Theme.Label);
            Warning = root.AddText(() => $"{10 / Count}", Theme.Label).ShowIf(() => Count > 0);
        }
    }

    [Fact]
    public void Code_is_read_again_only_for_the_members_that_it_names_and_not_while_it_is_hidden()
    {
        var view = UiRect.New("Screen").AddPart<Counter>();
        view.MakeBindReadyAndRebindAll();
        view.Other = 1;
        Assert.Equal(("0 (1)", false), (view.Label.Text, view.Warning.Object.Active));

        view.Count = 2;
        Assert.Equal(("2 (2)", "5"), (view.Label.Text, view.Warning.Text));
    }

    [Fact]
    public void A_reverted_toggle_inverts_both_ways()
    {
        var (isMuted, toggle) = (false, (Toggle)null!);
        Sample.Show((_, root) => toggle = root.AddSwitch().BindTwoWay(new ToggleBooleanBinder { Revert = true }, () => isMuted, value => isMuted = value));
        Assert.Equal((true, false), (toggle.On, isMuted));

        toggle.On = false;
        Assert.True(isMuted);
    }

    [Fact]
    public void Echoes_of_a_field_and_of_a_slider_are_kept_out()
    {
        List<string?> written = [];
        var (volume, slider, field) = (0f, (Slider)null!, (TextField)null!);
        Sample.Show((view, root) =>
        {
            field = root.AddField("").BindTwoWay(() => "Fern", written.Add);
            slider = root.AddSlider().BindTwoWay(() => MathF.Round(volume), value =>
            {
                volume = value;
                view.RebindAll();
            });
        });
        slider.Value = 0.7f;
        field.Text = "Moss";
        Assert.Equal(0.7f, slider.Value);
        Assert.Equal(["Moss"], written);
    }

    [Fact]
    public void A_held_arrow_repeats_faster_and_stops_at_the_end()
    {
        var switcher = UiRect.New("Screen").AddPart<FunctionalSwitcherComponent>();
        switcher.Init(1, 12, index => $"Level {index}");
        switcher.HoldNext();
        Pass(0.65);
        Assert.Equal(1, switcher.Id);
        Pass(0.8);
        Assert.Equal(5, switcher.Id);
        Pass(1.2);
        Assert.Equal(("Level 12", true, false), (switcher.ContentText, switcher.HideRightButton, switcher.HideLeftButton));
    }

    [Fact]
    public void A_shorter_list_sends_a_switcher_back_to_its_start()
    {
        List<int> reported = [];
        var switcher = UiRect.New("Screen").AddPart<TextSwitcherComponent>();
        switcher.SubscribeOnValueChange(reported.Add);
        switcher.Id = 7;
        switcher.SetData(["a", "b"]);
        switcher.IsLoop = true;
        switcher.ClickPrevious();
        Assert.Equal([7, 0, 1], reported);
        Assert.Equal("b", switcher.ContentText);
    }

    [Theory]
    [InlineData(0.3, 0)]
    [InlineData(1.0, 1)]
    public void A_button_is_held_after_four_tenths_of_a_second(double seconds, int holds)
    {
        var (count, button) = (0, (ButtonColored)null!);
        Sample.Show((_, root) => (button = root.AddIconButton(EButtonColor.Blue, "glyph/plus", () => { })).onHold.Wire(() => count++));
        button.OnPressed(null!);
        Pass(seconds);
        button.OnReleased(null!);
        Pass(1);
        Assert.Equal(holds, count);
    }

    [Theory]
    [InlineData("https://news.example/picture.png", 2)]
    [InlineData("file:///etc/passwd", 0)]
    public void A_picture_that_fails_is_asked_for_once_at_a_time_and_again_later(string address, int calls)
    {
        var asked = 0;
        FrameLoop.Start(new Options { DataFolder = Folders.Persistent, Web = _ => new WebAnswer(200, [(byte)asked++]) }, new Host());
        var (image, spinner) = ((Image)null!, (SceneObject)null!);
        var view = Sample.Show((_, root) =>
        {
            spinner = root.AddPart().Object;
            spinner.Active = false;
            image = root.AddPart().Object.Add<Image>().Bind(new URLToImageBinder { Spinner = spinner }, () => address);
        });
        view.RebindAll();
        Frames(3);
        view.RebindAll();
        Frames(3);
        Assert.Equal((calls, null, false), (asked, image.Sprite, spinner.Active));
    }
}
