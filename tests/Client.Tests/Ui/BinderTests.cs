using Game;
using Game.Core;
using Game.UI;
using Game.UI.Presets;
using Platform;

namespace Client.Tests.Ui;

/// <summary>The binders that do more than hand a value on.</summary>
public class BinderTests : Trial
{
    sealed class View : APropertyBindableBehaviour
    {
        [Bindable] public bool Flag { get; set; }
        [Bindable] public RawImageObjectHelper? Preview { get; set; }

        public Texture Draw(RenderTextureQualitySettings settings) => new RenderTexture((int)settings.GetQualityScale(QualityLevel.High, QualityLevel.Low), 1);
    }

    /// <summary>On every device, however much memory this one has.</summary>
    static readonly RenderTextureQualitySettings tripled = new()
    {
        QualityDatas = [.. Enum.GetValues<QualityLevel>().Select(device => new RenderTextureQualityData(device, [new(QualityLevel.Low, 3)]))],
    };

    readonly UiRect root;
    readonly View view;

    public BinderTests()
    {
        root = UiRect.New("View");
        view = root.Object.Add<View>();
    }

    void Announce(bool flag)
    {
        view.Flag = flag;
        view.MakeBindReadyAndRebindAll();
    }

    [Fact]
    public void Values_of_a_widget_are_found_by_their_keys()
    {
        var widget = root.Object.Add(new GenericBindableWidget { Keys = ["name", "count"] });
        var name = root.AddText("", Theme.Label);
        var count = UIDigitTextComponent.Add(root, slots: 2);
        name.Object.Add(new TextBinder { Target = widget, MemberName = "GetString", Params = "name", MakeUpperCase = true });
        count.Object.Add(new DigitTextBinder { Target = widget, MemberName = "GetInt", Params = "count" });
        widget.SetValue("name", "Лук");
        widget.MakeBindReadyAndRebindAll();
        Assert.Equal(("ЛУК", 0), (name.Text, count.rectTransform.Size.X));

        widget.SetValue("count", -12);
        ABinder.BindBroadcast(root.Object);
        Assert.Equal(["digit/minus", "digit/1"], count.Images.Select(image => image.Sprite!.Name));
        Assert.Equal("GenericBindableWidget does not contain key: size", Assert.Throws<ArgumentException>(() => widget.SetValue("size", 1)).Message);
    }

    [Fact]
    public void A_button_is_dull_without_the_network_and_gets_its_own_colour_back()
    {
        var (button, sign) = (root.AddIconButton(EButtonColor.Violet, "currency/advert", () => { }), root.AddPart().Object);
        button.Object.Add(new ButtonNetworkBinder { Target = view, MemberName = "Flag", ObjectForNetworkOff = sign });
        Announce(false);
        Assert.Equal(("button/gray", true), (button.Object.Get<Image>()!.Sprite!.Name, sign.Active));
        Announce(true);
        button.OnPressed(new PointerInfo());
        Assert.Equal(("button/violet/down", false), (button.Object.Get<Image>()!.Override!.Name, sign.Active));

        sign.Active = true;
        sign.Add(new ButtonNetworkBinder { Target = view, MemberName = "Flag", Enabled = false });
        Assert.Contains((LogType.Error, "ButtonNetworkBinder: in Part not linked button!"), Logged);
    }

    [Fact]
    public void A_switcher_changes_all_materials_below_it_but_the_immune_ones()
    {
        var (grey, picture, immune) = (new Material("grey"), root.AddPicture("mark/lock"), root.AddPicture("mark/lock"));
        picture.Object.Active = false;
        var switcher = root.Object.Add(new ShaderSwitcher { Disable = grey, ImmunableObjects = [immune.Object] });
        root.Object.Add(new ShaderSwitcherBinder { Target = view, MemberName = "Flag", Switcher = switcher, Revert = true });
        Announce(false);
        Assert.Equal((grey, null), (picture.Material, immune.Material));
        Announce(true);
        Assert.Null(picture.Material);
    }

    [Fact]
    public void Opacity_reaches_the_active_children_and_keeps_their_colours()
    {
        var (shown, hidden) = (root.AddPicture("mark/lock"), root.AddPicture("mark/lock"));
        shown.Colour = new(1, 0, 0);
        hidden.Object.Active = false;
        root.Object.Add(new GraphicBooleanAlphaBinder { Target = view, MemberName = "Flag", FalseVal = 0.25f, ApplyToChilds = true });
        Announce(false);
        Assert.Equal((new Colour(1, 0, 0, 0.25f), 1f), (shown.Colour, hidden.Colour.A));
    }

    [Fact]
    public void Textures_are_made_in_the_quality_that_the_template_asks_for()
    {
        Screen.Quality = (int)QualityLevel.Low;
        var scope = Lifetime.Eternal.DefineNested();
        view.Preview = root.Object.Add(new RawImageObjectHelper { Camera = new SceneObject("Camera").Add<Camera>() });
        view.Preview.Init(scope.Lifetime, 10, 20, null);
        var (preview, drawn) = (root.AddPart().Object.Add<RawImage>(), root.AddPart().Object.Add<RawImage>());
        root.Object.Add(new RawImageBinderWithSettingsToRawObjectHelper { Target = view, MemberName = "Preview", Settings = tripled });
        drawn.Object.Add(new RawImageBinderWithQualitySettings { Target = view, MemberName = "Draw", Settings = tripled });
        Announce(true);
        Assert.Equal((30, 60, 3), (preview.Texture!.Width, preview.Texture.Height, drawn.Texture!.Width));

        scope.Terminate();
        Assert.Null(preview.Texture.Live());
    }

    [Fact]
    public void An_animator_hears_only_the_last_value_before_it_is_ready()
    {
        var entered = 0;
        var plan = new AnimatorPlan([new("Idle", null), new("Off", null) { Entered = _ => entered++ }], new AnimatorTransition(null, "Off", "Off"));
        var animator = root.Object.Add(new Animator { Plan = plan });
        root.Object.Add(new AnimatorBinder { Target = view, MemberName = "Flag", VariableName = "Off", IsInverse = true });
        root.Object.Add(new AnimatorBinder { Target = view, MemberName = "Flag", VariableName = "Flag", IsBoolean = true, IsInverse = true });
        Announce(false);
        Announce(false);
        Frames(3);
        Assert.Equal((1, false), (entered, animator.GetBool("Flag")));

        Announce(true);
        Frames(1);
        Assert.Equal((1, true), (entered, animator.GetBool("Flag")));
    }
}
